import { logObject } from '../../foundation/logObject';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';

/**
 * When each product was last ordered. It is stored, since people close the app in the middle of a payment, and open it
 * again to try once more. Storage that fails must not cost anybody a purchase.
 */
const keyOf = (id: string) => `${STORAGE_KEY.ORDER_PREFIX}_${id}`;
const log = (error: unknown) => logObject(error, 'mark of an order');

/** What a full device has refused to store. */
const unstored = new Map<string, number>();

export async function markOrder(ids: readonly string[]): Promise<void> {
  const now = Date.now();
  try {
    await AsyncStorageWrapper.multiSet(ids.map((id) => [keyOf(id), now]));
  } catch (error) {
    log(error);
    for (const id of ids) unstored.set(id, now);
  }
}

/** Nothing came of it. */
export async function unmarkOrder(ids: readonly string[]): Promise<void> {
  for (const id of ids) unstored.delete(id);
  await AsyncStorageWrapper.multiRemove(ids.map(keyOf)).catch(log);
}

/** In milliseconds, of those that were ordered. */
export async function getOrderTimes(ids: readonly string[]): Promise<number[]> {
  const stored = await AsyncStorageWrapper.multiGet(ids.map(keyOf));
  return [...Object.values(stored), ...ids.map((id) => unstored.get(id))].filter((time) => typeof time === 'number');
}
