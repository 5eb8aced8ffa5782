import { Dimensions } from 'react-native';
import { featureToggleInitialise, FeatureToggleActionTypes } from '../foundation/documents/featureToggles';
import type { RokuDevice } from '../host/records/devices';
import type { MenuItem } from '../host/records/menu';
import type { MyTvAssetRecord } from '../host/records/myTv';
import type { PassRecord } from '../host/records/passes';
import { AnalyticsActionTypes } from './analytics';
import { getLiveDataFail, getLiveDataRequest, type LiveRow, setAssetData } from './assets';
import { fetchBecauseYouWatchedSuccess } from './becauseYouWatched';
import { fetchContinueWatchingSuccess, updateAsset } from './continueWatching';
import {
  cancelDownloadRequest,
  cancelDownloadsError,
  deleteDownloadSuccess,
  downloadIdUpdate,
  type DownloadRecord,
  fetchDownloadsSuccess,
  updateDownload,
} from './downloads';
import { updateNotification } from './leavingSoon';
import { fetchMenuSuccess, type MenuData, selectKidsMenu } from './menu';
import { fetchWatchlistResolved } from './myTv';
import { fetchPassListSuccess } from './passList';
import { basketPriced } from './pricedBaskets';
import { fetchPromotionsSuccess } from './promotions';
import { updateDevices } from './roku';
import { updateSizeClass } from './screenDimensions';
import { setPassword } from './signUp';
import { nativeInitialisationFinish, startupServiceFinish } from './startupServiceStatus';
import { detailsCleared, setProfileDetails, setUserDetails } from './userDetails';
import { setGlobalBookmarkingFlag } from './userProfile';
import { type AppAction, forgetUser, getStore, type RootState, resetStore } from './store';

/** A record of which only these fields matter here. */
const some = <T>(fields: Partial<T>) => fields as T;
const box = (deviceId: string, ipAddress: string) => some<RokuDevice>({ deviceId, ipAddress });
const download = (fields: Partial<DownloadRecord>) => some<DownloadRecord>({ status: 'DOWNLOADING', ...fields });

const sports = some<MenuItem>({ alias: 'Sports', color: 'red', submenus: [some({}), some({})] });
const kids = some<MenuItem>({ alias: 'Kids', color: 'blue', submenus: [] });
const film = some<MenuItem>({ color: null });
const fetchMenu = (...menus: MenuItem[]) => fetchMenuSuccess(some<MenuData>({ menus }), 0);
const fetchDownloads = (...assets: DownloadRecord[]) => fetchDownloadsSuccess(assets, false);
const showTile = (rowNumber: number, contentId: string) => ({
  type: AnalyticsActionTypes.UPDATE_TILE_TRACKING,
  payload: { rowNumber, contentId },
});

const run = (actions: AppAction[]) => {
  for (const action of actions) getStore().dispatch(action);
  return getStore().getState();
};

type DeepPartial<T> = T extends object ? { [K in keyof T]?: DeepPartial<T[K]> } : T;

beforeEach(resetStore);

