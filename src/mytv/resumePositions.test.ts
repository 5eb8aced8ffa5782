import { open } from '@op-engineering/op-sqlite';
import { setRoom } from '../../simulator/libraries/op-sqlite';
import { changeAnswers } from '../../test/changeAnswers';
import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { registerServices, serve } from '../../test/services';
import { tokenOf } from '../../simulator/backend/identity/accounts';
import { setConnection } from '../../simulator/libraries/netinfo';
import { JSUpdateCacheStreamPositionModule } from '../bridge/JSUpdateCacheStreamPositionModule';
import { exchangeBookmarks, fetchBookmarksForDownloads } from '../downloads/DownloadBookmarksActions';
import { fetchAllDownloads } from '../downloads/DownloadsActions';
import { keepDownload } from '../../simulator/downloads';
import { initialise } from '../foundation/documents/ConfigService';
import { networkStateListener } from '../foundation/NetworkUtil';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import type { HostDownload } from '../host/contract';
import { host } from '../host/host';
import { changeUser } from '../identity/currentUser';
import { getStore, resetStore } from '../state/store';
import {
  addStreamPositionProgressFromBookmarks,
  getBookmarks,
  getServedBookmarks,
  sendBookmarkToServer,
  sendOfflineBookmarksToServer,
} from './BookmarkingHelpers';
import { createNewBookmarkService } from './BookmarkingService';
import { DownloadBookmarksRealmWrapper } from './DownloadBookmarksRealmWrapper';
import { getStreamPosition, reportStreamPosition } from './streamPositions';
import { getContinueWatchingAssets } from './userLists';

const device = simulateDevice();
let users = 0;

const signInAs = (name: string) => host.RNUserCredentialStorage.addOAuthToken(name, tokenOf(`${name}@gb.example`));

/** A device on which a user of its own is signed in. */
async function start(): Promise<void> {
  registerServices();
  resetStore();
  await initialise();
  RealmDatabaseService.initialise();
  networkStateListener([]);
  changeUser();
  await signInAs(`viewer${++users}`);
}

const download: HostDownload = {
  downloadId: '1',
  classification: 'MOVIES',
  availabilityInfo: '',
  channelImageUrlAlt: '',
  landscapeUrl: '',
};

