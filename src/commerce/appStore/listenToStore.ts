import { NativeEventEmitter } from 'react-native';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { host } from '../../host/host';
import { trackError } from '../tracking/InAppPurchaseErrorUtils';
import { completePurchase, showFailure } from './completePurchase';
import { endPurchase, showPurchasing } from './currentPurchase';
import { PURCHASE_STATE } from './InAppPurchaseContext';

type StoreFailure = {
  error?: { code?: string | number; localizedDescription?: string; userCancelled?: boolean } | null;
} | null;

export const isCancelledByUser = (failure?: StoreFailure): boolean => Boolean(failure?.error?.userCancelled);

const reactions: Record<string, (event: never) => unknown> = {
  purchasing: showPurchasing,
  purchased: completePurchase,
  restored: () => undefined,
  deferred: () => endPurchase({ purchaseState: PURCHASE_STATE.DEFERRED }),
  purchaseFailed(failure: StoreFailure) {
    if (isCancelledByUser(failure)) return endPurchase({ purchaseState: PURCHASE_STATE.IDLE });
    const { code, localizedDescription } = failure?.error ?? {};
    trackError({ message: 'StoreKitError', code, data: localizedDescription });
    showFailure(failure);
  },
  restoreFailed: () => undefined,
};

let isListening = false;

/** Once for all screens, and for as long as the app runs: what is paid for is handed over, whatever is shown then. */
function listenToStore(): void {
  if (isListening) return;
  isListening = true;
  const emitter = new NativeEventEmitter(host.RNZelStoreKit);
  for (const [event, react] of Object.entries(reactions)) {
    emitter.removeAllListeners(event);
    emitter.addListener(event, (value) => react(value as never));
  }
}

/** Makes the store tell again of what was paid for and never handed over, be it before the app was closed. */
export async function finishEarlierPurchases(): Promise<void> {
  listenToStore();
  if (await UserCredentialsStorage.isSignedIn()) host.RNZelStoreKit.startObservingPaymentQueue(true);
}
