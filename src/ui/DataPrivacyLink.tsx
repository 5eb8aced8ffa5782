import { TouchableOpacity } from 'react-native';
import { selectByPlatform } from '../host/platform';
import { getAccessibilityLabel, getLabel } from '../labels/getLabel';
import { getLinkStyles, PRESS_TEXT_OPACITY } from './links';
import { ZelText } from './ZelText';

type Props = {
  endpoint: string;
  navigate: (route: 'WebViewScreen', parameters: { title: string; endpoint: string }) => void;
  interactionEnabled: boolean;
};

export const DataPrivacyLink = ({ endpoint, navigate, interactionEnabled }: Props) => (
  <TouchableOpacity
    accessible={false}
    activeOpacity={PRESS_TEXT_OPACITY}
    disabled={!interactionEnabled}
    onPress={() => navigate('WebViewScreen', { title: getLabel('data_privacy.label'), endpoint })}
  >
    <ZelText
      style={getLinkStyles().linkText}
      accessibilityRole={selectByPlatform({ android: 'link', ios: 'button' })}
      accessibilityLabel={getAccessibilityLabel('data_privacy.label.accessibility')}
      testID="data_privacy_link"
    >
      {getLabel('data_privacy.label')}
    </ZelText>
  </TouchableOpacity>
);