/** Every send of a position, as the service has received it; `fail` decides which of them find no answer. */
function watchSends(fail: (count: number) => boolean = () => false) {
  const sent: [contentId: string, streamPosition: number][] = [];
  const send = globalThis.fetch;
  let count = 0;
  globalThis.fetch = ((url: string, options: RequestInit) => {
    if (options.method !== 'PUT') return send(url, options);
    if (fail(++count)) return Promise.reject(new TypeError('Network request failed'));
    const { streamPosition } = JSON.parse(options.body as string) as { streamPosition: number };
    sent.push([url.replace(/.*\//, ''), streamPosition]);
    return send(url, options);
  }) as typeof fetch;
  return sent;
}

afterEach(() => setRoom(true));

const unsent = async () =>
  (await DownloadBookmarksRealmWrapper.getUpdatedBookmarks()).map(({ contentId }) => contentId);

test('fifty positions of a train ride reach the service, each once, though every third send fails', async () => {
  await start();
  setConnection('none');
  const watched = Array.from({ length: 50 }, (_, index) => `title-${index}`);
  await Promise.all(watched.map((contentId, index) => reportStreamPosition(contentId, 100 + index)));
  expect(await unsent()).toHaveLength(50);

  const sent = watchSends((count) => count % 3 === 0);
  setConnection('wifi');
  // Phones report one connection several times.
  await Promise.all([exchangeBookmarks(), exchangeBookmarks(), exchangeBookmarks()]);
  expect(sent.sort()).toEqual(watched.map((contentId, index) => [contentId, 100 + index]).sort());
  expect(await unsent()).toEqual([]);
});

test('before positions are sent, the service is asked once for its own', async () => {
  await start();
  setConnection('none');
  await Promise.all(['film', 'series'].map((contentId) => reportStreamPosition(contentId, 600)));
  setConnection('wifi');
  device.requests.clear();
  await sendOfflineBookmarksToServer();
  expect([...device.requests].filter(({ url }) => url.endsWith('/bookmarks'))).toHaveLength(1);
  expect(await unsent()).toEqual([]);
});

/** What the service holds for the user, in seconds. */
const servedPosition = async (contentId: string) => (await getServedBookmarks()).get(contentId)?.streamPosition;

test('a position that another device has overtaken gives way to the later one', async () => {
  await start();
  keepDownload({ ...download, contentId: 'film' });
  await getStore().dispatch(fetchAllDownloads());
  setConnection('none');
  await reportStreamPosition('film', 600);
  RealmDatabaseService.update('DownloadBookmarks', 'contentId == "film"', { timestamp: '2020-01-01T00:00:00.000Z' });
  setConnection('wifi');
  await sendBookmarkToServer('film', 4200);
  const sent = watchSends();
  await exchangeBookmarks();
  expect(sent).toEqual([]);
  expect(await getStreamPosition('film')).toBe(4200);
  expect(getStore().getState().downloads.assets).toMatchObject([{ streamPosition: 4200 }]);
});

test('a report that had to wait gives way to what was watched elsewhere meanwhile', async () => {
  await start();
  await sendBookmarkToServer('film', 4200);
  const sent = watchSends();
  // As after a night in which the phone slept, with the report under way.
  jest.spyOn(ServiceLocator(ServiceTokens.TIME), 'getEpochTime').mockReturnValueOnce(Date.now() / 1000 - 36_000);
  await reportStreamPosition('film', 600);
  expect([sent, await unsent()]).toEqual([[], []]);
  expect(await getStreamPosition('film')).toBe(4200);
  const opened = { type: 'ASSET/PROGRAMME', contentId: 'film' };
  expect(await addStreamPositionProgressFromBookmarks(opened)).toMatchObject({ streamPosition: 4200 });
});

test('a device whose clock was ahead holds up no other', async () => {
  await start();
  const elsewhere = await createNewBookmarkService();
  await elsewhere.setBookmark('film', { streamPosition: 4200, timestamp: '2100-01-01T00:00:00.000Z' });
  await reportStreamPosition('film', 4300);
  expect(await servedPosition('film')).toBe(4300);

  await elsewhere.setBookmark('series', { streamPosition: 60, timestamp: '2100-01-01T00:00:00.000Z' });
  const open = () => addStreamPositionProgressFromBookmarks({ type: 'ASSET/PROGRAMME', contentId: 'series' });
  expect(await open()).toMatchObject({ streamPosition: 60 });
  setConnection('none');
  await reportStreamPosition('series', 900);
  expect(await open()).toMatchObject({ streamPosition: 900 });
  setConnection('wifi');
  // Also beside the service's list itself, in which nothing is noted.
  await elsewhere.invalidateCache();
  expect(await open()).toMatchObject({ streamPosition: 900 });
  await exchangeBookmarks();
  expect([await servedPosition('series'), await getStreamPosition('series')]).toEqual([900, 900]);
});

test('whoever goes on here counts over a device whose clock is slightly ahead, until somebody goes on there', async () => {
  await start();
  const elsewhere = await createNewBookmarkService();
  const watchThere = (streamPosition: number, ahead: number) =>
    elsewhere.setBookmark('film', { streamPosition, timestamp: new Date(Date.now() + ahead).toISOString() });
  await watchThere(3000, 45_000);
  await reportStreamPosition('film', 200);
  const { streamPosition, timestamp } = (await getServedBookmarks()).get('film')!;
  expect(streamPosition).toBe(200);
  // Also for a service that keeps the later of two.
  expect(Date.parse(timestamp!)).toBeGreaterThan(Date.now() + 40_000);

  setConnection('none');
  await reportStreamPosition('film', 300);
  setConnection('wifi');
  await watchThere(4000, 50_000);
  await exchangeBookmarks();
  expect(await servedPosition('film')).toBe(4000);
});

test('a position that was kept by a clock that was ahead is dated anew, so that others count after it', async () => {
  await start();
  const timestamp = '2100-01-01T00:00:00.000Z';
  const kept = { contentId: 'film', streamPosition: 600, timestamp, updatedWhileOffline: true, uuid: '' };
  RealmDatabaseService.insert('DownloadBookmarks', kept, true);
  await exchangeBookmarks();
  const served = (await getServedBookmarks()).get('film')!;
  expect(served.streamPosition).toBe(600);
  expect(Date.parse(served.timestamp!)).toBeLessThan(Date.now() + 1000);

  // Nor does it date what follows it.
  RealmDatabaseService.insert('DownloadBookmarks', kept, true);
  setConnection('none');
  await reportStreamPosition('film', 700);
  setConnection('wifi');
  await sendBookmarkToServer('film', 4200, new Date(Date.now() + 5000).toISOString());
  await exchangeBookmarks();
  expect(await servedPosition('film')).toBe(4200);
});

test('whoever goes on without a network, on a device whose clock was set back, loses nothing', async () => {
  await start();
  await reportStreamPosition('film', 600);
  setConnection('none');
  const time = ServiceLocator(ServiceTokens.TIME);
  const mocks = [
    jest.spyOn(time, 'isTold').mockReturnValue(false),
    jest.spyOn(time, 'getEpochTime').mockReturnValue(Math.round(Date.now() / 1000) - 3600),
  ];
  await reportStreamPosition('film', 700);
  mocks.forEach((mock) => mock.mockRestore());
  setConnection('wifi');
  await exchangeBookmarks();
  expect(await servedPosition('film')).toBe(700);
});

test('a position that the service holds without a time is sent, and not again and again', async () => {
  await start();
  setConnection('none');
  await reportStreamPosition('film', 600);
  const bookmarks = [{ contentId: 'film', streamPosition: 600 }];
  changeAnswers(/bookmarks$/, () => JSON.stringify({ bookmarks }));
  setConnection('wifi');
  await sendOfflineBookmarksToServer();
  expect(await unsent()).toEqual([]);
});

test('the return of the network counts also while a token request from before still has to fail', async () => {
  await start();
  setConnection('none');
  await reportStreamPosition('film', 700);
  const send = globalThis.fetch;
  let fail: ((error: Error) => void) | undefined;
  globalThis.fetch = ((url: string, options: RequestInit) =>
    fail ? send(url, options) : new Promise((_, reject) => (fail = reject))) as typeof fetch;
  const early = getServedBookmarks();
  await device.settle();
  setConnection('wifi');
  const exchange = exchangeBookmarks();
  await device.settle();
  fail!(new TypeError('Network request failed'));
  await expect(early).rejects.toBeDefined();
  await exchange;
  expect([await unsent(), await servedPosition('film')]).toEqual([[], 700]);
});

test('a position can be read as soon as it is reported', async () => {
  await start();
  const reporting = reportStreamPosition('film', 30);
  expect(await getStreamPosition('film')).toBe(30);
  await reporting;
});

test('an answer from before the last position was sent takes nobody back', async () => {
  await start();
  const film = 'quiet-orbit-sd';
  await sendBookmarkToServer(film, 600, '2024-01-01T00:00:00.000Z');
  const { letGo } = holdAnswers('/continue-watching');
  const send = globalThis.fetch;
  let reads = 0;
  let sendPosition!: () => void;
  const isPageAsked = new Promise<void>((resolve) => (sendPosition = resolve));
  let answerPage!: () => void;
  const isPageFree = new Promise<void>((resolve) => (answerPage = resolve));
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    if (options.method === 'PUT') await isPageAsked;
    const answer = await send(url, options);
    // The report's own comes first.
    if (options.method === 'GET' && url.endsWith('/bookmarks') && ++reads === 2) {
      sendPosition();
      await isPageFree;
    }
    return answer;
  }) as typeof fetch;
  const reporting = reportStreamPosition(film, 1200);
  const list = getContinueWatchingAssets(true);
  await getStreamPosition(film);
  await (await createNewBookmarkService()).invalidateCache();
  const page = addStreamPositionProgressFromBookmarks({ type: 'ASSET/PROGRAMME', contentId: film });
  await reporting;
  await exchangeBookmarks();
  expect([await servedPosition(film), await getStreamPosition(film)]).toEqual([1200, 1200]);
  answerPage();
  letGo();
  expect([await page, ...(await list)]).toMatchObject([{ streamPosition: 1200 }, { streamPosition: 1200 }]);
});

test('a device that keeps no positions sends the last one again too', async () => {
  await start();
  device.choose({ features: '-downloads.kids,-downloads.other' });
  await initialise();
  const film = 'quiet-orbit-sd';
  await sendBookmarkToServer(film, 60);
  watchSends((count) => count === 1);
  await reportStreamPosition(film, 600);
  expect([await servedPosition(film), await getStreamPosition(film)]).toEqual([60, 0]);
  // Who goes on from the list meanwhile starts there.
  expect(await getContinueWatchingAssets(true)).toMatchObject([{ streamPosition: 600 }]);
  await exchangeBookmarks();
  expect(await servedPosition(film)).toBe(600);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toEqual([]);
  const { insertBookmark } = DownloadBookmarksRealmWrapper;
  await insertBookmark('series', { streamPosition: 60, timestamp: '2024-01-01T00:00:00.000Z' });
  expect(await getStreamPosition('series')).toBe(60);
});

test('a position that was still to be sent when downloads were switched off is sent once', async () => {
  await start();
  watchSends((count) => count === 1);
  await reportStreamPosition('film', 600);
  device.choose({ features: '-downloads.kids,-downloads.other' });
  await initialise();
  await exchangeBookmarks();
  expect(await servedPosition('film')).toBe(600);
  // The next start knows the table alone.
  expect(RealmDatabaseService.query('DownloadBookmarks')).toEqual([]);
});

test('a send that failed with the network up is made good at the next return of the network', async () => {
  await start();
  watchSends((count) => count === 1);
  await reportStreamPosition('film', 900);
  expect(await unsent()).toEqual(['film']);
  // Who opens the title meanwhile goes on from there, also when the service's list is asked for anew.
  await (await createNewBookmarkService()).invalidateCache();
  const opened = { type: 'ASSET/PROGRAMME', contentId: 'film', durationMinutes: 30 };
  expect(await addStreamPositionProgressFromBookmarks(opened)).toMatchObject({ streamPosition: 900, progress: 0.5 });
  await exchangeBookmarks();
  expect(await unsent()).toEqual([]);
  expect(await servedPosition('film')).toBe(900);
  // What was sent holds too, when the service can't be asked.
  keepDownload({ ...download, contentId: 'film' });
  await reportStreamPosition('film', 1200);
  setConnection('none');
  expect(await addStreamPositionProgressFromBookmarks(opened)).toMatchObject({ streamPosition: 1200 });
  // Or when its list is still the one from before.
  serve({ '/bookmarks': { bookmarks: [] } });
  await (await createNewBookmarkService()).invalidateCache();
  expect(await addStreamPositionProgressFromBookmarks(opened)).toMatchObject({ streamPosition: 1200 });
});

test('a position is still to be sent when only an earlier one has arrived, or when the next stays on the device', async () => {
  await start();
  setConnection('none');
  await reportStreamPosition('film', 100);
  setConnection('wifi');
  const send = globalThis.fetch;
  let reporting: Promise<void> | undefined;
  globalThis.fetch = ((url: string, options: RequestInit) => {
    if (options.method === 'PUT' && reporting) return Promise.reject(new TypeError('Network request failed'));
    if (options.method === 'PUT') reporting = reportStreamPosition('film', 200);
    return send(url, options);
  }) as typeof fetch;
  await exchangeBookmarks();
  await reporting;
  expect([await getStreamPosition('film'), await servedPosition('film'), await unsent()]).toEqual([200, 100, ['film']]);
  await reportStreamPosition('film', 201, true);
  expect(await unsent()).toEqual(['film']);
});

test('over a slow network the last position of a title is sent, without those that it has overtaken', async () => {
  await start();
  const sent = watchSends();
  const reports = [10, 20, 30, 40].map((position) => reportStreamPosition('film', position));
  await Promise.all([...reports, reportStreamPosition('series', 5)]);
  expect(sent).toEqual([
    ['film', 40],
    ['series', 5],
  ]);
  expect(await unsent()).toEqual([]);
});

test('a device without room tells the service and the host where somebody has stopped, also after a tunnel', async () => {
  await start();
  await reportStreamPosition('film', 60);
  setRoom(false);
  await reportStreamPosition('film', 120);
  expect([await getStreamPosition('film'), await servedPosition('film')]).toEqual([120, 120]);
  setConnection('none');
  await reportStreamPosition('film', 180);
  const opened = { type: 'ASSET/PROGRAMME', contentId: 'film', durationMinutes: 30 };
  expect(await addStreamPositionProgressFromBookmarks(opened)).toMatchObject({ streamPosition: 180 });
  setConnection('wifi');
  await exchangeBookmarks();
  expect([await getStreamPosition('film'), await servedPosition('film')]).toEqual([180, 180]);
  // With the next position that finds room, the others do too.
  setConnection('none');
  await reportStreamPosition('film', 240);
  setRoom(true);
  await reportStreamPosition('series', 5);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toMatchObject([
    { contentId: 'film', streamPosition: 240 },
    { contentId: 'series', streamPosition: 5 },
  ]);
});

test('what the service has already is not sent again', async () => {
  await start();
  await reportStreamPosition('film', 300);
  const sent = watchSends();
  await reportStreamPosition('film', 300);
  await reportStreamPosition('film', 301, true);
  expect(sent).toEqual([]);
  expect(await getStreamPosition('film')).toBe(301);
});

test('a player that does not know where it is takes no position away, and a fraction of a second counts for nothing', async () => {
  await start();
  await reportStreamPosition('film', 300.7);
  const sent = watchSends();
  for (const unknown of [null, NaN, -1]) await reportStreamPosition('film', unknown);
  expect(sent).toEqual([]);
  expect(await servedPosition('film')).toBe(300);
  expect(await unsent()).toEqual([]);
});

test("no position reaches the next user's account", async () => {
  await start();
  setConnection('none');
  await reportStreamPosition('film', 500);
  setConnection('wifi');
  const sent = watchSends();
  const sending = sendOfflineBookmarksToServer();
  const reporting = reportStreamPosition('series', 40);
  changeUser();
  await DownloadBookmarksRealmWrapper.removeAllBookmarkData();
  changeUser();
  await signInAs(`viewer${++users}`);
  await Promise.allSettled([sending, reporting]);
  expect(sent).toEqual([]);
});

test('who asks for positions to be sent before the start keeps none from being sent after it', async () => {
  ServiceLocator.reset();
  await sendOfflineBookmarksToServer();
  await start();
  setConnection('none');
  await reportStreamPosition('film', 500);
  setConnection('wifi');
  const sent = watchSends();
  await sendOfflineBookmarksToServer();
  expect(sent).toEqual([['film', 500]]);
});

test('the positions of downloads follow the service, but for later ones of this device', async () => {
  await start();
  for (const contentId of ['followed', 'later', 'unsent', 'ahead'])
    keepDownload({ ...download, downloadId: contentId, contentId });
  for (const contentId of ['followed', 'later', 'unsent', 'streamed', 'ahead']) {
    await sendBookmarkToServer(contentId, 100, '2024-01-01T00:00:00.000Z');
  }
  const keep = (contentId: string, streamPosition: number, timestamp: string, updatedWhileOffline = false) =>
    RealmDatabaseService.insert(
      'DownloadBookmarks',
      { contentId, streamPosition, timestamp, updatedWhileOffline, uuid: '' },
      true,
    );
  keep('followed', 50, '2020-01-01T00:00:00.000Z');
  keep('later', 200, '2025-01-01T00:00:00.000Z');
  // Written by a clock that was ahead: it keeps the device from following no others.
  keep('ahead', 200, '2100-01-01T00:00:00.000Z');
  keep('unsent', 300, '2020-01-01T00:00:00.000Z', true);
  keep('streamed', 100, '2020-01-01T00:00:00.000Z');
  await getStore().dispatch(fetchBookmarksForDownloads());
  const positions = Promise.all(['followed', 'later', 'unsent', 'streamed', 'ahead'].map(getStreamPosition));
  expect(await positions).toEqual([100, 200, 300, 0, 100]);
});

test('the list of My TV follows what was watched on another device, and is loaded for nothing else', async () => {
  await start();
  await reportStreamPosition('quiet-orbit-sd', 600);
  await device.settle();
  const shown = () =>
    getStore()
      .getState()
      .continueWatching.assets.map(({ contentId, streamPosition }) => [contentId, streamPosition]);
  const loads = () => [...device.requests].filter(({ url }) => url.includes('continue-watching')).length;
  const before = loads();
  await exchangeBookmarks();
  await device.settle();
  expect(loads()).toBe(before);
  const elsewhere = await createNewBookmarkService();
  const watch = async (contentId: string, streamPosition: number) => {
    const timestamp = new Date(Date.now() + 5000).toISOString();
    await elsewhere.setBookmark(contentId, { streamPosition, timestamp });
    await exchangeBookmarks();
    await device.settle();
  };
  await watch('quiet-orbit-sd', 1200);
  expect(shown()).toEqual([['quiet-orbit-sd', 1200]]);
  await watch('third-violin-sd', 60);
  expect(shown()).toEqual([
    ['third-violin-sd', 60],
    ['quiet-orbit-sd', 1200],
  ]);
});

test('after the database file has broken, the positions come back from the service', async () => {
  await start();
  keepDownload({ ...download, contentId: 'film' });
  await reportStreamPosition('film', 600);
  const file = open({ name: 'app.sqlite' });
  file.executeSync('PRAGMA writable_schema = ON');
  file.executeSync(`UPDATE sqlite_master SET rootpage = 1 WHERE name = 'DownloadBookmarks'`);
  file.executeSync('PRAGMA writable_schema = RESET');
  expect(() => file.executeSync('SELECT * FROM DownloadBookmarks')).toThrow();
  await exchangeBookmarks();
  expect(await getStreamPosition('film')).toBe(600);
});

test('a position that an older one of another device has replaced on its way is sent anew', async () => {
  await start();
  keepDownload({ ...download, contentId: 'film' });
  await reportStreamPosition('film', 4200);
  await reportStreamPosition('kept to the device', 30, true);
  const elsewhere = await createNewBookmarkService();
  await elsewhere.setBookmark('film', { streamPosition: 600, timestamp: '2020-01-01T00:00:00.000Z' });
  const sent = watchSends();
  await exchangeBookmarks();
  await device.settle();
  expect(sent).toEqual([['film', 4200]]);
  expect([await servedPosition('film'), await getStreamPosition('film'), await unsent()]).toEqual([4200, 4200, []]);
});

test('where somebody has stopped is known for as long as the service gives no answer', async () => {
  await start();
  const elsewhere = await createNewBookmarkService();
  await elsewhere.setBookmark('film', { streamPosition: 3000, timestamp: '2024-01-01T00:00:00.000Z' });
  const open = async (contentId: string) =>
    (await addStreamPositionProgressFromBookmarks({ type: 'ASSET/PROGRAMME', contentId })).streamPosition;
  expect(await open('film')).toBe(3000);
  device.choose({ scene: ['failing'], only: '/bookmarks' });
  await exchangeBookmarks();
  await reportStreamPosition('series', 60);
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_700_000);
  expect([await open('film'), await open('series')]).toEqual([3000, 60]);
  jest.restoreAllMocks();
  changeUser();
  expect(await open('film')).toBe(0);
});

