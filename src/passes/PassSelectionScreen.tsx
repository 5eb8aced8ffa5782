import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useCallback, useContext, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { boxShadowStyles } from '../catalogue/StylesheetUtil';
import { InAppPurchaseContext } from '../commerce/appStore/InAppPurchaseContext';
import { isStillToBeBought } from '../commerce/heldPasses';
import { fetchInAppPurchaseDataForAppleBilling } from '../commerce/InAppPurchaseActions';
import { KAVOR_ID } from '../commerce/PassConstants';
import { PageName, trackNextClickAction, trackPassDetailsLoadState } from '../commerce/tracking/SignUpTrackingUtil';
import { Analytics } from '../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../foundation/analytics/AnalyticsConstants';
import { inBackground } from '../foundation/logObject';
import { OrientationWrapper } from '../host/device';
import { isIOS } from '../host/platform';
import { getLabel, getLabelOr } from '../labels/getLabel';
import { navigateTo, type Navigation } from '../navigation/navigateTo';
import { enterApp } from '../session/SignInCommunicator';
import type { CategoryPromotionRecord, PromotionPassRecord } from '../state/promotions';
import { clearSelectedProduct, type SelectedProductRecord } from '../state/storeKit';
import { type AppDispatch, useAppSelector } from '../state/store';
import { alert } from '../ui/AlertUtil';
import { Colors } from '../ui/Colors';
import { FONT_BOLD } from '../ui/fonts';
import { identified } from '../ui/identified';
import { createStyles } from '../ui/styles';
import { ZelButton } from '../ui/ZelButton';
import { HideWhileRotatingView } from './HideWhileRotatingView';
import { addKavorAboveLastPurchase, type PlacedPromotion } from './KavorHelperUtil';
import { LoadingOverlay } from './LoadingOverlay';
import { PassDetailsModal } from './PassDetailsModal';
import { PassSelectionList } from './PassSelectionList';
import type { CardRecord, Frame } from './PassSelectionListItem';
import { getPassForProduct } from './PassSelectionUtils';

const { SITE_SECTION, PNAME } = AnalyticsConstants.SECTION_TYPES;

const getStyles = createStyles(({ isTablet }, isLandscape: boolean) => ({
  screen: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
  belowList: { height: isLandscape && !isTablet ? 52 : 92 },
  passLater: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    backgroundColor: Colors.SECONDARY_200,
    ...(isLandscape ? {} : boxShadowStyles({ height: -2, opacity: 0.6 })),
  },
  passLaterButton: {
    minWidth: 240,
    paddingHorizontal: 16,
    borderRadius: isTablet ? 8 : 6,
    backgroundColor: Colors.PRIMARY_300,
  },
}));

/** A fetch for the service's own billing leaves raw offers in the store, which aren't for this screen. */
const isCategory = (promotion: object): promotion is CategoryPromotionRecord => 'passList' in promotion;

