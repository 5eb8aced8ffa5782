import { sign } from '../../../simulator/nativeModules';
import { registerServices, serve } from '../../../test/services';
import type { RequestOptions } from '../../ott';
import { initialise } from '../documents/ConfigService';
import { ottHeaders } from './HeadersUtil';
import { HmacSignatureService } from './HmacSignatureService';
import { getRequest, RequestWrapperService } from './RequestWrapperService';
import { createSignedRequest, generateSignature } from './SignedRequestUtil';
import { TestHeadersUtil } from './TestHeadersUtil';

const URL = 'https://ovp.example:8443/auth/tokens?a=1&b=%2F#top';
const NOW = 1_700_000_000;

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW * 1000 });
  registerServices({ environment: 'stage' });
  const market = { provider: 'QOR', proposition: 'QORTV', territory: 'GB', platform: 'IOS' };
  const config = { hexo: {}, hmacClientName: 'app', hmacAlgoVersion: '1.0', ...market };
  serve({ 'config.json': config, 'features.json': { none: false }, 'stylesheet.json': {} });
  await initialise();
});

/** What went out by `fetch` since the start of the test. */
const sent = () => {
  const [url, options] = jest.mocked(fetch).mock.lastCall!;
  return { url, method: options!.method, headers: options!.headers as Record<string, string> };
};

test.each<[string, RequestOptions, { path: string; payload: string }]>([
  [
    'GET with its query, without its body',
    { method: 'GET', body: 'x' },
    { path: '/auth/tokens?a=1&b=%2F', payload: '' },
  ],
  ['POST without its query', { method: 'POST', body: '{"a":1}' }, { path: '/auth/tokens', payload: '{"a":1}' }],
  ['PUT likewise', { method: 'PUT', body: 'text' }, { path: '/auth/tokens', payload: 'text' }],
  ['no method', { body: 'x' }, { path: '/auth/tokens', payload: '' }],
])('signs %s', async (_, options, expected) => {
  const signer = jest.fn(generateSignature);
  await createSignedRequest(signer, () => Promise.reject(new Error()))(URL, options).catch(() => undefined);
  const { method } = options;
  const rest = { status: '', version: '1.0', timestamp: `${NOW}`, client: 'app', headers: '' };
  expect(signer).toHaveBeenCalledWith({ method, ...rest, ...expected });
});

test('sends what it signed: the OTT headers that have a value, in the order of their names', async () => {
  serve({ '': { ok: true } });
  const headers = {
    'x-zelott-usertoken': 't',
    Accept: 'a',
    'X-ZelId-OAuth-Token': 'o',
    ...ottHeaders({ withPrefix: true }),
  };
  const { body } = await createSignedRequest(generateSignature)(URL, { method: 'GET', headers });
  expect(body).toEqual({ ok: true });

  const signature = sign({
    status: '',
    method: 'GET',
    path: '/auth/tokens?a=1&b=%2F',
    headers:
      'x-zelott-platform: IOS\nx-zelott-proposition: QORTV\nx-zelott-provider: QOR\nx-zelott-territory: GB\nx-zelott-usertoken: t\n',
    payload: '',
    version: '1.0',
    timestamp: `${NOW}`,
    client: 'app',
  });
  expect(sent()).toEqual({
    url: URL,
    method: 'GET',
    headers: {
      'x-zelott-usertoken': 't',
      Accept: 'a',
      'X-ZelId-OAuth-Token': 'o',
      'X-ZelOTT-Provider': 'QOR',
      'X-ZelOTT-Proposition': 'QORTV',
      'X-ZelOTT-Territory': 'GB',
      'X-ZelOTT-Platform': 'IOS',
      'Cache-control': 'no-store',
      'x-zel-signature': `ZelOTT client="app",signature="${signature}",timestamp="${NOW}",version="1.0"`,
    },
  });
});

test('sends nothing without a signature', async () => {
  const error = new Error('no key');
  const requests = serve({ '': {} });
  requests.mockClear();
  await expect(createSignedRequest(() => Promise.reject(error))(URL)).rejects.toBe(error);
  expect(requests).not.toHaveBeenCalled();
});

test('the OTT values name the options of clients too, with a language when there is one', () => {
  const market = { provider: 'QOR', proposition: 'QORTV', territory: 'GB', platform: 'IOS', device: null };
  expect(ottHeaders({ withPrefix: false, language: '' })).toEqual(market);
  expect(ottHeaders({ withPrefix: false, language: 'de' })).toEqual({ ...market, language: 'de' });
  expect(ottHeaders({ withPrefix: true, language: 'de' })).toHaveProperty('X-ZelOTT-Language', 'de');
});

test('a request function has its defaults, which the call can replace', async () => {
  serve({ '': {} });
  const request = getRequest({ headers: { 'Cache-control': 'no-store', Accept: 'a' } });
  await request(URL, { headers: { Accept: 'b' } });
  expect(sent()).toMatchObject({ method: 'GET', headers: { 'Cache-control': 'no-store', Accept: 'b' } });
  await request(URL, { method: 'POST' });
  expect(sent()).toMatchObject({ method: 'POST', headers: { Accept: 'a' } });
  await getRequest(null!)(URL);
  expect(sent()).toMatchObject({ method: 'GET', headers: {} });
});

test("what a call doesn't say is left to the defaults, and what these don't say to the function", async () => {
  const service = new RequestWrapperService();
  service.requestWrapper = jest.fn();
  const defaults = { method: undefined, timeouts: [50], headers: { Accept: 'a' } };
  await service.buildPost(defaults)(URL, { timeouts: undefined, headers: { Accept: undefined, 'X-Other': 'b' } });
  const expected = { method: 'POST', timeouts: [50], headers: { Accept: 'a', 'X-Other': 'b' } };
  expect(service.requestWrapper).toHaveBeenCalledWith(URL, expected);
});

test.each([
  ['mock', 'release', 'IT'],
  ['stage', 'debug', 'IT'],
  ['stage', 'release', 'GB'],
  ['internal', 'debug', 'GB'],
] as const)('test headers in %s, %s', async (environment, build, territory) => {
  registerServices({ environment, build });
  TestHeadersUtil.addHeader('x-zelott-territory', 'IT');
  serve({ '': {} });
  const signer = jest.fn(generateSignature);
  await createSignedRequest(signer)(URL, { headers: { 'X-ZelOTT-Territory': 'GB' } });
  TestHeadersUtil.removeHeaders();
  expect(Object.values(sent().headers)).toContain(territory);
  expect(signer.mock.calls[0]![0].headers).toBe(`x-zelott-territory: ${territory}\n`);
});

test("an answer's signature holds for its own content, for ten minutes", async () => {
  const service = new HmacSignatureService({ generateSignature, validationTolleranceInSeconds: 600 });
  const answer = {
    client: 'app',
    version: '1.0',
    method: 'GET',
    path: '/a?b',
    headers: { 'x-zelott-usertoken': 't' },
    timestamp: NOW,
    status: 200,
    payload: '{}',
  };
  const signatureHeaderValue = await service.getSignatureHeaderValue(answer);
  const check = (change: object) =>
    service.validateSignatureHeaderValue({ ...answer, signatureHeaderValue, ...change });
  await expect(check({ timestamp: NOW + 600 })).resolves.toBeUndefined();
  for (const change of [{ timestamp: NOW + 601 }, { payload: '{"a":1}' }, { signatureHeaderValue: 'x' }]) {
    await expect(check(change)).rejects.toThrow("doesn't hold");
  }
});
