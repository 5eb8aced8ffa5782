const preset = require('@react-native/jest-preset');

// A place where a time shown in UTC is seen to be wrong.
process.env.TZ = 'Europe/Berlin';

// Libraries that ship ES modules or Flow, which jest must compile.
const COMPILED = [
  '(jest-)?react-native[^/]*',
  '@react-native[^/]*',
  '@react-navigation',
  '@noble',
  '(react-)?redux[^/]*',
];

const project = {
  preset: '@react-native/jest-preset',
  roots: ['<rootDir>/src', '<rootDir>/simulator', '<rootDir>/test'],
  transform: {
    ...preset.transform,
    '^.+\\.(js|ts|tsx)$': ['babel-jest', { presets: ['module:@react-native/babel-preset'] }],
  },
  testEnvironment: '<rootDir>/test/environment.js',
  setupFiles: ['<rootDir>/test/setup.ts'],
  setupFilesAfterEnv: ['<rootDir>/test/eachFile.ts'],
  moduleNameMapper: {
    // The simulator's libraries, in place of those that need native code.
    '^@op-engineering/op-sqlite$': '<rootDir>/simulator/libraries/op-sqlite.ts',
    '^@react-native-async-storage/async-storage$': '<rootDir>/simulator/libraries/async-storage.ts',
    '^@react-native-community/netinfo$': '<rootDir>/simulator/libraries/netinfo.ts',
    '^react-native-webview$': '<rootDir>/test/WebView.tsx',
    '^react-native-udp$': '<rootDir>/simulator/libraries/udp.ts',
  },
  transformIgnorePatterns: [`/node_modules/(?!(${COMPILED.join('|')})/)`],
};

module.exports = {
  // For a machine that is busy with the bundles meanwhile.
  testTimeout: 60_000,
  projects: [
    { ...project, displayName: 'ios', testPathIgnorePatterns: ['\\.android\\.test\\.'] },
    {
      ...project,
      displayName: 'android',
      testMatch: ['**/*.android.test.*'],
      haste: { defaultPlatform: 'android', platforms: ['android', 'ios', 'native'] },
    },
  ],
};
