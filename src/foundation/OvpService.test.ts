import { registerServices, serve } from '../../test/services';
import { PersonaStoreActionTypes } from '../state/personaStore';
import { getStore } from '../state/store';
import { initialise } from './ConfigService';
import { OttTokenStorage } from './OttTokenStorage';
import {
  createOVPPartnersManagerService,
  createOVPPaymentManagerService,
  createOVPTokenService,
  createOVPUserDetailsService,
  ovpClients,
} from './OvpService';
import { UserCredentialsStorage } from './UserCredentialsStorage';

const market = { devicePlatform: 'IOS', provider: 'QOR', territory: 'GB', proposition: 'QORTV' };
const partnersManager = { hostname: 'https://partners.example', path: '/p' };

async function start(document: object = {}) {
  const config = {
    hexo: {},
    platform: 'IOS',
    provider: 'QOR',
    territory: 'GB',
    proposition: 'QORTV',
    rzqEndpointHost: 'https://ovp.example',
    ovpPartnersManagerEndpoints: { partnersManager },
    ...document,
  };
  registerServices({ device: 'tablet' });
  serve({ 'config.json': config, 'features.json': {}, 'stylesheet.json': {} });
  await initialise();
}

/** Notes what a client is made from, and gives a client that can be told apart. */
function noteClient(name: keyof typeof ovpClients) {
  const client = { name };
  const make = jest.fn<unknown, object[]>(() => client);
  jest.replaceProperty(ovpClients, name, { createInstance: make });
  return { client, make };
}

type TokenDependencies = {
  personaId: string | null;
  deviceID: Promise<string>;
  getAuthenticationMethod(): Promise<object>;
  cache: {
    getValue(key: string): Promise<unknown>;
    setValue(key: string, value: string): Promise<unknown>;
    deleteValue(key: string): Promise<unknown>;
  };
};

test('makes the token service from the values in force', async () => {
  await start();
  const { client, make } = noteClient('OVPTokenService');
  await UserCredentialsStorage.setValue('user', 'sign-in token');
  expect(createOVPTokenService('p1')).toBe(client);
  const [options, dependencies] = make.mock.lastCall as [object, TokenDependencies];
  expect(options).toEqual({
    endpoints: { auth: { hostname: 'https://ovp.example', getToken: '/auth/tokens' } },
    authScheme: 'OAUTH',
    deviceType: 'TABLET',
    ...market,
  });
  expect(await dependencies.deviceID).toBe('simulated-device');
  expect(await dependencies.getAuthenticationMethod()).toEqual({ token: 'sign-in token', scheme: 'OAUTH' });
});

test("the persona never gets into the host's one slot, which is the user token's", async () => {
  await start();
  const { make } = noteClient('OVPTokenService');
  createOVPTokenService('p1');
  const { cache } = make.mock.lastCall![1] as TokenDependencies;
  await cache.setValue('zelKPZ', 'token');
  await cache.setValue('personaId', 'p2');
  await cache.deleteValue('personaId');
  expect([await cache.getValue('zelKPZ'), await cache.getValue('personaId')]).toEqual(['token', 'p1']);
  await cache.deleteValue('zelKPZ');
  expect(await OttTokenStorage.getValue()).toBeNull();
});

test('takes the persona of the store unless one is given, if only null', async () => {
  await start();
  const { make } = noteClient('OVPTokenService');
  noteClient('PaymentsManagerService');
  const persona = () => (make.mock.lastCall![1] as TokenDependencies).personaId;
  createOVPTokenService();
  expect(persona()).toBeNull();

  const type = PersonaStoreActionTypes.PERSONA_STORE_HAS_ITEMS;
  getStore().dispatch({ type, personaStore: { personaId: 'stored' } });
  createOVPPaymentManagerService();
  expect(persona()).toBe('stored');
  createOVPPaymentManagerService(null);
  expect(persona()).toBeNull();
});

test('makes each client with a token service of its own', async () => {
  await start();
  const tokenService = noteClient('OVPTokenService');
  const payments = noteClient('PaymentsManagerService');
  const partners = noteClient('PartnersManagerService');
  const dependencies = { request: expect.any(Function) as unknown, ovpTokenService: tokenService.client };
  createOVPPaymentManagerService();
  createOVPPartnersManagerService();
  expect(tokenService.make).toHaveBeenCalledTimes(2);
  expect(payments.make).toHaveBeenCalledWith(dependencies);
  expect(partners.make).toHaveBeenCalledWith(
    { endpoints: { partnersManager }, device: 'TABLET', ...market },
    dependencies,
  );
});

test('refuses to make a user-details client without an address for it', async () => {
  const { make } = noteClient('UserDetailsService');
  noteClient('OVPTokenService');
  await start();
  expect(() => createOVPUserDetailsService()).toThrow('user details');

  await start({ userDetails: { hostname: 'https://users.example', apiVersion: 'v2', more: 1 } });
  createOVPUserDetailsService();
  const endpoints = { auth: { hostname: 'https://users.example', apiVersion: 'v2' } };
  expect(make.mock.lastCall![0]).toEqual({ endpoints, deviceType: 'TABLET', ...market });
});
