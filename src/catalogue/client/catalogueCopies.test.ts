import type { FallbackStore } from '../../foundation/storage/AsyncStorageWrapper';

const disk = new Map<string, string>();
beforeEach(() => disk.clear());

/** The store as the app's next process finds it. */
function startProcess(): FallbackStore {
  let store!: FallbackStore;
  jest.isolateModules(() => {
    jest.requireActual<typeof import('../../../simulator/storage')>('../../../simulator/storage').keepIn({
      getItem: (key) => disk.get(key) ?? null,
      setItem: (key, text) => void disk.set(key, text),
      removeItem: (key) => void disk.delete(key),
      keys: () => [...disk.keys()],
      clear: () => disk.clear(),
    });
    store = jest.requireActual<typeof import('./catalogueCopies')>('./catalogueCopies').catalogueCopies;
  });
  return store;
}

test('keeps the newest copy of each address beyond the end of the process', async () => {
  const store = startProcess();
  await store.setValue('a', { version: 1 });
  await store.setValue('a', { version: 2 });
  await Promise.all([store.setValue('b', ['b']), store.setValue('c d', 'c')]);
  const next = startProcess();
  await expect(Promise.all(['a', 'b', 'c d', 'e'].map((url) => next.getValue(url)))).resolves.toEqual([
    { version: 2 },
    ['b'],
    'c',
    null,
  ]);
  await next.removeValue('a');
  await expect(startProcess().getValue('a')).resolves.toBeNull();
  expect(disk.size).toBe(2);
});

test('makes room by dropping what was fetched longest ago, but never the home page', async () => {
  const page = 'x'.repeat(1_000_000);
  disk.set('values/language', '"de"');
  const store = startProcess();
  await store.setValue('home', `${page} and more`);
  for (const url of ['a', 'b', 'c', 'a', 'd', 'e', 'e']) await store.setValue(url, page);
  const kept = await Promise.all(['home', 'a', 'b', 'c', 'd', 'e'].map((url) => store.getValue(url)));
  expect(kept.map(Boolean)).toEqual([true, true, false, false, true, true]);
  expect(disk.get('values/language')).toBe('"de"');
});

test('keeps a page however long it is, in rows that Android can read back', async () => {
  const page = ['ä'.repeat(3_000_000), 'b'.repeat(2_000_000)];
  const store = startProcess();
  await store.setValue('home', page);
  await store.setValue('a', 'a');
  expect(Math.max(...[...disk.values()].map((row) => Buffer.byteLength(row)))).toBeLessThan(2_000_000);
  const next = startProcess();
  await expect(next.getValue('home')).resolves.toEqual(page);
  await next.removeValue('home');
  expect(disk.size).toBe(1);
});
