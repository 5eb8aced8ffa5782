import AsyncStorage from '@react-native-async-storage/async-storage';
import { Platform } from 'react-native';
import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { startServices } from '../../test/services';
import { tracesOf } from '../../test/tracesOf';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import { captchaText } from '../../simulator/backend/identity/routes';
import { nativeModules } from '../../simulator/nativeModules';
import type { Settings } from '../../simulator/settings';
import { initialise as initialiseContent } from '../catalogue/client/HexoService';
import { storagePlace } from '../../simulator/storage';
import { setInitialNetworkState } from '../foundation/NetworkUtil';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { host } from '../host/host';
import { readDeviceRecord } from '../identity/deviceRecord';
import { getCredentialFieldLengths } from '../identity/sign-in/CredentialsUtil';
import { signOut } from '../identity/sign-in/identitySession';
import {
  SIGN_IN_RESPONSE_STATUS,
  TEMPORARY_GUEST_TOKEN,
  UI_NOTIFIABLE_ERRORS,
} from '../identity/sign-in/SignInServiceConstants';
import { reportStreamPosition } from '../mytv/streamPositions';
import { getWatchlist } from '../mytv/userLists';
import { setAddress } from '../state/signUp';
import { signUpSuccess } from '../state/signUpStatus';
import { setPurchasedProducts } from '../state/storeKit';
import { getStore } from '../state/store';
import { clearSignInSuccessListeners, emitSignInSuccess, subscribeToSignInSuccess } from './SignInCommunicator';
import { buildCaptchaPayload, signIn } from './SignInService';
import { attemptSignOut } from './SignOutUtil';

const device = simulateDevice();
const { SUCCESS, CAPTCHA_REQUEST } = SIGN_IN_RESPONSE_STATUS;
/** A name that stands nowhere else. */
const zyxadora = { userIdentifier: 'zyxadora@gb.example', password: PASSWORD };
const ada = { userIdentifier: 'ada@gb.example', password: PASSWORD };

async function start(settings: Partial<Settings> = {}) {
  await startServices(device, settings);
  initialiseContent();
}

/** What a sign-in leaves for the next. */
const leftovers = async () => [
  await UserCredentialsStorage.getValue(),
  await OttTokenStorage.getValue(),
  await UserCredentialsStorage.getPersonaId(),
  ...storagePlace('cookies').keys(),
];

test.each(['', '-signUpJourney'])('a user signs in and is known, and so is who bills him ("%s")', async (features) => {
  await start({ features });
  expect(await signIn(ada)).toEqual({ status: SUCCESS });
  expect(await UserCredentialsStorage.isSignedIn()).toBe(true);
  expect(await UserCredentialsStorage.getPersonaId()).toBe('persona-ada@gb.example');
  expect(await UserCredentialsStorage.getProfileAlias()).toBe('ada@gb.example');
  expect(getStore().getState().userDetails.brazeProfileId).toBe('braze-ada');
  expect(storagePlace('preferences').get(Preferences.Keys.AppleAcquiredCustomer)).toBe(false);
});

test.each<[string, string, Partial<Settings>, keyof typeof UI_NOTIFIABLE_ERRORS]>([
  ['ada@gb.example', 'a-guess', {}, 'INVALID_CREDENTIALS_SERVER_REJECTION'],
  ['ada@gb.example', 'short', {}, 'INVALID_CREDENTIALS_CLIENT_LOADED_RULES'],
  ['ada@gb.example', PASSWORD, { scene: ['password-reset'] }, 'PASSWORD_RESET'],
  ['ada@it.example', PASSWORD, {}, 'INVALID_TERRITORY'],
  ['ada@gb.example', PASSWORD, { territory: 'IT' }, 'INVALID_TERRITORY'],
  ['ada@elsewhere.example', PASSWORD, {}, 'TERMS_AND_CONDITIONS_REQUIRED'],
])('%s with %s, %p: %s, and nothing stays for the next', async (userIdentifier, password, settings, error) => {
  await start(settings);
  await expect(signIn({ userIdentifier, password })).rejects.toBe(UI_NOTIFIABLE_ERRORS[error]);
  expect(await leftovers()).toEqual([null, null, null]);
});