test('whoever went on with a film elsewhere goes on from there once the network is back', async () => {
  await start();
  const open = () => addStreamPositionProgressFromBookmarks({ type: 'ASSET/PROGRAMME', contentId: 'film' });
  expect(await open()).toMatchObject({ streamPosition: 0 });
  serve({
    '/bookmarks': { bookmarks: [{ contentId: 'film', streamPosition: 3000, timestamp: '2024-01-01T00:00:00.000Z' }] },
  });
  await exchangeBookmarks();
  expect(await open()).toMatchObject({ streamPosition: 3000 });
});

test('a position without its title, its seconds or its time keeps no other from being stored', async () => {
  await start();
  setConnection('none');
  await reportStreamPosition(undefined as never, 60);
  await reportStreamPosition('endless', Infinity);
  const { insertBookmark } = DownloadBookmarksRealmWrapper;
  await expect(insertBookmark('film', { timestamp: '2024-01-01T00:00:00.000Z' } as never)).rejects.toThrow('seconds');
  await reportStreamPosition('film', 600);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toMatchObject([{ contentId: 'film', streamPosition: 600 }]);

  setConnection('wifi');
  for (const contentId of ['broken', 'undated', 'sound'])
    keepDownload({ ...download, downloadId: contentId, contentId });
  const timestamp = '2024-01-01T00:00:00.000Z';
  const bookmarks = [
    null,
    { contentId: 'broken', timestamp },
    { contentId: 'undated', streamPosition: 60 },
    { contentId: 'sound', streamPosition: 30, timestamp },
  ];
  changeAnswers(/bookmarks$/, () => JSON.stringify({ bookmarks }));
  await getStore().dispatch(fetchBookmarksForDownloads());
  expect(await Promise.all(['film', 'broken', 'sound'].map(getStreamPosition))).toEqual([600, 0, 30]);
});

