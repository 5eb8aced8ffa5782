import { inBackground, logObject } from './logObject';

const SECRET = /s3cret|4321|Ann|persona-77|eyJ/;

test.each<[string, unknown, object]>([
  [
    'an error',
    Object.assign(new TypeError('PIN 4321 refused'), { code: 'OVP_00006' }),
    { name: 'TypeError', code: 'OVP_00006' },
  ],
  [
    'a failed request',
    {
      error: { statusCode: 401 },
      responseText: { errorCode: 'OVP_00020', description: 'for Ann' },
      headers: { token: 's3cret' },
    },
    { status: 401, code: 'OVP_00020' },
  ],
  [
    'an answer',
    {
      status: 500,
      requestURL: 'https://ann:s3cret@api.test/v2/personas/persona-77/pin?token=s3cret#4321',
      body: { pin: 4321 },
    },
    { status: 500, address: 'https://api.test/v2/personas/*/pin' },
  ],
  [
    'fields with other things in them',
    { name: 'Ann <ann@mail.test>', code: 'eyJhbGciOi.eyJzdWIiOiIxMjM0NTY3ODkw.s3cret-s3cret' },
    {},
  ],
  [
    'an error with its cause',
    Object.assign(new Error('for Ann'), {
      cause: { error: { statusCode: 403 }, responseText: { errorCode: 'OVP_00306' } },
    }),
    { name: 'Error', status: 403, code: 'OVP_00306' },
  ],
  ['a text', 'password s3cret', {}],
  ['nothing', undefined, {}],
])('the log of %s tells no secret', (_, value, entry) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  logObject(value, 'profile');
  expect(warn).toHaveBeenCalledWith('Failure', 'profile', entry);
  expect(JSON.stringify(warn.mock.calls)).not.toMatch(SECRET);
});

test('a value that cannot be read does not fail the log', () => {
  const unreadable = new Proxy(
    {},
    {
      getOwnPropertyDescriptor: () => {
        throw new Error();
      },
    },
  );
  expect(() => logObject(unreadable, 'profile')).not.toThrow();
});

test('a failure in the background reaches the log', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  inBackground(Promise.reject(new RangeError()), 'menu');
  await Promise.resolve().then(() => {});
  expect(warn).toHaveBeenCalledWith('Failure', 'menu', { name: 'RangeError' });
});
