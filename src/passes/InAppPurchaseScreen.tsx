import { useContext, useEffect, useState } from 'react';
import { Alert, type AlertButton } from 'react-native';
import { InAppPurchaseContext, PURCHASE_STATE, type PurchaseState } from '../commerce/appStore/InAppPurchaseContext';
import { fetchInAppPurchaseDataForAppleBilling } from '../commerce/InAppPurchaseActions';
import { trackErrorState, trackLoadState } from '../commerce/tracking/InAppPurchaseTrackingUtil';
import { host } from '../host/host';
import { getLabel } from '../labels/getLabel';
import type { PromotionPassRecord } from '../state/promotions';
import { getStore, useAppSelector } from '../state/store';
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

/** Why no pass can be offered. Only the first is worth another try. */
type Problem = 'NOT_LOADED' | 'NO_PASS_FOUND';

function explain(problem: Problem, classification: string, tryAgain: () => void): void {
  const show = (title: string, buttons: AlertButton[]) => Alert.alert(title, '', buttons, { cancelable: false });
  if (problem === 'NO_PASS_FOUND') {
    return show(getLabel('iap.pass_error_without_retry'), [{ text: getLabel('alert.ok'), onPress: dismiss }]);
  }
  const tracked = (type: string, act: () => void) => () => {
    trackErrorState(type, classification);
    act();
  };
  show(getLabel('iap.pass_error_with_retry'), [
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

/** Sells the passes that open a kind of content, over the host's own pages. */
export function InAppPurchaseScreen({ classification = '' }: { classification?: string }) {
  const { purchaseProduct, purchaseState } = useContext(InAppPurchaseContext);
  const isLandscape = useAppSelector((state) => state.screenDimensions.isLandscape);
  const passList = useAppSelector((state) => filterPasses(state.promotions.promotions, classification));
  const isKnown = useFirstLoad();
  const passesLoading = useAppSelector((state) => state.promotions.loading || state.storeKit.loading) || !isKnown;
  const hasFailed = useAppSelector((state) => state.storeKit.error);

  const [explained, setExplained] = useState<Problem | null>(null);
  // Where no app store stands behind the screen, nothing is for sale.
  const isForSale = purchaseProduct !== null && passList.length > 0;
  const problem = hasFailed ? 'NOT_LOADED' : isForSale ? null : 'NO_PASS_FOUND';
  if (problem && !passesLoading && !explained) setExplained(problem);

  useEffect(() => {
    trackStage(purchaseState, passList);
    if (purchaseState === PURCHASE_STATE.PURCHASED || purchaseState === PURCHASE_STATE.PURCHASE_ERROR) dismiss();
  }, [classification, passList, purchaseProduct, purchaseState]);

  useEffect(() => {
    if (!explained) return;
    explain(explained, classification, () => {
      void load();
      setExplained(null);
    });
  }, [explained, classification]);

  return (
    <PassDetailsModal
      isPortrait={!isLandscape}
      isVisible={!explained}
      passData={passList}
      onClose={dismiss}
      onPurchaseProduct={({ productId, passName }) => purchaseProduct?.({ productId, passName })}
      loading={passesLoading || purchaseState === PURCHASE_STATE.PURCHASING}
    />
  );
}