test('a sign-in that fails at the commerce service leaves nothing of the account for the next', async () => {
  await start({ scene: ['failing'], only: '/commerce/account' });
  await expect(signIn(zyxadora)).rejects.toMatchObject({ message: 'Get account from account manager failed' });
  expect(await leftovers()).toEqual([null, null, null]);
  // The host offers no removal.
  expect(await tracesOf('zyxadora')).toEqual(['credentials/brazeProfileId']);
  // Otherwise nobody new could buy from the app store.
  expect(storagePlace('preferences').get(Preferences.Keys.AppleAcquiredCustomer)).toBeNull();
});

async function storeSlowly(userId: string, token: string) {
  await new Promise((resolve) => setTimeout(resolve, 200));
  return nativeModules.RNUserCredentialStorage.addOAuthToken(userId, token);
}

test.each([
  ['gives no promise for a removed user token', 'removeOttToken', () => undefined as never],
  ['refuses to read a persona that it does not keep', 'getPersonaId', () => Promise.reject(new Error('None'))],
  ['is slow to store the token', 'addOAuthToken', storeSlowly as never],
] as const)('a host that %s signs users in all the same', async (_, method, answer) => {
  await start();
  const asked = jest.spyOn(host.RNUserCredentialStorage, method).mockImplementation(answer);
  expect(await signIn(ada)).toEqual({ status: SUCCESS });
  expect(asked).toHaveBeenCalled();
  asked.mockRestore();
});

test('the address that a guest has typed in for his new account is there when he signs in to it', async () => {
  await start();
  const { IDENTIFIER, TOKEN } = TEMPORARY_GUEST_TOKEN;
  await UserCredentialsStorage.setValue(IDENTIFIER, TOKEN);
  getStore().dispatch(setAddress({ postcode: 'N1 9GU', houseNumber: '7' }));
  await signIn(ada);
  expect(getStore().getState().signUp.postcode).toBe('N1 9GU');
});

test('without a connection the user is told so', async () => {
  await start();
  device.choose({ network: 'offline' });
  await setInitialNetworkState();
  await expect(signIn(ada)).rejects.toBe(UI_NOTIFIABLE_ERRORS.NO_NETWORK);
  device.choose();
  await setInitialNetworkState();
});

test('a wrong captcha answer brings the next captcha, a right one signs in', async () => {
  await start({ scene: ['captcha'] });
  const { status, payload } = await signIn(ada);
  expect(status).toBe(CAPTCHA_REQUEST);
  const form: unknown = await payload!.captchaRequest!('wrong').catch((failure: unknown) => failure);
  const next = await buildCaptchaPayload(ada, form as object);
  expect(next!.captchaId).not.toBe(payload!.captchaId);
  const fresh = await next!.refreshCaptcha();
  expect(await fresh.captchaRequest!(captchaText(fresh.captchaId))).toEqual({ status: SUCCESS });
});

test('an answer that is refused for another reason brings the next captcha too', async () => {
  await start({ scene: ['captcha'] });
  const { payload } = await signIn(ada);
  const next = { class: ['securitycheck'], properties: { errors: { fieldErrors: [{ code: 'captcha.expired' }] } } };
  globalThis.fetch = () => Promise.resolve(new Response(JSON.stringify(next), { status: 400 }));
  await expect(payload!.captchaRequest!('late')).rejects.toEqual(next);
});

test('new terms that were noted start the sign-in again, also behind a captcha, which is answered once', async () => {
  await start({ scene: ['terms'] });
  expect(await signIn(ada)).toEqual({ status: SUCCESS });
  device.choose({ scene: ['terms', 'captcha'] });
  const { payload } = await signIn(ada);
  expect(await payload!.captchaRequest!(captchaText(payload!.captchaId))).toEqual({ status: SUCCESS });
});

