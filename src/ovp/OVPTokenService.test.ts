import { simulateDevice } from '../../test/device';
import { registerServices } from '../../test/services';
import type { Scene, Settings } from '../../simulator/settings';
import { initialise } from '../foundation/documents/ConfigService';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { createOVPUserDetailsService } from './OvpService';
import { isErrorDueToInvalidOAuthToken } from '../identity/failures';
import type { Answer, RequestOptions } from '../ott';
import { OVPTokenService } from './OVPTokenService';

const device = simulateDevice();

/** With a user signed in, unless told otherwise. */
async function start(scene: Scene[], settings: Partial<Settings> = {}) {
  const chosen = { scene, ...settings };
  device.choose();
  registerServices(chosen);
  await initialise();
  device.choose(chosen);
  device.requests.clear();
}

const getUserDetails = () => createOVPUserDetailsService().getUserDetails();
const sent = () => [...device.requests].map(({ url, status }) => `${status} ${url.split('/').at(-1)}`);

test('a token serves until the platform refuses it', async () => {
  await start(['signed-in']);
  await getUserDetails();
  expect(await getUserDetails()).toMatchObject({ segmentation: { content: [{ name: 'D2C' }] } });
  expect(sent()).toEqual(['200 tokens', '200 me', '200 me']);
});

test.each<[string, Scene[], string[]]>([
  ['an invalid one', [], ['401 me', '200 tokens', '200 me']],
  ['an expired one', ['tokens-expire'], ['200 tokens', '200 me', '401 me', '200 tokens', '200 me']],
])('%s is renewed, and the call repeated', async (_, scene, requests) => {
  await start(['signed-in', ...scene]);
  if (scene.length) await getUserDetails();
  else await OttTokenStorage.setValue('', 'of yesterday');
  await expect(getUserDetails()).resolves.toBeTruthy();
  expect(sent()).toEqual(requests);
});

test('calls that start with an expired token share one new one, whichever client they come from', async () => {
  await start(['signed-in']);
  await OttTokenStorage.setValue('', 'of yesterday');
  const calls = Array.from({ length: 20 }, () => createOVPUserDetailsService('persona').getUserDetails());
  await expect(Promise.all(calls)).resolves.toHaveLength(20);
  expect(sent().filter((request) => request.endsWith('tokens'))).toHaveLength(1);
});

test('a call is repeated once, never twice', async () => {
  await start(['signed-in', 'tokens-refused']);
  await expect(getUserDetails()).rejects.toMatchObject({ name: 'KPZTokenInvalidError', code: null });
  expect(sent()).toEqual(['200 tokens', '401 me', '200 tokens', '401 me']);
});

test('a token that comes with an answer is kept', async () => {
  await start(['signed-in', 'tokens-renewed']);
  await getUserDetails();
  const renewed = await OttTokenStorage.getValue();
  await getUserDetails();
  const [, first, second] = [...device.requests].map(({ headers }) => headers['x-zelott-usertoken']);
  expect(second).toBe(renewed);
  expect(second).not.toBe(first);
});

test.each<[string, Scene[], Partial<Settings>, object, boolean]>([
  ['an expired sign-in', ['sign-in-expired'], {}, { code: 'OVP_00200', status: 401 }, true],
  ['a missing value', ['failing'], { failure: '400 OVP_00001' }, { code: 'OVP_00001', status: 400 }, true],
  ['an expired token in return', ['failing'], { failure: '400 OVP_00006' }, { code: 'OVP_00006' }, true],
  ['an outage with the code of a missing value', ['failing'], { failure: '503 OVP_00001' }, { status: 503 }, false],
  ['a fault', ['failing'], { failure: '500' }, { status: 500, responseText: { errorCode: 'SIMULATED' } }, false],
  ['a success without a token', ['failing'], { failure: '200' }, { status: 200 }, false],
])('%s is a failure, after which nothing is stored or sent', async (_, scene, settings, expected, endsSignIn) => {
  await start(['signed-in', ...scene], settings);
  const failure: unknown = await getUserDetails().catch((error: unknown) => error);
  expect(failure).toMatchObject(expected);
  expect(isErrorDueToInvalidOAuthToken(failure)).toBe(endsSignIn);
  expect(await OttTokenStorage.getValue()).toBeNull();
  expect(device.requests.size).toBe(1);
});

test('nothing is sent for somebody who is signed out', async () => {
  await start([]);
  await expect(getUserDetails()).rejects.toMatchObject({ name: 'KPZTokenMissingError', code: null });
  expect(device.requests.size).toBe(0);
});

