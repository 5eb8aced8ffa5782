import AsyncStorage from '@react-native-async-storage/async-storage';
import { Alert, AppState, DeviceEventEmitter } from 'react-native';
import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { getPurchases } from '../../simulator/appStore';
import { appCookies } from '../../simulator/cookies';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import { uuidOf } from '../../simulator/backend/catalogue/entries';
import { captchaText } from '../../simulator/backend/identity/routes';
import { keepDownload } from '../../simulator/downloads';
import { nativeModules } from '../../simulator/nativeModules';
import { JSDispatcherModule } from '../bridge/JSDispatcherModule';
import { JSOVPModule } from '../bridge/JSOVPModule';
import { KAVOR_ID } from '../commerce/PassConstants';
import { fetchAllDownloads } from '../downloads/DownloadsActions';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { formatInstant } from '../foundation/time/DateUtil';
import { TestHeadersUtil } from '../foundation/requests/TestHeadersUtil';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { HostDownload } from '../host/contract';
import { host } from '../host/host';
import { changeUser } from '../identity/currentUser';
import { isPremiumUser } from '../identity/profile/contentSegments';
import { SIGN_IN_RESPONSE_STATUS } from '../identity/sign-in/SignInServiceConstants';
import { getWatchlist } from '../mytv/MyTVAPIService';
import { addAssetAvailabilityInMyTV, addToWatchlist, removeFromWatchlist } from '../mytv/MyTVService';
import { createOVPPartnersManagerService } from '../ovp/OvpService';
import { signIn } from '../session/SignInService';
import { attemptSignOut } from '../session/SignOutUtil';
import { getStore, resetStore } from '../state/store';
import { initialise, restart, testReinitialise } from './StartupService';

const device = simulateDevice();
const alert = jest.spyOn(Alert, 'alert');
beforeEach(() => {
  alert.mockClear();
});

const launches = () => device.callsOf('RNInitialisation.launchApp');
const retry = () => {
  alert.mock.lastCall![2]![0]!.onPress!();
  return initialise();
};

test('the host gets what it needs, in order, before it is told to launch', async () => {
  device.choose({ territory: 'IT' });
  await initialise();
  const calls = device.calls.filter(({ module }) => module === 'RNInitialisation').map(({ method }) => method);
  expect(calls.filter((method) => method !== 'addListener')).toEqual([
    'saveConfiguration',
    'saveLabels',
    'appTrackingPermission',
    'chromecastAppIdIsReadyToUse',
    'launchApp',
    'hideSpinner',
  ]);
  expect(getStore().getState().startupServiceStatus).toMatchObject({ initialised: true, initialising: false });
  expect(getStore().getState().network.networkState).toBe('wifi');
  expect(formatInstant('2026-03-05T09:05:00', 'dddd')).toBe('giovedì');
});

test.each(['config.json', 'features.json', 'stylesheet.json', 'v3/menu'])(
  'while %s fails on a first start there is an alert, again after a retry, until a retry starts the app',
  async (only) => {
    device.choose({ scene: ['failing'], only });
    await initialise();
    await retry();
    expect([launches().length, alert.mock.calls.length]).toEqual([0, 2]);
    device.choose();
    await retry();
    expect([launches().length, alert.mock.calls.length]).toEqual([1, 2]);
  },
);

test("a refused document, which names no user, ends nobody's sign-in", async () => {
  device.choose({ scene: ['signed-in', 'failing'], only: 'config.json', failure: '400 OVP_00001' });
  await initialise();
  expect(device.callsOf('RNSignOutHandler.signOutWithError')).toEqual([]);
  device.choose();
  await retry();
});

test('a service that can not be made ends in the alert too', async () => {
  jest.spyOn(TestHeadersUtil, 'init').mockImplementationOnce(() => {
    throw new Error('not now');
  });
  await initialise();
  expect([launches().length, alert.mock.calls.length]).toEqual([0, 1]);
  await retry();
  expect([launches().length, alert.mock.calls.length]).toEqual([1, 1]);
});

test.each(['languages', 'labels'])('the app launches without the %s of the service', async (only) => {
  device.choose({ scene: ['failing'], only });
  await initialise();
  expect([launches().length, alert.mock.calls.length]).toEqual([1, 0]);
});

