import { prepareAdapters } from '../../../test/catalogue';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import type { LiveEventRecord, WatchLiveRecord } from '../../host/records/catalogue';
import { adaptLiveAsset, adaptLiveAssetForRails, adaptWatchLiveAsset } from './WatchLiveAdapter';

const at = (hour: number, minute = 0) => new Date(2026, 2, 28, hour, minute).getTime() / 1000;
const NOW = at(21, 30);

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW * 1000 });
  await prepareAdapters();
  getConfigValue(ConfigConstants.STYLESHEET)!.classifications!.SPORTS!.watchLiveBackgroundImageAspectRatio = '21-9';
});

const event = (start: number, minutes: number, more?: LiveEventRecord): LiveEventRecord => ({
  startTimeEpoch: start,
  durationInSeconds: minutes * 60,
  ...more,
});
const channel = (programmes: Partial<WatchLiveRecord>): WatchLiveRecord => ({
  serviceKey: '12',
  classification: 'SPORTS',
  channelImageUrl: 'light',
  channelImageUrlAlt: 'dark',
  contentSegments: ['D2C'],
  ...programmes,
});

test.each<[string, LiveEventRecord, LiveEventRecord]>([
  [
    'has its times, its progress and its channel',
    event(NOW - 180, 90, { title: 'The Night Ferry', seriesName: 'Harbour Street' }),
    {
      isNow: true,
      isPlayable: true,
      status: 'On Now',
      progress: 0.03,
      timeInfoString: 'Started 3 mins ago',
      date: '9:27pm - 10:57pm',
      dateTime: 'Sat 28 Mar, 21:27',
      durationString: '1h 30m',
      endTimeInSeconds: NOW - 180 + 5400,
      title: 'Harbour Street',
      serviceKey: '12',
      channelImageUrl: 'light',
      showPremiumBadge: true,
      type: 'WATCH_LIVE',
    },
  ],
  ['is playable from its first second', event(NOW, 60), { isPlayable: true, progress: 0 }],
  ['is not playable at its end', event(NOW - 3600, 60), { isPlayable: false, progress: 1 }],
  ['is not playable without a duration', { startTimeEpoch: NOW - 60 }, { isNow: true, isPlayable: false }],
  [
    'has a trimmed certificate',
    event(NOW, 60, { parentalRatingCode: ' 15 ' }),
    { certificate: '15', parentalRatingCode: '15' },
  ],
  ['has no certificate that says nothing', event(NOW, 60, { parentalRatingCode: 'UNRATED' }), { certificate: null }],
  [
    'has pictures in the shapes of its classification',
    event(NOW, 60, { programmeImageUrlTemplate: 'https://i.example/{type}/{size}?x' }),
    { posterUrl: 'https://i.example/16-9?x', backgroundUrl: 'https://i.example/21-9?x' },
  ],
])('the programme on air %s', (_, now, expected) => {
  const record = channel({ now });
  expect(adaptWatchLiveAsset(record, NOW)).toBe(record);
  expect(record.now).toMatchObject(expected);
});

test('all that the host gets of a programme, on air and in the guide', () => {
  const sent = {
    eventId: 'e1',
    title: 'The Night Ferry',
    seriesName: 'Harbour Street',
    synopsis: 'A crossing.',
    startTimeEpoch: NOW - 180,
    durationInSeconds: 5400,
    programmeImageUrlTemplate: 'https://i.example/{type}/{size}',
    parentalRatingCode: '12',
  };
  const both = {
    ...sent,
    serviceKey: '12',
    classification: 'SPORTS',
    isNow: true,
    status: 'On Now',
    startTimeInSeconds: NOW - 180,
    endTimeInSeconds: NOW + 5220,
    startTimeString: '9:27pm',
    endTimeString: '10:57pm',
    date: '9:27pm - 10:57pm',
    dateTime: 'Sat 28 Mar, 21:27',
    durationString: '1h 30m',
    type: 'WATCH_LIVE',
    certificate: '12',
    progress: 0.03,
    timeInfoString: 'Started 3 mins ago',
    timeProgressedString: 'Watch from 3 mins',
    posterUrl: 'https://i.example/16-9',
    backgroundUrl: 'https://i.example/21-9',
  };
  const logo = { channelLogoStyle: 'fill', channelLogoHeightPercentage: 0.12, channelLogoImageUrlTemplate: undefined };
  const { now } = adaptWatchLiveAsset({ ...channel({ now: { ...sent } }), ...logo }, NOW);
  expect(now).toEqual({
    ...both,
    ...logo,
    title: 'Harbour Street',
    channelImageUrl: 'light',
    channelImageUrlAlt: 'dark',
    contentSegments: ['D2C'],
    showPremiumBadge: true,
    isPlayable: true,
    shouldShowAddToCalendar: false,
  });
  const logos = 'https://images.qortv.example/pd-logo/zelchb_12';
  expect(adaptLiveAsset({ ...sent }, '12', 'SPORTS', NOW)).toEqual({
    ...both,
    channelImageUrl: `${logos}_lightqor/{width}/{height}`,
    channelImageUrlAlt: `${logos}_darkqor/{width}/{height}`,
    isPlayable: false,
    shouldShowAddToCalendar: true,
    sportsAddToCalendarUrl: '',
    synopsisAvailability: 'On Now 21:27 - 22:57',
    expectsChannelTitle: true,
  });
});

test.each([
  ['later today', at(23, 59), 'Today'],
  ['after midnight', at(24, 1), 'Tomorrow'],
])('the next programme starts %s', (_, start, dayLabel) => {
  const { next } = adaptWatchLiveAsset(channel({ next: event(start, 30) }), NOW);
  expect(next).toMatchObject({ dayLabel, isNow: false, isPlayable: false, shouldShowAddToCalendar: true });
  expect(next).not.toHaveProperty('progress');
});

test('a channel without logos has those of its service key, and so have its programmes', () => {
  const logos = {
    channelImageUrl: expect.stringContaining('/pd-logo/zelchb_12_lightqor/{width}/{height}') as string,
    channelImageUrlAlt: expect.stringContaining('/pd-logo/zelchb_12_darkqor/{width}/{height}') as string,
  };
  const record = channel({ channelImageUrl: null, now: event(NOW, 60), next: event(NOW + 3600, 60) });
  expect(adaptWatchLiveAsset(record, NOW)).toMatchObject({ ...logos, now: logos, next: logos });
});

test('an event of the guide that is still to come', () => {
  const coming = adaptLiveAsset(event(NOW + 1800, 60), '12', 'SPORTS', NOW);
  expect(coming).toMatchObject({
    serviceKey: '12',
    classification: 'SPORTS',
    progress: -0.5,
    isPlayable: false,
    status: 'On Now',
    synopsisAvailability: 'Today 22:00 - 23:00',
    expectsChannelTitle: true,
  });
  expect(coming).not.toHaveProperty('isNow');
  expect(adaptLiveAsset(event(NOW - 60, 60), '12', 'SPORTS', NOW)).toMatchObject({ isNow: true });
});

test('a tile of a sports rail', () => {
  const { now, channelName } = adaptWatchLiveAsset(
    channel({ channelName: 'Arena', now: event(NOW - 60, 60, { title: 'Tamar v Solway' }) }),
    NOW,
  );
  expect(adaptLiveAssetForRails({ now: now!, channelName })).toMatchObject({
    identifier: '12',
    title: 'Tamar v Solway',
    channelName: 'Arena',
    startTime: NOW - 60,
    listAvailability: 'On Now',
    synopsisAvailability: 'On Now 21:29 - 22:29',
    sectionNavigation: 'SPORTS',
  });
});
