const { transformIgnorePatterns } = require('jest-expo/jest-preset');

/** Packages of these beginnings hold modern or untranslated code, besides those that jest-expo names. */
const translate = (...names) =>
  transformIgnorePatterns.map((pattern) => pattern.replace('(?!(', `(?!(${names.join('|')}|`));

/** Beyond the kinds of asset that jest-expo knows. */
const transform = { '\\.ogg$': 'jest-expo/src/preset/assetFileTransformer.js' };

module.exports = {
  testTimeout: 60_000,
  // What test files leave behind adds up to more than a worker can hold: it starts anew between two of them.
  workerIdleMemoryLimit: '2GB',
  projects: [
    {
      displayName: 'core',
      preset: 'jest-expo/node',
      testMatch: ['<rootDir>/{src,service}/**/*.test.ts'],
      transform,
      transformIgnorePatterns: translate('jose'),
      setupFiles: ['<rootDir>/test/core.js'],
    },
    {
      displayName: 'phone',
      preset: 'jest-expo/android',
      testMatch: ['<rootDir>/src/**/*.test.tsx'],
      transform,
      transformIgnorePatterns: translate('@livekit'),
      resolver: 'react-native-worklets/jest/resolver',
      setupFiles: ['react-native-gesture-handler/jestSetup', '<rootDir>/test/phone-native.js'],
      setupFilesAfterEnv: ['<rootDir>/test/phone.js'],
    },
  ],
};
