import { keepDownload } from '../../simulator/downloads';
import { loadSqlite } from '../../simulator/libraries/op-sqlite';
import { onHostCall } from '../../simulator/nativeModules';
import { clearStorage } from '../../simulator/storage';
import { registerServices } from '../../test/services';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import type { HostDownload } from '../host/contract';
import { host } from '../host/host';
import { changeUser } from '../identity/currentUser';
import { DownloadBookmarksRealmWrapper } from '../mytv/DownloadBookmarksRealmWrapper';
import { updateDownload } from '../state/downloads';
import { getStore, resetStore } from '../state/store';
import * as DownloadsActions from './DownloadsActions';

const told: string[] = [];
onHostCall(({ module, method }) => module === 'RNDownloads' && told.push(method));

const download = (downloadId: string, fields: Partial<HostDownload> = {}): HostDownload => ({
  downloadId,
  contentId: `content-${downloadId}`,
  status: 'DOWNLOADING',
  progress: 40,
  classification: 'MOVIES',
  availabilityInfo: '',
  channelImageUrlAlt: '',
  landscapeUrl: '',
  ...fields,
});

const store = getStore();
const shown = () =>
  store.getState().downloads.assets.map(({ downloadId, status, progress }) => [downloadId, status, progress]);
const keepPosition = (contentId: string, updatedWhileOffline = false) =>
  RealmDatabaseService.insert(
    'DownloadBookmarks',
    { contentId, streamPosition: 60, timestamp: '', updatedWhileOffline, uuid: '' },
    true,
  );
const positions = () => DownloadBookmarksRealmWrapper.getAllBookmarks().map(({ contentId }) => contentId);

beforeAll(() => loadSqlite());
beforeEach(async () => {
  jest.restoreAllMocks();
  clearStorage();
  registerServices();
  resetStore();
  RealmDatabaseService.initialise();
  keepDownload(download('1'));
  keepDownload(download('2', { classification: 'KIDS' }));
  keepPosition('content-1');
  await store.dispatch(DownloadsActions.fetchAllDownloads());
  told.length = 0;
});

test('the downloads come with their positions, also when these can not be read', async () => {
  expect(store.getState().downloads).toMatchObject({
    assets: [{ streamPosition: 60 }, { downloadId: '2' }],
    kidsAssetsAvailable: true,
    loading: false,
  });
  expect(store.getState().downloads.assets[1]).not.toHaveProperty('streamPosition');
  jest.spyOn(RealmDatabaseService, 'query').mockImplementation(() => {
    throw new Error('database or disk is full');
  });
  await store.dispatch(DownloadsActions.fetchAllDownloads(true));
  expect(store.getState().downloads.assets).toMatchObject([{ streamPosition: 60 }, { downloadId: '2' }]);
});

test('an empty entry in the list of the host costs only itself', async () => {
  const { downloads } = await host.RNDownloads.getAllDownloads();
  const answer = { downloads: [null as never, ...downloads], hasKidsDownloads: true };
  jest.spyOn(host.RNDownloads, 'getAllDownloads').mockResolvedValueOnce(answer);
  resetStore();
  await store.dispatch(DownloadsActions.fetchAllDownloads());
  expect(shown()).toHaveLength(2);
});

test('of two hundred downloads a refresh replaces only what has changed, and all are deleted in one go', async () => {
  for (let number = 3; number <= 200; number++) {
    keepDownload(download(String(number)));
    keepPosition(`content-${number}`);
  }
  await store.dispatch(DownloadsActions.fetchAllDownloads());
  const before = store.getState().downloads;
  store.dispatch(updateDownload({ downloadId: '7', status: 'DOWNLOADING', progress: 40 }));
  await store.dispatch(DownloadsActions.fetchAllDownloads(true));
  expect(store.getState().downloads).toBe(before);
  keepDownload(download('7', { progress: 50 }));
  await store.dispatch(DownloadsActions.fetchAllDownloads(true));
  const { assets } = store.getState().downloads;
  expect(assets.filter((asset) => !before.assets.includes(asset))).toMatchObject([{ downloadId: '7', progress: 50 }]);

  const remove = jest.spyOn(RealmDatabaseService, 'remove');
  await store.dispatch(DownloadsActions.deleteNonKidsDownloads());
  expect([shown(), positions()]).toEqual([[], []]);
  expect(remove).toHaveBeenCalledTimes(1);
});