test('what is being sent when its user leaves is not noted for the next, nor is what waits for its turn', async () => {
  await start();
  const { isHeld, letGo } = holdAnswers('/film');
  const reporting = reportStreamPosition('film', 600);
  await isHeld;
  const waiting = sendBookmarkToServer('series', 60);
  changeUser();
  await OttTokenStorage.deleteValue();
  await signInAs(`viewer${++users}`);
  await getBookmarks();
  letGo();
  await Promise.all([reporting, waiting]);
  expect([await getBookmarks(), await servedPosition('series')]).toEqual([[], undefined]);
});

test('a film that is stopped with the lock button goes on there on every device, and no other is forgotten', async () => {
  await start();
  const { RNUserCredentialStorage: credentials } = host;
  await credentials.addPersonaId('persona');
  await sendBookmarkToServer('series', 4000);
  await reportStreamPosition('film', 600);
  // A locked device says that nobody is signed in.
  const lock = [
    jest.spyOn(credentials, 'getPersonaId').mockResolvedValue(null),
    jest.spyOn(credentials, 'isSignedIn').mockResolvedValue(false),
    jest.spyOn(credentials, 'getOAuthToken').mockResolvedValue(null),
    jest.spyOn(credentials, 'getOttToken').mockResolvedValue(null),
  ];
  const reporting = reportStreamPosition('film', 3000);
  // The app can be closed at once.
  expect(RealmDatabaseService.query('DownloadBookmarks')).toMatchObject([
    { streamPosition: 3000, updatedWhileOffline: true },
  ]);
  await reporting;
  lock.forEach((locked) => locked.mockRestore());
  setConnection('none');
  const opened = { type: 'ASSET/PROGRAMME', contentId: 'series' };
  expect(await addStreamPositionProgressFromBookmarks(opened)).toMatchObject({ streamPosition: 4000 });
  setConnection('wifi');
  await exchangeBookmarks();
  expect([await getStreamPosition('film'), await servedPosition('film')]).toEqual([3000, 3000]);
});

