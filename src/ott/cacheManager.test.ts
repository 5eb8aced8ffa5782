import { type CacheManagerOptions, cacheManager, clearResponseCache } from './cacheManager';
import { inMemoryCache } from './inMemoryCache';

const HOUR = 3_600_000;
let now: number;
let requests: number;
beforeEach(() => {
  now = 1_000_000;
  requests = 0;
});

const timeService = { getUnixTime: () => Promise.resolve(now) };
const manager = (options: CacheManagerOptions = {}) =>
  cacheManager({ cache: inMemoryCache(), timeService, durationUntilInvalidatedAsCache: HOUR, ...options });
const send =
  (status = 200) =>
  () =>
    Promise.resolve({ status, body: `answer ${++requests}` });
const fail = () => Promise.reject(new Error('Offline'));

describe('a request through the cache', () => {
  test.each<[string, number, boolean, string]>([
    ['answers from a fresh item', HOUR - 1, false, 'answer 1'],
    ['asks again for an old one', HOUR, false, 'answer 2'],
    ['asks again when the clock was set back', -1, false, 'answer 2'],
    ['asks again when told to', 0, true, 'answer 2'],
  ])('%s', async (_, later, forceRefresh, data) => {
    const cache = manager();
    await cache.executeRequest(send(), 'list');
    now += later;
    expect(await cache.executeRequest(send(), 'list', forceRefresh)).toMatchObject({ data });
    expect(await cache.getData('list')).toBe(data);
  });

  test('asks again for an invalidated item', async () => {
    const cache = manager();
    await cache.executeRequest(send(), 'list');
    await cache.invalidateData('list');
    expect(await cache.getData('list')).toBeNull();
    expect(await cache.executeRequest(send(), 'list')).toMatchObject({ data: 'answer 2' });
  });

  test.each<[string, (cache: ReturnType<typeof manager>) => Promise<unknown>, unknown]>([
    ['replace a newer one', (cache) => cache.executeRequest(send(), 'list', true), 'answer 1'],
    ['outlast an invalidation', (cache) => cache.invalidateData('list'), null],
    ['outlast a deletion', (cache) => cache.deleteData('list'), null],
  ])('a late answer does not %s', async (_, change, kept) => {
    // Clients make a manager for each call.
    const store = inMemoryCache();
    const cache = manager({ cache: store });
    let arrive!: () => void;
    const isOnItsWay = new Promise<void>((resolve) => (arrive = resolve));
    const late = cache.executeRequest(() => isOnItsWay.then(send()), 'list');
    await change(manager({ cache: store }));
    arrive();
    expect(await late).toMatchObject({ data: `answer ${requests}` });
    expect(await cache.getData('list')).toBe(kept);
  });

  test('is kept in its own store, whatever happens to another', async () => {
    const cache = manager();
    const answer = cache.executeRequest(() => manager().deleteData('list').then(send()), 'list');
    expect(await answer).toMatchObject({ data: 'answer 1' });
    expect(await cache.getData('list')).toBe('answer 1');
  });

  test('gives the failure, or an older item when that may stand in', async () => {
    const cache = manager({ durationUntilInvalidatedAsFallback: 2 * HOUR });
    expect(await cache.executeRequest(fail, 'list')).toEqual({ error: new Error('Offline') });
    await cache.executeRequest(send(), 'list');
    now += HOUR;
    expect(await cache.executeRequest(fail, 'list')).toEqual({ data: 'answer 1' });
    now += HOUR;
    expect(await cache.executeRequest(fail, 'list')).toEqual({ error: new Error('Offline') });
  });

  test('stores and removes by status', async () => {
    const cache = manager({ removeFromCachePolicy: [404] });
    await cache.executeRequest(send(), 'list');
    await cache.executeRequest(send(202), 'list', true);
    expect(await cache.getData('list')).toBe('answer 1');
    await cache.executeRequest(send(404), 'list', true);
    expect(await cache.getData('list')).toBeNull();
  });

  test('works without a store, and with one that fails', async () => {
    const broken = { getValue: fail, setValue: fail, removeValue: fail };
    const logError = jest.fn(fail);
    for (const cache of [undefined, broken]) {
      const caching = manager({ cache, loggingService: { logError } });
      expect(await caching.executeRequest(send(), 'list')).toMatchObject({ data: `answer ${requests}` });
      expect(await caching.getData('list')).toBeNull();
    }
    expect(logError).toHaveBeenCalledTimes(3);
  });
});

test('one user’s lists do not reach the next, not even those that arrive after the sign-out', async () => {
  const values = new Map<string, unknown>([['language', 'en']]);
  const cache = manager({
    cache: {
      getValue: (key) => Promise.resolve(values.get(key)),
      setValue: (key, value) => Promise.resolve(values.set(key, value)),
      removeValue: (key) => Promise.resolve(values.delete(key)),
    },
  });
  await cache.updateData('watchlist', ['mine']);
  let answer: (response: { status: number; body: unknown }) => void;
  const underWay = cache.executeRequest(
    () => new Promise<Parameters<typeof answer>[0]>((resolve) => (answer = resolve)),
    'continue watching',
  );
  await new Promise(setImmediate);
  await clearResponseCache((prefix) => {
    const keys = [...values.keys()].filter((key) => key.startsWith(prefix));
    return Promise.resolve(keys.forEach((key) => values.delete(key)));
  });
  answer!({ status: 200, body: ['mine'] });
  await underWay;
  expect([...values.keys()]).toEqual(['language']);
});

test('without a store any options will do', async () => {
  const caching = manager({ cache: undefined, saveToCachePolicy: null as never });
  expect(await caching.executeRequest(send(), 'list')).toMatchObject({ data: 'answer 1' });
});

test.each<[string, object]>([
  ['When cache is passed the given saveToCachePolicy parameter is expected to be defined', { saveToCachePolicy: null }],
  ['The given saveToCachePolicy parameter is expected to be an array', { saveToCachePolicy: 200 }],
  ['The given removeFromCachePolicy should not be an empty array', { removeFromCachePolicy: [] }],
  [
    'The given durationUntilInvalidatedAsCache parameter is expected to be a number',
    { durationUntilInvalidatedAsCache: '1' },
  ],
  ['When durationUntilInvalidatedAsFallback is passed, it should >= 1', { durationUntilInvalidatedAsFallback: 0 }],
])('refuses wrong options: %s', (message, options) => {
  expect(() => manager(options)).toThrow(message);
  expect(() => manager({ ...options, cache: undefined })).not.toThrow();
});

test('needs a key', () => {
  const message = 'The given cacheKey parameter is null, undefined or empty string';
  const cache = manager();
  for (const operation of ['getData', 'invalidateData', 'deleteData'] as const) {
    expect(() => cache[operation]('')).toThrow(message);
  }
});
