import { getHeaderTitle, Header } from '@react-navigation/elements';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The header of a stack, below the device's own bar also where another stack lies around it. */
export const SafeAreaStackHeader = ({ back, options, route }: NativeStackHeaderProps) => (
  <Header
    {...(options as object)}
    back={back}
    title={getHeaderTitle(options, route.name)}
    headerStatusBarHeight={useSafeAreaInsets().top}
  />
);