test.each<[string, object, keyof typeof UI_NOTIFIABLE_ERRORS, number]>([
  ['terms', { class: ['link'], links: [{ id: 'servicetsandcs' }] }, 'TERMS_AND_CONDITIONS_REQUIRED', 4],
  ['other links', { class: ['link'], links: [{ id: 'help' }] }, 'MALFORMED_RESONSE', 1],
  [
    'the credentials',
    { class: ['signin'], actions: [{ name: 'signin', href: 'https://id.example/signin' }] },
    'INVALID_CREDENTIALS_SERVER_REJECTION',
    3,
  ],
])('a service that asks for %s again and again gets no endless answer', async (_, form, error, requests) => {
  await start();
  const fetch = jest.fn(() => Promise.resolve(new Response(JSON.stringify(form))));
  globalThis.fetch = fetch as never;
  await expect(signIn(ada)).rejects.toBe(UI_NOTIFIABLE_ERRORS[error]);
  expect(fetch).toHaveBeenCalledTimes(requests);
});

test.each([
  ['/signin/start', ''],
  ['/public/profile', ''],
  ['/commerce/account', ''],
  // The host takes over after it.
  ['/public/profile', 'nativeSignIn'],
])('a sign-out while a sign-in waits for %s has the last word (%p)', async (end, features) => {
  await start({ features });
  // Whose device it was is asked for only where somebody else had it.
  if (features) await signIn(ada);
  const send = globalThis.fetch;
  let signedOut: Promise<void> | undefined;
  globalThis.fetch = ((url: string, options: RequestInit) => {
    if (url.endsWith(end)) signedOut ??= attemptSignOut();
    return send(url, options);
  }) as typeof fetch;
  await expect(signIn(zyxadora)).rejects.toBeDefined();
  await signedOut;
  await device.settle();
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
  expect((await tracesOf('zyxadora')).filter((place) => place !== 'credentials/brazeProfileId')).toEqual([]);
});

test('whoever signs in after an answer that was cut off is not taken for the one it was for', async () => {
  await start({ scene: ['failing'], failure: 'cut', only: '/identity/signin' });
  // The first forms come whole.
  const send = globalThis.fetch;
  device.choose();
  const sendWell = globalThis.fetch;
  globalThis.fetch = ((url: string, options: RequestInit) =>
    (options.method === 'POST' ? send : sendWell)(url, options)) as typeof fetch;
  await expect(signIn(ada)).rejects.toBe(UI_NOTIFIABLE_ERRORS.MALFORMED_RESONSE);
  expect(await leftovers()).toEqual([null, null, null]);
  globalThis.fetch = sendWell;
  await signIn({ ...ada, userIdentifier: 'ben@gb.example' });
  expect(await UserCredentialsStorage.getProfileAlias()).toBe('ben@gb.example');
});

const form = { class: ['signin'], actions: [{ name: 'signin', href: 'https://id.example/signin' }] };
const refusal = (code: string) => ({ properties: { errors: { categoryErrors: [{ code }] } } });
test.each<[string, object, object, keyof typeof UI_NOTIFIABLE_ERRORS]>([
  ['a wrong password', form, refusal('invalid.credentials'), 'INVALID_CREDENTIALS_SERVER_REJECTION'],
  ['a password that has to be changed', form, refusal('password.reset.required'), 'PASSWORD_RESET'],
  ['a form with a gap', { ...form, actions: [null] }, {}, 'MALFORMED_RESONSE'],
])('%s is told as such, whatever the status says', async (_, first, answer, error) => {
  await start();
  globalThis.fetch = ((_url: string, { method }: RequestInit) =>
    Promise.resolve(
      method === 'POST' ? new Response(JSON.stringify(answer), { status: 503 }) : new Response(JSON.stringify(first)),
    )) as typeof fetch;
  await expect(signIn(ada)).rejects.toBe(UI_NOTIFIABLE_ERRORS[error]);
});

test.each([
  ['android', '', 1],
  ['ios', '', 0],
  ['ios', 'nativeSignIn', 1],
] as const)('on %s with "%s" a sign-in is told to %p who follow it, until nobody does', async (os, features, times) => {
  const platform = jest.replaceProperty(Platform, 'OS', os);
  await start({ os, features });
  const follow = jest.fn();
  subscribeToSignInSuccess(follow);
  await signIn(ada);
  await device.settle();
  expect(follow).toHaveBeenCalledTimes(times);
  clearSignInSuccessListeners();
  emitSignInSuccess();
  await device.settle();
  expect(follow).toHaveBeenCalledTimes(times);
  platform.restore();
});