/** The service by itself, over a store that keeps each value under its key. */
function createService(dependencies: object = {}, signInToken = 'sign-in') {
  const cache = new Map<string, string>();
  let count = 0;
  const request = jest.fn(async (requestURL: string, _options?: RequestOptions) => {
    count += 1;
    return { status: 200, headers: {}, body: { userToken: `token-${count}` }, requestURL };
  });
  const service = OVPTokenService.createInstance(
    {
      endpoints: { auth: { hostname: 'https://ovp.example', getToken: '/auth/tokens' } },
      territory: 'DE',
      provider: 'IXO',
      proposition: 'IXOTV',
      deviceType: 'MOBILE',
      devicePlatform: 'IOS',
    },
    {
      request,
      cache: {
        getValue: async (key) => cache.get(key),
        setValue: async (key, value) => cache.set(key, value),
        deleteValue: async (key) => cache.delete(key),
      },
      getAuthenticationMethod: async () => ({ token: signInToken, scheme: 'OAUTH' }),
      ...dependencies,
    },
  );
  const bodies = () =>
    request.mock.calls.map(([, options]) => JSON.parse(options!.body!) as Record<'auth' | 'device', object>);
  return { service, cache, request, bodies };
}

test('a token goes when the user changes while it is being written', async () => {
  let token = 'sign-in';
  const { service, cache } = createService({ getAuthenticationMethod: async () => ({ token, scheme: 'OAUTH' }) });
  const write = cache.set.bind(cache);
  jest.spyOn(cache, 'set').mockImplementationOnce((key, userToken) => {
    token = "the next user's";
    return write(key, userToken);
  });
  await expect(service.clearTokenAndRequestNewOne()).rejects.toMatchObject({ name: 'KPZTokenMissingError' });
  expect(cache.size).toBe(0);
});

test('another persona gets a token of its own; the one in force stays until somebody names another', async () => {
  const { service, cache, bodies } = createService({ personaId: 'B' });
  cache.set('personaId', 'A').set('zelKPZ', 'of A');
  expect(await service.getOVPTokenFromCacheOrRequestANewOne()).toBe('of A');
  expect(await service.getOVPTokenFromCacheOrRequestANewOne('C')).toBe('token-1');
  expect(bodies()).toMatchObject([{ auth: { personaId: 'C' } }]);
  expect(Object.fromEntries(cache)).toEqual({ personaId: 'C', zelKPZ: 'token-1' });
});

test('the old token, which opens nothing that was just bought, serves no more while there is no new one', async () => {
  const { service, cache, request } = createService();
  cache.set('zelKPZ', 'old');
  request.mockRejectedValueOnce(new Error('Offline'));
  await expect(service.clearTokenAndRequestNewOne()).rejects.toThrow('Offline');
  expect(await service.getOVPTokenFromCacheOrRequestANewOne()).toBe('token-1');
});

test("a call that doesn't know the persona yet waits for its token, and asks for none of its own", async () => {
  const known = createService({ personaId: 'A' });
  const unaware = createService();
  let answer!: () => void;
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  const send = known.request.getMockImplementation()!;
  known.request.mockImplementation((...args) => isAnswered.then(() => send(...args)));
  const renewed = known.service.clearTokenAndRequestNewOne();
  await new Promise((resolve) => setTimeout(resolve));
  const waiting = unaware.service.getOVPTokenFromCacheOrRequestANewOne();
  await new Promise((resolve) => setTimeout(resolve));
  expect(unaware.request).not.toHaveBeenCalled();
  // As after a purchase: the one under way may not know of it.
  await unaware.service.clearTokenAndRequestNewOne();
  expect(unaware.bodies()).toMatchObject([{ auth: { personaId: 'A' } }]);
  answer();
  expect(await Promise.all([renewed, waiting])).toEqual(['token-1', 'token-1']);
  // The newer one is in force.
  expect(known.cache.has('zelKPZ')).toBe(false);
});

test.each([
  ['persona', 'B', 'sign-in'],
  ['user', 'A', 'the next sign-in'],
])('nobody gets the token that is under way for another %s', async (_, personaId, signInToken) => {
  const other = createService({ personaId: 'A' });
  other.request.mockImplementation(async (requestURL) => {
    await new Promise((resolve) => setTimeout(resolve));
    return { status: 200, headers: {}, body: { userToken: 'of A' }, requestURL };
  });
  const underWay = other.service.clearTokenAndRequestNewOne();
  const { service, cache } = createService({}, signInToken);
  cache.set('personaId', personaId);
  expect(await service.getOVPTokenFromCacheOrRequestANewOne()).toBe('token-1');
  await underWay;
});

