import { Alert } from 'react-native';
import { getLabel } from '../labels/getLabel';

/** Tells that the app could not start. The one button is the only way out. */
export function promptRefresh(retry: () => Promise<void>): void {
  Alert.alert(
    getLabel('initialisation.network_error_prompt_title'),
    getLabel('initialisation.network_error_prompt_message'),
    [{ text: getLabel('initialisation.network_error_primary_button_text'), onPress: () => void retry() }],
    { cancelable: false },
  );
}
