import { Alert } from 'react-native';
import { host } from '../host/host';

/**
 * The platform's alert. The callback gets the place of the pressed button, or nothing when the alert was dismissed,
 * which only a cancelable one can be.
 */
export function alert(
  title: string | undefined,
  message: unknown,
  buttons: readonly (string | { title: string })[] | null | undefined,
  cancelable = false,
  callback?: (index?: number) => void,
): void {
  if (!buttons?.length || typeof message !== 'string') return;
  Alert.alert(
    title ?? '',
    message,
    buttons.map((button, index) => ({
      text: typeof button === 'string' ? button : button.title,
      onPress: () => callback?.(index),
    })),
    { cancelable, onDismiss: () => callback?.() },
  );
}

type CustomAlertButton = { title: string; type: number };

/** The host's own alert, which can carry a checkbox. It decides how it can be dismissed. */
export const customAlert = (
  title: string,
  message: string,
  buttons: readonly CustomAlertButton[],
  _cancelable: boolean,
  callback: (index: number, checked: boolean) => void,
  checkbox?: unknown,
): void => host.RNCustomAlert.displayAlert({ title, message, checkbox, buttons }, callback);
