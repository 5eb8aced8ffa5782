import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { registerServices, startServices } from '../../test/services';
import { uuidOf } from '../../simulator/backend/catalogue/entries';
import { tokenOf } from '../../simulator/backend/identity/accounts';
import type { Settings } from '../../simulator/settings';
import { JSDispatcherModule } from '../bridge/JSDispatcherModule';
import { initialise as initialiseContent } from '../catalogue/client/HexoService';
import { myTvData } from '../catalogue/myTvData';
import { initialise } from '../foundation/documents/ConfigService';
import { PATIENCE } from '../foundation/patience';
import { AsyncStorageWrapper } from '../foundation/storage/AsyncStorageWrapper';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { Preferences } from '../foundation/storage/Preferences';
import { host } from '../host/host';
import { changeUser } from '../identity/currentUser';
import { builtInLabels, getLabel, labelState } from '../labels/getLabel';
import { sendLeavingSoonNotification } from '../notifications/reminders/LeavingSoonActions';
import { setGlobalBookmarkingFlag } from '../state/userProfile';
import { forgetUser, getStore } from '../state/store';
import { getBecauseYouWatchedRails } from './BecauseYouWatchedActions';
import { sendBookmarkToServer } from './BookmarkingHelpers';
import { fetchContinueWatching, markContinueWatchingAssetAsRead } from './ContinueWatchingActions';
import { fetchWatchlist } from './MyTvActions';
import { addAssetAvailabilityInMyTV, addToWatchlist, removeFromWatchlist } from './MyTVService';
import { provideMyTvData } from './provideMyTvData';
import { reportStreamPosition } from './streamPositions';

const device = simulateDevice();
const store = getStore();
let users = 0;

async function signIn(): Promise<void> {
  changeUser();
  await host.RNUserCredentialStorage.removeOttToken();
  const name = `keeper${++users}`;
  await host.RNUserCredentialStorage.addOAuthToken(name, tokenOf(`${name}@gb.example`));
}

async function start(settings: Partial<Settings> = {}): Promise<void> {
  await startServices(device, settings);
  // Without a set in force every single text would be looked for in all tables.
  labelState.fallbackLabels = builtInLabels();
  RealmDatabaseService.initialise();
  initialiseContent();
  provideMyTvData();
  await signIn();
}

const titles = (assets: readonly { title: string | null }[]) => assets.map(({ title }) => title);

test('the watchlist, as the host changes it', async () => {
  await start();
  const uuid = uuidOf('harbour-street');
  const answers = () =>
    device.calls.filter(({ module }) => module === 'RNRequestDispatcher').map(({ args }) => args[1]);
  await JSDispatcherModule.addToWatchlist('1', uuid);
  // A second tap changes nothing, and is no failure.
  await JSDispatcherModule.addToWatchlist('2', uuid);
  await JSDispatcherModule.getMyTVWatchlist('3');
  expect(answers()).toMatchObject([{}, {}, { result: [{ title: 'Harbour Street', type: 'CATALOGUE/SERIES', uuid }] }]);
  const record = { programmeUuid: '', seriesUuid: uuid };
  const isKept = async () => (await addAssetAvailabilityInMyTV(record)).isAssetInTheWatchlist;
  expect(await isKept()).toBe(true);
  // As the title that a trailer belongs to names itself.
  expect(await addAssetAvailabilityInMyTV({ uuid })).toMatchObject({ isAssetInTheWatchlist: true });
  await JSDispatcherModule.removeFromWatchlist('4', uuid);
  expect(await isKept()).toBe(false);

  // Somebody else signs in before the answer is there: his list stays as it is.
  const { isHeld, letGo } = holdAnswers(uuid);
  const changed = JSDispatcherModule.addToWatchlist('5', uuid);
  await isHeld;
  await signIn();
  letGo();
  await changed;
  expect(await isKept()).toBe(false);
});

test('what changes while a list still loads for the change before is in it', async () => {
  await start();
  const send = globalThis.fetch;
  let listsArrive = Promise.resolve();
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    const answer = await send(url, options);
    if (options.method === 'GET' && url.includes('/mytv/')) await listsArrive;
    return answer;
  }) as typeof fetch;
  async function change(...changes: (() => Promise<unknown>)[]) {
    let arrive = () => {};
    listsArrive = new Promise((resolve) => (arrive = resolve));
    for (const make of changes) {
      await make();
      await device.settle();
    }
    arrive();
    await device.settle();
  }
  await change(
    () => addToWatchlist(uuidOf('quiet-orbit')),
    () => addToWatchlist(uuidOf('third-violin')),
  );
  expect(titles(store.getState().myTv.watchlist.assets)).toEqual(['Third Violin', 'Quiet Orbit']);
  const opened = { programmeUuid: uuidOf('third-violin') };
  expect(await addAssetAvailabilityInMyTV(opened)).toMatchObject({ isAssetInTheWatchlist: true });

  await change(
    () => reportStreamPosition('third-violin-sd', 600),
    () => reportStreamPosition('third-violin-sd', 1200),
  );
  expect(store.getState().continueWatching.assets).toMatchObject([{ streamPosition: 1200 }]);
});

