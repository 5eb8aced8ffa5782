import { Dimensions } from 'react-native';
import type { LiveRow } from './assets';
import type { DownloadRecord } from './downloads';
import type { MenuData, MenuItem } from './menu';
import type { MyTvAssetRecord } from './myTv';
import type { RokuDevice } from './roku';
import { type AppAction, getStore, type RootState, resetStore } from './store';

/** A record of which only these fields matter here. */
const some = <T>(fields: Partial<T>) => fields as T;
const box = (deviceId: string, ipAddress: string) => some<RokuDevice>({ deviceId, ipAddress });
const download = (fields: Partial<DownloadRecord>) => some<DownloadRecord>({ status: 'DOWNLOADING', ...fields });

const sports = some<MenuItem>({ alias: 'Sports', color: 'red', submenus: [some({}), some({})] });
const kids = some<MenuItem>({ alias: 'Kids', color: 'blue', submenus: [] });
const film = some<MenuItem>({ color: null });
const fetchMenu = (...menus: MenuItem[]): AppAction => ({
  type: 'menu/FETCH_MENU_SUCCESS',
  body: { menuData: some<MenuData>({ menus }), initialMenuIndex: 0 },
});
const fetchDownloads = (...assets: DownloadRecord[]): AppAction => ({
  type: 'downloads/FETCH_DOWNLOADS_SUCCESS',
  assets,
  kidsAssetsAvailable: false,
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
      { type: 'feature_toggles/initialise', config: { old: true } },
      { type: 'feature_toggles/initialise', config: { roku: true, downloads: { kids: true } } },
      { type: 'feature_toggles/toggle', body: { roku: false } },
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
    [fetchMenu(film, sports, kids), { type: 'menu/SELECT_KIDS_MENU' }],
    { menu: { selectedMenuIndex: 2, logoColor: 'blue', menus: [{ isSelected: false }, {}, { isExpanded: true }] } },
  ],
  [
    'without a kids item nothing is selected, and the colour stays',
    [fetchMenu(sports), { type: 'menu/SELECT_KIDS_MENU' }],
    { menu: { selectedMenuIndex: null, logoColor: 'red', menus: [{ isExpanded: false }] } },
  ],
  [
    'a known Roku box keeps its place and takes its new address',
    [
      { type: 'roku/UPDATE_DEVICES', body: { devices: [box('1', 'http://a/'), box('2', 'http://b/')] } },
      { type: 'roku/UPDATE_DEVICES', body: { devices: [box('3', 'http://c/'), box('1', 'http://d/')] } },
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
      { type: 'downloads/DOWNLOAD_STATUS_UPDATE', downloadId: 'a', status: 'PAUSED' },
      { type: 'downloads/DOWNLOAD_STATUS_UPDATE', downloadId: 'b', status: 'FAILED', progress: -1 },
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
      { type: 'downloads/CANCEL_DOWNLOADS_REQUEST', downloadId: 'a' },
      { type: 'downloads/DOWNLOAD_STATUS_UPDATE', downloadId: 'a', status: 'DOWNLOADING', progress: 41 },
    ],
    { downloads: { assets: [{ progress: 0, isCancelling: true }] } },
  ],
  [
    'after a failed cancellation the download goes on',
    [
      fetchDownloads(download({ downloadId: 'a', progress: 40 })),
      { type: 'downloads/CANCEL_DOWNLOADS_REQUEST', downloadId: 'a' },
      { type: 'downloads/CANCEL_DOWNLOADS_ERROR', downloadId: 'a' },
      { type: 'downloads/DOWNLOAD_STATUS_UPDATE', downloadId: 'a', status: 'DOWNLOADING', progress: 41 },
    ],
    { downloads: { assets: [{ progress: 41, isCancelling: false }] } },
  ],
  [
    'a retried download answers to its new identifier only',
    [
      fetchDownloads(download({ downloadId: 'a' })),
      { type: 'downloads/DOWNLOAD_ID_UPDATE', originalDownloadId: 'a', downloadId: 'b' },
      { type: 'downloads/DELETE_DOWNLOAD_SUCCESS', downloadId: 'a' },
    ],
    { downloads: { assets: [{ downloadId: 'b' }] } },
  ],
  [
    'live rows keep their loading mark, and content of an unknown section makes an entry',
    [
      { type: 'FETCH_LIVE_DATA_REQUEST', payload: { key: 'SPORTS' } },
      { type: 'SET_ASSET_DATA', payload: { key: 'SPORTS', items: [some<LiveRow>({ progress: 0.3 })] } },
      { type: 'FETCH_LIVE_DATA_FAIL', payload: { key: 'KIDS' } },
    ],
    { assets: { assets: { SPORTS: { isLoading: true, items: [{ progress: 0.3 }] }, KIDS: { items: [] } } } },
  ],
  [
    'content is recorded for the first row that showed it',
    [
      { type: 'analytics/UPDATE_TILE_TRACKING', payload: { rowNumber: 1, contentId: 'A' } },
      { type: 'analytics/UPDATE_TILE_TRACKING', payload: { rowNumber: 2, contentId: 'A' } },
      { type: 'analytics/UPDATE_TILE_TRACKING', payload: { rowNumber: 2, contentId: 'B' } },
    ],
    { analytics: { tiles: { 1: ['A'], 2: ['B'] } } },
  ],
])('%s', (_, actions, expected) => expect(run(actions)).toMatchObject(expected));

test("clearing the user's details leaves nothing behind", () => {
  const before = getStore().getState().userDetails;
  run([
    {
      type: 'userDetails/SET_PROFILE_DETAILS',
      body: { registrationDate: '2020', freewheelProfileId: 'f', brazeProfileId: 'b' },
    },
    { type: 'userDetails/SET_USER_DETAILS', body: { segmentation: { content: [{ name: 'D2C' }] } } },
    { type: 'userDetails/CLEAR_DETAILS' },
  ]);
  expect(getStore().getState().userDetails).toStrictEqual(before);
});

test('the state stays the very same value when nothing in it changes', () => {
  const asset = some<MyTvAssetRecord>({ contentId: 'a' });
  const before = run([{ type: 'continueWatching/FETCH_CONTINUE_WATCHING_SUCCESS', assets: [asset] }]);
  const updatedAsset = { ...asset, isNewArrival: false };
  const update = (originalAsset: MyTvAssetRecord): AppAction => ({
    type: 'continueWatching/UPDATE_ASSET',
    originalAsset,
    updatedAsset,
  });

  expect(run([{ type: 'roku/DEVICE_DISCONNECTED' } as never, update({ ...asset })])).toBe(before);
  expect(run([update(asset)]).continueWatching.assets[0]).toBe(updatedAsset);
});

test("a reset starts anew with the window's present size, tells subscribers, and keeps what the host reports once", () => {
  const initial = getStore().getState();
  run([
    { type: 'startupServiceStatus/NATIVE_INITIALISATION_FINISH' },
    { type: 'startupServiceStatus/STARTUP_SERVICE_FINISH' },
    { type: 'screenDimensions/UPDATE_SIZE_CLASS', isWidthWide: true, isHeightTall: true },
    { type: 'signUp/PASSWORD', password: 'secret' },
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
