import { nativeModules } from '../../simulator/nativeModules';
import { registerServices, serve } from '../../test/services';
import { personaStoreHasItems } from '../state/personaStore';
import { getStore } from '../state/store';
import { initialise } from '../foundation/documents/ConfigService';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { createOVPPartnersManagerService, createOVPTokenService, createOVPUserDetailsService } from './OvpService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';

/** Starts a tablet on which somebody is signed in, and gives the requests that follow. */
async function start(document: object = {}) {
  const config = {
    hexo: {},
    platform: 'IOS',
    provider: 'QOR',
    territory: 'GB',
    proposition: 'QORTV',
    rzqEndpointHost: 'https://ovp.example',
    ...document,
  };
  registerServices({ device: 'tablet' });
  const fetch = serve({
    'config.json': config,
    'features.json': { none: false },
    'stylesheet.json': {},
    'https://ovp.example/auth/tokens': { userToken: 'user token' },
    '/api/processTransactions': { granted: true },
  });
  await initialise();
  await UserCredentialsStorage.setValue('user', 'sign-in token');
  await OttTokenStorage.deleteValue();
  fetch.mockClear();
  return fetch.mock.calls as unknown as [url: string, options: { headers: object; body: string }][];
}
const personaIn = ([, { body }]: [string, { body: string }]) =>
  (JSON.parse(body) as { auth: { personaId?: string } }).auth.personaId;

test('a user token is asked for with the values in force', async () => {
  const requests = await start();
  expect(await createOVPTokenService('p1').clearTokenAndRequestNewOne()).toBe('user token');
  const market = { provider: 'QOR', providerTerritory: 'GB', proposition: 'QORTV' };
  expect(JSON.parse(requests[0]![1].body)).toEqual({
    auth: { authScheme: 'OAUTH', authToken: 'sign-in token', ...market, personaId: 'p1' },
    device: { type: 'TABLET', platform: 'IOS', id: 'simulated-device' },
  });
});

test("another persona gets one token of its own, and stays out of the host's slot, which is the token's", async () => {
  const requests = await start();
  const service = createOVPTokenService('p1');
  await service.getOVPTokenFromCacheOrRequestANewOne('p2');
  expect(await OttTokenStorage.getValue()).toBe('user token');
  expect(await service.getOVPTokenFromCacheOrRequestANewOne('p2')).toBe('user token');
  expect(requests.map(personaIn)).toEqual(['p2']);
});

test('a device that has no room for a token can use it all the same', async () => {
  await start();
  const full = jest.spyOn(nativeModules.RNUserCredentialStorage, 'addOttToken').mockRejectedValue(new Error('No room'));
  expect(await createOVPTokenService('p1').getOVPTokenFromCacheOrRequestANewOne()).toBe('user token');
  full.mockRestore();
});

test('a silent service is given up after ten seconds: all else waits for the token', async () => {
  await start();
  jest.useFakeTimers();
  globalThis.fetch = (_, options) =>
    new Promise((_resolve, reject) => {
      options!.signal!.onabort = () => reject(new Error('Given up'));
    });
  const settled = jest.fn();
  createOVPTokenService('p1').clearTokenAndRequestNewOne().catch(settled);
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(settled).toHaveBeenCalled();
});

test('takes the persona of the store unless one is given, if only null', async () => {
  const requests = await start();
  await createOVPTokenService().clearTokenAndRequestNewOne();
  getStore().dispatch(personaStoreHasItems({ personaId: 'stored' }));
  await createOVPTokenService().clearTokenAndRequestNewOne();
  await createOVPTokenService(null).clearTokenAndRequestNewOne();
  expect(requests.map(personaIn)).toEqual([undefined, 'stored', undefined]);
});

test('a client sends signed requests with its own address, device and token', async () => {
  const partnersManager = { hostname: 'https://partners.example', path: '/p' };
  const requests = await start({ ovpPartnersManagerEndpoints: { partnersManager } });
  const receipt = { transactions: [{ transaction: 'receipt' }] };
  expect(await createOVPPartnersManagerService().processTransaction(receipt, 'ITUNES')).toEqual({ granted: true });
  const [url, { headers, body }] = requests[1]!;
  expect([url, JSON.parse(body)]).toEqual(['https://partners.example/p/api/processTransactions', receipt]);
  expect(headers).toMatchObject({
    'x-zelott-device': 'TABLET',
    'x-zelott-provider': 'QOR',
    'x-zelott-territory': 'GB',
    'x-zelott-partnerId': 'ITUNES',
    'x-zelott-userToken': 'user token',
    'x-zel-signature': expect.any(String) as string,
  });
});

test('refuses to make a user-details client without an address for it', async () => {
  await start();
  expect(() => createOVPUserDetailsService()).toThrow('user details');
});
