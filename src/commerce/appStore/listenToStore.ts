import { NativeEventEmitter } from 'react-native';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { host } from '../../host/host';
import { trackError } from '../tracking/InAppPurchaseErrorUtils';
import { completePurchase, forgetQuestions, type SetPurchase, showFailure } from './completePurchase';
import { type Purchase, PURCHASE_STATE, type PurchaseState } from './InAppPurchaseContext';
import { endPress } from './purchaseProduct';
import type { StoreTransaction } from './StoreKitService';

type StoreFailure = {
  error?: { code?: string | number; localizedDescription?: string; userCancelled?: boolean } | null;
} | null;

export const isCancelledByUser = (failure?: StoreFailure): boolean => Boolean(failure?.error?.userCancelled);

const enter = (purchaseState: PurchaseState) => (_: unknown, setPurchase: SetPurchase) =>
  setPurchase((purchase) => ({ ...purchase, purchaseState }));

const reactions: Record<string, (event: never, setPurchase: SetPurchase) => unknown> = {
  purchasing(_, setPurchase) {
    forgetQuestions();
    enter(PURCHASE_STATE.PURCHASING)(_, setPurchase);
  },
  purchased(transaction: StoreTransaction, setPurchase) {
    endPress();
    return completePurchase(transaction, setPurchase);
  },
  restored: () => undefined,
  deferred(_, setPurchase) {
    endPress();
    enter(PURCHASE_STATE.DEFERRED)(_, setPurchase);
  },
  purchaseFailed(failure: StoreFailure, setPurchase) {
    endPress();
    if (isCancelledByUser(failure)) return enter(PURCHASE_STATE.IDLE)(failure, setPurchase);
    const { code, localizedDescription } = failure?.error ?? {};
    trackError({ message: 'StoreKitError', code, data: localizedDescription });
    showFailure(failure, setPurchase);
  },
  restoreFailed: () => undefined,
};

const stopWaiting = (purchase: Purchase): Purchase =>
  purchase.purchaseState === PURCHASE_STATE.PURCHASING ? { ...purchase, purchaseState: PURCHASE_STATE.IDLE } : purchase;

/** The screen that came last. */
let listening: SetPurchase | undefined;

/**
 * Takes the store's events from whoever listened before, so that each purchase is handled once, however many screens
 * are shown. Gives the function that ends it.
 */
export function listenToStore(set: SetPurchase): () => void {
  let isShown = true;
  const setPurchase: SetPurchase = (change) => isShown && set(change);
  const emitter = new NativeEventEmitter(host.RNZelStoreKit);
  const subscriptions = Object.entries(reactions).map(([event, react]) => {
    emitter.removeAllListeners(event);
    return [event, emitter.addListener(event, (value) => react(value as never, setPurchase))] as const;
  });
  // Whoever hears no more of a purchase must not wait for its end.
  listening?.(stopWaiting);
  listening = setPurchase;

  return () => {
    isShown = false;
    // The host counts listeners, and falls silent when it counts none: those of an earlier screen are gone already.
    if (listening !== setPurchase) return;
    // What is paid for from now on is still handed over, until the next screen listens.
    for (const [event, subscription] of subscriptions) if (event !== 'purchased') subscription.remove();
  };
}

/** Makes the store tell again of what was paid for and never handed over. */
export async function observePaymentQueue(): Promise<void> {
  if (await UserCredentialsStorage.isSignedIn()) host.RNZelStoreKit.startObservingPaymentQueue(true);
}

/** Hands over what was paid for before the app was closed, though no screen has listened since. */
export async function finishEarlierPurchases(): Promise<void> {
  if (listening) return;
  listenToStore(() => undefined)();
  await observePaymentQueue();
}
