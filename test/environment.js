const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env');

// A worker with nothing left to do ends at once. By itself Node hands its memory back page by page first. After tests
// that run the whole app this takes longer than the half second that jest allows, and jest reports a leak.
process.once('beforeExit', () => process.exit());

module.exports = ReactNativeEnvironment;
