import { createAsyncStorage } from '@react-native-async-storage/async-storage';
import type { FallbackStore } from '../../foundation/storage/AsyncStorageWrapper';
import { isConnected } from '../../foundation/NetworkUtil';

/** In characters. Android can't read back a row of more than 2 MB. */
const LONGEST_COPY = 1_500_000;
const ALL_COPIES = 4_000_000;

/** The key tells when the copy was made, how long it is and whose it is, so that no index has to be written. */
type Copy = { key: string; url: string; length: number };

function readKey(key: string): Copy {
  const [, length, url = ''] = /^\d+ (\d+) (.*)$/.exec(key) ?? [];
  return { key, url, length: Number(length ?? 0) };
}

/** A database of their own: neither their size nor their end touches the settings. */
const storage = () => createAsyncStorage('catalogue');

/** The newest first. */
let copies: Copy[] | undefined;

async function readKeys(): Promise<void> {
  if (copies) return;
  const keys = await storage().getAllKeys();
  copies ??= keys.sort().reverse().map(readKey);
}

/** Removes what is unwanted, what has a newer copy, and the oldest copies that there is no more room for. */
async function tidy(isUnwanted: (copy: Copy) => boolean = () => false): Promise<void> {
  await readKeys();
  const seen = new Set<string>();
  const removed = new Set<string>();
  let room = ALL_COPIES;
  for (const copy of copies!) {
    if (isUnwanted(copy) || seen.has(copy.url) || copy.length > room) removed.add(copy.key);
    else room -= copy.length;
    seen.add(copy.url);
  }
  if (!removed.size) return;
  copies = copies!.filter(({ key }) => !removed.has(key));
  await storage().removeMany([...removed]);
}

/** The last good answers of the content-management service, by address. Those fetched last are kept. */
export const catalogueCopies: FallbackStore = {
  async getValue(url) {
    await readKeys();
    const copy = copies!.find((stored) => stored.url === url);
    const text = copy && (await storage().getItem(copy.key));
    return text ? (JSON.parse(text) as unknown) : null;
  },

  async setValue(url, value) {
    // The page goes to the host first: writing it as text takes as long as adapting it.
    await new Promise((resolve) => setTimeout(resolve));
    const text = JSON.stringify(value);
    if (text.length > LONGEST_COPY) return;
    const key = `${Date.now()} ${text.length} ${url}`;
    await storage().setItem(key, text);
    await readKeys();
    copies = [readKey(key), ...copies!.filter((copy) => copy.key !== key)];
    await tidy();
  },

  removeValue: (url) => tidy((copy) => copy.url === url),

  shouldUseFallbackWithoutRequest: async () => !isConnected(),
};
