import { PageName, trackNextClickAction } from '../../commerce/tracking/SignUpTrackingUtil';
import { getLabel, type LabelKey } from '../../labels/getLabel';
import { useAppSelector } from '../../state/store';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';
import { TextLink } from '../../ui/TextLink';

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
    <TextLink
      text={text}
      textStyle={getStyles().link}
      spoken={text}
      testID="data_privacy_link"
      style={{ flexShrink: 1 }}
      hitSlop={13}
      onPress={onPress}
    />
  );
}
