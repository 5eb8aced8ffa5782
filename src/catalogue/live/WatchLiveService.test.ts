import type { Settings } from '../../../simulator/settings';
import { ORIGIN, prepareAdapters } from '../../../test/catalogue';
import { serve } from '../../../test/services';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { PATIENCE } from '../../foundation/patience';
import * as HexoService from '../client/HexoService';
import {
  getChannelsForSection,
  getGuideForChannel,
  getWatchLiveChannel,
  getWatchLiveForClassification,
  getWatchLiveForSection,
  getWatchLiveForServiceKey,
  getWatchLiveNowListings,
} from './WatchLiveService';

const NOW = new Date(2026, 2, 28, 21, 30).getTime() / 1000;

const channel = (serviceKey: number, more?: object) => ({
  attributes: { serviceKey, nowAndNextApi: `https://live.example/now/${serviceKey}`, ...more },
});

async function start(answers: Record<string, unknown> = {}, territory?: Settings['territory']) {
  jest.spyOn(console, 'warn').mockReturnValue();
  jest.useFakeTimers({ now: NOW * 1000 });
  await prepareAdapters({ territory });
  HexoService.initialise();
  return serve(answers);
}

test.each<[string, Settings['territory'], (key: string) => Promise<unknown>, string, string]>([
  ['a section', 'GB', getChannelsForSection, 'SPORTS', 'section=SPORTS'],
  ["Germany's name of a section", 'DE', getChannelsForSection, 'SPORTS', 'section=SPORT'],
  ['a classification', 'GB', getWatchLiveForClassification, 'MOVIES', 'classification=[MOVIES]'],
  ['a section out of a link', 'GB', getChannelsForSection, 'KIDS&take=1#', 'section=KIDS%26take%3D1%23'],
  ['a service key', 'GB', getWatchLiveForServiceKey, 'ab_4-1', 'serviceKey=ab_4-1'],
  ['a link that adds to the request', 'GB', getWatchLiveForServiceKey, '4001&section=KIDS#', 'serviceKey=4001'],
])('asks for the channels of %s', async (_, territory, getChannels, key, selector) => {
  const fetch = await start({}, territory);
  await getChannels(key).catch(() => undefined);
  const address = `${ORIGIN}/adapter-talvo/v3/channels?${selector}&represent=(now,next)`;
  expect(fetch.mock.calls.map(([url]) => url)).toEqual([address]);
});

test('asks with all the parameters that are configured', async () => {
  const fetch = await start();
  Object.assign(getHexoConfig().HEXO_CHANNELS_PARAMS!, { take: 50 });
  await getChannelsForSection('MOVIES');
  expect(fetch.mock.lastCall![0]).toMatch(/\?section=MOVIES&represent=\(now,next\)&take=50$/);
});

test.each(['/../nodes', null])('a link with the key %p asks for no channel at all', async (key) => {
  const fetch = await start();
  await expect(getWatchLiveForServiceKey(key)).rejects.toHaveProperty('message');
  expect(fetch).not.toHaveBeenCalled();
});

test('a channel whose programmes fail is listed, but not among what is on now; no channel is not', async () => {
  const now = { title: 'Tamar v Solway', startTimeEpoch: NOW - 60, durationInSeconds: 3600 };
  const fetch = await start({
    'section=SPORTS&represent=(now,next)': [null, channel(1), channel(2, { channelName: 'Arena' }), channel(3)],
    'now/2': { nowNext: [{ now, next: { title: 'Arena Talk' } }] },
    'now/3': { errors: [] },
  });
  const records = await getWatchLiveForSection('SPORTS');
  expect(records.map(({ serviceKey, now }) => [serviceKey, now?.title])).toEqual([
    ['1', undefined],
    ['2', 'Tamar v Solway'],
    ['3', undefined],
  ]);
  expect(records[0]).not.toHaveProperty('scheduleUrl');
  expect(fetch.mock.lastCall).toMatchObject([expect.anything(), { headers: { 'X-ZelOTT-Territory': 'GB' } }]);
  expect(await getWatchLiveNowListings('SPORTS')).toMatchObject([
    {
      serviceKey: '2',
      title: 'Tamar v Solway',
      next: { title: 'Arena Talk' },
      nowAndNextUrl: 'https://live.example/now/2',
      channelName: 'Arena',
      sectionNavigation: 'SPORTS',
    },
  ]);
});

