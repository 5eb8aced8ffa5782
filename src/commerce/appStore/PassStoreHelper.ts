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

/** By transaction: what was handed over, though the store has not heard of it. It goes on telling of it. */
export const unfinished = entry<true>(STORAGE_KEY.PASS_UNFINISHED_PREFIX);

/** All the names of one person. */
type Names = readonly string[];
/**
 * Who has a claim on a pass: people of one household pay from one account of the store, which doesn't say who has bought.
 * First stands whoever got it last, and has it renewed, then those who have asked for it since.
 */
type Claims = readonly [holder: Names, ...waiting: Names[]];
const claims = entry<Claims | Names>(STORAGE_KEY.PASS_BUYER_PREFIX);

/** As they were last changed in this run: a full device can't store them. */
const changed = new Map<string, Promise<Claims>>();

async function readClaims(productId: string): Promise<Claims> {
  const stored = await claims.read(productId);
  if (!stored?.length) return [[]];
  // Earlier versions knew the last buyer only.
  return typeof stored[0] === 'string' ? [stored as Names] : (stored as Claims);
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

const isOf = (user: Names) => (names: Names) => names.some((name) => user.includes(name));

/** The user asks for the pass, and comes before whoever has asked earlier. */
export const addClaim = (productId: string) => changeClaims(productId, (known, user) => [...known, user]);

/** The user has changed his mind. What he has asked for before may still be allowed. */
export const withdrawClaim = (productId: string) =>
  changeClaims(productId, ([holder, ...waiting], user) => {
    const last = waiting.map(isOf(user)).lastIndexOf(true);
    return [holder, ...waiting.filter((_, index) => index !== last)];
  });

/** The person with these names has got the pass. */
export const settleClaims = (productId: string, buyer: Names) =>
  changeClaims(
    productId,
    ([, ...waiting]) => [buyer, ...waiting.filter((names) => names.length > 0 && !isOf(buyer)(names))],
    buyer,
  );

/** Whether the pass, when the store sells it, is for the person with these names. In doubt it is. */
export async function hasClaim(productId: string, person: Names): Promise<boolean> {
  const names = (await getClaims(productId)).at(-1)!;
  return !names.length || !person.length || isOf(person)(names);
}
