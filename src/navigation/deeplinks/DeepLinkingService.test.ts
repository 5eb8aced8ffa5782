import { simulateDevice } from '../../../test/device';
import { holdAnswers } from '../../../test/holdAnswers';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { initialise } from '../../startup/StartupService';
import { clearDeeplinkData, showDeepLinkSplashScreen } from '../../state/deeplink';
import { getStore } from '../../state/store';
import { getDeepLinkEndpoint, handleDeepLink, handleUniversalLink } from './DeepLinkingService';
import {
  convertToInternationalDeepLink,
  getDeepLinkType,
  getIdentifierInDeepLink,
  getSectionNavigationFromKidsDeepLink,
  getSectionNavigationFromLiveDeepLink,
  getServiceKeyFromDeepLink,
  isInternationalLink,
  isLiveDeepLink,
  isPlayLink,
  shouldAddToWatchList,
} from './parseDeepLink';

const device = simulateDevice();
beforeEach(async () => {
  await initialise();
  // The start loads some things that it doesn't wait for.
  await device.settle();
  device.requests.clear();
});

const go = 'talvo://go';
const plain = { addToWatchlist: false, shouldPlayout: false };

test.each([
  [`${go}/live/sports?DCMP=mail`, { type: 'LIVE', sectionNavigation: 'SPORTS', DCMP: 'mail', action: null, ...plain }],
  [`${go}/movies/live`, { type: 'LIVE', sectionNavigation: 'MOVIES' }],
  [`${go}/movies/live/today`, { type: 'LIVE', sectionNavigation: 'MOVIES' }],
  ['https://watch.qortv.example/sports', { type: 'LIVE', sectionNavigation: 'SPORTS' }],
  [`${go}/my-account`, { type: 'MY_ACCOUNT', slug: 'my-account' }],
  [`${go}/kids/home`, { type: 'KIDS/HOME', sectionNavigation: 'KIDS' }],
  [`${go}/kids/downloads?addwl=true`, { type: 'KIDS/DOWNLOADS', sectionNavigation: null, addToWatchlist: true }],
])('%s leads to a section without a request', async (link, expected) => {
  expect(await handleDeepLink(link)).toMatchObject({ deepLink: link, ...expected });
  expect(device.requests.size).toBe(0);
});

test.each([
  ['content_id/salt-and-cedar-sd', { type: 'ASSET/PROGRAMME', title: 'Salt and Cedar', sectionNavigation: 'MOVIES' }],
  ['node/salt-and-cedar?addToWatchlist=true', { title: 'Salt and Cedar', addToWatchlist: true }],
  [
    'provider_series_id/the-glass-valley?addToWatchlist=true&DCMP=a%26b',
    { type: 'CATALOGUE/SERIES', DCMP: 'a&b', action: 'add-to-watchlist' },
  ],
  ['slug/tv/sports', { type: 'CATALOGUE/GROUP', slugLocation: '/tv/sports', slug: '/tv/sports' }],
  [
    'slug/collections/sports?tv/trending-now&addwl=true',
    { deepLink: `${go}/query/slug/collections/sports`, selectedCategoryId: 'trending-now', ...plain },
  ],
  ['service_key/4004/play?x=/1', { type: 'LINEAR', linearChannel: { serviceKey: '4004' }, ...plain }],
])('a query link for %s', async (query, expected) => {
  expect(await handleDeepLink(`${go}/query/${query}`)).toMatchObject(expected);
});

test('a link to a collection leads to that itself where the host has its new navigation', async () => {
  device.choose({ features: 'coreExperienceNavigation' });
  await initialise();
  expect(await handleDeepLink(`${go}/query/slug/collections/sports?tv/trending-now`)).toMatchObject({
    type: 'CATALOGUE/COLLECTION',
    slugLocation: '/tv/trending-now',
  });
});

test('a link that asks for playback makes the splash screen ready; an episode leads to its series', async () => {
  const film = `${go}/query/content_id/salt-and-cedar-hd/play?DCMP=mail`;
  expect(await handleDeepLink(film)).toMatchObject({ deepLink: film, shouldPlayout: true, slug: 'salt-and-cedar-hd' });
  expect(getStore().getState().deeplink.data).toMatchObject({
    title: 'Salt and Cedar',
    year: '2021',
    duration: expect.stringContaining('58') as string,
  });

  const episode = await handleDeepLink(`${go}/query/content_id/the-glass-valley-s1e2-hd/play`);
  expect(episode).toMatchObject({
    type: 'CATALOGUE/SERIES',
    title: 'The Glass Valley',
    episodeInfo: { seasonNumber: 1, episodeNumber: 2 },
    shouldPlayout: true,
  });
  expect(getStore().getState().deeplink.data.title).toMatch(/^The Glass Valley S1, /);
});

