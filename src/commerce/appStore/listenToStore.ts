import { inBackground } from '../../foundation/logObject';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import type { HostEvents, StoreFailure } from '../../host/contract';
import { eventsOf } from '../../host/events';
import { host } from '../../host/host';
import { signInEnded } from '../../identity/deviceRecord';
import { trackError } from '../tracking/InAppPurchaseErrorUtils';
import { completePurchase, showFailure } from './completePurchase';
import { endPurchase, isLastUsersPurchase, showPurchasing } from './currentPurchase';
import { PURCHASE_STATE } from './InAppPurchaseContext';
import { cancelRequest, deferRequest } from './PassStoreHelper';

type StoreEvents = HostEvents['RNZelStoreKit'];

export const isCancelledByUser = (failure?: StoreFailure): boolean => Boolean(failure?.error?.userCancelled);

const reactions: { [Name in keyof StoreEvents]: (value: StoreEvents[Name]) => unknown } = {
  purchasing: showPurchasing,
  purchased: completePurchase,
  restored: () => undefined,
  deferred() {
    const productId = endPurchase({ purchaseState: PURCHASE_STATE.DEFERRED });
    return productId && deferRequest(productId);
  },
  purchaseFailed(failure) {
    if (isCancelledByUser(failure)) {
      const productId = endPurchase({ purchaseState: PURCHASE_STATE.IDLE });
      return productId && cancelRequest(productId);
    }
    const { code, localizedDescription } = failure?.error ?? {};
    trackError({ message: 'StoreKitError', code, data: localizedDescription });
    return isLastUsersPurchase() ? endPurchase({ purchaseState: PURCHASE_STATE.IDLE }) : showFailure(failure);
  },
  restoreFailed: () => undefined,
};

let isListening = false;

/** Once for all screens, and for as long as the app runs: what is paid for is handed over, whatever is shown then. */
function listenToStore(): void {
  if (isListening) return;
  isListening = true;
  const events = eventsOf('RNZelStoreKit');
  for (const name of Object.keys(reactions) as (keyof StoreEvents)[]) {
    events.removeAllListeners(name);
    events.addListener(name, reactions[name] as (value: unknown) => unknown);
  }
}

async function observeStore(): Promise<void> {
  listenToStore();
  await signInEnded();
  if (await UserCredentialsStorage.isSignedIn()) host.RNZelStoreKit.startObservingPaymentQueue(true);
}

/** Makes the store tell again of what was paid for and never handed over, be it before the app was closed. */
export const finishEarlierPurchases = (): void => inBackground(observeStore(), 'finish earlier purchases');
