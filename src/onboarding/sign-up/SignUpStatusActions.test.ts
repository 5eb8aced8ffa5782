import { captchaText } from '../../../simulator/backend/identity/routes';
import type { Settings } from '../../../simulator/settings';
import { simulateDevice } from '../../../test/device';
import { startServices } from '../../../test/services';
import { initialise as initialiseContent } from '../../catalogue/client/HexoService';
import { changeUser } from '../../identity/currentUser';
import { UI_NOTIFIABLE_ERRORS } from '../../identity/sign-in/SignInServiceConstants';
import { setAddress } from '../../state/signUp';
import { getStore } from '../../state/store';
import type { SignUpDetailsRecord } from './SignUpService';
import { forgetNewAccount, refreshCaptcha, signUpUser } from './SignUpStatusActions';
import { reasonsFor } from './useAccountCreation';

const device = simulateDevice();
let people = 0;

async function start(settings: Partial<Settings> = {}) {
  await startServices(device, settings);
  initialiseContent();
  getStore().dispatch(setAddress({ postcode: 'SW1A 1AA', houseNumber: '10' }));
}

const status = () => getStore().getState().signUpStatus;
const accountsAskedFor = () => [...device.requests].filter(({ url }) => url.includes('/signup/service/')).length;

function newPerson() {
  const email = `bo${people++}-${Date.now()}@gb.example`;
  const answers = { email, password: 'evening-1' } as SignUpDetailsRecord;
  return (changes: Partial<SignUpDetailsRecord> = {}) =>
    getStore().dispatch(signUpUser({ ...answers, captchaId: status().captchaId, captcha: null, ...changes }));
}
const solved = () => ({ captcha: captchaText(status().captchaId!) });

test('a new account is signed in to, and the answers are kept until then', async () => {
  await start();
  const seen: unknown[] = [];
  getStore().subscribe(() => {
    const { signUp, signUpStatus } = getStore().getState();
    const step = [signUpStatus.inProgress, signUpStatus.success, signUp.postcode];
    if (String(seen.at(-1)) !== String(step)) seen.push(step);
  });
  await newPerson()();
  expect(seen).toEqual([
    [true, false, 'SW1A 1AA'],
    [false, true, 'SW1A 1AA'],
    [false, true, ''],
  ]);
});

test.each<[string, string, keyof typeof UI_NOTIFIABLE_ERRORS]>([
  ['taken@gb.example', '', 'EMAIL_IN_USE'],
  ['bo@gb.example', '/signup/', 'MALFORMED_RESONSE'],
])('%s, with failures from %p: %s', async (email, only, error) => {
  await start(only ? { scene: ['failing'], only } : {});
  await newPerson()({ email });
  expect(status()).toMatchObject({ inProgress: false, success: false, error: UI_NOTIFIABLE_ERRORS[error] });
});

test('an address that only the service finds wrong is what the person is told of', async () => {
  await start();
  const errors = { fieldErrors: [{ target: 'email', code: 'email.email.invalid' }] };
  const refusal = JSON.stringify({ class: ['signup'], properties: { errors } });
  jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response(refusal, { status: 400 }));
  await newPerson()();
  expect(reasonsFor(status().error!)).toEqual(['email.email.invalid']);
});

test('a wrong answer brings the next captcha; a right one the account, whose sign-in may ask for another', async () => {
  await start({ scene: ['sign-up-captcha', 'captcha'] });
  const attempt = newPerson();
  expect(await attempt()).toMatchObject({ isRetry: false });
  const { captchaId, captchaAudioUrl } = status();
  expect(captchaAudioUrl).toContain(captchaId);
  expect(await attempt({ captcha: 'wrong' })).toMatchObject({ isRetry: true });
  expect(status().captchaId).not.toBe(captchaId);

  expect(await attempt(solved())).toMatchObject({ isRetry: false });
  expect(await attempt({ captcha: 'wrong' })).toMatchObject({ isRetry: true });
  expect(await attempt(solved())).toBeUndefined();
  expect(status()).toMatchObject({ success: true, captchaId: null, captchaAudioUrl: null });
});

