import { useNavigation } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { Image, Linking, ScrollView, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InAppPurchaseContext } from '../commerce/appStore/InAppPurchaseContext';
import { PassConstants } from '../commerce/PassConstants';
import { writeStorePrice } from '../commerce/prices';
import { trackLinkClick, trackLoadState } from '../commerce/tracking/InAppPurchaseTrackingUtil';
import { getLabel, getLabelOr, hasLabel } from '../labels/getLabel';
import type { Navigation } from '../navigation/navigateTo';
import { getStore, useAppSelector } from '../state/store';
import { Colors } from '../ui/Colors';
import { FONT_BOLD, FONT_LIGHT } from '../ui/fonts';
import { identified } from '../ui/identified';
import { PRESS_TEXT_OPACITY } from '../ui/linkStyles';
import { createStyles } from '../ui/styles';
import { useBackWaits } from '../ui/useBackWaits';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { filterPassesByCategory } from './filterPasses';
import { LoadingOverlay } from './LoadingOverlay';
import { PassDetailsCloseButton } from './PassDetailsCloseButton';
import { TrialLength } from './TrialLength';

const SCREEN = 'kavor-upsell';

const getStyles = createStyles(({ isTablet }, isLandscape: boolean) => {
  const button = { width: 220, borderRadius: 6, backgroundColor: Colors.PRIMARY_300 };
  const text = { color: Colors.BLACK, textAlign: 'center' } as const;
  return {
    screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.SECONDARY_200 },
    sheet: isTablet
      ? { width: 540, maxHeight: '80%', borderRadius: 16, backgroundColor: Colors.WHITE }
      : {
          position: 'absolute',
          // Held sideways, the price would lie below the screen.
          top: isLandscape ? 45 : 110,
          right: 0,
          bottom: 0,
          left: 0,
          borderTopLeftRadius: 16,
          borderTopRightRadius: 16,
          backgroundColor: Colors.WHITE,
        },
    ticket: { position: 'absolute', zIndex: 1, top: -25, alignSelf: 'center', width: 190, height: 100 },
    scroll: { marginTop: 75 },
    body: { padding: 30, paddingBottom: 90, alignItems: 'center' },
    title: { ...text, marginBottom: 24, color: Colors.PRIMARY_300, fontFamily: FONT_BOLD, fontSize: 21 },
    bullets: { alignSelf: 'stretch', marginBottom: 24 },
    bullet: { flexDirection: 'row', alignItems: 'baseline', marginBottom: 6 },
    dot: { bottom: 2, width: 5, height: 5, marginRight: 8, borderRadius: 2.5, backgroundColor: Colors.PRIMARY_300 },
    bulletText: { flexShrink: 1, color: Colors.BLACK, fontSize: isTablet ? 18 : 16 },
    trial: { marginBottom: 26 },
    trialText: { ...text, color: Colors.PRIMARY_300, fontFamily: FONT_LIGHT, fontSize: 21 },
    buttons: isTablet ? { flexDirection: 'row-reverse', gap: 20, marginBottom: 18 } : { gap: 11, marginBottom: 18 },
    button,
    decline: { ...button, backgroundColor: Colors.TERTIARY_400 },
    footer: { ...text, fontSize: 13 },
    footerRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', columnGap: 4 },
    link: { color: Colors.PRIMARY_300, fontFamily: FONT_BOLD, fontSize: 12, textDecorationLine: 'underline' },
  };
});

