import { logObject } from '../../foundation/logObject';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';

/**
 * When each product was last ordered. It is stored, since people close the app in the middle of a payment, and open it
 * again to try once more. Storage that fails must not cost anybody a purchase.
 */
const keyOf = (id: string) => `${STORAGE_KEY.ORDER_PREFIX}_${id}`;
const log = (error: unknown) => logObject(error, 'mark of an order');

export const markOrder = (ids: readonly string[]) =>
  AsyncStorageWrapper.multiSet(ids.map((id) => [keyOf(id), Date.now()])).catch(log);

/** Nothing came of it. */
export const unmarkOrder = (ids: readonly string[]) => AsyncStorageWrapper.multiRemove(ids.map(keyOf)).catch(log);

/** In milliseconds, of those that were ordered. */
export async function getOrderTimes(ids: readonly string[]): Promise<number[]> {
  const times = await AsyncStorageWrapper.multiGet(ids.map(keyOf));
  return Object.values(times).filter((time) => typeof time === 'number');
}
