import { loggingService } from './loggingService';
import { ottRequestBuilder } from './ottRequestBuilder';
import type { Answer } from './request';

const SIGNED = { 'x-zel-signature': 'theirs' };
const signing = { hmacClientName: 'app', hmacAlgoVersion: 'v1' };

type Services = Partial<Parameters<typeof ottRequestBuilder>[0]> & { headers?: Record<string, string>; body?: object };

/** A builder over services that all work, but for those given, and what it sent, signed and logged. */
function builder({ headers = SIGNED, body = {}, ...services }: Services = {}) {
  const request = jest.fn((requestURL: string) => Promise.resolve({ status: 200, headers, body, requestURL }));
  const getSignatureHeaderValue = jest.fn(() => Promise.resolve('ours'));
  const validateSignatureHeaderValue = jest.fn(() => Promise.resolve());
  const logError = jest.fn(() => Promise.resolve());
  const operations = ottRequestBuilder({
    request,
    timeService: { getUnixTime: () => Promise.resolve(5999) },
    hmacSignatureService: { getSignatureHeaderValue, validateSignatureHeaderValue },
    loggingService: { ...loggingService(), logError },
    ...services,
  });
  return { ...operations, request, getSignatureHeaderValue, validateSignatureHeaderValue, logError };
}

const url = 'https://api.example/a/b?c=1';
const offline = { networkInformationService: { isInternetConnected: () => Promise.resolve(false) } };
const broken = { networkInformationService: { isInternetConnected: () => Promise.reject(new Error('No radio')) } };

test('sends the OTT headers', async () => {
  const { ottRequest, request } = builder();
  await ottRequest({ url, provider: 'P', tokenType: 'T', timeouts: [1], payload: '{}' });
  const headers = { 'X-ZelOTT-Provider': 'P', 'X-ZelOTT-TokenType': 'T' };
  expect(request.mock.calls).toEqual([[url, { method: 'GET', headers, body: '{}', timeouts: [1] }]]);
});

test('signs the request and checks the answer', async () => {
  const { ottSignedRequest, ...seen } = builder({ body: { ok: 1 } });
  expect(await ottSignedRequest({ url, ...signing, method: 'POST', territory: 'GB', payload: 'text' })).toMatchObject({
    body: { ok: 1 },
  });
  const headers = { 'X-ZelOTT-Territory': 'GB' };
  const signed = { client: 'app', version: 'v1', method: 'POST', path: '/a/b?c=1', timestamp: 5 };
  expect(seen.getSignatureHeaderValue.mock.calls).toEqual([[{ ...signed, headers, status: null, payload: 'text' }]]);
  expect(seen.request.mock.calls).toMatchObject([[url, { headers: { ...headers, 'X-Zel-Signature': 'ours' } }]]);
  expect(seen.validateSignatureHeaderValue.mock.calls).toEqual([
    [{ ...signed, signatureHeaderValue: 'theirs', headers: SIGNED, status: 200, payload: '{"ok":1}' }],
  ]);
});

test.each<[string, Services, { answered: boolean; logged: unknown[] }]>([
  ['offline', offline, { answered: false, logged: [] }],
  ['online when the check fails', broken, { answered: true, logged: ['No radio'] }],
  [
    'an unsigned answer',
    { headers: {} },
    { answered: false, logged: ['No X-Zel-Signature header returned from the call to the API.'] },
  ],
  [
    'a failure, which has no headers',
    { request: async (requestURL) => ({ status: 503, body: 'Busy', requestURL }) as Answer },
    { answered: false, logged: ['No X-Zel-Signature header returned from the call to the API.'] },
  ],
  [
    'an empty signature',
    { headers: { 'x-zel-signature': '' } },
    { answered: false, logged: ['No X-Zel-Signature header value returned from the call to the API.'] },
  ],
  ['a refusal, which is not checked', { headers: {}, body: { errorCode: 'OVP_1' } }, { answered: true, logged: [] }],
  ['no signature service', { headers: {}, hmacSignatureService: undefined }, { answered: true, logged: [] }],
])('a signed request: %s', async (_, services, { answered, logged }) => {
  const { ottSignedRequest, logError } = builder(services);
  expect((await ottSignedRequest({ url, ...signing })) !== null).toBe(answered);
  expect(logError.mock.calls.flat().map((error) => (error as Error).message)).toEqual(logged);
});

test('drops an answer whose signature fails, also when it fails without a reason', async () => {
  const { ottSignedRequest, validateSignatureHeaderValue } = builder();
  validateSignatureHeaderValue.mockRejectedValueOnce(undefined);
  expect(await ottSignedRequest({ url, ...signing })).toBeNull();
});

test('checks its arguments', async () => {
  const { ottRequest, ottSignedRequest, request } = builder();
  expect(() => ottRequest({ url, method: '' })).toThrow(
    'The given method parameter is null, undefined or empty string',
  );
  expect(() => ottRequest({ url: 42 as never })).toThrow('The given url parameter is expected to be a string');
  expect(() => ottSignedRequest({ url, ...signing, hmacClientName: '' })).toThrow('hmacClientName');
  await expect(ottSignedRequest({ url: '', ...signing })).rejects.toThrow('The given url parameter');
  expect(request).not.toHaveBeenCalled();
  expect(() => builder({ request: undefined })).toThrow('The given request parameter is null or undefined');
});
