import { defaultStatusCodeCheck, logDefaultServerError, sanitiseInput } from './answers';
import { ArgumentError, ArgumentOutOfRangeError, OttError, UnhandledServiceResponseError } from './errors';

const answer = (status: number, body: unknown = null) => ({
  status,
  headers: { 'x-zelott-usertoken': 'secret' },
  body,
  requestURL: 'https://api.example/devices/d1/titles?token=secret',
});

test('an error keeps its fields when it is copied', () => {
  expect({ ...new OttError('Refused', { code: 'OVP_00001' }) }).toEqual({
    name: 'OttError',
    message: 'Refused',
    code: 'OVP_00001',
    cause: null,
  });
  expect({ ...new OttError({ form: 1 }) }).toMatchObject({ message: { form: 1 }, code: null });
});

test.each<[string, () => OttError]>([
  ['options', () => new OttError('Refused', null)],
  ['a message that can be no text', () => new OttError({ toString: 'x' })],
  ['a sanitiser and an address', () => new UnhandledServiceResponseError({ ...answer(500), requestURL: null! }, null)],
])('an error can be made without %s', (_, make) => {
  expect(make()).toMatchObject({ cause: null, code: null });
});

test('wrong arguments are told apart by class and code', () => {
  const error = new ArgumentOutOfRangeError('Too high');
  expect(error).toMatchObject({ name: 'OttError', message: 'Too high', cause: null, fatal: false });
  expect(error).toBeInstanceOf(OttError);
  expect(error).not.toBeInstanceOf(ArgumentError);
  expect(error.code).not.toBe(new ArgumentError('').code);
});

test.each([
  [
    { errorCode: 'OVP_00001', description: 'Missing' },
    { code: 'OVP_00001', description: 'Missing' },
  ],
  [{}, { code: null, description: undefined }],
  [null, { code: null, description: null }],
])('a refusal with the body %j becomes an error', (body, { code, description }) => {
  const refusal = answer(404, body);
  const error = new UnhandledServiceResponseError(refusal);
  expect(error).toMatchObject({ name: 'UnhandledServiceResponseError', status: 404, code, cause: null });
  expect(error.description).toBe(description);
  expect(error.response).toBe(refusal);
});

test('the status check hands a success back and throws for the rest', () => {
  const success = answer(204);
  expect(defaultStatusCodeCheck(success)).toBe(success);
  const sanitise = sanitiseInput([
    { match: /(devices\/)[^/?]+/, replacement: '$1{deviceId}' },
    { match: /secret/, replacement: '{token}' },
  ]);
  expect(() => defaultStatusCodeCheck(answer(304), sanitise)).toThrow(
    'Status 304 from https://api.example/devices/{deviceId}/titles?token={token}',
  );
});

test('a sanitiser hides every match', () => {
  const sanitise = sanitiseInput([{ match: /(d)\d/i, replacement: '$1?' }]);
  expect(sanitise('/d1/D2')).toBe('/d?/D?');
});

test('failed answers are logged without secrets', () => {
  const logResponseError = jest.fn(() => Promise.reject(new Error('Disk full')));
  const refusal = answer(500, { errorCode: 'OVP_1', description: 'secret' });
  expect(logDefaultServerError(refusal, 'HEXO', { logResponseError })).toBe(refusal);
  expect(logDefaultServerError(refusal, 'HEXO')).toBe(refusal);
  logDefaultServerError(answer(200), 'HEXO', { logResponseError });
  expect(logResponseError.mock.calls).toEqual([
    [{ name: 'HEXO', code: 'OVP_1', status: 500, address: 'https://api.example/devices/d1/titles' }],
  ]);
});