test.each([
  ['all answer late', [2300, 2400], [2, 3], 2400],
  ['nothing comes for long', [9000, 9000], [2, 3], 9000],
  ['each answers long after another', [5500, 500, 3000], [2, 3, 4], 5500],
  ['one is silent', [500, Infinity], [2], 500 + PATIENCE.channel],
  ['one fails at once', [4000, 0], [2], 4000],
])('what is on now, when of the channels %s', async (_, delays, listed, duration) => {
  const now = { startTimeEpoch: NOW, durationInSeconds: 3600 };
  const answer = await start({
    'section=SPORTS&represent=(now,next)': delays.map((_, place) => channel(place + 2)),
    ...Object.fromEntries(delays.map((delay, place) => [`now/${place + 2}`, delay ? { nowNext: [{ now }] } : {}])),
  });
  globalThis.fetch = ((url: string, { signal }: RequestInit) =>
    new Promise((resolve, reject) => {
      signal?.addEventListener('abort', reject);
      const delay = delays[Number(/now\/(\d)/.exec(url)?.[1]) - 2] ?? 0;
      if (delay < Infinity) setTimeout(() => resolve(answer(url)), delay);
    })) as typeof fetch;
  let isListed = false;
  const listings = getWatchLiveNowListings('SPORTS').finally(() => (isListed = true));
  await jest.advanceTimersByTimeAsync(duration - 1);
  expect(isListed).toBe(false);
  await jest.advanceTimersByTimeAsync(1);
  expect(isListed).toBe(true);
  expect((await listings).map(({ serviceKey }) => Number(serviceKey))).toEqual(listed);
});

test('without channels there is a refusal, or an empty list', async () => {
  await start();
  await expect(getWatchLiveForSection('NONE')).rejects.toEqual({ message: expect.any(String) as string });
  await expect(getWatchLiveNowListings('NONE')).rejects.toHaveProperty('message');
  expect(await getChannelsForSection('NONE')).toEqual([]);
  expect(await getWatchLiveChannel('https://live.example/gone', 'MOVIES')).toMatchObject([
    { nowAndNextUrl: 'https://live.example/gone', classification: 'MOVIES' },
  ]);
});

test('a channel names its sibling in high definition', async () => {
  const logo = [{ type: 'Light', template: 'https://i.example/{key}/{width}', key: 'arena' }];
  const siblings = [
    { serviceKey: 8, formatType: 'SD' },
    { serviceKey: 9, formatType: 'HD', channelName: 'Arena HD', logo },
  ];
  await start({
    'section=HD&represent=(now,next)': [
      channel(1, { linkedServiceKeys: siblings }),
      channel(2, { linkedServiceKeys: [siblings[0]] }),
    ],
  });
  const [first, second] = await getChannelsForSection('HD');
  expect(first).toMatchObject({
    promo: true,
    renderHint: 'landscape',
    linkedHDChannel: {
      serviceKey: '9',
      channelName: 'Arena HD',
      channelImageUrl: 'https://i.example/arena/{width}',
      channelImageUrlAlt: null,
    },
  });
  expect(second).not.toHaveProperty('linkedHDChannel');
});

describe('guide', () => {
  const event = (eventId: string, hoursFromNow: number, hours = 1) => ({
    eventId,
    startTimeEpoch: NOW + hoursFromNow * 3600,
    durationInSeconds: hours * 3600,
  });
  const day = (...events: object[]) => ({ schedule: [{ serviceKey: '4001', events }] });
  const getGuide = () => getGuideForChannel('https://live.example/4001/YYYYMMDD', 'SPORTS');

  test('has what is left of today and the events until this time tomorrow', async () => {
    await start({
      '20260328': day(event('over', -2), event('now', -0.5), event('midnight', 2)),
      '20260329': day({ ...event('midnight', 2), title: 'Again' }, event('morning', 10), event('late', 25)),
    });
    const guide = await getGuide();
    expect(guide.map(({ eventId }) => eventId)).toEqual(['now', 'midnight', 'morning']);
    expect(guide[1]).not.toHaveProperty('title');
    expect(guide[2]).toMatchObject({ serviceKey: '4001', classification: 'SPORTS' });
  });

  test('does without events of tomorrow, and with gaps', async () => {
    await start({ '20260328': { schedule: [{ events: [null, event('now', 0)] }] }, '20260329': { schedule: [] } });
    expect(await getGuide()).toHaveLength(1);
  });

  test('is refused without a reason when it is empty, and with the failure of either day', async () => {
    await start({ '20260328': day(event('over', -2)), '20260329': day() });
    await expect(getGuide()).rejects.toBeUndefined();
    await start({ '20260328': day(event('now', 0)) });
    await expect(getGuide()).rejects.toMatchObject({ error: { statusCode: 0 } });
  });
});