test('a full watchlist is told in its own words, and a failing one is not taken for an empty one', async () => {
  await start();
  await addToWatchlist(uuidOf('quiet-orbit'));
  await store.dispatch(fetchWatchlist());
  await start({ scene: ['failing'], only: '/watchlist', failure: '409 SMARTLIST_FULL' });
  device.calls.length = 0;
  await JSDispatcherModule.addToWatchlist('1', uuidOf('third-violin'));
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([
    ['1', expect.objectContaining({ errorCode: 'SMARTLIST_FULL', statusCode: 409, shouldShowAlert: false })],
  ]);
  await store.dispatch(fetchWatchlist());
  expect(store.getState().myTv.watchlist).toMatchObject({ loading: false, error: { status: 409 } });
});

test('a title that was added is known to be in the watchlist, though the answer got lost', async () => {
  await start();
  const opened = { programmeUuid: uuidOf('quiet-orbit') };
  expect(await addAssetAvailabilityInMyTV(opened)).toMatchObject({ isAssetInTheWatchlist: false });
  const send = globalThis.fetch;
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    const answer = await send(url, options);
    if (options.method === 'PUT') throw new TypeError('Network request failed');
    return answer;
  }) as typeof fetch;
  await expect(addToWatchlist(opened.programmeUuid)).rejects.toBeDefined();
  await device.settle();
  expect(await addAssetAvailabilityInMyTV(opened)).toMatchObject({ isAssetInTheWatchlist: true });
});

test('whether a title is in the watchlist stays known without a connection, and is waited for on a slow one', async () => {
  await start();
  const opened = { programmeUuid: uuidOf('quiet-orbit') };
  const isKept = async () => (await addAssetAvailabilityInMyTV(opened)).isAssetInTheWatchlist;
  await addToWatchlist(opened.programmeUuid);
  await device.settle();
  device.choose({ network: 'offline' });
  await expect(addToWatchlist(uuidOf('third-violin'))).rejects.toBeDefined();
  expect(await isKept()).toBe(true);

  device.choose();
  await addToWatchlist(uuidOf('third-violin'));
  const { isHeld, letGo } = holdAnswers('/mytv/watchlist');
  const patience = jest.replaceProperty(PATIENCE, 'standIn', 0 as never);
  const answer = isKept();
  await isHeld;
  await new Promise((resolve) => setTimeout(resolve, 10));
  letGo();
  expect(await answer).toBe(true);
  patience.restore();
});

test('what is no watchlist empties none, and an empty entry of one costs only itself', async () => {
  await start();
  await addToWatchlist(uuidOf('quiet-orbit'));
  await device.settle();
  const send = globalThis.fetch;
  let answer: (assets: object[]) => object = () => ({});
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    const real = await send(url, options);
    if (options.method !== 'GET' || !url.endsWith('/mytv/watchlist')) return real;
    const { assets } = (await real.json()) as { assets: object[] };
    return new Response(JSON.stringify(answer(assets)));
  }) as typeof fetch;
  await store.dispatch(fetchWatchlist());
  expect(store.getState().myTv.watchlist).toMatchObject({
    assets: [{}],
    error: { message: 'The service sent no watchlist' },
  });
  answer = (assets) => ({ assets: [null, { type: 'toString' }, ...assets] });
  await store.dispatch(fetchWatchlist());
  expect(store.getState().myTv.watchlist).toMatchObject({ assets: [{ title: 'Quiet Orbit' }], error: null });
  const opened = { programmeUuid: uuidOf('quiet-orbit') };
  expect(await addAssetAvailabilityInMyTV(opened)).toMatchObject({ isAssetInTheWatchlist: true });
});

test.each(['/bookmarks', '/mytv/watchlist'])(
  'a user whose sign-in was ended elsewhere is told so when he opens a title, though only %s refuses him',
  async (only) => {
    await start({ scene: ['failing'], only, failure: '401' });
    await JSDispatcherModule.getContentByContentID('1', 'quiet-orbit-sd', true);
    expect(device.callsOf('RNRequestDispatcher.receivedError')).toMatchObject([['1', { shouldShowAlert: true }]]);
  },
);

