import type { HostEvents, HostModules, StoreFailure, StoreKitProductRecord, Territory } from '../src/host/contract';
import { sendEvent } from './hostEvents';
import { formatPrice, type Product, products } from './products';
import { storagePlace } from './storage';

type StoreEvents = HostEvents['RNZelStoreKit'];

/** Who holds the device. Tests and the device's page put their own answers here. */
export const buyer = {
  /** "ask" leaves it to a parent. */
  confirm: async (_product: StoreKitProductRecord & { name: string }): Promise<'buy' | 'cancel' | 'ask' | 'fail'> =>
    'buy',
  hearOfSubscription: async (_name: string): Promise<void> => undefined,
  sendReceiptAgain: async (_passName: string, _code: string) => false,
};

type Transaction = {
  transactionIdentifier: string;
  productIdentifier: string;
  /** What was charged; nothing for a trial. */
  charged: string | null;
  state: 'waiting' | 'paid' | 'finished';
};

/** As React Native counts them: without any, the host sends nothing. */
let listeners = 0;
const tell = <Name extends keyof StoreEvents>(event: Name, value?: StoreEvents[Name]) =>
  void (listeners > 0 && sendEvent('RNZelStoreKit', event, value));

const place = storagePlace('appStore');
const read = () => (place.get('transactions') as Transaction[] | null) ?? [];
const keep = (transaction: Transaction) => {
  const others = read().filter(({ transactionIdentifier: id }) => id !== transaction.transactionIdentifier);
  place.set('transactions', [...others, transaction]);
};

function describe({ productId, item_type, price }: Product, territory: Territory): StoreKitProductRecord {
  const amount = price.recurring ?? price['non-recurring'] ?? 0;
  return {
    productIdentifier: productId,
    formattedPrice: formatPrice(amount, territory),
    price: amount,
    ...(item_type !== 'NON_RECURRING_PASS' && { subscriptionPeriod: 'P1M' }),
    ...(item_type === 'TRIAL_SUBSCRIPTION' && {
      introductoryPrice: { price: 0, subscriptionPeriod: 'P1W', numberOfPeriods: 1 },
    }),
  };
}

/** The service reads it as the real one does the real store's. */
function deliver(transaction: Transaction): void {
  const { transactionIdentifier, productIdentifier } = transaction;
  const receipt = btoa(JSON.stringify({ transactionIdentifier, productIdentifier }));
  tell('purchased', { transactionIdentifier, productIdentifier, receipt });
}

const failWith = (error: NonNullable<StoreFailure>['error']) => tell('purchaseFailed', { error });

/** The device's app store: it keeps each purchase, and tells of it until the app has finished it. */
export function createAppStore(territory: () => Territory): HostModules['RNZelStoreKit'] {
  const find = (productId: string) => products.find((product) => product.productId === productId);

  async function sell(product: Product): Promise<void> {
    tell('purchasing');
    const described = describe(product, territory());
    const cancel = () => failWith({ code: 2, localizedDescription: 'Cancelled', userCancelled: true });
    const earlier = read().filter(({ productIdentifier }) => productIdentifier === product.productId);
    // A subscription goes on by itself.
    if (described.subscriptionPeriod && earlier.some(({ state }) => state !== 'waiting')) {
      await buyer.hearOfSubscription(product.name);
      return cancel();
    }
    const answer = await buyer.confirm({ ...described, name: product.name });
    if (answer === 'cancel') return cancel();
    if (answer === 'fail') return failWith({ code: 0, localizedDescription: 'The store can’t be reached.' });
    // Who asks once more is told that the question stands.
    if (answer === 'ask' && earlier.some(({ state }) => state === 'waiting')) return tell('deferred');
    const transaction: Transaction = {
      // Never twice, also when the device was cleared meanwhile.
      transactionIdentifier: `${Date.now()}-${read().length}`,
      productIdentifier: product.productId,
      charged: described.introductoryPrice ? null : described.formattedPrice,
      state: answer === 'ask' ? 'waiting' : 'paid',
    };
    keep(transaction);
    if (answer === 'ask') tell('deferred');
    else deliver(transaction);
  }

  return {
    addListener: () => void listeners++,
    removeListeners: (count) => void (listeners = Math.max(listeners - count, 0)),
    startObservingPaymentQueue: () =>
      read()
        .filter(({ state }) => state === 'paid')
        .forEach(deliver),
    stopObservingPaymentQueue: () => undefined,
    fetchProducts: (productIds) =>
      Promise.resolve(productIds.flatMap((id) => find(id) ?? []).map((product) => describe(product, territory()))),
    purchaseProduct(productId) {
      const product = find(productId);
      if (!product) return Promise.reject(new Error(`The store has no ${productId}`));
      void sell(product);
      return Promise.resolve(null);
    },
    restorePurchases: () => tell('restored'),
    finishTransaction(id) {
      const transaction = read().find(({ transactionIdentifier }) => transactionIdentifier === id);
      if (transaction) keep({ ...transaction, state: 'finished' });
      return Promise.resolve(null);
    },
  };
}

/** What the store has sold on this device, for its owner. */
export const getPurchases = read;

/** A parent allows what a child has asked for. */
export function approve(transaction: Transaction): void {
  const paid: Transaction = { ...transaction, state: 'paid' };
  keep(paid);
  deliver(paid);
}
