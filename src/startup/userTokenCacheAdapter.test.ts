import { userTokenCacheAdapter } from './userTokenCacheAdapter';

test('a removed token is gone, and a new one comes with the age of the item', async () => {
  let stored: string | null = null;
  let now = 1000;
  const cache = userTokenCacheAdapter({
    timeService: { getUnixTime: () => Promise.resolve(now) },
    userTokenCache: {
      getValue: () => Promise.resolve(stored),
      setValue: (_, token) => Promise.resolve((stored = token)),
      removeValue: () => Promise.resolve((stored = null)),
    },
  });
  expect(await cache.getValue()).toBeNull();

  stored = 'first';
  expect(await cache.getValue()).toEqual({ data: { userToken: 'first' }, lastModifiedDate: 1000, isValid: true });
  now = 2000;
  await cache.removeValue('token');
  expect(await cache.getValue()).toBeNull();
  stored = 'second';
  expect(await cache.getValue()).toEqual({ data: { userToken: 'second' }, lastModifiedDate: 1000, isValid: true });

  await cache.setValue('token', null);
  expect(stored).toBeNull();
  stored = 'third';
  expect(await cache.getValue()).toEqual({ data: { userToken: 'third' }, lastModifiedDate: 2000, isValid: true });
});