test('a device without room left starts all the same, also for the first time', async () => {
  const noRoom = new Error('No room');
  jest.spyOn(RealmDatabaseService, 'initialise').mockImplementationOnce(() => {
    throw noRoom;
  });
  const changes = ['setItem', 'setMany', 'removeItem', 'removeMany'] as const;
  const writing = changes.map((change) => jest.spyOn(AsyncStorage, change));
  for (const write of writing) write.mockRejectedValue(noRoom);
  await initialise();
  for (const write of writing) write.mockRestore();
  expect([launches().length, alert.mock.calls.length]).toEqual([1, 0]);
});

test('a phone that gives no sign-in token for a moment shows no alert over the running app', async () => {
  device.choose({ scene: ['signed-in'] });
  const locked = jest.spyOn(host.RNUserCredentialStorage, 'getOAuthToken').mockResolvedValue(null);
  await initialise();
  locked.mockRestore();
  expect([launches().length, alert.mock.calls.length]).toEqual([1, 0]);
});

test('offline and signed out there is one alert, which only a retry closes', async () => {
  await initialise();
  device.choose({ network: 'offline' });
  await initialise();
  expect(launches()).toHaveLength(1);
  expect(alert).toHaveBeenCalledTimes(1);
  expect(alert.mock.lastCall).toEqual([
    expect.any(String),
    expect.any(String),
    [expect.objectContaining({ text: expect.any(String) as string })],
    { cancelable: false },
  ]);
  device.choose();
  await retry();
  expect(launches()).toHaveLength(2);
  expect(alert).toHaveBeenCalledTimes(1);
});

test('an outage behind the launch can be put away, and does not keep the user from the app', async () => {
  device.choose({ scene: ['signed-in', 'failing'], only: '/auth/users/me' });
  await initialise();
  const [, , buttons] = alert.mock.lastCall!;
  expect([launches().length, buttons!.map(({ text }) => text)]).toEqual([1, [expect.any(String), 'Close']]);
  buttons![1]!.onPress!();
  device.choose({ scene: ['signed-in'] });
  await initialise();
  expect(alert).toHaveBeenCalledTimes(1);
});

test('calls while offline leave one alert, which starts nothing once a later call has started the app', async () => {
  device.choose({ network: 'offline' });
  await initialise();
  await initialise();
  expect(alert).toHaveBeenCalledTimes(1);
  device.choose();
  await initialise();
  alert.mock.lastCall![2]![0]!.onPress!();
  await initialise();
  expect(launches()).toHaveLength(2);
});

test('the host is answered and keeps its token while the app starts again', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  const started = initialise();
  await Promise.all([JSDispatcherModule.getContentByID('page', 'third-violin'), JSOVPModule.refreshKPZ('token')]);
  expect(device.callsOf('RNRequestDispatcher.receivedData')).toEqual([['page', expect.anything()]]);
  expect(device.callsOf('RNOVP.kpzRefreshDidComplete')).toEqual([['token', expect.any(String)]]);
  await started;
});

test('on iOS no alert opens above another when the user comes back', async () => {
  device.choose({ network: 'offline' });
  await initialise();
  await device.comeBack();
  expect(alert).toHaveBeenCalledTimes(1);
  device.choose();
  await retry();
});

test('whoever is elsewhere when a start fails finds the alert on return, or the app, which has tried again by itself', async () => {
  const elsewhere = jest.replaceProperty(AppState, 'currentState', 'background');
  device.choose({ scene: ['signed-in', 'failing'], only: '/auth/users/me' });
  await initialise();
  device.choose({ scene: ['signed-in'] });
  await device.comeBack();
  expect(getStore().getState().userDetails.segmentationContents).toEqual([{ name: 'D2C' }]);
  device.choose({ network: 'offline' });
  await initialise();
  expect(alert).not.toHaveBeenCalled();
  elsewhere.restore();
  await device.comeBack();
  await device.comeBack();
  expect(alert).toHaveBeenCalledTimes(1);
  device.choose();
  await retry();
});

