import { isDeepStrictEqual } from 'node:util';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { Platform } from 'react-native';
import { getPurchases } from '../../simulator/appStore';
import { simulateDevice } from '../../test/device';
import { allThatIsKept, tracesOf } from '../../test/tracesOf';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import { uuidOf } from '../../simulator/backend/catalogue/entries';
import { keepDownload } from '../../simulator/downloads';
import { storagePlace } from '../../simulator/storage';
import { fetchAllDownloads } from '../downloads/DownloadsActions';
import { PATIENCE } from '../foundation/patience';
import { STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import * as connection from '../foundation/storage/database/connection';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { host } from '../host/host';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { readDeviceRecord } from '../identity/deviceRecord';
import { setUserEntitlement } from '../identity/profile/accountDetails';
import { clearUserProfile } from '../identity/profile/UserProfileService';
import { UI_NOTIFIABLE_ERRORS } from '../identity/sign-in/SignInServiceConstants';
import { sendOfflineBookmarksToServer } from '../mytv/BookmarkingHelpers';
import { fetchContinueWatching } from '../mytv/ContinueWatchingActions';
import { addToWatchlist } from '../mytv/MyTVService';
import { reportStreamPosition } from '../mytv/streamPositions';
import { LeavingSoonRealmWrapper } from '../notifications/reminders/LeavingSoonRealmWrapper';
import { initialise } from '../startup/StartupService';
import { setAddress } from '../state/signUp';
import { setPurchasedProducts } from '../state/storeKit';
import { getStore } from '../state/store';
import { signIn } from './SignInService';
import { attemptSignOut, forceSignOut } from './SignOutUtil';

const device = simulateDevice();
const download = { classification: 'KIDS', availabilityInfo: '', channelImageUrlAlt: '', landscapeUrl: '' };

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

async function signInAs(name: string): Promise<void> {
  await signIn({ userIdentifier: `${name}@gb.example`, password: PASSWORD });
  await device.settle();
}

test('after a sign-out, the next user finds nothing of the last', async () => {
  await initialise();
  await device.settle();
  const before = await allThatIsKept();
  await signInAs('zyxadora');
  expect((await tracesOf('zyxadora')).length).toBeGreaterThan(8);
  // What was typed in for the account, and chosen in the settings.
  getStore().dispatch(setAddress({ postcode: 'N1 9GU', houseNumber: '7' }));
  Preferences.setBoolean(Preferences.Keys.ReducedQualityStreamingEnabled, true);
  await attemptSignOut();
  await device.settle();
  // The host offers no removal.
  expect(await tracesOf('zyxadora')).toEqual(['credentials/brazeProfileId']);
  const left = Object.entries(await allThatIsKept()).filter(([name, value]) => !isDeepStrictEqual(value, before[name]));
  expect(left.map(([name]) => name)).toEqual(['preferences/NewMyTVNotification', 'credentials/brazeProfileId']);
  await signInAs('benedetto');
  expect(await tracesOf('zyxadora')).toEqual([]);
});

test('positions that were not sent yet, lists, purchases, reminders and downloads go with their user', async () => {
  await initialise();
  await signInAs('carla');
  await addToWatchlist(uuidOf('third-violin'));
  keepDownload({ ...download, downloadId: '1' });
  device.choose({ network: 'offline' });
  await reportStreamPosition('harbour-street-s1e1-sd', 600);
  LeavingSoonRealmWrapper.insertNotifications([{ contentId: 'episode', offerEndTime: Date.now() + 60_000 }]);
  getStore().dispatch(setPurchasedProducts('kids'));
  const answers = async () => (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith('responseCache/'));
  expect(await answers()).not.toEqual([]);
  // The service of the downloads fails too.
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockRejectedValueOnce(new Error('Busy'));
  // And the player stops last of all, or later still.
  jest.spyOn(host.RNUserCredentialStorage, 'removeOttToken').mockImplementationOnce(async () => {
    await reportStreamPosition('quiet-orbit-sd', 60);
    return null;
  });
  await attemptSignOut();
  await reportStreamPosition('quiet-orbit-sd', 90);
  const tables = ['DownloadBookmarks', 'LeavingContentNotification', 'ArrivingContentNotification'] as const;
  expect(tables.flatMap((table) => RealmDatabaseService.query(table))).toEqual([]);
  expect([await answers(), getStore().getState().storeKit.purchasedProducts]).toEqual([[], []]);
  // What is paid for from here on waits for the next sign-in.
  expect(device.callsOf('RNZelStoreKit.stopObservingPaymentQueue')).not.toEqual([]);
  device.choose();
  await host.RNZelStoreKit.purchaseProduct('qortv.kids.month.subs.01');
  await device.settle();
  expect(getPurchases()).toMatchObject([{ state: 'paid' }]);

  await signInAs('dario');
  expect(getPurchases()).toMatchObject([{ state: 'finished' }]);
  expect([...device.requests].filter(({ method, url }) => method === 'PUT' && url.includes('/bookmarks/'))).toEqual([]);
  expect(getStore().getState()).toMatchObject({
    myTv: { watchlist: { assets: [] } },
    continueWatching: { assets: [] },
  });
});

test('a sign-in without a sign-out before it leaves the same user everything, and another one nothing', async () => {
  await initialise();
  await signInAs('carla');
  await addToWatchlist(uuidOf('third-violin'));
  keepDownload({ ...download, downloadId: '1' });
  await signInAs('carla');
  expect((await host.RNDownloads.getAllDownloads()).downloads).toHaveLength(1);
  // An earlier version has not noted whose device it is.
  await AsyncStorage.removeItem(STORAGE_KEY.DEVICE_RECORD);
  await signInAs('carla');
  expect((await host.RNDownloads.getAllDownloads()).downloads).toHaveLength(1);

  // What is still under way gets its user a new token.
  void reportStreamPosition('quiet-orbit-sd', 600);
  await signInAs('dario');
  expect(
    [...device.requests].filter(({ method, url }) => method === 'PUT' && url.includes('/bookmarks/')),
  ).toHaveLength(1);
  expect((await host.RNDownloads.getAllDownloads()).downloads).toEqual([]);
  expect(getStore().getState()).toMatchObject({
    myTv: { watchlist: { assets: [] } },
    continueWatching: { assets: [] },
  });
  expect(await tracesOf('carla')).toEqual([]);
});

test('while no profile can be had, whoever tries his user name and then his address again keeps his downloads', async () => {
  await initialise();
  await signInAs('carla');
  keepDownload({ ...download, downloadId: '1' });
  device.choose({ scene: ['failing'], only: '/public/profile' });
  for (const userIdentifier of ['carla', 'carla@gb.example']) {
    // Each sign-in has a token of its own.
    clearUserProfile();
    await signIn({ userIdentifier, password: PASSWORD });
  }
  await device.settle();
  expect((await host.RNDownloads.getAllDownloads()).downloads).toHaveLength(1);
});

test('a guest who comes after a sign-out keeps his places', async () => {
  await initialise();
  await signInAs('carla');
  await attemptSignOut();
  await UserCredentialsStorage.setValue('guest', 'a-token');
  await reportStreamPosition('quiet-orbit-sd', 600);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toMatchObject([{ streamPosition: 600 }]);
});

test('positions that could not be sent before another signs in never reach his account', async () => {
  await initialise();
  await signInAs('carla');
  const send = globalThis.fetch;
  let isThere = false;
  globalThis.fetch = ((url: string, options: RequestInit) => {
    // The connection is back, and the new token stored.
    if (url.endsWith('/public/profile')) {
      isThere = true;
      void sendOfflineBookmarksToServer();
    }
    // Carla's player stops late.
    if (url.endsWith('/commerce/account')) void reportStreamPosition('quiet-orbit-sd', 900);
    const isLost = !isThere && url.includes('/bookmarks');
    return isLost ? Promise.reject(new TypeError('Network request failed')) : send(url, options);
  }) as typeof fetch;
  await reportStreamPosition('quiet-orbit-sd', 600);
  await signInAs('dario');
  globalThis.fetch = send;
  expect([...device.requests].filter(({ method, url }) => method === 'PUT' && url.includes('/bookmarks/'))).toEqual([]);
});

test('positions and reminders that could not be removed, since the host was writing, are not for the next user', async () => {
  await initialise();
  await signInAs('carla');
  device.choose({ scene: ['failing'], only: '/bookmarks' });
  await reportStreamPosition('quiet-orbit-sd', 600);
  LeavingSoonRealmWrapper.insertNotifications([{ contentId: 'episode', offerEndTime: Date.now() + 3_600_000 }]);
  const removal = jest.spyOn(connection, 'deleteRows').mockImplementation(() => {
    throw new Error('database is locked');
  });
  await attemptSignOut();
  await signInAs('dario');
  removal.mockRestore();
  device.choose();
  device.requests.clear();
  await device.comeBack();
  expect([...device.requests].filter(({ method, url }) => method === 'PUT' && url.includes('/bookmarks/'))).toEqual([]);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toEqual([]);
  expect(LeavingSoonRealmWrapper.getNextNotifications()).toEqual([]);
});

test.each([
  ['removeOttToken', 'the user token of the last user opens no lists for the next'],
  ['addProfileAlias', 'the next start keeps the address that orders name'],
] as const)('where the host refuses %s once, %s', async (method, _) => {
  await initialise();
  await signInAs('carla');
  await addToWatchlist(uuidOf('third-violin'));
  const refusal = jest.spyOn(host.RNUserCredentialStorage, method).mockRejectedValueOnce(new Error('Busy'));
  await signInAs('dario');
  expect(refusal).toHaveBeenCalled();
  refusal.mockRestore();
  expect(getStore().getState().myTv.watchlist.assets).toEqual([]);
  await initialise();
  await device.settle();
  expect(await UserCredentialsStorage.getProfileAlias()).toBe('dario@gb.example');
});

test('after the device has lost its sign-in token, the positions of the same user are sent, and another one finds none', async () => {
  await initialise();
  await signInAs('carla');
  const watchOffline = async (position: number) => {
    device.choose({ network: 'offline' });
    await reportStreamPosition('quiet-orbit-sd', position);
    device.choose();
    await host.RNUserCredentialStorage.removeOAuthToken();
  };
  await watchOffline(600);
  await signInAs('carla');
  expect(getStore().getState().continueWatching.assets).toMatchObject([{ title: 'Quiet Orbit', streamPosition: 600 }]);
  await watchOffline(1200);
  await signInAs('dario');
  expect(RealmDatabaseService.query('DownloadBookmarks')).toEqual([]);
  expect(getStore().getState().continueWatching.assets).toEqual([]);
});

test('a refused sign-in deletes nothing of anybody, and whoever signs in after it finds nothing of the last user', async () => {
  await initialise();
  await signInAs('carla');
  keepDownload({ ...download, downloadId: '1' });
  const refuse = () =>
    expect(signIn({ userIdentifier: 'carla@gb.example', password: 'a-guess' })).rejects.toBeDefined();
  await refuse();
  await signInAs('CARLA');
  expect((await host.RNDownloads.getAllDownloads()).downloads).toHaveLength(1);

  LeavingSoonRealmWrapper.insertNotifications([{ contentId: 'episode', offerEndTime: Date.now() + 60_000 }]);
  await refuse();
  await expect(signIn({ userIdentifier: 'dario@it.example', password: PASSWORD })).rejects.toBeDefined();
  expect((await host.RNDownloads.getAllDownloads()).downloads).toHaveLength(1);
  getStore().dispatch(setAddress({ postcode: 'N1 9GU', houseNumber: '7' }));
  await signInAs('dario');
  expect((await host.RNDownloads.getAllDownloads()).downloads).toEqual([]);
  expect(RealmDatabaseService.query('LeavingContentNotification')).toEqual([]);
  expect(await tracesOf('carla')).toEqual([]);
  // It was typed in for the new user's account.
  expect(getStore().getState().signUp.postcode).toBe('N1 9GU');
});

test('downloads that the host does not delete are never shown to the next user, and deleted as soon as it can be', async () => {
  await initialise();
  await signInAs('carla');
  keepDownload({ ...download, downloadId: '1', startTime: 1 });
  keepDownload({ ...download, downloadId: 'queued', startTime: undefined });
  const refusals = (['deleteAllDownloads', 'deleteDownload'] as const).map((method) =>
    jest.spyOn(host.RNDownloads, method).mockRejectedValue(new Error('Busy')),
  );
  await attemptSignOut();
  await signInAs('dario');
  keepDownload({ ...download, downloadId: 'queued', startTime: 2 });
  keepDownload({ ...download, downloadId: '2', startTime: 2, classification: 'DRAMA' });
  await getStore().dispatch(fetchAllDownloads());
  expect(getStore().getState().downloads).toMatchObject({
    assets: [{ downloadId: '2' }],
    kidsAssetsAvailable: false,
  });
  refusals.forEach((refusal) => refusal.mockRestore());
  await initialise();
  await device.settle();
  expect((await host.RNDownloads.getAllDownloads()).downloads).toMatchObject([{ downloadId: '2' }]);
});

test('a position whose sending has failed is sent before its user goes', async () => {
  await initialise();
  await signInAs('carla');
  const send = globalThis.fetch;
  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  await reportStreamPosition('quiet-orbit-sd', 600);
  globalThis.fetch = send;
  await attemptSignOut();
  await signInAs('carla');
  expect(getStore().getState().continueWatching.assets).toMatchObject([{ title: 'Quiet Orbit', streamPosition: 600 }]);
});

test('what is loaded once more while the downloads are being deleted goes too', async () => {
  await initialise();
  await signInAs('zyxadora');
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockImplementationOnce(async () => {
    const { dispatch } = getStore();
    await Promise.all([
      setUserEntitlement(),
      dispatch(fetchParentalControlSettings()),
      dispatch(fetchContinueWatching()),
    ]);
    return null;
  });
  await attemptSignOut();
  await device.settle();
  expect(storagePlace('credentials').keys()).toEqual(['brazeProfileId']);
  expect(getStore().getState().parentalControl.hashedPin).toBe('');
  expect(await AsyncStorage.getAllKeys()).not.toContain(STORAGE_KEY.CONTINUE_WATCHING_SYNC_TIME);
});

test('without a connection a user can leave all the same', async () => {
  await initialise();
  await signInAs('zyxadora');
  device.choose({ network: 'offline' });
  await attemptSignOut();
  await device.settle();
  expect(await tracesOf('zyxadora')).toEqual(['credentials/brazeProfileId']);
});

test('a forced sign-out leaves neither traces nor a session, and says nothing', async () => {
  await initialise();
  await signInAs('zyxadora');
  device.calls.length = 0;
  await forceSignOut();
  expect(await tracesOf('zyxadora')).toEqual(['credentials/brazeProfileId']);
  expect(storagePlace('cookies').keys()).toEqual([]);
  expect(device.calls.filter(({ module }) => module === 'RNSettingCommunicator')).toEqual([]);
});

test('the host hears of the start and of the end, and of one sign-out only', async () => {
  await initialise();
  await signInAs('ada');
  await Promise.all([attemptSignOut(), attemptSignOut()]);
  const calls = device.calls.filter(({ module }) => module === 'RNSettingCommunicator').map(({ method }) => method);
  expect(calls).toEqual(['onSignOutStarted', 'onSignOutSuccess']);
});

test.each([
  ['ios', 'signInUpfront', 0],
  ['android', '', 0],
  ['android', 'signInUpfront', 1],
] as const)('on %s with "%s" a sign-out asks the host %p times for the sign-in page', async (os, features, times) => {
  const platform = jest.replaceProperty(Platform, 'OS', os);
  device.choose({ os, features });
  await initialise();
  await attemptSignOut();
  platform.restore();
  expect(device.callsOf('RNViewHelper.relaunchAppToSignInScreen')).toHaveLength(times);
});

test('whoever signs in while the last user signs out slowly stays signed in', async () => {
  await initialise();
  await signInAs('ada');
  jest.spyOn(host.RNUserCredentialStorage, 'removePersonaId').mockImplementationOnce(() => wait(500));
  const signedOut = attemptSignOut();
  await Promise.all([signedOut, signInAs('ben')]);
  expect(await UserCredentialsStorage.getProfileAlias()).toBe('ben@gb.example');
  expect(await UserCredentialsStorage.isSignedIn()).toBe(true);
});

test('when a trace stays, the tokens stay too, and the user can try again', async () => {
  await initialise();
  await signInAs('ada');
  const removal = jest
    .spyOn(host.RNUserCredentialStorage, 'removePersonaId')
    .mockRejectedValueOnce(new Error('Locked'));
  await expect(attemptSignOut()).rejects.toBe(UI_NOTIFIABLE_ERRORS.SIGN_OUT_ERROR);
  removal.mockRestore();
  expect(await UserCredentialsStorage.isSignedIn()).toBe(true);
  // Or stay: the next start would end what is marked.
  expect(await readDeviceRecord()).not.toHaveProperty('underWay');
  await attemptSignOut();
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
});

test('a host that never answers about the downloads keeps nobody signed in', async () => {
  await initialise();
  await signInAs('ada');
  const patience = jest.replaceProperty(PATIENCE, 'host', 10 as never);
  const deletion = jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockReturnValue(new Promise(() => undefined));
  await attemptSignOut();
  deletion.mockRestore();
  patience.restore();
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
});
