import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';

/** Stands around every screen that the host shows. */
export const Root = ({ children }: { children: ReactNode }) => <SafeAreaProvider>{children}</SafeAreaProvider>;
