import { LogBox } from 'react-native';

/**
 * Those that developers can do nothing about. It has a file of its own, since an import of `LogBox` loads it, and React
 * with it, in release builds too.
 */
export const ignoreKnownWarnings = (): void =>
  LogBox.ignoreLogs([
    /^`?RCTBridge/,
    /^Setting a timer for a long period of time/,
    // The stacks of the sign-in are called after their first screens.
    /^Found screens with the same name nested/,
  ]);
