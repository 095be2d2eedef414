const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Build settings are written into the code, so a changed one makes the cached code stale.
config.cacheVersion += JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
);
config.resolver.assetExts.push('ogg', 'woff2');

module.exports = config;
