const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Build settings are written into the code, so a changed one makes the cached code stale.
config.cacheVersion += JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
);
// So does what the phone's build changes in libraries.
config.cacheVersion += readFileSync(require.resolve('./quicker.babel.js'), 'utf8');
config.resolver.assetExts.push('ogg', 'woff2');

module.exports = config;
