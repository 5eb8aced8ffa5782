const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env');

// A worker that has nothing left to do ends at once. By itself Node first hands back its memory piece by piece, which
// takes a worker that ran WebAssembly (SQLite, `fetch`) longer than the half second after which jest reports a leak.
process.once('beforeExit', () => process.exit());

module.exports = ReactNativeEnvironment;
