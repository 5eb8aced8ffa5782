import {
  createTileLoadedString,
  getLocalVariablesForTrackAction,
  getLocalVariablesForTrackState,
  getSections,
  type TrackedItem,
} from './MyTVAnalyticsHelper';

test.each([
  ["Who's There: Part 1!", "who's there part 1!"],
  ['Mr. & Mrs. Jones', 'mr & mrs. jones'],
  ['Der Fall: Köln', 'der fall köln'],
])('the title %s is told as %s', (title, told) => {
  expect(getLocalVariablesForTrackAction('mytv.watch_list', { title })).toMatchObject({ showTitle: told });
});

test('every tile of a list has its place', () => {
  const items = [
    { channelName: 'Channel Q', contentId: 'A1' },
    { contentId: 'B2', channelName: null },
  ];
  expect(createTileLoadedString(items, 1, 'mytv watchlist')).toBe(
    '1x1:mytv watchlist:channel q:A1:vod|2x1:mytv watchlist::B2:vod',
  );
  expect(createTileLoadedString([{}, {}, {}, {}], 3, '')).toBe('1x1::::vod|1x2::::vod|1x3::::vod|2x1::::vod');
});

test('the badge is told of continue watching only; an empty list is told as such', () => {
  expect(getLocalVariablesForTrackState('mytv.continue_watching', true, [], 1)).toEqual({
    pageType: 'mytv',
    playOrigin: 'mytv:continue_watching',
    inAppFeature: 'notification|MyTVContinueWatching|active',
    tileLoaded: '',
  });
  expect(getLocalVariablesForTrackState('mytv.watch_list', true, [], 1)).not.toHaveProperty('inAppFeature');
});

const episode: TrackedItem = {
  contentId: 'C9',
  seriesName: 'The Show',
  title: 'Pilot',
  seasonNumber: 1,
  episodeNumber: 2,
  channelName: 'E! & More',
  isNewArrival: true,
};

test('a click on a new episode', () => {
  expect(getLocalVariablesForTrackAction('mytv.continue_watching', episode, 3)).toEqual({
    pageType: 'mytv',
    contentID: 'C9',
    showTitle: 'the show',
    channelName: 'e & more',
    videoTitle: 'the show:season1:episode2',
    playOrigin: 'mytv:continue_watching',
    linkDetails: 'continue-watching|mytv|3|the show|click',
    onlineStatus: 'online',
    inAppFeature: 'notification|MyTVContinueWatching|click',
  });
});

test.each<[string, Parameters<typeof getLocalVariablesForTrackAction>, Record<string, string | undefined>]>([
  ['a download played', ['mytv.downloads', episode, 2, true], { tileClicked: '2x1:my downloads:e  more:C9:vod' }],
  ['the watchlist has no tiles', ['mytv.watch_list', episode, 2, true], { tileClicked: undefined }],
  ['without a place', ['mytv.watch_list', episode], { linkDetails: 'watchlist|mytv||the show|click' }],
  [
    'places are counted from 1',
    ['mytv.downloads', episode, 0, true],
    { linkDetails: 'my downloads|mytv||the show|click', tileClicked: undefined },
  ],
  [
    'a button beside the list',
    ['mytv.downloads', undefined, 'top-nav', false, 'delete toggle'],
    { linkDetails: 'my downloads|mytv|top-nav|delete toggle|click', showTitle: undefined },
  ],
  [
    'season and episode of a download; 0 is none',
    ['mytv.downloads', { title: 'Quay', season: 2, episode: 5, seasonNumber: 0 }],
    { videoTitle: 'quay:season2:episode5' },
  ],
])('%s', (_, args, expected) => {
  const told = getLocalVariablesForTrackAction(...args)!;
  for (const [name, value] of Object.entries(expected)) expect([name, told[name]]).toEqual([name, value]);
});

test.each(['mytv.else', 'toString', null])('nothing is told of a tab that there is not: %s', (route) => {
  expect(getSections(route)).toBeNull();
  expect(getLocalVariablesForTrackState(route)).toBeNull();
  expect(getLocalVariablesForTrackAction(route, episode, 1)).toBeNull();
});