test('offline, a signed-in user with downloads gets in with what was stored', async () => {
  await UserCredentialsStorage.setValue('ada', 'token');
  await initialise();
  device.choose({ network: 'offline' });
  await initialise();
  expect(launches()).toHaveLength(2);
  expect(alert).not.toHaveBeenCalled();
});

test('after a start in a tunnel, the connection brings all that another start loads, once', async () => {
  /** Documents hold from last time. */
  const isDocument = /\.json$|\/(languages|labels|menu)?$/;
  async function requestsOf(work: () => unknown) {
    device.requests.clear();
    await work();
    await device.settle();
    const asked = [...device.requests].map(({ method, url }) => `${method} ${new URL(url).pathname}`);
    return asked.filter((request) => !isDocument.test(request)).sort();
  }
  const connect = (network: 'online' | 'offline') => device.choose({ scene: ['signed-in'], network });
  connect('online');
  await requestsOf(initialise);
  const usual = await requestsOf(initialise);
  connect('offline');
  await requestsOf(initialise);
  expect(await requestsOf(() => connect('online'))).toEqual(usual);
  expect((await requestsOf(() => connect('online'))).length).toBeLessThan(usual.length / 2);
});

test('what the same user may watch is known before the account has answered, also without a connection', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  await device.settle();
  const closeAndOpen = async () => {
    resetStore();
    await initialise();
    return isPremiumUser();
  };
  device.choose({ scene: ['signed-in'], network: 'offline' });
  expect(await closeAndOpen()).toBe(true);
  device.choose();
  await attemptSignOut();
  await host.RNUserCredentialStorage.addOAuthToken('bruno', 'token');
  device.choose({ network: 'offline' });
  expect(await closeAndOpen()).toBe(false);
});

test('a pass paid for before the app was closed is there after a start, and one bought elsewhere on return', async () => {
  device.choose({ scene: ['signed-in', 'failing'], only: 'processTransactions' });
  await initialise();
  await host.RNZelStoreKit.purchaseProduct('qortv.kids.month.subs.01');
  await device.settle();
  expect(getPurchases()).toMatchObject([{ state: 'paid' }]);
  device.choose({ scene: ['signed-in'] });
  await initialise();
  await device.settle();
  expect(getPurchases()).toMatchObject([{ state: 'finished' }]);

  const hasHd = () => Preferences.getBoolean(Preferences.Keys.HdEntitlement);
  expect(await hasHd()).toBe(false);
  const transaction = btoa(JSON.stringify({ productIdentifier: KAVOR_ID }));
  await createOVPPartnersManagerService().processTransaction({ transactions: [{ transaction }] }, 'ITUNES');
  await device.comeBack();
  expect(await hasHd()).toBe(true);
});

test.each([
  ['still locked at the start', 0],
  ['locked right after the launch', 1],
])('a device that was %s, and told of nobody, has all of the user once he turns to the app', async (_, launched) => {
  device.choose({ scene: ['signed-in'] });
  const link = { type: 'customerTypeMVPD', provider: { name: 'Northwave' } };
  await AsyncStorage.setItem('customer', JSON.stringify(link));
  const storage = { ...nativeModules.RNUserCredentialStorage };
  const orLocked = <Value>(told: Value, read: () => Promise<Value>) =>
    jest.fn(() => (launches().length >= launched ? Promise.resolve(told) : read()));
  const { RNUserCredentialStorage: secrets } = host;
  const locked = [
    jest.spyOn(secrets, 'isSignedIn').mockImplementation(orLocked(false, () => storage.isSignedIn())),
    jest.spyOn(secrets, 'getOAuthToken').mockImplementation(orLocked(null, () => storage.getOAuthToken())),
    jest
      .spyOn(secrets, 'getParentalControlSettings')
      .mockImplementation(orLocked(null, () => storage.getParentalControlSettings())),
  ];
  await initialise();
  locked.forEach((method) => method.mockRestore());
  await device.comeBack();
  const { parentalControl, personaStore, userDetails } = getStore().getState();
  expect([parentalControl.hashedPin, personaStore.persona.personaId, userDetails.customer]).toEqual([
    expect.stringMatching(/./),
    expect.any(String),
    expect.objectContaining(link),
  ]);
  // Not at each return.
  const asked = device.requests.size;
  await device.comeBack();
  expect([...device.requests].slice(asked).some(({ url }) => url.includes('/personas'))).toBe(false);
});

