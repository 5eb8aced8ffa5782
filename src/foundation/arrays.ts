import { getNestedPropOrNull, isRecord } from './objects';

/** Looked up once, since adapters ask for each title many times. */
const { isArray } = Array;

export const isValidArray = (value: unknown): value is unknown[] => isArray(value);

/** What a service may have sent in place of a list counts as an empty one. */
export const listOf = <Item>(value: readonly Item[] | null | undefined): Item[] =>
  isValidArray(value) ? (value as Item[]) : [];

/** The records of a list that came from outside: what is none costs itself, not the others. */
export const recordsOf = <Item extends object>(value: readonly (Item | null)[] | null | undefined): Item[] =>
  listOf(value).filter((entry): entry is Item => isRecord(entry));

// For clients that take lists as they come.

/** @public The texts of a list, in their order. */
export const filterStringsFromArray = (array: unknown): string[] =>
  listOf(array as unknown[]).filter((item) => typeof item === 'string');

/** @public A list in words; its one item as it is. */
export function commaSeparatedStringFromArray(array: unknown): unknown {
  const list = listOf(array as unknown[]);
  return list.length === 1 ? list[0] : list.join(', ');
}

/** @public The first record whose field holds exactly that text. */
export function getObjectFromArray<Item>(array: readonly Item[], property: string, propertyValue: string): Item | null {
  if (typeof property !== 'string' || typeof propertyValue !== 'string') return null;
  return listOf(array).find((item) => getNestedPropOrNull(item, [property]) === propertyValue) ?? null;
}

/** @public Where a list of texts has a text, blanks apart; -1 where it hasn't. */
export function getIndexOfStringFromArray(string: string, array: readonly string[], isCaseSensitive: boolean): number {
  const texts = filterStringsFromArray(array);
  const isComparable = typeof string === 'string' && typeof isCaseSensitive === 'boolean';
  if (!isComparable || texts.length !== listOf(array).length) return -1;
  const plain = (text: string) => (isCaseSensitive ? text : text.toLowerCase()).replaceAll(' ', '');
  return texts.findIndex((text) => plain(text) === plain(string));
}
