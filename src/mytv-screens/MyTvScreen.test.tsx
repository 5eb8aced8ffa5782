import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { AccessibilityInfo, FlatList } from 'react-native';
import { keepDownload } from '../../simulator/downloads';
import { nativeModules } from '../../simulator/nativeModules';
import { prepareAdapters } from '../../test/catalogue';
import { prepareScreens, user, wait } from '../../test/screens';
import { Root } from '../entry/Root';
import type { MyTvAssetRecord } from '../host/records/myTv';
import {
  continueWatchingRequestSent,
  fetchContinueWatchingError,
  fetchContinueWatchingSuccess,
  setArrivingContentBadgeVisibility,
} from '../state/continueWatching';
import { fetchWatchlistResolved, selectedRouteSet } from '../state/myTv';
import { updateOrientation } from '../state/screenDimensions';
import { getStore, resetStore } from '../state/store';
import { MyTvScreen } from './MyTvScreen';

const { calls, callsOf } = prepareScreens();
beforeEach(async () => {
  await prepareAdapters();
  resetStore();
  calls.length = 0;
});

const item = (title: string, fields: Partial<MyTvAssetRecord> = {}) =>
  ({ identifier: title, title, isAvailable: true, ...fields }) as MyTvAssetRecord;
const items = (count: number) => Array.from({ length: count }, (_, index) => item(`Title ${index + 1}`));
const keep = (assets: MyTvAssetRecord[]) => act(() => void getStore().dispatch(fetchContinueWatchingSuccess(assets)));

async function open(properties: ComponentProps<typeof MyTvScreen> = {}) {
  render(<MyTvScreen {...properties} />, { wrapper: Root });
  await wait();
}
const titles = () => screen.queryAllByTestId(/^tabTitle/).map(({ props }) => props.children as string);
const selected = () => screen.queryByTestId('tabTitle_selected')?.props.children as string | undefined;
const choose = (title: string) => fireEvent.press(screen.getByText(title));

const ALL = ['Continue Watching', 'Watchlist', 'Downloads'];
test.each<[string, ComponentProps<typeof MyTvScreen>, object, string[], string | undefined]>([
  ['the first tab', { initialRoute: 0 }, {}, ALL, ALL[0]],
  ['the one asked for', { initialRoute: 'mytv.watch_list' }, {}, ALL, ALL[1]],
  ['the last one shown', {}, {}, ALL, ALL[2]],
  ['the first one for an unknown name', { initialRoute: 'mytv.else' as never }, {}, ALL, ALL[0]],
  ['downloads alone without a network', { initialRoute: 0, isOffline: true }, {}, ['Downloads'], 'Downloads'],
  ['no titles where the host has its own', {}, { coreExperienceNavigation: true }, [], undefined],
  ['an empty view where nothing is left', { isOffline: true }, { downloads: {} }, [], undefined],
])('opens with %s', async (_, properties, switches, expected, first) => {
  await prepareAdapters({ switches });
  getStore().dispatch(selectedRouteSet('mytv.downloads'));
  await open(properties);
  expect(titles()).toEqual(expected);
  expect(selected()).toBe(first);
});

test('each showing of a tab is told once, and quick presses count as one', async () => {
  getStore().dispatch(setArrivingContentBadgeVisibility(true));
  await open({ initialRoute: 0 });
  for (const title of ['Watchlist', 'Continue Watching', 'Downloads']) {
    choose(title);
    choose(title);
    await wait(100);
  }
  expect(getStore().getState().myTv.selectedRoute).toBe('mytv.downloads');
  const views = callsOf('trackState').map(([sections, variables]) => [
    (sections as { sectionValue: string }[])[1]!.sectionValue,
    'inAppFeature' in (variables as object),
  ]);
  expect(views).toEqual([
    ['continue watching', true],
    ['watchlist', false],
    ['continue watching', false],
    ['my downloads', false],
  ]);
});

test('whoever presses another title at once, and then the first again, is back on its tab', async () => {
  await open({ initialRoute: 0 });
  choose('Watchlist');
  await wait(60);
  choose('Continue Watching');
  await wait(100);
  expect(selected()).toBe('Continue Watching');
  expect(getStore().getState().myTv.selectedRoute).toBe('mytv.continue_watching');
});

test('opened by a shortcut of the host, lists are told as clicks of it, once', async () => {
  await open({ initialRoute: 0, extraAnalyticsVariables: { linkDetails: 'shortcut' } });
  choose('Watchlist');
  await wait(100);
  choose('Continue Watching');
  await wait(100);
  expect(callsOf('trackState')).toEqual([]);
  expect(callsOf('trackAction').map(([name, , variables]) => [name, variables])).toEqual(
    Array(2).fill(['home3DtouchMenuSlotClick', { pageType: 'mytv', tileLoaded: '', linkDetails: 'shortcut' }]),
  );
});