test('whoever unlocks his phone only after the start, and without a connection, has his parental PIN', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  await device.settle();
  const { RNUserCredentialStorage: secrets } = host;
  const locked = [
    jest.spyOn(secrets, 'isSignedIn').mockResolvedValue(false),
    jest.spyOn(secrets, 'getParentalControlSettings').mockResolvedValue(null),
  ];
  resetStore();
  await initialise();
  await device.settle();
  locked.forEach((method) => method.mockRestore());
  device.choose({ scene: ['signed-in'], network: 'offline' });
  await device.comeBack();
  expect(getStore().getState().parentalControl.hashedPin).toEqual(expect.stringMatching(/./));
});

test('whoever is signed in has all that is his on return, whichever reading of that the device was too busy for at the start', async () => {
  device.choose({ scene: ['signed-in'] });
  const { RNUserCredentialStorage: credentials } = host;
  const read = credentials.isSignedIn.bind(credentials);
  let readings = 1;
  for (let refused = 0; refused < readings; refused++) {
    resetStore();
    readings = 0;
    const reading = jest.spyOn(credentials, 'isSignedIn').mockImplementation(async () => {
      if (readings++ === refused) throw new Error('Busy');
      return read();
    });
    await initialise();
    await device.settle();
    reading.mockRestore();
    await device.comeBack();
    const { parentalControl, personaStore, userDetails, myTv } = getStore().getState();
    const known = [parentalControl.hashedPin, personaStore.persona.personaId, userDetails.brazeProfileId];
    expect([refused, ...known.map(Boolean), myTv.watchlist.error]).toEqual([refused, true, true, true, null]);
  }
});

test.each(['/parental-control', '/public/profile', '/personas', '/segment', '/mytv/watchlist'])(
  'what a sign-in could not get from %s is loaded when the user turns to the app again, and nothing twice',
  async (only) => {
    const known = () => {
      const { parentalControl, personaStore, userProfile, userDetails, myTv } = getStore().getState();
      return { parentalControl, personaStore, userProfile, profile: userDetails.brazeProfileId, myTv };
    };
    const signInAda = async () => {
      await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
      await device.settle();
    };
    const isAskedOnReturn = async () => {
      device.requests.clear();
      await device.comeBack();
      return [...device.requests].some(({ url }) => url.endsWith(only));
    };
    await initialise();
    await signInAda();
    const whole = known();
    expect(await isAskedOnReturn()).toBe(false);
    await attemptSignOut();
    device.choose({ scene: ['failing'], only });
    await signInAda();
    expect(known()).not.toEqual(whole);
    device.choose();
    expect(await isAskedOnReturn()).toBe(true);
    expect(known()).toEqual(whole);
    expect(await isAskedOnReturn()).toBe(false);
  },
);

test.each(['/parental-control', '/personas'])(
  'what the user has none of at %s is not asked for at each return',
  async (only) => {
    await initialise();
    device.choose({ scene: ['failing'], only, failure: '404' });
    await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
    await device.settle();
    device.requests.clear();
    await device.comeBack();
    expect([...device.requests].map(({ url }) => url).filter((url) => url.endsWith(only))).toEqual([]);
  },
);

test('a refusal of the last user that ends a start late throws out nobody who signs in meanwhile', async () => {
  device.choose({ scene: ['signed-in', 'failing'], only: '/auth/users/me', failure: '401' });
  const { isHeld, letGo } = holdAnswers('/auth/users/me');
  const started = initialise();
  await isHeld;
  await device.settle();
  changeUser();
  device.calls.length = 0;
  letGo();
  await started;
  expect(device.callsOf('RNSignOutHandler.signOutWithError')).toEqual([]);
});

test('whoever turns to another app while he signs in for the first time gets one persona', async () => {
  await initialise();
  device.choose({ scene: ['failing'], only: '/public/profile' });
  const { isHeld, letGo } = holdAnswers('/personas');
  const signedIn = signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await isHeld;
  await device.comeBack();
  letGo();
  await signedIn;
  await device.settle();
  const made = [...device.requests].filter(({ method, url }) => method === 'POST' && url.endsWith('/personas'));
  expect(made).toHaveLength(1);
});

