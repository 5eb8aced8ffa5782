import { Alert } from 'react-native';
import { getLabel } from '../labels/getLabel';

/** Tells that a start has failed. Without `close` there is no way but to try again. */
export function promptRefresh(retry: () => Promise<void>, close?: () => void): void {
  Alert.alert(
    getLabel('initialisation.network_error_prompt_title'),
    getLabel('initialisation.network_error_prompt_message'),
    [
      { text: getLabel('initialisation.network_error_primary_button_text'), onPress: (): unknown => retry() },
      ...(close ? [{ text: getLabel('alert.close'), onPress: close }] : []),
    ],
    { cancelable: false },
  );
}