test('of two links that ask for playback, the splash screen shows the newer one', async () => {
  const { letGo } = holdAnswers('salt-and-cedar-hd');
  const older = handleDeepLink(`${go}/query/content_id/salt-and-cedar-hd/play`);
  await handleDeepLink(`${go}/query/content_id/quiet-orbit-sd/play`);
  letGo();
  await older;
  expect(getStore().getState().deeplink.data.title).toBe('Quiet Orbit');
  getStore().dispatch(showDeepLinkSplashScreen());
  const next = handleDeepLink(`${go}/live/sports`);
  expect(getStore().getState().deeplink).toEqual({ data: {}, fetchComplete: false });
  await next;
});

const title = () => getStore().getState().deeplink.data.title;
const film = `${go}/query/content_id/salt-and-cedar-hd/play`;
const nothing = `${go}/query/content_id/nothing-of-this-name/play`;

test('a link that is refused leaves the splash screen of the one before as it was', async () => {
  await handleDeepLink(film);
  const { data } = getStore().getState().deeplink;
  const refusals = [nothing, nothing].map((link) => expect(handleDeepLink(link)).rejects.toBeDefined());
  expect(title()).toBeUndefined();
  await Promise.all(refusals);
  expect(getStore().getState().deeplink.data).toBe(data);
  // Once that screen has closed, nothing comes back.
  getStore().dispatch(clearDeeplinkData());
  await expect(handleDeepLink(nothing)).rejects.toBeDefined();
  expect(title()).toBeUndefined();
});

test('a refused link gives back the newest screen, also when an older title was found only meanwhile', async () => {
  const slow = holdAnswers('salt-and-cedar-hd');
  const older = handleDeepLink(film);
  await handleDeepLink(`${go}/query/content_id/quiet-orbit-sd/play`);
  const { letGo } = holdAnswers('nothing-of-this-name');
  const refused = expect(handleDeepLink(nothing)).rejects.toBeDefined();
  slow.letGo();
  await older;
  letGo();
  await refused;
  expect(title()).toBe('Quiet Orbit');
});

test('a title is shown, be it found before or after a newer link is refused', async () => {
  const late = handleDeepLink(film);
  await expect(handleDeepLink(`${go}/query/slug/`)).rejects.toBeDefined();
  await late;
  expect(title()).toBe('Salt and Cedar');

  const found = handleDeepLink(film);
  const { letGo } = holdAnswers('nothing-of-this-name');
  const refused = expect(handleDeepLink(nothing)).rejects.toBeDefined();
  await found;
  letGo();
  await refused;
  expect(title()).toBe('Salt and Cedar');
});

test('a web link names a title, and on the pages for entertainment a series', async () => {
  const site = 'https://www.qortv.example';
  expect(await handleDeepLink(`${site}/movies/x/salt-and-cedar-sd?utm=/a`)).toMatchObject({ title: 'Salt and Cedar' });
  expect(await handleDeepLink(`${site}/watch-entertainment/the-glass-valley`)).toMatchObject({
    type: 'CATALOGUE/SERIES',
  });
});

test('a universal link names its title by "cid"', async () => {
  const link = 'https://open.qortv.example/?cid=salt-and-cedar-sd&DCMP=a%26addwl%3Dfalse';
  expect(await handleUniversalLink(link)).toMatchObject({
    deepLink: 'talvo://go/query/content_id/salt-and-cedar-sd?addToWatchlist=true&DCMP=a%26addwl%3Dfalse',
    title: 'Salt and Cedar',
    addToWatchlist: true,
    DCMP: 'a&addwl=false',
  });
  await expect(handleUniversalLink('https://open.qortv.example/?cid=')).rejects.toBe('CID PARAMETERS MISSING');
});

test('a link without a channel or an identifier is refused without a request', async () => {
  for (const link of [`${go}/live/`, `${go}/query/slug/`, 'https://www.qortv.example/', '']) {
    await expect(handleDeepLink(link)).rejects.toMatchObject({ message: expect.any(String) as string });
  }
  expect(device.requests.size).toBe(0);
});

