import { inBackground } from '../../foundation/logObject';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import type { StoreTransaction } from '../../host/contract';
import { host } from '../../host/host';
import { rememberUser } from '../../identity/currentUser';
import { getUserNames, signInEnded } from '../../identity/deviceRecord';
import { asFailure } from '../../identity/failures';
import { getLabel, getLabelOr } from '../../labels/getLabel';
import { KAVOR_ID } from '../PassConstants';
import { TokenRefreshError, trackError } from '../tracking/InAppPurchaseErrorUtils';
import { trackOrderConfirmedInItunes } from '../tracking/SignUpTrackingUtil';
import { endPurchase, showPurchasing, stopWaitingForStore } from './currentPurchase';
import { PURCHASE_STATE, type PurchaseState } from './InAppPurchaseContext';
import { findBuyer, getPassName, getSelectedProduct, isOf, type Names, unfinished } from './PassStoreHelper';
import { finishPurchase, onPurchase } from './StoreKitService';

type Handover = {
  /** As last reported: the receipt can be another by then. */
  transaction: StoreTransaction;
  /** Known once the store has reported the purchase while somebody was signed in. */
  buyer?: Promise<Names>;
  isUnderWay?: boolean;
  /** Whether the buyer was asked to try again. He is asked once: the next report of the store's is another try anyway. */
  isQuestioned?: boolean;
};

/** By transaction, what was paid for and isn't the buyer's yet. The store reports it again whenever it is observed. */
const handovers = new Map<string, Handover>();

/** The transactions whose buyers got their pass in this run. A store that could not be told reports them again. */
const handedOver = new Set<string>();
const readUnfinished = async (id?: string | null) => (id ? handedOver.has(id) || unfinished.read(id) : null);

/** A store may leave the transaction's own identifier out. */
const keyOf = ({ transactionIdentifier, productIdentifier }: StoreTransaction) =>
  transactionIdentifier ?? productIdentifier;

function endHandover(transaction: StoreTransaction): void {
  handovers.delete(keyOf(transaction));
  if (transaction.transactionIdentifier) handedOver.add(transaction.transactionIdentifier);
}

const passNameOf = async (productId: string) =>
  (await getPassName(productId)) || getLabelOr('iap.default_pass_name', 'pass');

async function announce(productId: string): Promise<void> {
  const [passName, selectedProduct] = await Promise.all([passNameOf(productId), getSelectedProduct(productId)]);
  trackOrderConfirmedInItunes(selectedProduct);
  if (productId !== KAVOR_ID) return host.RNInAppPurchase.onPurchaseSuccess({ passName });
  host.RNInAppPurchase.showAlert({
    title: getLabelOr('iap.success.kavor.title', 'pass.subscription.queued'),
    message: getLabel('iap.success.kavor.message'),
    actionLabel: getLabelOr('iap.success.kavor.button', 'alert.ok'),
  });
}

const isRetryable = (failure: unknown) => (failure as { retryable?: boolean } | null)?.retryable === true;

/** Has the host tell the user. A buyer whose receipt can be sent again is asked whether to. */
export function showFailure(failure: unknown, handover?: Handover): void {
  const productId = handover?.transaction.productIdentifier;
  endPurchase({ purchaseState: PURCHASE_STATE.PURCHASE_ERROR, purchaseError: failure }, productId);
  if (!handover || !isRetryable(failure)) host.RNInAppPurchase.onPurchaseError();
  else inBackground(offerRetry(handover, String(asFailure(failure).code)), 'offer to send the receipt again');
}

async function offerRetry(handover: Handover, code: string): Promise<void> {
  handover.isQuestioned = true;
  const passName = await passNameOf(handover.transaction.productIdentifier);
  if (await host.RNInAppPurchase.onReceiptValidationError(passName, code)) await tryAgain(handover);
}

/** For a buyer who waits for the outcome. */
function tryAgain(handover: Handover): Promise<void> {
  handover.isQuestioned = false;
  return completePurchase(handover.transaction);
}

/** Once it is known whose purchase it is, nobody else can claim it, whatever he asks the store for. */
async function isFor(user: Names, handover: Handover): Promise<boolean> {
  // A host that doesn't say who is signed in must not cost him a purchase.
  if (!user.length) return true;
  handover.buyer ??= findBuyer(handover.transaction, user);
  return isOf(user)(await handover.buyer);
}

/** What the user has paid for is not paid for again: sends its receipt instead. Tells whether there is one. */
export async function handOverAgain(productId: string): Promise<boolean> {
  const user = await getUserNames();
  for (const handover of handovers.values()) {
    if (handover.transaction.productIdentifier !== productId || !(await isFor(user, handover))) continue;
    showPurchasing();
    void tryAgain(handover);
    return true;
  }
  return false;
}

/** Hands over what was paid for, and has the host tell the user. Never fails. */
export async function completePurchase(transaction: StoreTransaction): Promise<void> {
  const { transactionIdentifier, productIdentifier } = transaction;
  const end = (purchaseState: PurchaseState) => void endPurchase({ purchaseState }, productIdentifier);
  // Until then the device can still be the last user's, and the tokens his no more.
  await signInEnded();
  const key = keyOf(transaction);
  const handover = handovers.get(key) ?? { transaction };
  if (handover.isUnderWay) return;
  handover.transaction = transaction;
  handover.isUnderWay = true;
  handovers.set(key, handover);
  stopWaitingForStore(productIdentifier);
  const isSameUser = rememberUser();
  try {
    const known = await readUnfinished(transactionIdentifier);
    if (known === true) {
      handovers.delete(key);
      end(PURCHASE_STATE.IDLE);
      return await finishPurchase(key);
    }
    if (known) handover.buyer ??= Promise.resolve(known);
    // What somebody else has paid for waits until he is signed in.
    const isSignedIn = await UserCredentialsStorage.isSignedIn().catch(() => true);
    const isBuyer = isSignedIn && (await isFor(await getUserNames(), handover));
    if (!isBuyer || !isSameUser()) return end(PURCHASE_STATE.IDLE);
    await onPurchase(transaction);
    endHandover(transaction);
    if (!isSameUser()) return end(PURCHASE_STATE.IDLE);
    end(PURCHASE_STATE.PURCHASED);
    await announce(productIdentifier);
  } catch (failure) {
    if (failure instanceof TokenRefreshError) endHandover(transaction);
    // An unfinished transaction waits for the next sign-in.
    if (!isSameUser()) return end(PURCHASE_STATE.IDLE);
    const { code, message, data } = asFailure(failure) as Partial<Parameters<typeof trackError>[0]>;
    trackError({ code, message: message || 'UnknownPurchaseProcessError', data });
    // A receipt that is refused for good must not close each screen that sells something else.
    if (handover.isQuestioned && isRetryable(failure)) return;
    showFailure(failure, handover);
  } finally {
    handover.isUnderWay = false;
  }
}
