import { listOf } from '../../foundation/arrays';
import { logObject } from '../../foundation/logObject';

/** The records of a list. What can't be read is left out: one broken title must not cost the whole page. */
export function adaptEach<Item, Result>(
  items: readonly Item[],
  adapt: (item: Item, index: number) => Result,
): Result[] {
  const records: Result[] = [];
  let index = 0;
  // A long text in place of the list would give a record for each of its signs.
  for (const item of listOf(items)) {
    try {
      records.push(adapt(item, index++));
    } catch (error) {
      logObject(error, 'entry of a page');
    }
  }
  return records;
}