const market = { provider: 'IXO', providerTerritory: 'DE', proposition: 'IXOTV' };
test.each<[string, string, object, object, boolean | undefined]>([
  ['newer', 'sign-in', { authScheme: 'OAUTH', ...market, authToken: 'sign-in' }, { serialNumber: 'S1' }, undefined],
  ['newer', 'http_only_session', { authScheme: 'OAUTH', ...market }, { serialNumber: 'S1' }, true],
  ['older', 'http_only_session', { authScheme: 'OAUTH', authToken: 'http_only_session', ...market }, {}, undefined],
])('what the %s generation sends for "%s"', async (generation, token, auth, serial, withCredentials) => {
  const { service, request } = createService({ generation, serialNumber: 'S1', deviceID: 'D1' }, token);
  await service.clearTokenAndRequestNewOne();
  const body = { auth, device: { type: 'MOBILE', platform: 'IOS', id: 'D1', ...serial } };
  expect(request.mock.lastCall![1]).toMatchObject({ body: JSON.stringify(body) });
  expect(request.mock.lastCall![1]!.withCredentials).toBe(withCredentials);
  const { headers } = request.mock.lastCall![1]!;
  expect(headers).toHaveProperty(generation === 'older' ? 'x-zelott-agent' : 'X-ZelOTT-Agent', 'ixotv.mobile.ios');
});

test("a late answer never puts one user's token in another's place", async () => {
  let signedIn = 'Ann';
  const { service, cache, request } = createService({
    getAuthenticationMethod: async () => ({ token: signedIn, scheme: 'OAUTH' }),
  });
  request.mockImplementationOnce(async (requestURL) => {
    signedIn = 'Bo';
    return { status: 200, headers: {}, body: { userToken: 'of Ann' }, requestURL };
  });
  await expect(service.clearTokenAndRequestNewOne()).rejects.toMatchObject({ name: 'KPZTokenMissingError' });
  expect(cache.size).toBe(0);

  cache.set('zelKPZ', 'of Ann');
  await service.tokenize(async () => {
    cache.set('zelKPZ', 'of Bo');
    return { status: 200, headers: { 'x-zelott-usertoken': 'renewed for Ann' }, body: null, requestURL: '' };
  })();
  expect(cache.get('zelKPZ')).toBe('of Bo');
});

test('of two tokens that come with answers to the same one, the later counts: it can be that of an order', async () => {
  const { service, cache } = createService();
  const answers = ['from a list', 'from an order', 'from another list'].map((renewed) => {
    let answer!: () => void;
    const isSent = new Promise<void>((resolve) => (answer = resolve));
    const call = service.tokenize(async () => {
      await isSent;
      return { status: 200, headers: { 'x-zelott-usertoken': renewed }, body: null, requestURL: '' };
    })();
    return () => {
      answer();
      return call;
    };
  });
  await answers[0]!();
  await answers[1]!();
  expect(cache.get('zelKPZ')).toBe('from an order');
  await service.clearTokenAndRequestNewOne();
  await answers[2]!();
  expect(cache.get('zelKPZ')).toBe('token-2');
});

test("one user's call is not repeated for the next", async () => {
  let signedIn = 'Ann';
  const { service, cache } = createService({
    getAuthenticationMethod: async () => ({ token: signedIn, scheme: 'OAUTH' }),
  });
  const send = jest.fn(async () => {
    signedIn = 'Bo';
    cache.set('zelKPZ', 'of Bo');
    return { status: 401, headers: {}, body: { errorCode: 'OVP_00006' }, requestURL: '' };
  });
  await expect(service.tokenize(send)()).rejects.toMatchObject({ name: 'KPZTokenMissingError' });
  expect(send).toHaveBeenCalledTimes(1);
  expect(cache.get('zelKPZ')).toBe('of Bo');
});

test('a failed request that tells of a refused token is repeated too, with its arguments', async () => {
  const { service } = createService();
  const refusal: unknown = { error: { statusCode: 400 }, responseText: { errorCode: 'COM_00002' } };
  const send = jest.fn().mockRejectedValueOnce(refusal).mockResolvedValue({ status: 200 });
  await service.tokenize(send)('a', 1);
  expect(send.mock.calls).toEqual([
    ['token-1', 'a', 1],
    ['token-2', 'a', 1],
  ]);
});

test('a token that comes with a refusal is of no use either', async () => {
  const { service, cache } = createService();
  const refusal = { status: 401, headers: { 'X-ZelOTT-UserToken': 'another' }, body: { errorCode: 'OVP_00006' } };
  const send = jest.fn().mockResolvedValueOnce(refusal).mockResolvedValue({ status: 200 });
  await service.tokenize(send)();
  expect(send.mock.calls).toEqual([['token-1'], ['token-2']]);
  expect(cache.get('zelKPZ')).toBe('token-2');

  expect(await service.wrapInOVPTokenCall(async () => refusal as unknown as Answer)).toBe(refusal);
  expect(cache.get('zelKPZ')).toBe('another');
});

test('other refusals go to the caller', async () => {
  const { service, request } = createService();
  for (const answer of [
    { status: 403, body: { errorCode: 'OVP_00006' } },
    { status: 401, body: { errorCode: 'OVP_00200' } },
  ]) {
    expect(await service.tokenize(async () => answer as Answer)()).toBe(answer);
  }
  expect(request).toHaveBeenCalledTimes(1);
});
