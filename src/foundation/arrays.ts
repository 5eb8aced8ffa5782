import { getNestedPropOrNull } from './objects';

export const isValidArray = (value: unknown): value is unknown[] => Array.isArray(value);

const listOf = (value: unknown): unknown[] => (isValidArray(value) ? value : []);

export const filterStringsFromArray = (list: unknown): string[] =>
  listOf(list).filter((item) => typeof item === 'string');

export const commaSeparatedStringFromArray = (list: unknown): string => listOf(list).join(', ');

export function getObjectFromArray<Item>(list: readonly Item[], property: string, value: string): Item | null {
  if (typeof property !== 'string' || typeof value !== 'string') return null;
  return (listOf(list) as Item[]).find((item) => getNestedPropOrNull(item, [property]) === value) ?? null;
}

/** Blanks don't count in the comparison. */
export function getIndexOfStringFromArray(text: string, list: readonly string[], isCaseSensitive: boolean): number {
  if (typeof text !== 'string' || typeof isCaseSensitive !== 'boolean') return -1;
  if (filterStringsFromArray(list).length !== listOf(list).length) return -1;
  const plain = (item: string) => (isCaseSensitive ? item : item.toLowerCase()).replaceAll(' ', '');
  return (listOf(list) as string[]).findIndex((item) => plain(item) === plain(text));
}
