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
 * By transaction: whose it is, until it is handed over. Then true, though the store has not heard of it: it goes on telling
 * of it.
 */
export const unfinished = entry<Names | true>(STORAGE_KEY.PASS_UNFINISHED_PREFIX);

/**
 * Somebody's claim on a pass: people of one household pay from one account of the store, which doesn't say who has bought.
 * Whoever got the pass holds it, and has it renewed.
 */
type Claim = Readonly<{ names: Names; state: 'asked' | 'refused' | 'held'; since: number }>;
/** The newest first. */
type Claims = readonly Claim[];
const claims = entry<Claims | Names>(STORAGE_KEY.PASS_BUYER_PREFIX);

/** Milliseconds in which a bank that has refused a payment may still allow it, once it has had a word with the buyer. */
const LONGEST_WORD_WITH_BANK = 3_600_000;

/** As they were last changed in this run: a full device can't store them. */
const changed = new Map<string, Promise<Claims>>();

async function readClaims(productId: string): Promise<Claims> {
  const stored = (await claims.read(productId)) ?? [];
  // Earlier versions knew the last buyer only.
  return typeof stored[0] === 'string' ? [{ names: stored as Names, state: 'held', since: 0 }] : (stored as Claims);
}
const getClaims = (productId: string) => changed.get(productId) ?? readClaims(productId);

async function changeClaims(
  productId: string,
  change: (claims: Claims, user: Names) => Claims,
  user: Names | Promise<Names> = getUserNames(),
): Promise<void> {
  const next = Promise.all([getClaims(productId), user]).then(([known, names]) => change(known, names));
  changed.set(productId, next);
  await claims.keep(productId, await next);
}

const claimOf = (names: Names, state: Claim['state']): Claim => ({ names, state, since: Date.now() });

/** Without what the user has asked for last. What he has asked for before may still be allowed. */
function withoutLast(known: Claims, user: Names): Claims {
  const last = known.find(({ names, state }) => state === 'asked' && isOf(user)(names));
  return known.filter((claim) => claim !== last);
}

/** The user asks for the pass. */
export const addClaim = (productId: string) =>
  changeClaims(productId, (known, user) => [claimOf(user, 'asked'), ...known]);

/** The user has changed his mind. */
export const withdrawClaim = (productId: string) => changeClaims(productId, withoutLast);

/** The store has refused the user: for good, or until his bank has had a word with him. */
export const refuseClaim = (productId: string) =>
  changeClaims(productId, (known, user) => [
    claimOf(user, 'refused'),
    ...withoutLast(known, user).filter(({ names, state }) => state !== 'refused' || !isOf(user)(names)),
  ]);

/** The person with these names has got the pass. While a subscription runs, the store sells it to nobody else. */
export const settleClaims = (productId: string, buyer: Names, isSubscription: boolean) =>
  changeClaims(
    productId,
    (known) => [
      claimOf(buyer, 'held'),
      ...known.filter(({ names, state }) => !isSubscription && state !== 'held' && !isOf(buyer)(names)),
    ],
    buyer,
  );

/** For whom the store has sold the pass, while the person with these names is signed in. In doubt it is for him. */
export async function findBuyer(productId: string, user: Names): Promise<Names> {
  const known = await getClaims(productId);
  const isWaiting = ({ state, since }: Claim) =>
    state === 'asked' || (state === 'refused' && Date.now() - since < LONGEST_WORD_WITH_BANK);
  const claim =
    known.find((own) => isWaiting(own) && isOf(user)(own.names)) ??
    known.find(({ state }) => state === 'asked') ??
    known.find(({ state }) => state === 'held') ??
    known[0];
  return claim?.names.length ? claim.names : user;
}
