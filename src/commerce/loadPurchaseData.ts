import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { isIOS } from '../host/platform';
import { getStore } from '../state/store';
import { getIsAppleAcquiredStatusFromYIB } from './commerceAccount';
import { fetchInAppPurchaseDataForAppleBilling, fetchInAppPurchaseDataForQorTvBilling } from './InAppPurchaseActions';
import { PassConstants } from './PassConstants';

/** Whatever the host has asked for meanwhile brings the add-on along, and must not be replaced: somebody is buying. */
function isShopInUse(): boolean {
  const { products, loading } = getStore().getState().products;
  return loading || products.length > 0;
}

/**
 * Starts to load the passes on sale, from the app store or from the service's own billing, whichever bills the user: the
 * offers of one would take the place of the other's. After each start and each sign-in.
 */
export async function loadPurchaseData(): Promise<void> {
  const isAppStoreOpen = isIOS() && isFeatureEnabled(Features.APPLE_BILLING);
  const isOwnShopOpen = isFeatureEnabled(Features.QORTV_BILLING);
  if (!isAppStoreOpen && !isOwnShopOpen) return;
  const { dispatch } = getStore();
  if (await getIsAppleAcquiredStatusFromYIB()) {
    if (isAppStoreOpen) void dispatch(fetchInAppPurchaseDataForAppleBilling());
  } else if (isOwnShopOpen && (await UserCredentialsStorage.isSignedIn()) && !isShopInUse()) {
    const offers = dispatch(fetchInAppPurchaseDataForQorTvBilling(PassConstants.PASS_CATEGORY.HD));
    inBackground(offers, 'load the passes on sale');
  }
}
