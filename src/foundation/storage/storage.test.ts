import AsyncStorage from '@react-native-async-storage/async-storage';
import { onHostCall } from '../../../simulator/nativeModules';
import { host } from '../../host/host';
import { cacheManager, clearResponseCache } from '../../ott';
import { parseJson } from '../../ott/jsonText';
import { AsyncStorageService, AsyncStorageWrapper, ERROR_KEYS, STORAGE_KEY } from './AsyncStorageWrapper';
import { OttTokenStorage } from './OttTokenStorage';
import { Preferences } from './Preferences';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

type Cache = ReturnType<typeof cacheManager>;

let connected = true;
const service = new AsyncStorageService({ nativeStorageInstance: AsyncStorage, isConnectedGetter: () => connected });
beforeEach(async () => {
  ServiceLocator.reset();
  ServiceLocator.register(ServiceTokens.ASYNC_STORAGE, service);
  await AsyncStorageWrapper.clear();
});

test('values come back as they were; a missing or damaged one is null', async () => {
  await AsyncStorageWrapper.multiSet([
    [STORAGE_KEY.ACCOUNT_MENU, [{ title: 'Help' }]],
    [STORAGE_KEY.CUSTOMER, null],
  ]);
  await AsyncStorageWrapper.setItem(STORAGE_KEY.PARENTAL_PIN_ATTEMPTS, 0);
  await AsyncStorage.setItem(STORAGE_KEY.LANGUAGE, '{');
  await expect(AsyncStorageWrapper.getItem(STORAGE_KEY.PARENTAL_PIN_ATTEMPTS)).resolves.toBe(0);
  await AsyncStorageWrapper.multiRemove([STORAGE_KEY.PARENTAL_PIN_ATTEMPTS]);
  await expect(
    AsyncStorageWrapper.multiGet(['accountMenu', 'customer', 'language', 'parentalPinAttempts']),
  ).resolves.toEqual({ accountMenu: [{ title: 'Help' }], customer: null, language: null, parentalPinAttempts: null });
});

test('an answer that was changed is stored as it is now', async () => {
  const change = () => Object.assign(parseJson('{"a":1}') as object, { a: 2 });
  await AsyncStorageWrapper.setItem('one', change());
  await AsyncStorageWrapper.multiSet([['another', change()]]);
  await expect(AsyncStorageWrapper.multiGet(['one', 'another'])).resolves.toEqual({ one: { a: 2 }, another: { a: 2 } });
});

test('a device that is busy for a moment keeps and removes all the same', async () => {
  for (const call of ['setItem', 'setMany', 'removeItem', 'removeMany'] as const) {
    jest.spyOn(AsyncStorage, call).mockRejectedValueOnce(new Error('Busy'));
  }
  await service.setItem('one', 1);
  await service.multiSet([
    ['two', 2],
    ['three', 3],
  ]);
  expect(await service.multiGet(['one', 'two', 'three'])).toEqual({ one: 1, two: 2, three: 3 });
  await service.removeItem('one');
  await service.multiRemove(['two']);
  expect(await AsyncStorage.getAllKeys()).toEqual(['three']);
});

test('what can not be read counts as absent', async () => {
  jest.spyOn(AsyncStorage, 'getItem').mockRejectedValueOnce(new Error('Disk'));
  jest.spyOn(AsyncStorage, 'getMany').mockRejectedValueOnce(new Error('Disk'));
  await expect(AsyncStorageWrapper.getItem('customer')).resolves.toBeNull();
  await expect(AsyncStorageWrapper.multiGet(['customer'])).resolves.toEqual({ customer: null });
});

test.each<[string, () => Promise<unknown>, string]>([
  ['no value', () => service.setItem('a', undefined), ERROR_KEYS.INVALID_KEY_VALUE],
  ['a key that is no text', () => service.getItem(1 as never), ERROR_KEYS.INVALID_KEY],
  ['a single key for many', () => service.multiGet('a' as never), ERROR_KEYS.INVALID_KEY_MULTI],
])('%s is refused', (_, operation, message) => expect(operation()).rejects.toThrow(message));

test('the cached answers of a user can be removed at once, and nothing else', async () => {
  await cacheManager({ cache: service.asFallbackStore() }).updateData('watchlist', ['mine']);
  await service.setItem(STORAGE_KEY.LANGUAGE, 'en');
  await clearResponseCache(AsyncStorageWrapper.removeByPrefix);
  expect(await AsyncStorage.getAllKeys()).toEqual([STORAGE_KEY.LANGUAGE]);
});

test('an answer on its way is not kept after another client has removed what was there', async () => {
  const [client, other] = [1, 2].map(() => cacheManager({ cache: service.asFallbackStore() })) as [Cache, Cache];
  const send = () => other.deleteData('list').then(() => ({ status: 200, body: 'old' }));
  await client.executeRequest(send, 'list');
  expect(await client.getData('list')).toBeNull();
});

test('without the service the promise fails', async () => {
  ServiceLocator.reset();
  await expect(AsyncStorageWrapper.getItem('a')).rejects.toThrow('not registered');
});

test('the fallback store answers without a request only when offline', async () => {
  const store = service.asFallbackStore();
  await store.setValue('https://hexo.test/node', { id: 1 });
  await expect(store.getValue('https://hexo.test/node')).resolves.toEqual({ id: 1 });
  await expect(store.shouldUseFallbackWithoutRequest()).resolves.toBe(false);
  connected = false;
  await expect(store.shouldUseFallbackWithoutRequest()).resolves.toBe(true);
});

test('a user token that the host refuses to remove counts as none', async () => {
  await OttTokenStorage.setValue('', 'token');
  const removal = jest.spyOn(host.RNUserCredentialStorage, 'removeOttToken').mockRejectedValue(new Error('Locked'));
  await OttTokenStorage.deleteValue();
  removal.mockRestore();
  expect(await OttTokenStorage.getValue()).toBe('');
});

test('the host takes texts and objects before the key, booleans after it', () => {
  const calls: unknown[][] = [];
  const stop = onHostCall(({ method, args }) => calls.push([method, ...args]));
  Preferences.setString('language', 'en');
  Preferences.setObject('featureToggles', { downloads: true });
  Preferences.setBoolean('HdEntitlement', true);
  stop();
  expect(calls).toEqual([
    ['setString', 'en', 'language'],
    ['setObject', { downloads: true }, 'featureToggles'],
    ['setBoolean', 'HdEntitlement', true],
  ]);
});