test.each([
  ['pauseDownload', 'PAUSED'],
  ['resumeDownload', 'QUEUED'],
] as const)('%s, and what a late or failed answer does', async (order, status) => {
  await store.dispatch(DownloadsActions[order]('1'));
  expect(shown()[0]).toEqual(['1', status, 40]);

  jest.spyOn(host.RNDownloads, order).mockRejectedValue(new Error('Not now'));
  await store.dispatch(DownloadsActions[order]('1'));
  expect(shown()[0]).toEqual(['1', 'FAILED', 40]);

  const ordered = store.dispatch(DownloadsActions[order]('1'));
  store.dispatch(updateDownload({ downloadId: '1', status: 'COMPLETED', progress: 100 }));
  await ordered;
  expect(shown()[0]).toEqual(['1', 'COMPLETED', 100]);
});

test('a retry may give the download another identifier', async () => {
  const retry = jest.spyOn(host.RNDownloads, 'retryDownload');
  retry.mockResolvedValueOnce('3').mockResolvedValueOnce(null).mockRejectedValueOnce(new Error('No'));
  await store.dispatch(DownloadsActions.retryDownload('1'));
  expect(shown()[0]).toEqual(['3', 'QUEUED', 0]);
  await store.dispatch(DownloadsActions.retryDownload('3'));
  expect(shown()[0]).toEqual(['3', 'QUEUED', 0]);
  await store.dispatch(DownloadsActions.retryDownload('3'));
  expect(shown()[0]).toEqual(['3', 'FAILED', 0]);
});

test('a download is deleted once, with its position; the last one ends delete mode', async () => {
  store.dispatch(DownloadsActions.toggleDeleteMode());
  await Promise.all([
    store.dispatch(DownloadsActions.deleteDownload('1')),
    store.dispatch(DownloadsActions.deleteDownload('1')),
  ]);
  expect([shown().length, positions()]).toEqual([1, []]);
  expect(store.getState().downloads.delete).toBe(true);
  await store.dispatch(DownloadsActions.deleteDownload('2'));
  expect(store.getState().downloads.delete).toBe(false);
  expect(told).toEqual(['toggleDownloadUiState', 'deleteDownload', 'deleteDownload', 'toggleDownloadUiState']);
});

test('two downloads of one title share its position until the last of them is deleted', async () => {
  keepDownload(download('3', { contentId: 'content-1' }));
  await store.dispatch(DownloadsActions.fetchAllDownloads());
  await store.dispatch(DownloadsActions.deleteDownload('1'));
  expect(positions()).toEqual(['content-1']);
  await store.dispatch(DownloadsActions.deleteDownload('3'));
  expect(positions()).toEqual([]);
});

test('a position that the service has not got yet outlives its download', async () => {
  keepPosition('content-1', true);
  await store.dispatch(DownloadsActions.deleteDownload('1'));
  expect(positions()).toEqual(['content-1']);
});

test('what can not be deleted or cancelled stays, and can be tried again', async () => {
  const refuse = () => Promise.reject(new Error('Busy'));
  jest.spyOn(host.RNDownloads, 'deleteDownload').mockImplementation(refuse);
  jest.spyOn(host.RNDownloads, 'cancelDownload').mockImplementation(refuse);
  jest.spyOn(host.RNDownloads, 'deleteNonKidsDownloads').mockImplementation(refuse);
  await store.dispatch(DownloadsActions.deleteDownload('1'));
  await store.dispatch(DownloadsActions.cancelDownload('2'));
  await store.dispatch(DownloadsActions.deleteNonKidsDownloads());
  expect(store.getState().downloads).toMatchObject({
    loading: false,
    assets: [{ isDeleting: false }, { isCancelling: false, progress: 0 }],
  });
  jest.restoreAllMocks();
  await store.dispatch(DownloadsActions.cancelDownload('2'));
  expect(shown()).toEqual([['1', 'DOWNLOADING', 40]]);
});

test('the host keeps the kids downloads: they come back with the next fetch, and a tap deletes none of them', async () => {
  store.dispatch(DownloadsActions.toggleDeleteMode());
  await store.dispatch(DownloadsActions.deleteNonKidsDownloads());
  expect([shown(), positions()]).toEqual([[], []]);
  await store.dispatch(DownloadsActions.fetchAllDownloads());
  expect(shown()).toEqual([['2', 'DOWNLOADING', 40]]);
  expect(store.getState().downloads.delete).toBe(false);
});

test('a deletion of all downloads that ends late takes no positions of the next user', async () => {
  let end = (_: unknown) => {};
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockReturnValue(new Promise((resolve) => (end = resolve)));
  const deletion = store.dispatch(DownloadsActions.deleteAllDownloads());
  changeUser();
  end(undefined);
  await deletion;
  expect(positions()).toEqual(['content-1']);
});