/** The tabs' pages side by side, each 400 wide. */
function layOutPager() {
  const pager = screen.UNSAFE_getByProps({ pagingEnabled: true });
  const { scrollTo } = pager.instance as { scrollTo: jest.Mock };
  fireEvent(pager, 'layout', { nativeEvent: { layout: { width: 400 } } });
  scrollTo.mockClear();
  const moveTo = (x: number) => fireEvent(pager, 'scroll', { nativeEvent: { contentOffset: { x } } });
  return { pager, scrollTo, moveTo };
}

test('a slide to a tab that is stopped on its way shows the tab where it has stopped', async () => {
  await open({ initialRoute: 0 });
  const { pager, moveTo } = layOutPager();
  fireEvent(pager, 'contentSizeChange', 1200, 300);
  choose('Downloads');
  await wait(100);
  moveTo(400);
  expect(selected()).toBe('Downloads');
  await wait(300);
  expect(selected()).toBe('Watchlist');
});

test('a swipe leads to the next tab, which stays', async () => {
  await open({ initialRoute: 0 });
  const { pager, scrollTo, moveTo } = layOutPager();
  fireEvent(pager, 'scrollBeginDrag');
  moveTo(250);
  fireEvent(pager, 'scrollEndDrag');
  moveTo(400);
  await wait(300);
  expect(selected()).toBe('Watchlist');
  expect(scrollTo).not.toHaveBeenCalled();
});

test('a page that comes to rest beside its place slides into it, but not from under a finger', async () => {
  await open({ initialRoute: 0 });
  const { pager, scrollTo, moveTo } = layOutPager();
  fireEvent(pager, 'scrollBeginDrag');
  moveTo(90);
  await wait(300);
  expect(scrollTo).not.toHaveBeenCalled();
  fireEvent(pager, 'scrollEndDrag');
  moveTo(80);
  await wait(300);
  expect(scrollTo.mock.calls).toEqual([[{ x: 0, animated: true }]]);
});

test('a new episode is new to the host that opens it, and then no more', async () => {
  await open({ initialRoute: 0 });
  keep([item('Old'), item('New', { isNewArrival: true })]);
  choose('New episode available');
  await wait();
  expect(callsOf('presentPdp')).toMatchObject([[{ title: 'New', isNewArrival: true }]]);
  expect(callsOf('trackAction')).toMatchObject([
    ['mytvContinueWatchingDetailsClick', {}, { linkDetails: 'continue-watching|mytv|2|new|click' }],
  ]);
  expect(screen.queryByText('New episode available')).toBeNull();
});

test.each(['phone', 'tablet'])(
  'on a %s, a press on the picture plays, a double tap once; a screen reader has it as an action',
  async (device) => {
    nativeModules.RNDeviceConstants.isTablet = device === 'tablet';
    keep([item('Film')]);
    await open({ initialRoute: 0 });
    await user.press(screen.getByTestId('playIcon'));
    await user.press(screen.getByTestId('playIcon'));
    expect(callsOf('play')).toHaveLength(1);
    await wait(500);
    fireEvent(screen.getByTestId('asset_container'), 'accessibilityAction', { nativeEvent: { actionName: 'play' } });
    expect(callsOf('play')).toMatchObject([[{ title: 'Film' }], [{ title: 'Film' }]]);
    expect(callsOf('presentPdp')).toEqual([]);
    nativeModules.RNDeviceConstants.isTablet = false;
  },
);

test("a screen reader hears an item's title first, and all that its picture shows", async () => {
  const episode = { seriesName: 'Harbour Lights', season: 'Season 2', episode: 'Ep 5', channelName: 'QOR Drama' };
  const watched = { certificate: '12', progress: 0.404, durationMinutes: 50 };
  keep([item('Pilot', { ...episode, ...watched, isNewArrival: true }), item('Gone', { isAvailable: false })]);
  await open({ initialRoute: 0 });
  const name = 'Harbour Lights, Season 2 Ep 5, New episode available, QOR Drama, 12';
  expect(screen.getByRole('button', { name })).toHaveAccessibilityValue({ text: '40%' });
  screen.getByRole('button', { name: 'Gone, Not available' });
});

test('the host can have the lists loaded anew; one keeps its items meanwhile, and with them its place', async () => {
  const opened = open({ initialRoute: 0, shouldRefresh: true });
  expect(getStore().getState().continueWatching.loading).toBe(true);
  await opened;
  act(() => void getStore().dispatch(continueWatchingRequestSent()));
  expect(screen.queryByTestId('placeholder_title')).toBeNull();
  keep(items(5));
  fireEvent(screen.UNSAFE_getByType(FlatList), 'layout');
  expect(callsOf('onReactNativeLayout')).toHaveLength(1);
  const [, , third, , last] = screen.getAllByTestId('asset_container');
  act(() => void getStore().dispatch(continueWatchingRequestSent()));
  keep(items(5).filter(({ title }) => title !== 'Title 3'));
  expect(third).not.toBeOnTheScreen();
  expect(last).toBeOnTheScreen();
});

