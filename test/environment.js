const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env');

// A worker with nothing left to do ends at once. By itself Node first hands its memory back page by page, which takes
// longer than the half second that jest allows: it would report a leak after every run. The system's own clearing up
// takes half of that, so that only an overloaded machine still sees the report.
process.once('beforeExit', () => process.exit());

module.exports = ReactNativeEnvironment;
