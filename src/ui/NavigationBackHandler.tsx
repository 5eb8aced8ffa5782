import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';

type Props = {
  children: ReactNode;
  navigation?: { getState(): { index: number }; isFocused(): boolean };
  onBackButtonPress?: () => void;
};

/**
 * On Android, the back key closes the host's screen when pressed on the first screen of a stack. What lies over that
 * screen closes first.
 */
export function NavigationBackHandler({ children, navigation, onBackButtonPress }: Props) {
  const handleBack = useEffectEvent(() => {
    if (navigation && !navigation.isFocused()) return false;
    onBackButtonPress?.();
    if (navigation && navigation.getState().index > 0) return false;
    host.RNViewHelper.finishActivity();
    return true;
  });
  useEffect(() => {
    if (!isAndroid()) return;
    const listener = BackHandler.addEventListener('hardwareBackPress', () => handleBack());
    return () => listener.remove();
  }, []);
  return children;
}