test('a captcha after the account goes on with the very same sign-in, and no second account is asked for', async () => {
  await start({ scene: ['captcha'] });
  const attempt = newPerson();
  await attempt();
  // Whoever comes back without an answer has given no wrong one.
  expect(await attempt()).toMatchObject({ isRetry: false });
  await attempt({ captcha: 'wrong' });
  await getStore().dispatch(refreshCaptcha());
  const answer = solved();
  const lost = jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Network request failed'));
  await attempt(answer);
  lost.mockRestore();
  // It may have used up its captcha: the sign-in begins anew.
  const { size } = device.requests;
  expect(await attempt(answer)).toMatchObject({ isRetry: false });
  expect([...device.requests][size]!.url).toMatch(/signin\/start$/);
  await attempt(solved());
  expect(status().success).toBe(true);
  expect(accountsAskedFor()).toBe(1);
});

test('a captcha’s answer lets nobody in with another password than the account was made with', async () => {
  await start({ scene: ['captcha'] });
  const attempt = newPerson();
  await attempt();
  await attempt({ ...solved(), password: 'another-1' });
  expect(status()).toMatchObject({ success: false, error: UI_NOTIFIABLE_ERRORS.EMAIL_IN_USE });
  await attempt();
  await attempt(solved());
  expect(status().success).toBe(true);
});

test.each([
  ['GET', '/signin/start'],
  ['POST', '/signin'],
])(
  'an account whose first sign-in got no answer to %s %s is signed in to by the next attempt',
  async (method, path) => {
    await start();
    const send = globalThis.fetch;
    globalThis.fetch = ((url: string, options: RequestInit) =>
      options.method === method && url.endsWith(path)
        ? Promise.reject(new TypeError('Network request failed'))
        : send(url, options)) as typeof fetch;
    const attempt = newPerson();
    await attempt();
    expect(status().error).toBe(UI_NOTIFIABLE_ERRORS.MALFORMED_RESONSE);

    device.choose();
    await attempt({ password: 'another-1' });
    expect(status().error).toBe(UI_NOTIFIABLE_ERRORS.EMAIL_IN_USE);
    await attempt();
    expect(status().success).toBe(true);
    expect(accountsAskedFor()).toBe(1);
  },
);

test.each([
  ['is in use', '', 'taken@gb.example'],
  ['may have an account', '/signup/', `ba${Date.now()}@gb.example`],
  ['has an account that nobody is signed in to', 'signin/start', `be${Date.now()}@gb.example`],
])('whoever corrects an address that %s gets an account for the new one', async (_, only, email) => {
  await start(only ? { scene: ['failing'], only } : {});
  const attempt = newPerson();
  await attempt({ email });
  expect(status().error).not.toBeNull();
  device.choose();
  await attempt();
  expect(status().success).toBe(true);
  expect(accountsAskedFor()).toBe(2);
});

test('an address in use stays one when another had no answer before', async () => {
  await start({ scene: ['failing'], only: '/signup/' });
  const attempt = newPerson();
  await attempt();
  device.choose();
  await attempt({ email: 'taken@gb.example' });
  expect(status().error).toBe(UI_NOTIFIABLE_ERRORS.EMAIL_IN_USE);
  expect([...device.requests].some(({ url }) => url.includes('/signin'))).toBe(false);
});

test.each(['lost', 'cut', 'late'])(
  'an account whose creation had a %s answer is signed in to by the next attempt',
  async (failure) => {
    await start({ scene: ['failing'], only: '/signup/', failure });
    const attempt = newPerson();
    await attempt();
    expect(status().error).toBe(UI_NOTIFIABLE_ERRORS.MALFORMED_RESONSE);

    device.choose();
    await attempt();
    expect(status().success).toBe(true);
  },
);

/** The address is in use from the start: its owner has forgotten that he is a customer. */
test.each<[string, string, () => void]>([
  ['was refused', '503', () => undefined],
  ['got no answer in a sign-up that he has left', 'lost', forgetNewAccount],
  ['got no answer before somebody else signed in or out', 'lost', changeUser],
])('a customer whose first attempt %s is told that his address is in use', async (_, failure, happen) => {
  await start({ scene: ['failing'], only: '/signup/', failure });
  const attempt = newPerson();
  const customer = { email: `taken${people}@gb.example`, password: 'television' };
  await attempt(customer);
  happen();
  device.choose();
  await attempt(customer);
  expect(status()).toMatchObject({ success: false, error: UI_NOTIFIABLE_ERRORS.EMAIL_IN_USE });
});

test('without a captcha there is none to replace', async () => {
  await start();
  await expect(getStore().dispatch(refreshCaptcha())).rejects.toThrow();
});
