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
  setupFiles: ['<rootDir>/test/setup.ts'],
  moduleNameMapper: {
    // The simulator's libraries, in place of those that need native code.
    '^@op-engineering/op-sqlite$': '<rootDir>/simulator/libraries/op-sqlite.ts',
    '^@react-native-async-storage/async-storage$': '@react-native-async-storage/async-storage/jest',
    '^@react-native-community/netinfo$': '@react-native-community/netinfo/jest/netinfo-mock.js',
  },
  transformIgnorePatterns: [`/node_modules/(?!(${COMPILED.join('|')})/)`],
};

module.exports = {
  projects: [
    { ...project, displayName: 'ios', testPathIgnorePatterns: ['\\.android\\.test\\.'] },
    {
      ...project,
      displayName: 'android',
      testMatch: ['**/*.android.test.*'],
      haste: { defaultPlatform: 'android', platforms: ['android', 'ios', 'native'] },
    },
  ],
  reporters: ['default', '<rootDir>/tools/summary-reporter.js'],
};