/** Where a new user picks a pass, and where it is bought once there is an account. */
export function PassSelectionScreen() {
  const navigation = useNavigation<Navigation>();
  const dispatch = useDispatch<AppDispatch>();
  const { promotions: offers, loading, error } = useAppSelector((state) => state.promotions);
  const { purchasedProducts, productIds, selectedProduct } = useAppSelector((state) => state.storeKit);
  const hasAccount = useAppSelector((state) => state.signUpStatus.success);
  const { width, isLandscape } = useAppSelector((state) => state.screenDimensions);
  const { purchaseState, purchaseProduct } = useContext(InAppPurchaseContext);
  const [modalData, setModalData] = useState<readonly PromotionPassRecord[]>();
  const { promotions, scrollToIndex } = useMemo(
    () =>
      addKavorAboveLastPurchase({
        promos: (offers as readonly object[]).filter(isCategory),
        purchasedProducts,
        kavorId: KAVOR_ID,
      }),
    [offers, purchasedProducts],
  );
  // Where no card leads on, "later" does: without an account any pass can be picked, with one only a bought pass leads on.
  const leadsOn = ({ passList }: PlacedPromotion) =>
    !hasAccount || getPassForProduct(purchasedProducts, passList).length > 0;
  const canGoOnWithout = (hasAccount || !loading) && !promotions.some(leadsOn);
  const navigateBack = useCallback(() => navigation.goBack(), [navigation]);
  const styles = getStyles(isLandscape);

  useEffect(() => {
    const sections = [
      { sectionType: SITE_SECTION, sectionValue: 'sign up' },
      { sectionType: PNAME, sectionValue: 'choose pass' },
    ];
    Analytics.trackState(sections, { subSection0: 'sign up', pageType: 'sign up' });
  }, [hasAccount, selectedProduct, purchaseProduct]);

  // The store's sheet would come over whatever page of the sign-up is shown.
  const isFocused = useIsFocused();
  const productToBuy = isFocused && hasAccount && purchaseProduct ? selectedProduct : null;
  const [chosenBefore] = useState(selectedProduct);
  const buy = useEffectEvent((product: SelectedProductRecord, isWanted: boolean | null) => {
    dispatch(clearSelectedProduct());
    // A page of passes may have been left open over a purchase.
    if (purchasedProducts.includes(product.productId)) return;
    if (isWanted === false) return enterApp();
    // In doubt nothing is bought by itself, but only by who presses again.
    if (isWanted || product !== chosenBefore) purchaseProduct?.(product);
  });
  useEffect(() => {
    if (!productToBuy) return;
    let isShown = true;
    const decide = (isWanted: boolean | null) => isShown && buy(productToBuy, isWanted);
    isStillToBeBought(productToBuy).then(decide, () => decide(null));
    return () => void (isShown = false);
  }, [productToBuy]);

  const isBuying = productToBuy !== null || purchaseState === 'PURCHASING';
  const hasNothingToBuyWith = hasAccount && !purchaseProduct;
  useEffect(() => {
    if (!hasNothingToBuyWith) return;
    dispatch(clearSelectedProduct());
    enterApp();
  }, [dispatch, hasNothingToBuyWith]);

  const showError = useEffectEvent(() => {
    const buttons = [
      getLabelOr('signup.button.try_again', 'alert.try_again'),
      getLabelOr('signup.button.ok', 'alert.ok'),
    ];
    alert(getLabelOr('signup.data.error', 'unexpected.error'), '', buttons, true, (index) => {
      if (index === 0) inBackground(dispatch(fetchInAppPurchaseDataForAppleBilling()), 'passes on sale');
      if (index === 1 && navigation.canGoBack()) navigateBack();
    });
  });
  const lacksOffers = error && !hasNothingToBuyWith;
  useEffect(() => {
    if (lacksOffers) showError();
  }, [lacksOffers]);

  // The same functions as long as nothing changes for the list, which is drawn again otherwise.
  const openKavorDetails = useCallback(() => navigateTo(navigation, 'KavorDetails'), [navigation]);
  const handlePassSelection = useCallback(
    (item: CardRecord, index: number, frame?: Frame) => {
      trackNextClickAction(PageName.PassSelectionScreen, item.sectionNavigation?.toLowerCase() ?? '');
      const passes = item.passList.filter(({ productId }) => !productIds?.length || productIds.includes(productId));
      trackPassDetailsLoadState(passes[0]?.sectionNavigation?.toLowerCase() ?? '', passes);
      if (OrientationWrapper.isTablet()) setModalData(passes);
      else navigateTo(navigation, 'PassDetails', { item, passes, index, frame });
    },
    [navigation, productIds],
  );

  function onPurchaseProduct(product: SelectedProductRecord) {
    // With an account, the purchase has begun: the product was selected.
    if (!hasAccount) {
      trackNextClickAction(PageName.PassDetailsScreen, product.buttonText?.toLowerCase(), product);
      navigateTo(navigation, 'Name');
    }
    setModalData(undefined);
  }

  function handleGetPassLater() {
    if (!isIOS()) return;
    trackNextClickAction(PageName.PassSelectionScreen, 'get pass later');
    if (hasAccount) enterApp();
    else navigateTo(navigation, 'Name');
  }

  // The app is on its way.
  if (hasNothingToBuyWith) return <View style={styles.screen} />;
  return (
    <SafeAreaView style={styles.screen}>
      <HideWhileRotatingView style={styles.screen}>
        <PassSelectionList
          passList={promotions}
          isLandscape={isLandscape}
          screenWidth={width}
          purchasedProducts={purchasedProducts}
          scrollToIndex={scrollToIndex}
          isLoading={loading}
          onPassSelect={handlePassSelection}
          onKavorSelect={openKavorDetails}
          onBackPress={!hasAccount && navigateBack}
          isShortened={hasAccount}
        />
      </HideWhileRotatingView>
      {OrientationWrapper.isTablet() && (
        <PassDetailsModal
          isPortrait={!isLandscape}
          isVisible={modalData !== undefined}
          passData={modalData ?? []}
          onClose={() => setModalData(undefined)}
          onPurchaseProduct={onPurchaseProduct}
        />
      )}
      {/* Its room stays during a purchase: nothing jumps. */}
      {canGoOnWithout && (
        <View style={styles.belowList}>
          {!isBuying && (
            <View style={styles.passLater} {...identified('get_a_pass_later')}>
              <ZelButton
                enabled
                message={getLabel('pass.selection.get_pass_later')}
                onPress={handleGetPassLater}
                fontStyle={FONT_BOLD}
                style={styles.passLaterButton}
              />
            </View>
          )}
        </View>
      )}
      <LoadingOverlay show={isBuying} />
    </SafeAreaView>
  );
}