test('while somebody signs in, no list is loaded for the last user, though the host was busy when his token had to go', async () => {
  await start();
  await signIn(zyxadora);
  await device.settle();
  const removal = jest.spyOn(nativeModules.RNUserCredentialStorage, 'removeOAuthToken');
  removal.mockRejectedValueOnce(new Error('Busy'));
  const { isHeld, letGo } = holdAnswers('/identity/signin');
  const signedIn = signIn(ada);
  await isHeld;
  await expect(getWatchlist()).rejects.toMatchObject({ name: 'KPZTokenMissingError' });
  letGo();
  expect(await signedIn).toEqual({ status: SUCCESS });
  removal.mockRestore();
});

test('a second tap gets the outcome of the first', async () => {
  await start();
  expect(await Promise.all([signIn(ada), signIn(ada)])).toEqual([{ status: SUCCESS }, { status: SUCCESS }]);
  expect([...device.requests].filter(({ method, url }) => method === 'POST' && /signin$/.test(url))).toHaveLength(1);
});

test('whoever has signed out in the middle of a sign-in can sign in at once', async () => {
  await start();
  const { isHeld, letGo } = holdAnswers('/commerce/account');
  const first = signIn(ada);
  await isHeld;
  await attemptSignOut();
  const second = signIn(ada);
  letGo();
  await expect(first).rejects.toBe(UI_NOTIFIABLE_ERRORS.OAUTH_STORE_MISSING);
  expect(await second).toEqual({ status: SUCCESS });
});

test('a sign-in that fails once the next one has begun takes neither its session nor its mark away', async () => {
  await start();
  const early = holdAnswers('/commerce/account');
  const first = signIn(zyxadora);
  await early.isHeld;
  const late = holdAnswers('/public/profile');
  const second = signIn(ada);
  await late.isHeld;
  early.letGo();
  await expect(first).rejects.toBe(UI_NOTIFIABLE_ERRORS.OAUTH_STORE_MISSING);
  expect(await readDeviceRecord()).toMatchObject({ underWay: 'sign-in' });
  late.letGo();
  expect(await second).toEqual({ status: SUCCESS });
  expect(storagePlace('cookies').keys()).toHaveLength(1);
  expect(await readDeviceRecord()).not.toHaveProperty('underWay');
});

test('a device without room has the parental PIN and the lists after a sign-in all the same', async () => {
  await start();
  const full = jest.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('No space left'));
  await signIn(ada);
  await device.settle();
  full.mockRestore();
  expect(getStore().getState().parentalControl.hashedPin).not.toBe('');
  expect([...device.requests].some(({ url }) => url.endsWith('/mytv/watchlist'))).toBe(true);
});

test.each<[string, string, Partial<Settings>]>([
  ['a mistyped password', 'a-guess', {}],
  ['a captcha that nobody answers', PASSWORD, { scene: ['captcha'] }],
])('nothing of the last user is there once nobody is signed in, as after %s', async (_, password, settings) => {
  await start();
  await signIn(ada);
  await device.settle();
  await reportStreamPosition('quiet-orbit-sd', 600);
  await device.settle();
  expect(getStore().getState().continueWatching.assets).toHaveLength(1);
  getStore().dispatch(signUpSuccess());
  getStore().dispatch(setPurchasedProducts('films'));
  const offers = getStore().getState().products.products;
  expect(offers).not.toEqual([]);
  device.choose(settings);
  await signIn({ ...zyxadora, password }).catch(() => undefined);
  const { parentalControl, continueWatching, signUpStatus, storeKit, products } = getStore().getState();
  expect([parentalControl.hashedPin, continueWatching.assets, signUpStatus.success]).toEqual(['', [], false]);
  expect(storeKit.purchasedProducts).toEqual([]);
  // Whoever joins instead picks one of them.
  expect(products.products).toBe(offers);
});

test('a sign-in waits until the last session has ended', async () => {
  await start();
  await signIn(ada);
  void signOut();
  await signIn({ ...ada, userIdentifier: 'ben@gb.example' });
  expect(await UserCredentialsStorage.getProfileAlias()).toBe('ben@gb.example');
});

test('the form names the lengths, also while the last user leaves', async () => {
  await start();
  await signIn(ada);
  void signOut();
  expect(await getCredentialFieldLengths()).toEqual({ userIdentifierMaxLength: 80, passwordMaxLength: 40 });
});