/** Presents the add-on to who has just bought a pass, and sells it. */
export function KavorDetailsScreen() {
  const navigation = useNavigation<Navigation>();
  const promotions = useAppSelector((state) => state.promotions.promotions);
  const purchasedProducts = useAppSelector((state) => state.storeKit.purchasedProducts);
  const { width, isLandscape } = useAppSelector((state) => state.screenDimensions);
  const { left, right } = useSafeAreaInsets();
  const { purchaseState, purchaseProduct } = useContext(InAppPurchaseContext);
  const isBuying = purchaseState === 'PURCHASING';
  useBackWaits(isBuying);
  const [pass] = filterPassesByCategory(promotions, PassConstants.PASS_CATEGORY.HD);
  const styles = getStyles(isLandscape);

  useEffect(() => trackLoadState(pass?.category, SCREEN, pass), [pass]);

  function leave() {
    if (navigation.isFocused()) navigation.goBack();
  }
  const close = useEffectEvent(leave);
  const isBought = purchaseState === 'PURCHASED' && pass !== undefined && purchasedProducts.includes(pass.productId);
  const isMissing = pass === undefined;
  // A failure of an earlier purchase is no reason to close.
  const lastState = useRef(purchaseState);
  useEffect(() => {
    const hasFailed = purchaseState === 'PURCHASE_ERROR' && lastState.current !== purchaseState;
    lastState.current = purchaseState;
    if (isBought || isMissing || hasFailed) close();
  }, [purchaseState, isBought, isMissing]);

  if (!pass) return <View style={styles.screen} />;
  const { formattedPrice, introductoryPriceInfo } = pass.priceData;
  const price = writeStorePrice(formattedPrice, true);

  function onPurchasePressed() {
    // A quick tap still meets the page while it closes after the purchase.
    if (getStore().getState().storeKit.purchasedProducts.includes(pass!.productId)) return leave();
    trackLinkClick('purchase', pass!.category, SCREEN, pass);
    purchaseProduct?.(pass!);
  }
  function navigateBack() {
    trackLinkClick('skip', pass!.category, SCREEN, pass);
    navigation.goBack();
  }

  return (
    <View style={styles.screen}>
      <PassDetailsCloseButton onPress={navigateBack} windowWidth={width} />
      <View style={styles.sheet}>
        <Image
          source={pass.ticketUrl ? { uri: pass.ticketUrl } : undefined}
          style={styles.ticket}
          {...identified('ticket')}
        />
        <ScrollView
          bounces={false}
          // The sheet reaches under the notch of a phone held sideways, its texts don't.
          style={[styles.scroll, { marginLeft: left, marginRight: right }]}
          contentContainerStyle={styles.body}
        >
          <ZelText
            numberOfLines={2}
            adjustsFontSizeToFit
            style={styles.title}
            accessibilityRole="header"
            {...identified('title')}
          >
            {getLabel('kavor.details.title_v2')}
          </ZelText>
          <View style={styles.bullets}>
            {(['kavor.details.body1', 'kavor.details.body2', 'kavor.details.body3'] as const).map((key) => (
              <View key={key} style={styles.bullet}>
                <View style={styles.dot} />
                <ZelText style={styles.bulletText}>{getLabel(key)}</ZelText>
              </View>
            ))}
          </View>
          {introductoryPriceInfo?.isFreeTrial && (
            <View style={styles.trial}>
              <ZelText style={styles.trialText}>{getLabel('apple_pass.tagline.ft.new_to_kavor')}</ZelText>
              <TrialLength days={introductoryPriceInfo.introductoryDuration} style={styles.trialText} />
            </View>
          )}
          <View style={styles.buttons}>
            <ZelButton
              enabled
              message={price}
              onPress={onPurchasePressed}
              fontStyle={FONT_BOLD}
              textProps={{ numberOfLines: 1 }}
              style={styles.button}
              {...identified('start_trial_button', [pass.passName, price].filter(Boolean).join(', '))}
            />
            <ZelButton
              enabled
              message={getLabelOr('kavor.details.button.cta2', 'rate_app.rate.no_thanks')}
              onPress={navigateBack}
              fontStyle={FONT_BOLD}
              textProps={{ numberOfLines: 1 }}
              style={styles.decline}
              {...identified('start_trial_button')}
            />
          </View>
          <ZelText style={styles.footer}>{getLabel('kavor.details.footer.pt1_v2')}</ZelText>
          {hasLabel('kavor.details.footer.url') && (
            <View style={styles.footerRow}>
              <ZelText style={styles.footer}>{getLabel('kavor.details.footer.pt2').trim()}</ZelText>
              <TouchableOpacity
                activeOpacity={PRESS_TEXT_OPACITY}
                hitSlop={12}
                accessibilityRole="link"
                {...identified('help_link')}
                onPress={() =>
                  void Linking.openURL(`https://${getLabel('kavor.details.footer.url')}`).catch(() => undefined)
                }
              >
                <ZelText style={styles.link}>{getLabel('kavor.details.footer.url')}</ZelText>
              </TouchableOpacity>
              <ZelText style={styles.footer}>{getLabel('kavor.details.footer.pt3')}</ZelText>
            </View>
          )}
          <ZelText style={styles.footer}>{getLabel('kavor.details.footer.pt4_v2')}</ZelText>
          <ZelText style={styles.footer}>{getLabel('kavor.details.footer.pt5')}</ZelText>
        </ScrollView>
      </View>
      {/* Over the cross, too: a purchase can't be taken back. */}
      <LoadingOverlay show={isBuying} style={{ zIndex: 3 }} />
    </View>
  );
}
