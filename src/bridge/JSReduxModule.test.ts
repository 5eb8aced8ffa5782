import { loadSqlite } from '../../simulator/libraries/op-sqlite';
import { nativeModules, onHostCall } from '../../simulator/nativeModules';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { fetchContinueWatchingSuccess } from '../state/continueWatching';
import { getStore, resetStore } from '../state/store';
import { JSReduxModule } from './JSReduxModule';

const told: unknown[][] = [];
onHostCall(({ module, method, args }) => module === 'RNRedux' && told.push([method, ...args]));
const asset = (contentId: string) => ({ contentId, title: contentId }) as never;
const continueWatching = (...assets: never[]) => getStore().dispatch(fetchContinueWatchingSuccess(assets));

beforeAll(async () => {
  await loadSqlite();
  RealmDatabaseService.initialise();
});
beforeEach(async () => {
  await JSReduxModule.performAction('unsubscribeFromHomePage');
  resetStore();
  told.length = 0;
});

test('a change reaches the host once, for all that follow it, and again after a reset', async () => {
  await JSReduxModule.subscribe('r1', 'selectContinueWatchingAssets');
  await JSReduxModule.subscribe('r2', 'selectWatchListAssets');
  await JSReduxModule.subscribe('r3', 'selectContinueWatchingAssets');
  expect(told).toEqual([
    ['onSubscribed', 'r1', { subscriptionId: 1, initialState: [] }],
    ['onSubscribed', 'r2', { subscriptionId: 2, initialState: [] }],
    ['onSubscribed', 'r3', { subscriptionId: 3, initialState: [] }],
  ]);
  told.length = 0;

  const record = asset('a');
  continueWatching(record);
  continueWatching(record);
  expect(told).toEqual([['publish', [{ subscriptionIdList: [1, 3], state: [{ contentId: 'a', title: 'a' }] }]]]);

  JSReduxModule.unsubscribe(1);
  resetStore();
  expect(told[1]).toEqual(['publish', [{ subscriptionIdList: [3], state: [] }]]);
});

test('a change stands when the host can not be told of it', async () => {
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  await JSReduxModule.subscribe('r1', 'selectContinueWatchingAssets');
  const publish = jest.spyOn(nativeModules.RNRedux, 'publish').mockImplementationOnce(() => {
    throw new Error('not convertible');
  });
  const follower = jest.fn();
  const end = getStore().subscribe(follower);
  continueWatching(asset('a'));
  end();
  expect(publish).toHaveBeenCalled();
  expect(follower).toHaveBeenCalled();
  expect(warn).toHaveBeenCalled();
  jest.restoreAllMocks();
});

test('the host hears nothing of an unknown selector, and nothing after it has ended its subscriptions', async () => {
  await expect(JSReduxModule.subscribe('r1', 'constructor' as never)).rejects.toThrow("doesn't exist");
  await JSReduxModule.subscribe('r2', 'selectContinueWatchingAssets');
  await JSReduxModule.performAction('unsubscribeFromHomePage');
  continueWatching(asset('a'));
  await JSReduxModule.subscribe('r3', 'selectContinueWatchingAssets');
  expect(told.map(([method, id]) => [method, id])).toEqual([
    ['onSubscribed', 'r2'],
    ['onSubscribed', 'r3'],
  ]);
  expect(told[1]![2]).toMatchObject({ subscriptionId: 1 });
});

test('downloads from the host get their stored positions, and leave by their content', async () => {
  const bookmark = { contentId: 'a', streamPosition: 0, timestamp: '', updatedWhileOffline: false, uuid: '' };
  RealmDatabaseService.insert('DownloadBookmarks', bookmark, true);
  const downloads = [
    { downloadId: '1', contentId: 'a' },
    { downloadId: '2', contentId: 'b', streamPosition: 90 },
  ] as never;
  await JSReduxModule.performAction('updateDownloads', { downloads, hasKidsDownloads: true });
  expect(getStore().getState().downloads).toMatchObject({ kidsAssetsAvailable: true });
  expect(getStore().getState().downloads.assets).toEqual([
    { downloadId: '1', contentId: 'a', streamPosition: 0 },
    { downloadId: '2', contentId: 'b' },
  ]);

  await JSReduxModule.performAction('removeDownloadByContentId', { contentId: 'a' });
  await JSReduxModule.performAction('toggleDelete');
  await JSReduxModule.performAction('toggleFeature', { feature: 'downloads', bool: 'yes' as never });
  JSReduxModule.getState('downloads.delete');
  JSReduxModule.getState('downloads.nothing.here');
  expect(told).toEqual([
    ['sendStateToNative', true],
    ['sendStateToNative', null],
  ]);
  expect(getStore().getState().downloads.assets).toHaveLength(1);
});
