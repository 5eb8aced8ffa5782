import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { isIOS } from '../host/platform';
import { getStore } from '../state/store';

/** Stands around every screen that the host shows. On Android the screens bring the store themselves. */
export function Root({ children }: { children: ReactNode }) {
  // The purchase provider comes in here, around the children on iOS while `Features.SIGN_UP_SCREEN` is on.
  const screen = <SafeAreaProvider>{children}</SafeAreaProvider>;
  return isIOS() ? <Provider store={getStore()}>{screen}</Provider> : screen;
}
