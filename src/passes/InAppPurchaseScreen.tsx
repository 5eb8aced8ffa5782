import { useContext, useEffect, useState } from 'react';
import { Alert, type AlertButton } from 'react-native';
import { InAppPurchaseContext, PURCHASE_STATE, type PurchaseState } from '../commerce/appStore/InAppPurchaseContext';
import { findHeldPass, loadHeldPasses } from '../commerce/heldPasses';
import { fetchInAppPurchaseDataForAppleBilling } from '../commerce/InAppPurchaseActions';
import { trackErrorState, trackLoadState } from '../commerce/tracking/InAppPurchaseTrackingUtil';
import { inBackground } from '../foundation/logObject';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { AppScreens } from '../host/appContract';
import { host } from '../host/host';
import type { PassRecord } from '../host/records/passes';
import { getLabel, getLabelOr } from '../labels/getLabel';
import { AppStateConstants } from '../state/app';
import type { PromotionPassRecord } from '../state/promotions';
import { getStore, useAppSelector } from '../state/store';
import type { SelectedProductRecord } from '../state/storeKit';
import { filterPasses } from './filterPasses';
import { PassDetailsModal } from './PassDetailsModal';

/** How the reports name each stage of a purchase, and what they add. */
const STAGES: Partial<Record<PurchaseState, [screen: string, extraData?: Record<string, string>]>> = {
  IDLE: ['buy-pass', { scCheckout: '1' }],
  PURCHASING: ['buy-pass-confirm'],
  PURCHASED: ['buy-pass-purchased', { purchase: '1', itunesPurchase: '1' }],
  PURCHASE_ERROR: ['buy-pass-error'],
};

function trackStage(purchaseState: PurchaseState | null, [pass]: readonly PromotionPassRecord[]): void {
  const [screen = '', extraData] = STAGES[purchaseState ?? 'DEFERRED'] ?? [];
  trackLoadState(pass?.sectionNavigation, screen, pass, extraData);
}

const dismiss = () => host.RNInAppPurchase.dismiss();

/** Why nothing can be bought. Only the first is worth another try. */
type Problem = 'NOT_LOADED' | 'NO_PASS_FOUND' | 'NOT_SIGNED_IN';

function explain(problem: Problem, classification: string, tryAgain: () => void): void {
  const show = (title: string, buttons: AlertButton[]) => Alert.alert(title, '', buttons, { cancelable: false });
  if (problem !== 'NOT_LOADED') {
    const title = problem === 'NOT_SIGNED_IN' ? 'pass.not_signed_in' : 'iap.pass_error_without_retry';
    return show(getLabelOr(title, 'unexpected.error'), [{ text: getLabel('alert.ok'), onPress: dismiss }]);
  }
  const tracked = (type: string, act: () => void) => () => {
    trackErrorState(type, classification);
    act();
  };
  show(getLabelOr('iap.pass_error_with_retry', 'unexpected.error'), [
    { text: getLabel('alert.try_again'), onPress: tracked('try again', tryAgain) },
    { text: getLabel('alert.ok'), onPress: tracked('ok', dismiss) },
  ]);
}

const load = () => getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());

/** Whether the passes on sale, or a failure to load them, are known. The host may come before start-up has them. */
function useFirstLoad(): boolean {
  const [isKnown, setIsKnown] = useState(() => {
    const { promotions, storeKit } = getStore().getState();
    return promotions.promotions.length > 0 || storeKit.error;
  });
  useEffect(() => {
    if (!isKnown) void load().then(() => setIsKnown(true));
  }, [isKnown]);
  return isKnown;
}

/**
 * The passes that the user holds; null when they can't be had, undefined until they are known. They are loaded again
 * after each purchase, and when the app comes back: one may have been bought elsewhere. The store's list won't do: it is
 * emptied when anybody fails to load it, and what is held would be on sale.
 */
function useHeldPasses(attempt: number): readonly PassRecord[] | null | undefined {
  const [loaded, setLoaded] = useState<{ occasion: string; passes: readonly PassRecord[] | null }>();
  const isAway = useAppSelector((state) => state.app.appState === AppStateConstants.BACKGROUND);
  const purchases = useAppSelector((state) => state.storeKit.purchasedProducts.length);
  const occasion = `${attempt} ${purchases}`;
  useEffect(() => {
    if (isAway) return;
    const keep = (passes: readonly PassRecord[] | null) => setLoaded({ occasion, passes });
    loadHeldPasses().then(keep, () => keep(null));
  }, [occasion, isAway]);
  return loaded?.occasion === occasion ? loaded.passes : undefined;
}

/** Sells the passes that open a kind of content, over the host's own pages. */
export function InAppPurchaseScreen({ classification = '' }: AppScreens['InAppPurchaseScreen']) {
  const { purchaseProduct, purchaseState } = useContext(InAppPurchaseContext);
  const isLandscape = useAppSelector((state) => state.screenDimensions.isLandscape);
  const passList = useAppSelector((state) => filterPasses(state.promotions.promotions, classification));
  const [attempt, setAttempt] = useState(0);
  const areOffersKnown = useFirstLoad();
  const heldPasses = useHeldPasses(attempt);
  const areOffersLoading = useAppSelector((state) => state.promotions.loading || state.storeKit.loading);
  const passesLoading = areOffersLoading || !areOffersKnown || heldPasses === undefined;
  const hasFailed = useAppSelector((state) => state.storeKit.error) || heldPasses === null;

  const [explained, setExplained] = useState<Problem | null>(null);
  // Where no app store stands behind the screen, nothing is for sale.
  const isForSale = purchaseProduct !== null && passList.length > 0;
  const isBuying = purchaseState === PURCHASE_STATE.PURCHASING;
  const problem = hasFailed ? 'NOT_LOADED' : isForSale ? null : 'NO_PASS_FOUND';
  if (problem && !passesLoading && !isBuying && !explained) setExplained(problem);

  useEffect(() => {
    trackStage(purchaseState, passList);
    if (purchaseState === PURCHASE_STATE.PURCHASED || purchaseState === PURCHASE_STATE.PURCHASE_ERROR) dismiss();
  }, [classification, passList, purchaseProduct, purchaseState]);

  useEffect(() => {
    if (!explained) return;
    explain(explained, classification, () => {
      void load();
      setAttempt((earlier) => earlier + 1);
      setExplained(null);
    });
  }, [explained, classification]);

  async function buy({ productId, passName }: SelectedProductRecord) {
    // What nobody holds can't be handed over.
    if (await UserCredentialsStorage.isSignedIn()) purchaseProduct?.({ productId, passName });
    else setExplained('NOT_SIGNED_IN');
  }

  return (
    <PassDetailsModal
      isPortrait={!isLandscape}
      isVisible={!explained}
      passData={passList}
      statusOf={(pass) => findHeldPass(heldPasses ?? [], pass)?.message}
      // A purchase under way can't be taken back.
      onClose={isBuying ? undefined : dismiss}
      onPurchaseProduct={(product) => inBackground(buy(product), 'buy a pass')}
      loading={passesLoading || isBuying}
    />
  );
}
