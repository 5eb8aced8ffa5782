import { isRecord } from './objects';

/** Looked up once, since adapters ask for each title many times. */
const { isArray } = Array;

export const isValidArray = (value: unknown): value is unknown[] => isArray(value);

/** What a service may have sent in place of a list counts as an empty one. */
export const listOf = <Item>(value: readonly Item[] | null | undefined): Item[] =>
  isValidArray(value) ? (value as Item[]) : [];

/** The records of a list that came from outside: what is none costs itself, not the others. */
export const recordsOf = <Item extends object>(value: readonly (Item | null)[] | null | undefined): Item[] =>
  listOf(value).filter((entry): entry is Item => isRecord(entry));
