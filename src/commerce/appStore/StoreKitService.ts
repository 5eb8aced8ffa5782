import { inBackground, logObject } from '../../foundation/logObject';
import { giveHostTime } from '../../foundation/patience';
import type { StoreTransaction } from '../../host/contract';
import { host } from '../../host/host';
import { rememberUser } from '../../identity/currentUser';
import { asFailure, describeFailure } from '../../identity/failures';
import { refreshUserDetails } from '../../identity/profile/accountDetails';
import { getPersonaIdFromUserCredentials } from '../../identity/profile/PersonaUtil';
import { renewUserToken } from '../../identity/renewUserToken';
import { createOVPPartnersManagerService } from '../../ovp/OvpService';
import { setPurchasedProducts } from '../../state/storeKit';
import { getStore } from '../../state/store';
import { PassConstants } from '../PassConstants';
import { fetchPasses } from '../PassListActions';
import { TokenRefreshError, ValidateReceiptError } from '../tracking/InAppPurchaseErrorUtils';
import { unfinished } from './PassStoreHelper';

/** Has the service grant what the receipt stands for. */
async function validateiTunesReceipt(receipt: string): Promise<void> {
  try {
    const payload = { transactions: [{ transaction: receipt }] };
    // After a start the state may not know the persona yet, and the token that is made now stays in use.
    const client = createOVPPartnersManagerService(await getPersonaIdFromUserCredentials());
    await client.processTransaction(payload, PassConstants.PARTNER.APPLE);
  } catch (failure) {
    const { code, status, name, description } = describeFailure(failure);
    const data = [asFailure(failure).response?.status, name, description].map((piece) => piece ?? 'null').join('-');
    throw new ValidateReceiptError(String(code || `NET_${status ?? 0}`), data);
  }
}

/** From now on nothing takes the pass away: a store that doesn't hear of it tells of it again, at the next start too. */
export async function finishPurchase(transactionIdentifier: string): Promise<void> {
  const finish = () => host.RNZelStoreKit.finishTransaction(transactionIdentifier).then(() => true);
  if (await giveHostTime(finish, 'finish a purchase')) await unfinished.forget(transactionIdentifier);
  else await unfinished.keep(transactionIdentifier, true);
}

/**
 * Hands over what was paid for. The store's transaction is finished only when the service has accepted the receipt:
 * until then the store tells of it again.
 */
export async function onPurchase({ productIdentifier, receipt, transactionIdentifier }: StoreTransaction) {
  const isSameUser = rememberUser();
  await validateiTunesReceipt(receipt);
  if (transactionIdentifier) await finishPurchase(transactionIdentifier);
  else logObject(null, 'finish a purchase that has no identifier');
  if (!isSameUser()) return;

  // The pass is the user's by now, also while the token doesn't tell of it.
  const [renewal] = await Promise.allSettled([renewUserToken()]);
  inBackground(refreshUserDetails(), 'what the purchase opens');
  const store = getStore();
  store.dispatch(setPurchasedProducts(productIdentifier));
  if (store.getState().passList.passList) await store.dispatch(fetchPasses());
  if (renewal.status === 'rejected') throw new TokenRefreshError(renewal.reason);
}
