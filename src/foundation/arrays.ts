import { getNestedPropOrNull } from './objects';

/** Looked up once, since adapters ask for each title many times. */
const { isArray } = Array;

export const isValidArray = (value: unknown): value is unknown[] => isArray(value);

/** What a service may have sent in place of a list counts as an empty one. */
export const listOf = <Item>(value: readonly Item[] | null | undefined): Item[] =>
  isValidArray(value) ? (value as Item[]) : [];

export const filterStringsFromArray = (list: unknown): string[] =>
  listOf(list as unknown[]).filter((item): item is string => typeof item === 'string');

export const commaSeparatedStringFromArray = (list: unknown): string => listOf(list as unknown[]).join(', ');

export function getObjectFromArray<Item>(list: readonly Item[], property: string, value: string): Item | null {
  if (typeof property !== 'string' || typeof value !== 'string') return null;
  return listOf(list).find((item) => getNestedPropOrNull(item, [property]) === value) ?? null;
}

/** Blanks don't count in the comparison. */
export function getIndexOfStringFromArray(text: string, list: readonly string[], isCaseSensitive: boolean): number {
  if (typeof text !== 'string' || typeof isCaseSensitive !== 'boolean') return -1;
  if (filterStringsFromArray(list).length !== listOf(list).length) return -1;
  const plain = (item: string) => (isCaseSensitive ? item : item.toLowerCase()).replaceAll(' ', '');
  return listOf(list).findIndex((item) => plain(item) === plain(text));
}