test('no made-up link throws, reaches another host or adds a parameter to a request', async () => {
  const parts = [
    ...['talvo://go', 'https://www.qortv.example', '/query/', 'content_id/', 'slug/', 'service_key/', 'node/', 'uuid/'],
    ...[
      '/live/',
      '/play',
      '/collections/',
      '/entertainment/',
      'salt-and-cedar-sd',
      '4004',
      '..',
      '/../',
      '%',
      '%2e%2e%2F',
    ],
    ...['?', '&', '&represent=(all)', '=', '#', '@evil.test', '//evil.test/', '\0', '\n', 'ü', 'a'.repeat(10_000)],
    ...['?cid=', '__proto__', '?addwl=true', '%E0%A4%A'],
  ];
  let seed = 7;
  const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below;
  const links = Array.from({ length: 500 }, () =>
    Array.from({ length: 2 + random(7) }, () => parts[random(parts.length)]).join(''),
  );
  const answers = await Promise.allSettled(links.flatMap((link) => [handleDeepLink(link), handleUniversalLink(link)]));
  const reasons = answers.filter((answer) => answer.status === 'rejected').map(({ reason }) => reason as unknown);
  expect(reasons.filter((reason) => reason instanceof TypeError || reason instanceof URIError)).toEqual([]);

  const service = new URL(getHexoConfig().HEXO_NODE_URL).host;
  const asked = [...device.requests].map(({ url }) => new URL(url));
  expect(asked.length).toBeGreaterThan(50);
  for (const { host, pathname, searchParams } of asked) {
    expect(host).toBe(service);
    expect(pathname).toMatch(/^\/adapter-talvo\/v3\/(nodes|channels|now-next)[\w/-]*$/);
    expect(['represent', 'slug', 'serviceKey']).toEqual(expect.arrayContaining([...searchParams.keys()]));
    expect(searchParams.get('represent')).not.toBe('(all)');
  }
});

test.each<[string, unknown, expected: unknown]>([
  ['the kind goes by the first form', getDeepLinkType(`${go}/query/content_id/query/service_key/4`), 'CONTENT_ID'],
  ['a web link has none', isInternationalLink('https://www.qortv.example/movies/a-b'), false],
  ['a slug keeps its path', getIdentifierInDeepLink(`${go}/query/slug/movies/a-b?x=/y`), '/movies/a-b'],
  ['a title may begin with "play"', isPlayLink(`${go}/query/slug/movies/playtime`), false],
  ['the last of several queries counts', shouldAddToWatchList(`${go}/x?addwl=false?addwl=true`), true],
  ['only the text "true" adds to the watchlist', shouldAddToWatchList(`${go}/x?addToWatchlist=1`), false],
  ['a section after "live"', getSectionNavigationFromLiveDeepLink(`${go}/live/sports?DCMP=mail`), 'SPORTS'],
  [
    'a section on the web, also with a query',
    getSectionNavigationFromLiveDeepLink('https://watch.qortv.example/sports?x=1'),
    'SPORTS',
  ],
  [
    'the last word of a longer path on the web',
    getSectionNavigationFromLiveDeepLink('https://watch.qortv.example/sports/football'),
    'FOOTBALL',
  ],
  [
    'a page on the web is live only where its word ends the link',
    isLiveDeepLink('https://watch.qortv.example/home#a'),
    false,
  ],
  ['a link to anything else has no live section', getSectionNavigationFromLiveDeepLink(`${go}/kids/home`), null],
  ['kids with a query', getSectionNavigationFromKidsDeepLink(`${go}/kids/home?a=b`), null],
  ['the key of a channel', getServiceKeyFromDeepLink(`${go}/query/service_key/4004`), '4004'],
  ['no channel, no key', getServiceKeyFromDeepLink(`${go}/query/node/4004`), null],
  [
    "a web link in the app's form keeps only the wish for the watchlist",
    convertToInternationalDeepLink('https://www.qortv.example/movies/a-b?addwl=true&DCMP=mail', false),
    `${go}/query/content_id/a-b?addToWatchlist=true`,
  ],
])('links as texts: %s', (_, result, expected) => expect(result).toBe(expected));

test('only what the catalogue has has an address there', () => {
  const { HEXO_NODE_URL } = getHexoConfig();
  expect(getDeepLinkEndpoint(`${go}/query/node/abc`)).toBe(`${HEXO_NODE_URL}/abc`);
  expect([`${go}/my-account`, `${go}/query/node/`, 'https://www.qortv.example/a'].map(getDeepLinkEndpoint)).toEqual([
    null,
    null,
    null,
  ]);
});
