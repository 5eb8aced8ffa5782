import { giveHostTime } from '../../foundation/patience';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { digestsOf } from '../../identity/deviceRecord';

/**
 * When a person last ordered each product. It is stored, since people close the app in the middle of a payment, and open
 * it again to try once more. Storage that fails must not cost anybody a purchase.
 */
export const marksOf = (buyer: string | null, ids: readonly string[]): string[] =>
  digestsOf(ids.map((id) => `${buyer} ${id}`)).map((digest) => `${STORAGE_KEY.ORDER_PREFIX}_${digest}`);

const WHAT = 'mark of an order';

/** What a full device has refused to store. */
const unstored = new Map<string, number>();

export async function setMarks(marks: readonly string[]): Promise<void> {
  const now = Date.now();
  const store = () => AsyncStorageWrapper.multiSet(marks.map((mark) => [mark, now])).then(() => true);
  const isStored = await giveHostTime(store, WHAT);
  if (!isStored) for (const mark of marks) unstored.set(mark, now);
}

/** Nothing came of the order. */
export async function removeMarks(marks: readonly string[]): Promise<void> {
  for (const mark of marks) unstored.delete(mark);
  await giveHostTime(() => AsyncStorageWrapper.multiRemove(marks), WHAT);
}

/** When the products were ordered, in milliseconds, as far as there are marks of it. */
export async function getOrderTimes(marks: readonly string[]): Promise<number[]> {
  const stored = (await giveHostTime(() => AsyncStorageWrapper.multiGet(marks), WHAT)) ?? {};
  return [...Object.values(stored), ...marks.map((mark) => unstored.get(mark))].filter(
    (time) => typeof time === 'number',
  );
}