test('a film that is stopped while the app starts anew goes on there, also when the app is closed before it has started', async () => {
  await start();
  await reportStreamPosition('film', 600);
  // Until the configuration is there, nothing tells whether there are downloads.
  registerServices();
  const reporting = reportStreamPosition('film', 3000);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toMatchObject([{ streamPosition: 3000 }]);
  expect(await getStreamPosition('film')).toBe(3000);
  await reporting;
});

test('no film starts at its beginning because the positions could not be read', async () => {
  await start();
  setConnection('none');
  await reportStreamPosition('film', 600);
  const told = () => device.callsOf('RNUpdateCacheStreamPosition.publishStreamPosition');
  const query = jest.spyOn(RealmDatabaseService, 'query').mockImplementation(() => {
    throw new Error('disk I/O error');
  });
  await expect(JSUpdateCacheStreamPositionModule.fetchStreamPosition('film')).rejects.toThrow('disk I/O error');
  query.mockRestore();
  expect(told()).toEqual([]);
  await JSUpdateCacheStreamPositionModule.fetchStreamPosition('film');
  expect(told()).toEqual([['film', 600]]);
});

test('while the database is locked, the service and the player are told where somebody has stopped', async () => {
  await start();
  await reportStreamPosition('film', 600);
  const faults = (['query', 'insertArray'] as const).map((operation) =>
    jest.spyOn(RealmDatabaseService, operation).mockImplementation(() => {
      throw new Error('database is locked');
    }),
  );
  await reportStreamPosition('film', 3000);
  expect([await servedPosition('film'), await getStreamPosition('film')]).toEqual([3000, 3000]);
  for (const fault of faults) fault.mockRestore();
});

test('a device that never had room for the table knows the positions of this run, and none of others', async () => {
  await start();
  const file = open({ name: 'app.sqlite' });
  file.executeSync('DROP TABLE DownloadBookmarks');
  file.executeSync('PRAGMA user_version = 0');
  setRoom(false);
  expect(() => RealmDatabaseService.initialise()).toThrow('full');
  setConnection('none');
  await reportStreamPosition('film', 600);
  expect(await Promise.all(['film', 'series'].map(getStreamPosition))).toEqual([600, 0]);
  setRoom(true);
  await reportStreamPosition('series', 5);
  expect(RealmDatabaseService.query('DownloadBookmarks')).toHaveLength(2);
});
