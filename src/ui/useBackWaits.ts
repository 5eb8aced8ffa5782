import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect } from 'react';
import { BackHandler } from 'react-native';

/**
 * For a screen of a stack: back does nothing (by key, swipe or the header's button) while something is under way that
 * can't be taken back, such as a payment. A modal over the screen gets no `onRequestClose` meanwhile.
 */
export function useBackWaits(isUnderWay: boolean): void {
  const navigation = useNavigation();
  usePreventRemove(isUnderWay, ({ data: { action } }) => {
    // So the work itself leads to another screen when it has ended.
    if (action.type === 'RESET') navigation.dispatch(action);
  });
  useEffect(() => {
    if (!isUnderWay) return;
    // The last to listen is asked first: before what closes the host's screen.
    const listener = BackHandler.addEventListener('hardwareBackPress', () => navigation.isFocused());
    return () => listener.remove();
  }, [isUnderWay, navigation]);
}