test('a connection that is lost while somebody signs in brings his parental PIN when it is back', async () => {
  await initialise();
  const { isHeld, letGo } = holdAnswers('/commerce/account');
  const signedIn = signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await isHeld;
  device.choose({ network: 'offline' });
  letGo();
  await signedIn;
  await device.settle();
  expect(getStore().getState().parentalControl.hashedPin).toBe('');
  device.choose();
  await device.settle();
  expect(getStore().getState().parentalControl.hashedPin).not.toBe('');
});

test('a locked device, which names nobody, keeps what web pages know its owner by; a sign-out that was cut off does not', async () => {
  await initialise();
  await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await device.settle();
  const session = appCookies.header();
  expect(session).not.toBe('');
  const locked = jest.spyOn(host.RNUserCredentialStorage, 'isSignedIn');
  for (const says of [() => Promise.reject(new Error('Locked')), () => Promise.resolve(false)]) {
    locked.mockImplementation(says);
    await initialise();
    expect(appCookies.header()).toBe(session);
  }
  // As a new run of the app, which knows nothing yet.
  locked.mockRejectedValue(new Error('Locked'));
  await initialise();
  locked.mockRestore();
  await attemptSignOut();
  await device.settle();
  appCookies.keep(session);
  await initialise();
  expect(appCookies.header()).toBe('');
});

test('a new start while somebody reads the captcha of his sign-in asks him for no other', async () => {
  await initialise();
  device.choose({ scene: ['captcha'] });
  const { payload } = await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await initialise();
  const answer = payload!.captchaRequest!(captchaText(payload!.captchaId));
  expect(await answer).toEqual({ status: SIGN_IN_RESPONSE_STATUS.SUCCESS });
});

test('what the user has stays while the app starts anew', async () => {
  device.choose({ scene: ['signed-in'] });
  keepDownload({ downloadId: '1', classification: 'DRAMA', availabilityInfo: '' } as HostDownload);
  await initialise();
  await getStore().dispatch(fetchAllDownloads());
  await initialise();
  expect(getStore().getState().downloads.assets).toHaveLength(1);
});

test('what leaves the watchlist after a new start stays away, though an answer from before it comes late', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  const seriesUuid = uuidOf('harbour-street');
  await addToWatchlist(seriesUuid);
  await device.settle();
  const send = globalThis.fetch;
  const { isHeld, letGo } = holdAnswers('/mytv/watchlist');
  const late = getWatchlist(true);
  await isHeld;
  globalThis.fetch = send;
  await initialise();
  await removeFromWatchlist(seriesUuid);
  await device.settle();
  letGo();
  await late;
  expect(await addAssetAvailabilityInMyTV({ seriesUuid })).toMatchObject({ isAssetInTheWatchlist: false });
});

test('a call joins the run under way; a restart follows it', async () => {
  await Promise.all([initialise(), initialise(), restart()]);
  expect(launches()).toHaveLength(2);
});

test('a new run resets the state and leaves its followers connected', async () => {
  await initialise();
  const follower = jest.fn();
  const end = getStore().subscribe(follower);
  Preferences.setBoolean(Preferences.Keys.NewMyTVNotification, true);
  await initialise();
  end();
  expect(follower).toHaveBeenCalled();
  expect(getStore().getState().continueWatching.arrivingContentBadgeVisible).toBe(true);
});

test("the host's own initialisation is followed, and holds for later runs", async () => {
  const isInitialised = () => getStore().getState().startupServiceStatus.nativeInitialised;
  await initialise();
  DeviceEventEmitter.emit('NativeInitialisationFinished');
  expect(isInitialised()).toBe(true);
  // It begins anew.
  DeviceEventEmitter.emit('NativeInitialisationStarted');
  expect(isInitialised()).toBe(false);
  await initialise();
  DeviceEventEmitter.emit('NativeInitialisationFinished');
  await initialise();
  expect(isInitialised()).toBe(true);
});

test('changed test headers restart the app on iOS', async () => {
  await testReinitialise();
  await restart();
  expect(launches()).toHaveLength(2);
});
