import { giveHostTime } from '../../foundation/patience';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import type { StoreTransaction } from '../../host/contract';
import { getUserNames } from '../../identity/deviceRecord';
import { getStore } from '../../state/store';
import type { SelectedProductRecord } from '../../state/storeKit';

const WHAT = 'the chosen pass';

/**
 * What was chosen, by the app store's identifier: the store may tell of a purchase only in a later run of the app.
 * Storage that fails, or never answers, must not cost anybody a purchase.
 */
const entry = <Value>(prefix: string) => ({
  keep: (id: string, value: Value) => giveHostTime(() => AsyncStorageWrapper.setItem(`${prefix}_${id}`, value), WHAT),
  read: async (id: string) =>
    (await giveHostTime(() => AsyncStorageWrapper.getItem<Value>(`${prefix}_${id}`), WHAT)) ?? null,
  forget: (id: string) => giveHostTime(() => AsyncStorageWrapper.removeItem(`${prefix}_${id}`), WHAT),
});

const selectedProduct = entry<SelectedProductRecord>(STORAGE_KEY.PASS_SELECTED_PREFIX);
export const { keep: setPassName, read: getPassName } = entry<string | null>(STORAGE_KEY.PASS_NAME_PREFIX);
export const getSelectedProduct = selectedProduct.read;
export const setSelectedProduct = (product: SelectedProductRecord) => selectedProduct.keep(product.productId, product);

/** All the names of one person. */
export type Names = readonly string[];
export const isOf = (user: Names) => (names: Names) => names.some((name) => user.includes(name));

/**
 * By transaction: its buyer, until he has the pass. Then `true`, for as long as the store could not be told that the
 * purchase is finished, and goes on reporting it.
 */
export const unfinished = entry<Names | true>(STORAGE_KEY.PASS_UNFINISHED_PREFIX);

/**
 * Who may have bought a pass: people of one household pay from one account of the store, which doesn't say who it was.
 * What it sells is for the newest request that still counts, else for who holds the subscription, which is renewed then.
 */
type Buyers = { requests: { names: Names; until: number }[]; holder?: Names };
const HOUR = 3_600_000;
/** A deferred request counts longest. */
const LONGEST = 6 * 24 * HOUR;

const stored = entry<Buyers>(STORAGE_KEY.PASS_BUYERS_PREFIX);

/** By product, for this run: a full device can't store them. */
const known = new Map<string, Promise<Buyers>>();

async function changeBuyers<Result>(
  productId: string,
  change: (buyers: Buyers) => Result | Promise<Result>,
): Promise<Result> {
  const reading = known.get(productId) ?? stored.read(productId).then((buyers) => buyers ?? { requests: [] });
  known.set(productId, reading);
  const buyers = await reading;
  const now = Date.now();
  // The device's clock may have been set back since.
  buyers.requests = buyers.requests.filter(({ until }) => until > now && until <= now + LONGEST);
  const result = await change(buyers);
  await stored.keep(productId, buyers);
  return result;
}

/** Counts whatever the store says at first: it sells the pass once the buyer has a new card, or his bank has agreed. */
export async function addRequest(productId: string): Promise<void> {
  const names = await getUserNames();
  await changeBuyers(productId, ({ requests }) => void requests.unshift({ names, until: Date.now() + HOUR }));
}

/** How long the last request counts, now that the store has said something of it. */
const limitLastRequest = (milliseconds: number) => (productId: string) =>
  changeBuyers(productId, ({ requests: [last] }) => {
    if (last) last.until = Date.now() + milliseconds;
  });

/**
 * It waits for an approval. The store allows a day for it, and the app may be opened only days later; but a subscription,
 * which somebody else may have got meanwhile, can be renewed after six.
 */
export const deferRequest = limitLastRequest(LONGEST);

/** It was cancelled, if only to enter a new card. Soon it stands in nobody's way who waits for an approval. */
export const cancelRequest = limitLastRequest(HOUR / 6);

/**
 * For whom the store has sold the pass: his request is met then, and a subscription is his. In doubt it is for the user, who
 * is signed in.
 */
export const findBuyer = ({ productIdentifier, transactionIdentifier }: StoreTransaction, user: Names) =>
  changeBuyers(productIdentifier, async (buyers) => {
    const names = buyers.requests.shift()?.names ?? buyers.holder ?? [];
    const buyer = names.length ? names : user;
    const product = getStore().getState().storeKit.products[productIdentifier];
    // Until the store has named its products, any of them can be a subscription.
    buyers.holder = !product || product.subscriptionPeriod ? buyer : undefined;
    // While it runs, the store sells it to nobody else.
    if (product?.subscriptionPeriod) buyers.requests = [];
    // First of all: when the app is closed now, the store tells of the purchase again.
    if (transactionIdentifier) await unfinished.keep(transactionIdentifier, buyer);
    return buyer;
  });
