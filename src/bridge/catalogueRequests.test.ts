import { simulateDevice } from '../../test/device';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { initialise } from '../startup/StartupService';
import { JSDispatcherModule } from './JSDispatcherModule';

const device = simulateDevice();
let started: Promise<void> | undefined;
beforeEach(() => {
  return (started ??= initialise());
});

const page = (id: string) => `https://cms.test/adapter-talvo/v3/nodes/${id}`;

/** What the host is answered. */
async function ask(method: keyof typeof JSDispatcherModule, ...args: unknown[]): Promise<unknown> {
  device.calls.length = 0;
  await (JSDispatcherModule[method] as (...args: unknown[]) => Promise<void>)('7', ...args);
  const answers = device.calls.filter(({ module }) => module === 'RNRequestDispatcher');
  expect(answers).toEqual([expect.objectContaining({ args: ['7', expect.anything()] })]);
  return answers[0]!.args[1];
}

const films = (...titles: string[]) => titles.map((title) => expect.objectContaining({ title }) as unknown);

test.each<[keyof typeof JSDispatcherModule, unknown[], unknown]>([
  [
    'getContentForPdp',
    [page('harbour-street'), false, 'CATALOGUE/SERIES'],
    {
      title: 'Harbour Street',
      isAssetInTheWatchlist: false,
      seasons: [
        { seasonNumber: 1 },
        { seasonNumber: 2, episodes: films('Eight Bells', 'A Berth for Two', 'Fog Signal') },
      ],
      shortforms: films('Harbour Street: Trailer', 'Harbour Street: Behind the scenes'),
    },
  ],
  ['getContentByContentID', ['quiet-orbit-hd', false], { title: 'Quiet Orbit', recommendations: [] }],
  ['getContentByID', ['third-violin'], { title: 'Third Violin', duration: '2h 6m' }],
  ['getNextEpisodeDetail', [page('harbour-street-s1e3')], { title: 'Eight Bells', seasonNumber: 2 }],
  ['getNextEpisodeDetailByNodeID', ['harbour-street-s1e1'], { title: 'Low Water' }],
  [
    'getTrendingNowCollection',
    [],
    {
      items: films('Series to start tonight', 'Under two hours'),
      pollingIntervalMap: { 'RAIL/LIVE': -1, 'ASSET/SLE': -1 },
    },
  ],
  [
    'getItemsFromCategories',
    [page('movies')],
    films('Third Violin', 'Salt and Cedar', 'Six Crossings', 'A Short History of Weather'),
  ],
  ['getCatalogCategories', [page('sports')], { createHero: false, categories: films('Watch live', 'Live and next') }],
  [
    'getCatalogCollections',
    [page('under-two-hours'), { take: 1, skip: 0 }],
    [{ title: 'Eleven Minutes Late', recommendations: films('Salt and Cedar') }],
  ],
  [
    'getBingeWatchingCollection',
    [page('rivers-from-above')],
    { trailers: films('Harbour Street: Trailer', 'The Glass Valley: Trailer', 'Second Helpings: Trailer') },
  ],
])('%s answers', async (method, args, result) => {
  expect(await ask(method, ...args)).toMatchObject({ result });
});

test.each(['getContentForPdp', 'getNextEpisodeDetail', 'getCatalogCollections'] as const)(
  '%s without an address asks nobody',
  async (method) => {
    const request = jest.spyOn(globalThis, 'fetch');
    await JSDispatcherModule[method]('7');
    expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([['7', null]]);
    expect(request).not.toHaveBeenCalled();
  },
);

test.each([
  'getContentForPdp',
  'getNextEpisodeDetail',
  'getItemsFromCategories',
  'getCatalogCategories',
  'getCatalogCollections',
  'getCollectionPageRails',
] as const)('%s of a page with nothing to show is refused', async (method) => {
  await JSDispatcherModule[method]('7', page('sports-live'));
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([['7', null]]);
});

type HomePage = { result: { rails: { title: string; attributes: object; data: unknown[] }[] } };
const railsOf = (answer: unknown) => (answer as HomePage).result.rails.map(({ title, data }) => [title, data.length]);

test('the home page has a rail for each child, live ones filled from the channels', async () => {
  const answer = await ask('getCollectionPageRails', page('home'));
  expect(answer).toMatchObject({ result: { pollingIntervalMap: { 'RAIL/LIVE': 60_000, 'ASSET/SLE': 300_000 } } });
  expect((answer as HomePage).result.rails[1]).toMatchObject({
    identifier: 'entertainment-live',
    attributes: { linkId: 'LIVE' },
    data: [{ channelName: 'Meridian', isNow: true, next: { isNow: false } }, { channelName: 'Northlight' }],
  });
  const sports = (await ask('getCollectionPageRails', page('sports'))) as HomePage;
  expect(sports.result.rails[0]).toMatchObject({ data: [{ identifier: '4004', channelName: 'Arena' }, {}] });
  expect(railsOf(answer)).toEqual([
    ['Series to start tonight', 4],
    ['On now', 2],
    ['Continue watching', 0],
    ['Watchlist', 0],
    ['More like what you watched', 0],
    ['For slow evenings', 4],
    ['One night only', 1],
    ['Live and next', expect.any(Number)],
    ['First looks', 3],
  ]);
});

test('a live rail that fails does not cost the page, nor a silent channel the rail; a page that was loaded once comes without the service', async () => {
  const whole = railsOf(await ask('getCollectionPageRails', page('home')));
  device.choose({ scene: ['failing'], only: 'now-next' });
  const withoutLive = railsOf(await ask('getCollectionPageRails', page('home')));
  expect(withoutLive).toEqual(whole.map((rail) => (rail[0] === 'On now' ? ['On now', 0] : rail)));
  device.choose({ scene: ['silent'], only: 'now-next/4002' });
  expect(railsOf(await ask('getCollectionPageRails', page('home')))[1]).toEqual(['On now', 1]);
  device.choose({ scene: ['failing'] });
  expect(railsOf(await ask('getCollectionPageRails', page('home')))).toEqual(withoutLive);
  device.choose({ network: 'offline' });
  expect(railsOf(await ask('getCollectionPageRails', page('home')))).toEqual(withoutLive);
});

test('whoever has opted out of personal recommendations has none on any page', async () => {
  const titles = async () => railsOf(await ask('getCollectionPageRails', page('movies'))).map(([title]) => title);
  expect(await titles()).toContain('For you');
  await AsyncStorageWrapper.setItem(STORAGE_KEY.PERSONALISED_RECS_OPT_OUT, true);
  expect(await titles()).not.toContain('For you');
});
