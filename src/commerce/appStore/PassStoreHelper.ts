import { giveHostTime } from '../../foundation/patience';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { readDeviceRecord } from '../../identity/deviceRecord';
import type { SelectedProductRecord } from '../../state/storeKit';

const WHAT = 'the chosen pass';

/**
 * What was chosen, by the app store's identifier: the store may tell of a purchase only in a later run of the app.
 * Storage that fails, or never answers, must not cost anybody a purchase.
 */
const entry = <Value>(prefix: string) => ({
  keep: (productId: string, value: Value) =>
    giveHostTime(() => AsyncStorageWrapper.setItem(`${prefix}_${productId}`, value), WHAT),
  read: (productId: string) => giveHostTime(() => AsyncStorageWrapper.getItem<Value>(`${prefix}_${productId}`), WHAT),
});

const passName = entry<string | null>(STORAGE_KEY.PASS_NAME_PREFIX);
const selectedProduct = entry<SelectedProductRecord>(STORAGE_KEY.PASS_SELECTED_PREFIX);
const buyer = entry<readonly string[]>(STORAGE_KEY.PASS_BUYER_PREFIX);

export const { keep: setPassName, read: getPassName } = passName;
export const getSelectedProduct = selectedProduct.read;
export const setSelectedProduct = (product: SelectedProductRecord) => selectedProduct.keep(product.productId, product);

const getUserNames = async () => (await giveHostTime(readDeviceRecord, WHAT))?.owner ?? [];

const nothing = (): unknown => undefined;
/** Until the store has sold the pass. */
let returnToLastBuyer = nothing;

/** Whoever asks for a pass last gets it: people of one household pay from one account of the store. */
export async function setBuyer(productId: string): Promise<void> {
  const [lastBuyer, userNames] = await Promise.all([buyer.read(productId), getUserNames()]);
  returnToLastBuyer = () => buyer.keep(productId, lastBuyer ?? []);
  await buyer.keep(productId, userNames);
}

/** Whoever has asked before, and waits for an approval, still gets the pass when the next one doesn't buy it. */
export const forgetLastAsker = (): void => void returnToLastBuyer();
export const confirmLastAsker = (): void => void (returnToLastBuyer = nothing);

/** Whether the user, and not somebody who was signed in before, has asked for the pass. In doubt he has. */
export async function isBuyer(productId: string): Promise<boolean> {
  const [buyerNames, userNames] = await Promise.all([buyer.read(productId), getUserNames()]);
  return !buyerNames?.length || !userNames.length || buyerNames.some((name) => userNames.includes(name));
}