test.each<[string, AppAction[], DeepPartial<RootState>]>([
  [
    'new switches replace the old tree, and a toggle lies over it',
    [
      featureToggleInitialise({ old: true }),
      featureToggleInitialise({ roku: true, downloads: { kids: true } }),
      { type: FeatureToggleActionTypes.TOGGLE_FEATURE, body: { roku: false } },
    ],
    { featureToggles: { roku: false, downloads: { kids: true } } },
  ],
  [
    "the fetched menu has its first item expanded and that item's first submenu selected",
    [fetchMenu(sports, kids, film)],
    {
      menu: {
        logoColor: 'red',
        menus: [
          { isExpanded: true, submenus: [{ isSelected: true }, { isSelected: false }] },
          { isExpanded: false },
          { isExpanded: false, isSelected: false },
        ],
      },
    },
  ],
  [
    'the kids item is found whatever the case of its alias',
    [fetchMenu(film, sports, kids), selectKidsMenu()],
    { menu: { selectedMenuIndex: 2, logoColor: 'blue', menus: [{ isSelected: false }, {}, { isExpanded: true }] } },
  ],
  [
    'without a kids item nothing is selected, and the colour stays',
    [fetchMenu(sports), selectKidsMenu()],
    { menu: { selectedMenuIndex: null, logoColor: 'red', menus: [{ isExpanded: false }] } },
  ],
  [
    'a known Roku box keeps its place and takes its new address, the first of two',
    [
      updateDevices([box('1', 'http://a/'), box('2', 'http://b/')]),
      updateDevices([box('3', 'http://c/'), box('1', 'http://d/'), box('1', 'http://e/')]),
    ],
    {
      roku: {
        devices: [
          { deviceId: '1', ipAddress: 'http://d/' },
          { deviceId: '2', ipAddress: 'http://b/' },
          { deviceId: '3', ipAddress: 'http://c/' },
        ],
      },
    },
  ],
  [
    'irregular action texts are known as they are spelt',
    [
      { type: 'roku/DEVICE_CONNECTED', body: { device: box('1', 'http://a/') } },
      { type: 'ROKU/DEVICE_DISCONNECTED' },
      { type: 'downloads/DELETE_NON_KIDS_DOWNLOADS_LOADING' },
      { type: 'downloads/DELETE_NON_KIDS__DOWNLOADS_ERROR' },
      { type: 'talvo-mobile/myTv/SELECTED_ROUTE_SET', selectedRoute: 'mytv.downloads' },
      { type: 'SEGMENT_LOADED', payload: 'sports' },
    ],
    {
      roku: { connectedDevice: null },
      downloads: { loading: false },
      myTv: { selectedRoute: 'mytv.downloads' },
      userProfile: { segment: 'sports' },
    },
  ],
  [
    'a pause keeps the progress, and so does a report without a usable figure',
    [
      fetchDownloads(download({ downloadId: 'a', progress: 40 }), download({ downloadId: 'b', progress: 50 })),
      updateDownload({ downloadId: 'a', status: 'PAUSED' }),
      updateDownload({ downloadId: 'b', status: 'FAILED', progress: -1 }),
    ],
    {
      downloads: {
        assets: [
          { status: 'PAUSED', progress: 40 },
          { status: 'FAILED', progress: 50 },
        ],
      },
    },
  ],
  [
    'a download being cancelled shows no progress',
    [
      fetchDownloads(download({ downloadId: 'a', progress: 40 })),
      cancelDownloadRequest('a'),
      updateDownload({ downloadId: 'a', status: 'DOWNLOADING', progress: 41 }),
    ],
    { downloads: { assets: [{ progress: 0, isCancelling: true }] } },
  ],
  [
    'after a failed cancellation the download goes on',
    [
      fetchDownloads(download({ downloadId: 'a', progress: 40 })),
      cancelDownloadRequest('a'),
      cancelDownloadsError('a'),
      updateDownload({ downloadId: 'a', status: 'DOWNLOADING', progress: 41 }),
    ],
    { downloads: { assets: [{ progress: 41, isCancelling: false }] } },
  ],
  [
    'a retried download answers to its new identifier only',
    [fetchDownloads(download({ downloadId: 'a' })), downloadIdUpdate('a', 'b'), deleteDownloadSuccess('a')],
    { downloads: { assets: [{ downloadId: 'b' }] } },
  ],
  [
    'live rows keep their loading mark, and content of an unknown section makes an entry',
    [
      getLiveDataRequest('SPORTS'),
      setAssetData({ SPORTS: [some<LiveRow>({ progress: 0.3 })] }),
      getLiveDataFail('KIDS'),
    ],
    { assets: { assets: { SPORTS: { isLoading: true, items: [{ progress: 0.3 }] }, KIDS: { items: [] } } } },
  ],
  [
    'content is recorded for the first row that showed it',
    [showTile(1, 'A'), showTile(2, 'A'), showTile(2, 'B')],
    { analytics: { tiles: { 1: ['A'], 2: ['B'] } } },
  ],
])('%s', (_, actions, expected) => expect(run(actions)).toMatchObject(expected));

test("clearing the user's details leaves nothing behind", () => {
  const before = getStore().getState().userDetails;
  run([
    setProfileDetails({ registrationDate: '2020', freewheelProfileId: 'f', brazeProfileId: 'b' }),
    setUserDetails({ segmentation: { content: [{ name: 'D2C' }] } }),
    detailsCleared(),
  ]);
  expect(getStore().getState().userDetails).toStrictEqual(before);
});

test('the state stays the very same value when nothing in it changes', () => {
  const asset = some<MyTvAssetRecord>({ contentId: 'a' });
  const before = run([fetchContinueWatchingSuccess([asset])]);
  const updatedAsset = { ...asset, isNewArrival: false };
  const update = (originalAsset: MyTvAssetRecord) => updateAsset(originalAsset, updatedAsset);

  const unknown = ['roku/DEVICE_DISCONNECTED', 'toString', 'valueOf'].map((type) => ({ type }) as never);
  expect(run([...unknown, update({ ...asset })])).toBe(before);
  expect(run([update(asset)]).continueWatching.assets[0]).toBe(updatedAsset);
});

test('all that the state has of a user goes with him; what is on sale stays for whoever is joining', () => {
  const initial = getStore().getState();
  const { promotions } = run([fetchPromotionsSuccess([{}])]);
  const ofTheUser = [
    fetchBecauseYouWatchedSuccess([{ title: 'Because you watched', assets: [] }]),
    fetchPassListSuccess([some<PassRecord>({})]),
    setGlobalBookmarkingFlag(true),
    fetchWatchlistResolved([some<MyTvAssetRecord>({})]),
    updateNotification(some({})),
    fetchDownloadsSuccess([some<DownloadRecord>({})], true),
    basketPriced('films', '9.99'),
  ];
  expect(run([...ofTheUser, forgetUser({ keepsOffers: true })])).toEqual({ ...initial, promotions });
  expect(run([...ofTheUser, forgetUser()])).toEqual(initial);
});

test("a reset starts anew with the window's present size, tells subscribers, and keeps what the host reports once", () => {
  const initial = getStore().getState();
  run([
    nativeInitialisationFinish(),
    startupServiceFinish(),
    updateSizeClass({ isWidthWide: true, isHeightTall: true }),
    setPassword('secret'),
  ]);
  const listener = jest.fn();
  const unsubscribe = getStore().subscribe(listener);
  const window = jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 900, height: 500, scale: 1, fontScale: 1 });

  resetStore();

  expect(listener).toHaveBeenCalledTimes(1);
  expect(getStore().getState()).toStrictEqual({
    ...initial,
    startupServiceStatus: { initialised: false, initialising: false, nativeInitialised: true },
    screenDimensions: {
      ...initial.screenDimensions,
      width: 900,
      height: 500,
      isLandscape: true,
      isWidthWide: true,
      isHeightTall: true,
    },
  });
  window.mockRestore();
  unsubscribe();
});