const popover = { width: 375, height: 300, marginTop: 70, marginBottom: 20 };
test('a turned device shows the same place of a list, whose rows have another height then', async () => {
  await open({ initialRoute: 0 });
  keep(items(60));
  const list = screen.UNSAFE_getByType(FlatList);
  const scrollTo = jest.spyOn(list.instance as FlatList, 'scrollToIndex').mockImplementation(() => undefined);
  fireEvent(list, 'viewableItemsChanged', { viewableItems: [{ index: 26 }, { index: 27 }] });
  await wait(300);
  act(() => void getStore().dispatch(updateOrientation(390, 844, true)));
  await wait(100);
  expect(scrollTo.mock.calls).toEqual([[{ index: 26, animated: false }]]);
});

test('the popover is as high as its items; what has no room is behind a button', async () => {
  await open({ initialRoute: 0, popover });
  keep(items(3));
  keep(items(30));
  expect(callsOf('adjustPopoverHeight')).toHaveLength(3);
  expect(callsOf('adjustPopoverHeight')[0]).toEqual([popover.height]);
  const shown = screen.getAllByTestId('asset_container').length;
  // In large letters, which tests have, a cell is 131 high.
  expect(callsOf('adjustPopoverHeight')[2]).toEqual([shown * 131 + 146]);
  choose('View All');
  expect(callsOf('openFullScreen')).toEqual([['mytv.continue_watching']]);
});

const keepOneDownload = () =>
  keepDownload({ downloadId: '1', classification: '', availabilityInfo: '', channelImageUrlAlt: '', landscapeUrl: '' });

test('without a network, the popover leads to the downloads that it shows', async () => {
  keepOneDownload();
  await open({ initialRoute: 0, isOffline: true, popover });
  choose('Manage Downloads');
  expect(callsOf('openFullScreen')).toEqual([['mytv.downloads']]);
});

test('whoever leaves the downloads while deleting some is no longer at it when he comes back, and can begin anew', async () => {
  keepOneDownload();
  await open({ initialRoute: 'mytv.downloads' });
  calls.length = 0;
  // The host of iOS can't delete all at once.
  fireEvent(screen.getByText('Delete'), 'longPress');
  expect(calls).toEqual([]);
  choose('Delete');
  await wait(300);
  expect(screen.queryByText('Delete')).toBeNull();
  for (const title of ['Watchlist', 'Downloads']) {
    choose(title);
    await wait(300);
  }
  expect(screen.getByText('Delete')).toBeVisible();
});

test('a popover that grows higher does not stop the slide to a tab', async () => {
  await open({ initialRoute: 0, popover });
  const { pager, scrollTo } = layOutPager();
  fireEvent(pager, 'contentSizeChange', 1200, 300);
  scrollTo.mockClear();
  choose('Watchlist');
  await wait(100);
  fireEvent(pager, 'contentSizeChange', 1200, 800);
  expect(scrollTo.mock.calls).toEqual([[{ x: 400, animated: true }]]);
  fireEvent(pager, 'contentSizeChange', 900, 800);
  expect(scrollTo).toHaveBeenCalledTimes(2);
});

test('what could not be fetched is announced, can be tried again, and leads to the downloads', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions').mockClear();
  const fail = () => act(() => void getStore().dispatch(fetchContinueWatchingError('Failed')));
  await open({ initialRoute: 0 });
  fail();
  getStore().dispatch(fetchWatchlistResolved([]));
  expect(announce.mock.calls).toEqual([["It seems that you're offline", { queue: true }]]);
  choose('Go to Kids Downloads');
  expect(callsOf('startActivity')).toEqual([['kidsDownloads', null, null]]);
  fireEvent.press(screen.getByTestId('try_again'));
  expect(getStore().getState().continueWatching.loading).toBe(true);
  fail();
  choose('Go to Downloads');
  await wait();
  expect(selected()).toBe('Downloads');
});

test('closing puts the badges out, also those raised meanwhile', async () => {
  await open({ initialRoute: 0 });
  act(() => void getStore().dispatch(setArrivingContentBadgeVisibility(true)));
  calls.length = 0;
  screen.unmount();
  expect(getStore().getState().continueWatching.arrivingContentBadgeVisible).toBe(false);
  expect(callsOf('setBoolean')).toEqual([['NewMyTVNotification', false]]);
});