test('a title without a UUID is taken from no list', async () => {
  await start();
  device.requests.clear();
  await expect(removeFromWatchlist('')).rejects.toThrow('UUID');
  expect(device.requests.size).toBe(0);
});

test('a list whose user has gone meanwhile, as when a sign-in begins, reaches nobody and loads no longer', async () => {
  await start();
  await addToWatchlist(uuidOf('quiet-orbit'));
  await device.settle();
  store.dispatch(forgetUser());
  const { isHeld, letGo } = holdAnswers('/mytv/watchlist');
  const loading = store.dispatch(fetchWatchlist());
  await isHeld;
  changeUser();
  letGo();
  await loading;
  expect(store.getState().myTv.watchlist).toEqual({ assets: [], loading: false, error: null });
});

test('lists that nobody is signed in for are empty, and have not failed', async () => {
  await start();
  await host.RNUserCredentialStorage.removeOAuthToken();
  await store.dispatch(fetchWatchlist());
  await store.dispatch(fetchContinueWatching());
  const { myTv, continueWatching } = store.getState();
  for (const list of [myTv.watchlist, continueWatching]) {
    expect(list).toMatchObject({ loading: false, assets: [], error: null });
  }
});

test('what was begun, and the next episode of a series of which one was seen to the end', async () => {
  await start();
  await sendBookmarkToServer('quiet-orbit-sd', 1635);
  await sendBookmarkToServer('harbour-street-s1e1-sd', 52 * 60);
  await store.dispatch(fetchContinueWatching());
  expect(store.getState().continueWatching.assets).toMatchObject([
    { title: 'Harbour Street', contentId: 'harbour-street-s1e2-sd', episodeNumber: 2, progress: 0 },
    { title: 'Quiet Orbit', streamPosition: 1635, progress: 0.25 },
  ]);
  expect(await getBecauseYouWatchedRails('ENTERTAINMENT', 1, 2)).toMatchObject([
    { title: 'Because you watched Harbour Street', assets: [{}, {}] },
  ]);

  device.requests.clear();
  store.dispatch(setGlobalBookmarkingFlag(true));
  await store.dispatch(fetchContinueWatching());
  expect([store.getState().continueWatching.assets, device.requests.size]).toEqual([[], 0]);
});

test('a title resumes where its user has stopped, also while the service does not know of it', async () => {
  await start();
  await sendBookmarkToServer('quiet-orbit-sd', 600);
  await store.dispatch(fetchContinueWatching());
  const send = globalThis.fetch;
  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  await reportStreamPosition('quiet-orbit-sd', 1635);
  await device.settle();
  const stopped = [{ streamPosition: 1635, progress: 0.25 }];
  expect(store.getState().continueWatching.assets).toMatchObject(stopped);
  globalThis.fetch = send;
  await store.dispatch(fetchContinueWatching());
  expect(store.getState().continueWatching.assets).toMatchObject(stopped);
});

test('a new episode raises the badge once, until it is opened', async () => {
  await start();
  await sendBookmarkToServer('harbour-street-s1e1-sd', 52 * 60);
  await AsyncStorageWrapper.setItem('continueWatchingSyncTime', 1);
  const badge = () => Preferences.getBoolean('NewMyTVNotification');
  const load = async () => {
    await store.dispatch(fetchContinueWatching());
    await device.settle();
    return store.getState().continueWatching.assets;
  };
  const [episode] = await load();
  expect([episode!.isNewArrival, await badge()]).toEqual([true, true]);
  expect(store.getState().continueWatching.arrivingContentBadgeVisible).toBe(true);

  Preferences.setBoolean('NewMyTVNotification', false);
  const [same] = await load();
  expect([same!.isNewArrival, await badge()]).toEqual([true, false]);
  await store.dispatch(markContinueWatchingAssetAsRead(same!));
  expect(store.getState().continueWatching.assets[0]!.isNewArrival).toBe(false);
  expect(await AsyncStorageWrapper.getItem('numberOfUnreadNotifications')).toBe(0);

  // Of five that the user has heard of four were watched on another device: the next is news again.
  await AsyncStorageWrapper.setItem('numberOfUnreadNotifications', 5);
  await load();
  expect(await AsyncStorageWrapper.getItem('numberOfUnreadNotifications')).toBe(0);
});

