import { giveHostTime } from '../../foundation/patience';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { getUserNames } from '../../identity/deviceRecord';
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
 * Somebody's claim on a pass: people of one household pay from one account of the store, which doesn't say who has bought.
 * Whoever got a subscription holds it, and has it renewed.
 */
type Claim = Readonly<{ names: Names; state: 'asked' | 'deferred' | 'refused' | 'held'; since: number }>;
/** The newest first. */
type Claims = readonly Claim[];
const claims = entry<Claims | Names>(STORAGE_KEY.PASS_BUYER_PREFIX);

/**
 * Milliseconds in which the store usually sells what it has refused, once the bank has had a word with the buyer, or what
 * it has left unanswered, as when the app was closed over its sheet. What it sells later is rather a holder's renewal.
 */
const LONGEST_PAYMENT = 3_600_000;
const isRecent = ({ since }: Claim) => Date.now() - since < LONGEST_PAYMENT;

/** As they were last changed in this run: a full device can't store them. */
const changed = new Map<string, Promise<Claims>>();

async function readClaims(productId: string): Promise<Claims> {
  const stored = (await claims.read(productId)) ?? [];
  // Earlier versions knew the last buyer only.
  return typeof stored[0] === 'string' ? [{ names: stored as Names, state: 'held', since: 0 }] : (stored as Claims);
}

const getClaims = (productId: string) => changed.get(productId) ?? readClaims(productId);

async function changeClaims(productId: string, change: (claims: Claims) => Claims | Promise<Claims>): Promise<void> {
  const next = getClaims(productId).then(change);
  changed.set(productId, next);
  await claims.keep(productId, await next);
}

const claimOf = (names: Names, state: Claim['state']): Claim => ({ names, state, since: Date.now() });

/** The user asks for the pass. */
export async function addClaim(productId: string): Promise<void> {
  const user = getUserNames();
  await changeClaims(productId, async (known) => [claimOf(await user, 'asked'), ...known]);
}

/** What becomes of the last request. The store's answer can come when somebody else is signed in. */
const answerLast = (productId: string, change: (names: Names) => Claims) =>
  changeClaims(productId, (known) => {
    const last = known.findIndex(({ state }) => state === 'asked');
    return known.flatMap((claim, index) => (index === last ? change(claim.names) : claim));
  });

/** The buyer waits for somebody's approval. */
export const deferClaim = (productId: string) => answerLast(productId, (names) => [claimOf(names, 'deferred')]);

/** The buyer has changed his mind. What he has asked for before may still be allowed. */
export const withdrawClaim = (productId: string) => answerLast(productId, () => []);

/** The store has refused the buyer: for good, or until his bank has had a word with him. */
export const refuseClaim = (productId: string) => answerLast(productId, (names) => [claimOf(names, 'refused')]);

/**
 * The person with these names has got the pass. While a subscription runs, the store sells it to nobody else; a day pass
 * is held by nobody. Before the store's products are loaded it isn't known which of them it is.
 */
export const settleClaims = (productId: string, buyer: Names, isSubscription: boolean | undefined) =>
  changeClaims(productId, (known) => {
    const isSettled = ({ names, state }: Claim) => state === 'held' || !names.length || isOf(buyer)(names);
    const others = isSubscription ? [] : known.filter((claim) => !isSettled(claim));
    return isSubscription === false ? others : [claimOf(buyer, 'held'), ...others];
  });

/**
 * For whom the store has sold the pass: for who waits for it, else for whom the store has just refused, else for who holds
 * it, else for whom it has long left without it; of several for who has asked last. In doubt it is for the person with
 * these names, who is signed in.
 */
export async function findBuyer(productId: string, user: Names): Promise<Names> {
  const known = await getClaims(productId);
  const isAwaited = (claim: Claim) => claim.state === 'deferred' || (claim.state === 'asked' && isRecent(claim));
  const isJustRefused = (claim: Claim) => claim.state === 'refused' && isRecent(claim);
  const isHeld = ({ state }: Claim) => state === 'held';
  const claim = known.find(isAwaited) ?? known.find(isJustRefused) ?? known.find(isHeld) ?? known[0];
  return claim?.names.length ? claim.names : user;
}
