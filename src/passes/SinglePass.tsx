import { Image, type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { writeStorePrice } from '../commerce/prices';
import { getLabel } from '../labels/getLabel';
import type { PromotionPassRecord } from '../state/promotions';
import { type SelectedProductRecord, selectProduct } from '../state/storeKit';
import { getStore } from '../state/store';
import { Colors } from '../ui/Colors';
import { filling } from '../ui/FastImageBackground';
import { FONT_BOLD, FONT_LIGHT } from '../ui/fonts';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { SMALLEST_LANDSCAPE } from './getCardStyle';
import { TrialLength } from './TrialLength';

type Props = {
  passData: Partial<PromotionPassRecord>;
  /** Of a pass that the user holds: it is shown in place of the offer. */
  heldStatus?: string;
  isPortrait: boolean;
  /** The pass is the selected product by then. */
  onPurchasePressed: (product: SelectedProductRecord) => void;
  style?: StyleProp<ViewStyle>;
};

export const CARD_WIDTH = 300;

const AccessibilityLabels = {
  TICKET: 'ticket',
  TITLE: 'title',
  SUBTITLE: 'subtitle',
  PRICE: 'start_trial_button',
  TAGLINE: 'trial_message_two',
  LEGAL_TEXT: 'legal_text',
} as const;

const getStyles = createStyles((_, isPortrait: boolean, isSmall: boolean) => {
  const text = {
    width: 278,
    marginHorizontal: 11,
    color: Colors.TERTIARY_400,
    fontSize: 14,
    textAlign: 'center',
  } as const;
  return {
    card: { width: CARD_WIDTH, marginTop: isSmall ? 30 : 0 },
    ticket: { position: 'absolute', zIndex: 1, alignSelf: 'center', width: 178, height: 100 },
    tick: { position: 'absolute', top: -15, right: -15, width: 36, height: 36 },
    panel: {
      // As high as the others of a row.
      flexGrow: 1,
      marginTop: 20,
      paddingTop: isSmall ? 90 : 95,
      borderRadius: 20,
      alignItems: 'center',
      backgroundColor: Colors.NEUTRAL,
    },
    title: { ...text, color: Colors.PRIMARY_300, fontFamily: FONT_BOLD, fontSize: 21 },
    subtitle: { ...text, marginTop: 7 },
    heldStatus: { ...text, marginVertical: 28, color: Colors.PRIMARY_300, fontFamily: FONT_BOLD, fontSize: 16 },
    taglines: { marginTop: isSmall ? 0 : 28, paddingHorizontal: 11 },
    tagline: { color: Colors.PRIMARY_300, fontFamily: FONT_LIGHT, fontSize: 21, textAlign: 'center' },
    bold: { fontFamily: FONT_BOLD },
    button: {
      width: 220,
      marginTop: isSmall ? 10 : 24,
      borderRadius: isPortrait ? 6 : 8,
      backgroundColor: Colors.PRIMARY_300,
    },
    price: { color: Colors.WHITE, fontSize: 20 },
    legal: { ...text, marginTop: 12, marginBottom: 5 },
    noLegal: { height: isSmall ? 0 : 10 },
    footnote: { minHeight: 40, justifyContent: 'center' },
    footnoteText: { ...text, color: Colors.LIGHT_GREY_SECONDARY, fontSize: 12 },
  };
});

type Styles = ReturnType<typeof getStyles>;

function Taglines({ passData: { priceData, promotionName }, styles }: { passData: Props['passData']; styles: Styles }) {
  const { introductoryPriceInfo, recurring } = priceData ?? {};
  if (!introductoryPriceInfo?.isFreeTrial) {
    return (
      <ZelText style={[styles.tagline, styles.bold]} {...identified(AccessibilityLabels.TAGLINE)}>
        {getLabel(recurring ? 'apple_pass.tagline.ft_not_possible' : 'apple_pass.tagline.non_recurring')}
      </ZelText>
    );
  }
  return (
    <>
      <ZelText style={styles.tagline}>{getLabel('apple_pass.tagline.ft.new_to')}</ZelText>
      <ZelText style={styles.tagline}>{`${promotionName ?? ''}?`}</ZelText>
      <TrialLength days={introductoryPriceInfo.introductoryDuration} style={styles.tagline} />
    </>
  );
}

function getFootnote({ introductoryPriceInfo, recurring }: Partial<PromotionPassRecord['priceData']>): string {
  if (introductoryPriceInfo?.isFreeTrial) return '';
  return getLabel(recurring ? 'apple_pass.footnote.ft_not_possible' : 'apple_pass.footnote.non_recurring');
}

function Offer({ passData, onPress, styles }: { passData: Props['passData']; onPress: () => void; styles: Styles }) {
  const { legalText, passName, priceData } = passData;
  const price = writeStorePrice(priceData?.formattedPrice, priceData?.recurring === true);
  return (
    <>
      <View style={styles.taglines}>
        <Taglines passData={passData} styles={styles} />
      </View>
      <ZelButton
        enabled
        message={price}
        // Several passes can stand on a page.
        accessibilityLabel={[passName, price].filter(Boolean).join(', ')}
        onPress={onPress}
        style={styles.button}
        messageStyle={styles.price}
        fontStyle={FONT_BOLD}
        textProps={{ numberOfLines: 1 }}
        testID={AccessibilityLabels.PRICE}
      />
      {legalText ? (
        <ZelText style={styles.legal} {...identified(AccessibilityLabels.LEGAL_TEXT)}>
          {legalText}
        </ZelText>
      ) : (
        <View style={styles.noLegal} />
      )}
      <View style={styles.footnote}>
        <ZelText style={styles.footnoteText}>{getFootnote(priceData ?? {})}</ZelText>
      </View>
    </>
  );
}

/** One pass that the app store sells: its offer, or, when the user holds it, until when. */
export function SinglePass({ passData, heldStatus, isPortrait, onPurchasePressed, style }: Props) {
  const { width } = useWindowDimensions();
  if (Object.values(passData).every((field) => field === null || field === undefined)) return null;
  const styles = getStyles(isPortrait, !isPortrait && width <= SMALLEST_LANDSCAPE);
  const { ticketUrl, passName = null, subtitle, buttonText = null, priceData } = passData;
  const isHeld = heldStatus !== undefined;

  function selectPass() {
    const { productId = null, staticId = null } = passData;
    const { duration = null, price = null } = priceData ?? {};
    const product = { productId: productId!, staticId, passName, buttonText, priceData: { duration, price } };
    getStore().dispatch(selectProduct(product));
    onPurchasePressed(product);
  }

  return (
    <View style={[styles.card, style]}>
      <View style={styles.ticket}>
        <Image
          source={ticketUrl ? { uri: ticketUrl } : undefined}
          style={filling}
          {...identified(AccessibilityLabels.TICKET)}
        />
        {isHeld && <Image source={Images.signup.tick} style={styles.tick} testID="held" />}
      </View>
      <View style={styles.panel}>
        {Boolean(passName) && (
          <ZelText numberOfLines={1} style={styles.title} {...identified(AccessibilityLabels.TITLE)}>
            {passName}
          </ZelText>
        )}
        {Boolean(subtitle) && (
          <ZelText style={styles.subtitle} {...identified(AccessibilityLabels.SUBTITLE)}>
            {subtitle}
          </ZelText>
        )}
        {isHeld ? (
          <ZelText style={styles.heldStatus}>{heldStatus}</ZelText>
        ) : (
          <Offer passData={passData} onPress={selectPass} styles={styles} />
        )}
      </View>
    </View>
  );
}
