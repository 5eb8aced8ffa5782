import { adaptOauthToken, checkResponseForError, getErrorFromResponse } from './zelIdErrors';

const answer = (status: number, categoryCode?: string, fieldCode?: string) => ({
  status,
  headers: {},
  requestURL: 'https://id.example/signin',
  body: { properties: { errors: { categoryErrors: [{ code: categoryCode }], fieldErrors: [{ code: fieldCode }] } } },
});

test.each<[string, ReturnType<typeof answer>, string]>([
  ['the error of the form first', answer(200, 'invalid.credentials', 'captcha.invalid'), 'InvalidCredentialsError'],
  ['then that of a field', answer(200, undefined, 'password.reset.required'), 'PasswordResetError'],
  ['also past a code that means nothing', answer(400, 'email.taken', 'captcha.invalid'), 'InvalidCaptchaError'],
  ['else the status', answer(400, 'email.taken'), 'UnhandledServiceResponseError'],
])('an answer tells %s', (_, response, name) => {
  expect(() => checkResponseForError(response)).toThrow(expect.objectContaining({ name, response }) as Error);
});

test('a good answer passes, whatever it is called', () => {
  const response = answer(200, 'email.taken');
  expect(checkResponseForError(response)).toBe(response);
});

test.each([
  [{ access_token: 'a', href: 'https://app.example/?access_token=b' }, 'a'],
  [{ href: 'https://app.example/?state=1&access_token=b%2F1&scope=all' }, 'b%2F1'],
  [{ href: 'https://app.example/?access_token=&scope=all' }, null],
  [{ href: 'https://app.example/' }, null],
  [{}, null],
])('the token of %p is %p', (properties, token) => expect(adaptOauthToken(properties)).toBe(token));

test.each([
  [404, 'loadSignIn.notFound'],
  [0, 'loadSignIn.genericNetworkError'],
  [503, 'loadSignIn.defaultError'],
])('a failed load with %p is told by %p', (statusCode, label) =>
  expect(getErrorFromResponse('LOAD_SIGN_IN', { response: { body: { statusCode } } })).toBe(label),
);
