import { View } from 'react-native';
import { getLabel } from '../../../labels/getLabel';
import { ZelButton } from '../../../ui/ZelButton';
import type { getStyles } from './ContentLeavingStyles';

type Props = {
  showRemindButton: boolean;
  styles: ReturnType<typeof getStyles>;
  onChoose: (choice: 'remind' | 'decline') => void;
};

/** The banner has room for one. */
const text = { numberOfLines: 1 };

export const ContentLeavingNotificationButtonView = ({ showRemindButton, styles, onChoose }: Props) => (
  <View style={styles.buttons}>
    {showRemindButton && (
      <ZelButton
        enabled
        style={[styles.button, styles.primary]}
        messageStyle={styles.buttonText}
        textProps={text}
        message={getLabel('in_app_notifications.leaving.remind')}
        onPress={() => onChoose('remind')}
      />
    )}
    <ZelButton
      enabled
      style={styles.button}
      messageStyle={styles.buttonText}
      textProps={text}
      message={getLabel('in_app_notifications.leaving.decline')}
      onPress={() => onChoose('decline')}
    />
  </View>
);
