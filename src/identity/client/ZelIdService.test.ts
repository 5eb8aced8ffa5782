import type { Answer, RequestOptions } from '../../ott';
import { getAuthenticatedUser } from './getAuthenticatedUser';
import { PublicPersonaService } from './PublicPersonaService';
import type { SirenEntity } from './sirenUtils';
import { ZelIdService, type ZelIdClient, type ZelIdServiceConfig } from './ZelIdService';

const config: ZelIdServiceConfig = {
  hostname: 'https://id.example',
  signInEndpoint: 'https://id.example/start',
  territory: 'GB',
  provider: 'QOR',
  device: 'MOBILE',
  platform: 'IOS',
};
const sessionService = {
  set: jest.fn((_token: string) => Promise.resolve()),
  onSignOutSuccess: jest.fn((result: unknown) => result),
  onSignOutFailure: jest.fn((error: unknown) => error),
};

/** A client whose service gives these answers, one after the other, the last for ever. */
function clientOf(
  bodies: unknown[],
  { status = 200, ...changes }: Partial<ZelIdServiceConfig> & { status?: number } = {},
) {
  const request = jest.fn((requestURL: string, _options?: RequestOptions): Promise<Answer> => {
    const body = bodies.length > 1 ? bodies.shift() : bodies[0];
    return Promise.resolve({ status, headers: {}, body, requestURL });
  });
  return { request, client: ZelIdService.createInstance({ ...config, ...changes }, { request, sessionService }) };
}

const redirect = (href?: string): SirenEntity => ({ class: ['redirect'], properties: { href } });

test.each<[string, (client: ZelIdClient) => Promise<unknown>, Partial<RequestOptions>]>([
  [
    'POST /signup/service/international',
    (client) => client.createUserProfile({ email: 'a@b' }),
    { body: 'email=a%40b' },
  ],
  ['GET /signup/service/international', (client) => client.loadSignUpFormDetails(), { withCredentials: false }],
  [
    'POST /signup/partial/service/international',
    (client) => client.submitPartialSignUpForm({ a: 1 }),
    { body: 'a=1', withCredentials: false },
  ],
  ['GET /modifyprofile/display/service/international', (client) => client.getProfile(), { withCredentials: true }],
  [
    'POST /modifyprofile/activationstatus/service/international',
    (client) => client.setActivationStatus(),
    { body: 'state=complete' },
  ],
  ['GET /resetpassword/byemail/a%2Fb/service/international', (client) => client.loadResetPasswordForm('a/b'), {}],
  ['POST /signout', (client) => client.signUserOut(), { withCredentials: true }],
])('%s', async (operation, call, expected) => {
  const { client, request } = clientOf([{}]);
  await call(client);
  const [url, options] = request.mock.lastCall!;
  expect(`${options!.method} ${url.replace('https://id.example', '')}`).toBe(operation);
  expect(options).toMatchObject({ ...expected, headers: { 'X-ZelOTT-Territory': 'GB' } });
});

test('a configured service stands in the path, without its slash', async () => {
  const { client, request } = clientOf([{}], { service: '/qortv' });
  await client.getServiceSignUp();
  expect(request.mock.lastCall![0]).toBe('https://id.example/servicesignup/service/qortv');
});

test('redirects lead to the form', async () => {
  const form = { class: ['signin'] };
  const { client, request } = clientOf([redirect('https://id.example/a'), redirect(), form]);
  expect(await client.signUserIn('https://id.example/check', { captcha: 'x' })).toBe(form);
  expect(request.mock.calls.map(([url, options]) => [options!.method, url, options!.body])).toEqual([
    ['POST', 'https://id.example/check', 'captcha=x'],
    ['GET', 'https://id.example/a', undefined],
    ['GET', 'https://id.example/start', undefined],
  ]);
});

test('a circle of redirects ends', async () => {
  const { client, request } = clientOf([redirect('https://id.example/a')]);
  expect(await client.signUserIn()).toMatchObject({ class: ['redirect'] });
  expect(request).toHaveBeenCalledTimes(11);
});

test('a success answer is a sign-in only with a token', async () => {
  const success = (properties: object) => ({ class: ['success'], properties });
  expect(await clientOf([success({ access_token: 't' })]).client.signUserIn()).toMatchObject({ oauth: 't' });
  expect(sessionService.set).toHaveBeenCalledWith('t');
  sessionService.set.mockClear();
  expect(await clientOf([success({ href: 'https://app.example/' })]).client.signUserIn()).not.toHaveProperty('oauth');
  expect(sessionService.set).not.toHaveBeenCalled();
});

test('without a place for the token the caller gets the answer', async () => {
  const success = { class: ['success'], properties: { access_token: 't' } };
  const { request } = clientOf([success]);
  const client = ZelIdService.createInstance(config, {
    request,
    sessionService: { ...sessionService, set: undefined },
  });
  expect(await client.signUserIn()).toBe(success);
});

test('the token for a new password stands in no error', async () => {
  const refused = clientOf([{ properties: { errors: { fieldErrors: [{ code: 'captcha.invalid' }] } } }]);
  const failing = clientOf([null], { status: 500 });
  const lost = clientOf([]);
  lost.request.mockImplementation((requestURL) =>
    Promise.reject(Object.assign(new Error('Lost'), { error: { statusCode: 0 }, requestURL })),
  );
  for (const { client } of [refused, failing, lost]) {
    const failure: unknown = await client.loadResetPasswordForm('secret').catch((error: unknown) => error);
    expect(JSON.stringify(failure)).toContain('byemail/{token}/service');
    expect(JSON.stringify(failure)).not.toContain('secret');
  }
  await expect(lost.client.loadResetPasswordForm('secret')).rejects.toThrow('Lost');
  const unsigned = new Error('There is no signature');
  lost.request.mockRejectedValue(unsigned);
  await expect(lost.client.loadResetPasswordForm('secret')).rejects.toBe(unsigned);
});

test.each([
  ['a guest', {}, 'OAuth2 token'],
  ['an HTTP-only session', { token: 'http_only_session' }, undefined],
  ['a session', { isOauth: false }, 'Session token'],
])(
  'the persona of %s is asked for with the header that its token needs',
  async (_, { token = 'token', ...call }: { token?: string; isOauth?: boolean }, header) => {
    const { request } = clientOf([{}]);
    await PublicPersonaService.createInstance({ endpoint: 'https://id.example' }, { request }).getAnonymousPersona(
      token,
      call,
    );
    expect(request.mock.lastCall![0]).toBe('https://id.example/freetoair');
    expect(request.mock.lastCall![1]!.headers!['X-Token']).toBe(header);
  },
);

test.each([
  [{ idsessionstate: '1', zelSSO: 'a' }, true],
  [{ zelCEsidsso01: 'b', zelCEsidmesso01: 'c' }, 'b'],
  [{}, undefined],
])('the cookies %p know %p', (cookies: Record<string, string>, user) =>
  expect(getAuthenticatedUser({ get: (name) => cookies[name] })).toBe(user),
);

test('a sign-out ends by what the session makes of it', async () => {
  expect(await clientOf(['bye']).client.onSignOut()).toBe('bye');
  expect(await clientOf(['no'], { status: 500 }).client.onSignOut()).toMatchObject({ status: 500 });
});