test('each of several home pages and rails at once gets the recommendations that it asks for', async () => {
  await start();
  await sendBookmarkToServer('quiet-orbit-sd', 60);
  await sendBookmarkToServer('harbour-street-s1e1-sd', 60);
  device.requests.clear();
  const most = [1, 2, 1, 1, 2];
  const rails = await Promise.all(most.map((maxRails) => getBecauseYouWatchedRails('MOVIES', maxRails)));
  expect(rails.map((all) => all?.length)).toEqual(most);
  expect([...device.requests].filter(({ url }) => url.includes('because-you-watched'))).toHaveLength(2);
});

test('while recommendations fail, a page shows the last ones of its own section and user only', async () => {
  await start();
  provideMyTvData();
  await sendBookmarkToServer('quiet-orbit-sd', 60);
  const recommended = await myTvData.getRailItems('BYW', 'MOVIES');
  expect(recommended).not.toEqual([]);
  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  expect(await myTvData.getRailItems('BYW', 'MOVIES')).toEqual(recommended);
  expect(await myTvData.getRailItems('BYW', 'KIDS')).toEqual([]);
  store.dispatch(forgetUser());
  expect(await myTvData.getRailItems('BYW', 'MOVIES')).toEqual([]);
});

test('a reminder of an episode that leaves soon is offered, and the next only after a pause', async () => {
  await start();
  await sendBookmarkToServer('second-helpings-s1e1-sd', 300);
  await store.dispatch(fetchContinueWatching());
  const offers = () => device.callsOf('RNLeavingContent.notificationAvailableToShow').length;
  const loss = jest.spyOn(UserCredentialsStorage, 'isSignedIn').mockResolvedValueOnce(false);
  await store.dispatch(sendLeavingSoonNotification());
  expect([offers(), loss.mock.calls.length]).toEqual([0, 1]);
  loss.mockRestore();
  await store.dispatch(sendLeavingSoonNotification());
  expect(store.getState().leavingSoon.asset).toMatchObject({
    seriesName: 'Second Helpings',
    leavingSoonText: expect.stringContaining('today') as string,
    streamPosition: 300,
  });
  // A start that could not load everything goes on at the next return to the app.
  await store.dispatch(sendLeavingSoonNotification());
  expect(offers()).toBe(1);
  await AsyncStorageWrapper.setItem('lastLeavingContentNotificationEpochTime', Date.now() - 60_000);
  registerServices();
  await initialise();
  await store.dispatch(sendLeavingSoonNotification());
  expect(offers()).toBe(1);
});

test('one load at a time, and none that its user has left behind', async () => {
  await start();
  await sendBookmarkToServer('quiet-orbit-sd', 60);
  device.requests.clear();
  await Promise.all([store.dispatch(fetchContinueWatching()), store.dispatch(fetchContinueWatching())]);
  expect(titles(store.getState().continueWatching.assets)).toEqual(['Quiet Orbit']);
  const listRequests = [...device.requests].filter(({ url }) => url.endsWith('/continue-watching'));
  expect(listRequests).toHaveLength(1);

  const left = store.dispatch(fetchContinueWatching());
  await signIn();
  // The next user waits for nobody, and gets a list of their own.
  await store.dispatch(fetchContinueWatching());
  await left;
  expect(store.getState().continueWatching).toMatchObject({ assets: [], loading: false });
});

test("while one user's lists are loading another signs in, and the host gets none of them", async () => {
  await start();
  await addToWatchlist(uuidOf('third-violin'));
  await sendBookmarkToServer('quiet-orbit-sd', 600);
  await device.settle();
  const { isHeld, letGo } = holdAnswers('/mytv/watchlist');
  device.calls.length = 0;
  const home = 'https://cms.test/adapter-talvo/v3/nodes/home';
  const asked = [JSDispatcherModule.getMyTVWatchlist('list'), JSDispatcherModule.getCollectionPageRails('page', home)];
  await isHeld;
  await signIn();
  letGo();
  await Promise.all(asked);
  const answers = new Map(device.callsOf('RNRequestDispatcher.receivedData') as [string, { result: unknown }][]);
  const { rails } = answers.get('page')!.result as { rails: { title: string; data: unknown[] }[] };
  expect(answers.get('list')).toEqual({ result: [] });
  expect(rails.filter(({ title }) => /^(Watchlist|Continue watching)$/.test(title))).toMatchObject([
    { data: [] },
    { data: [] },
  ]);
});

test('recommendations that can not be had are told with their text', async () => {
  await start({ scene: ['failing'], only: '/recommendations' });
  await JSDispatcherModule.getPersonalisedRecs('1', 'MOVIES');
  const errorDetail = getLabel('grid.error.recommendations.api_error');
  const [[, told]] = device.callsOf('RNRequestDispatcher.receivedError') as [[string, object]];
  expect(told).toMatchObject({ errorDetail, message: errorDetail });
});
