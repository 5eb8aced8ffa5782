/*
 * Shows an underlined link that reports a press and then opens its page in the web view screen. It
 * keeps no state: the caller supplies the address, the navigation and the product for the report.
 */
import { PageName, trackNextClickAction } from '../../commerce/tracking/SignUpTrackingUtil';
import type { SelectedProductRecord } from '../../state/storeKit';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';
import { TextLink } from '../../ui/TextLink';

export type LegalLinkProps = {
  /**
   * Used as the visible text, the spoken text and the title of the opened screen, so all three
   * stay alike.
   */
  label: string;
  endpoint: string;
  navigate: (route: 'WebViewScreen', parameters: { title: string; endpoint: string }) => void;
  /** For the reports. */
  selectedProduct?: SelectedProductRecord | null;
};

const getStyles = createStyles(() => ({
  link: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 14, textDecorationLine: 'underline' },
}));

/** Opens a legal page of the service. */
export function LegalLink({ label, endpoint, navigate, selectedProduct }: LegalLinkProps) {
  function onPress() {
    // The report gets the label in lower case: "Terms of Use" is sent as "terms of use".
    trackNextClickAction(PageName.TermsAndConditionScreen, label.toLowerCase(), selectedProduct);
    navigate('WebViewScreen', { title: label, endpoint });
  }
  return (
    <TextLink
      text={label}
      textStyle={getStyles().link}
      spoken={label}
      testID="data_privacy_link"
      style={{ flexShrink: 1 }}
      hitSlop={13}
      onPress={onPress}
    />
  );
}
