import { inBackground } from '../../foundation/logObject';
import { host } from '../../host/host';
import { currentUser } from '../../identity/currentUser';
import { asFailure } from '../../identity/failures';
import { getLabel } from '../../labels/getLabel';
import { KAVOR_ID } from '../PassConstants';
import { trackError } from '../tracking/InAppPurchaseErrorUtils';
import { trackOrderConfirmedInItunes } from '../tracking/SignUpTrackingUtil';
import { type Purchase, PURCHASE_STATE } from './InAppPurchaseContext';
import { getPassName, getSelectedProduct } from './PassStoreHelper';
import { onPurchase, type StoreTransaction } from './StoreKitService';

/** Changes what the screen that listens shows of a purchase. */
export type SetPurchase = (change: (purchase: Purchase) => Purchase) => void;

// By their identifiers: the store tells of an unfinished transaction again whenever a screen begins to listen.
const underWay = new Set<string>();
/** Their buyers were asked, and have not chosen to try again. Once is enough: the store's telling is a try too. */
const questioned = new Set<string>();

/** Whoever buys again wants to know again. The store may hand out the transaction that is still unfinished. */
export const forgetQuestions = (): void => questioned.clear();

const passNameOf = async (productId: string) => (await getPassName(productId)) || getLabel('iap.default_pass_name');

async function announce(productId: string): Promise<void> {
  const [passName, selectedProduct] = await Promise.all([passNameOf(productId), getSelectedProduct(productId)]);
  trackOrderConfirmedInItunes(selectedProduct);
  if (productId !== KAVOR_ID) return host.RNInAppPurchase.onPurchaseSuccess({ passName });
  host.RNInAppPurchase.showAlert({
    title: getLabel('iap.success.kavor.title'),
    message: getLabel('iap.success.kavor.message'),
    actionLabel: getLabel('iap.success.kavor.button'),
  });
}

const isRetryable = (failure: unknown) => (failure as { retryable?: boolean } | null)?.retryable === true;

/** Has the host tell the user. With a transaction whose receipt can be sent again, the user is asked whether to. */
export function showFailure(failure: unknown, setPurchase: SetPurchase, transaction?: StoreTransaction): void {
  setPurchase(() => ({ purchaseState: PURCHASE_STATE.PURCHASE_ERROR, purchaseError: failure }));
  if (!transaction || !isRetryable(failure)) return host.RNInAppPurchase.onPurchaseError();
  inBackground(
    offerRetry(transaction, String(asFailure(failure).code), setPurchase),
    'offer to send the receipt again',
  );
}

async function offerRetry(transaction: StoreTransaction, code: string, setPurchase: SetPurchase): Promise<void> {
  const { productIdentifier, transactionIdentifier } = transaction;
  questioned.add(transactionIdentifier);
  const buyer = currentUser();
  const passName = await passNameOf(productIdentifier);
  const wantsRetry = await host.RNInAppPurchase.onReceiptValidationError(passName, code);
  // It may have been granted since.
  if (!wantsRetry || !questioned.delete(transactionIdentifier) || currentUser() !== buyer) return;
  await completePurchase(transaction, setPurchase);
}

/** Hands over what was paid for, and has the host tell the user. Never fails. */
export async function completePurchase(transaction: StoreTransaction, setPurchase: SetPurchase): Promise<void> {
  const { productIdentifier, transactionIdentifier } = transaction;
  if (underWay.has(transactionIdentifier)) return;
  underWay.add(transactionIdentifier);
  const wasQuestioned = questioned.has(transactionIdentifier);
  const buyer = currentUser();
  try {
    await onPurchase(transaction);
    questioned.delete(transactionIdentifier);
    if (currentUser() !== buyer) return;
    setPurchase((purchase) => ({ ...purchase, purchaseState: PURCHASE_STATE.PURCHASED }));
    await announce(productIdentifier);
  } catch (failure) {
    // An unfinished transaction waits for the next sign-in.
    if (currentUser() !== buyer) return;
    const { code, message, data } = asFailure(failure) as Partial<Parameters<typeof trackError>[0]>;
    trackError({ code, message: message || 'UnknownPurchaseProcessError', data });
    // A receipt that is refused for good must not close each screen that sells something else.
    if (wasQuestioned && isRetryable(failure)) return;
    showFailure(failure, setPurchase, transaction);
  } finally {
    underWay.delete(transactionIdentifier);
  }
}
