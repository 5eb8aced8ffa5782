import { createAsyncStorage } from '@react-native-async-storage/async-storage';
import type { FallbackStore } from '../../foundation/storage/AsyncStorageWrapper';
import { isConnected } from '../../foundation/NetworkUtil';
import { jsonTextOf } from '../../ott/jsonText';

/** In characters, of up to three bytes. Android can't read back a row of more than 2 MB. */
const LONGEST_ROW = 600_000;
const ALL_COPIES = 4_000_000;

/** An answer as text, over as many rows as it needs. `time` is when it was made. */
type Copy = { time: string; length: number; url: string };

/** The keys tell all about a copy, so that no index has to be written. */
const keysOf = ({ time, length, url }: Copy): string[] =>
  Array.from({ length: Math.ceil(length / LONGEST_ROW) }, (_, row) => `${time} ${length} ${row} ${url}`);

/** Each copy is known by its first row. */
function readKey(key: string): Copy[] {
  const [, time, length, url] = /^(\d+) (\d+) 0 (.*)$/.exec(key) ?? [];
  return time && url ? [{ time, length: Number(length), url }] : [];
}

/** A database of their own: neither their size nor their end touches the settings. */
const storage = () => createAsyncStorage('catalogue');

/** The newest first. */
let copies: Copy[] | undefined;

async function readKeys(): Promise<void> {
  if (copies) return;
  const keys = await storage().getAllKeys();
  copies ??= keys.sort().reverse().flatMap(readKey);
}

/**
 * Removes what is unwanted, what has a newer copy, and the oldest copies that there is no more room for. The longest one
 * stays beyond that: it is the home page, which everybody without a connection sees first.
 */
async function tidy(isUnwanted: (copy: Copy) => boolean = () => false): Promise<void> {
  await readKeys();
  const seen = new Set<string>();
  const wanted = copies!.filter((copy) => !isUnwanted(copy) && !seen.has(copy.url) && seen.add(copy.url));
  const longest = Math.max(...wanted.map(({ length }) => length));
  const homePage = wanted.find(({ length }) => length === longest);
  let room = ALL_COPIES;
  const kept = new Set<Copy>();
  for (const copy of wanted) {
    if (copy !== homePage && copy.length > room) continue;
    if (copy !== homePage) room -= copy.length;
    kept.add(copy);
  }
  const removed = copies!.filter((copy) => !kept.has(copy));
  if (!removed.length) return;
  copies = [...kept];
  await storage().removeMany(removed.flatMap(keysOf));
}

/** The last good answers of the content-management service, by address. Those fetched last are kept. */
export const catalogueCopies: FallbackStore = {
  async getValue(url) {
    await readKeys();
    const copy = copies!.find((stored) => stored.url === url);
    if (!copy) return null;
    const keys = keysOf(copy);
    const rows = await storage().getMany(keys);
    // The device may have emptied its storage.
    return JSON.parse(keys.map((key) => rows[key]).join('') || 'null') as unknown;
  },

  async setValue(url, value) {
    // The page goes to the host first.
    await new Promise((resolve) => setTimeout(resolve));
    const text = jsonTextOf(value);
    const copy = { time: String(Date.now()), length: text.length, url };
    const rows = keysOf(copy).map((key, row) => [key, text.slice(row * LONGEST_ROW, (row + 1) * LONGEST_ROW)]);
    await storage().setMany(Object.fromEntries(rows) as Record<string, string>);
    await readKeys();
    copies = [copy, ...copies!.filter((stored) => keysOf(stored)[0] !== keysOf(copy)[0])];
    await tidy();
  },

  removeValue: (url) => tidy((copy) => copy.url === url),

  shouldUseFallbackWithoutRequest: async () => !isConnected(),
};
