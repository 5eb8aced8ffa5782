import { TouchableOpacity } from 'react-native';
import { PageName, trackNextClickAction } from '../../commerce/tracking/SignUpTrackingUtil';
import { selectByPlatform } from '../../host/platform';
import { getLabel, type LabelKey } from '../../labels/getLabel';
import { useAppSelector } from '../../state/store';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { PRESS_TEXT_OPACITY } from '../../ui/links';
import { createStyles } from '../../ui/styles';
import { ZelText } from '../../ui/ZelText';

type Props = {
  label: LabelKey;
  endpoint: string;
  navigate: (route: 'WebViewScreen', parameters: { title: string; endpoint: string }) => void;
};

const getStyles = createStyles(() => ({
  link: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 14, textDecorationLine: 'underline' },
}));

/** Opens a legal page of the service. */
export function LegalLink({ label, endpoint, navigate }: Props) {
  const selectedProduct = useAppSelector((state) => state.storeKit.selectedProduct);
  const text = getLabel(label);
  function onPress() {
    trackNextClickAction(PageName.TermsAndConditionScreen, text.toLowerCase(), selectedProduct);
    navigate('WebViewScreen', { title: text, endpoint });
  }
  return (
    <TouchableOpacity
      style={{ flexShrink: 1 }}
      accessible={false}
      activeOpacity={PRESS_TEXT_OPACITY}
      hitSlop={8}
      onPress={onPress}
    >
      <ZelText
        style={getStyles().link}
        accessibilityRole={selectByPlatform({ android: 'link', ios: 'button' })}
        {...identified('data_privacy_link', text)}
      >
        {text}
      </ZelText>
    </TouchableOpacity>
  );
}
