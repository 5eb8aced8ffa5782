import type { LinearEventRecord } from '../../host/records/catalogue';
import { prepareAdapters } from '../../../test/catalogue';
import { adaptLinearEvent } from './LinearAdapter';
import type { NodeAttributes } from '../nodes';
import { addTimeProgressedString, getLinearEventSynopsisAvailability, getTimeInfoString } from '../live/TimeUtils';
import { isEventInTheFollowing24Hours, replacePlaceholderWithDateForTomorrow } from '../live/WatchLiveUtil';

const at = (day: number, hour: number, minute = 0) => new Date(2030, 0, day, hour, minute).getTime() / 1000;
const NOW = at(10, 20);

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW * 1000 });
  await prepareAdapters();
});

const adapt = (startTimeEpoch: number | string | null, attributes: NodeAttributes = {}) =>
  adaptLinearEvent({
    type: 'ASSET/LINEAR',
    attributes: {
      startTimeEpoch,
      durationSeconds: 3600,
      classification: ['SPORTS'],
      serviceKey: 4001,
      ...attributes,
    },
  });

test.each<[string, number | null, Partial<LinearEventRecord>]>([
  ['now', at(10, 19, 50), { listAvailability: 'On Now', synopsisAvailability: 'On Now 19:50 - 20:50' }],
  ['today', at(10, 21), { listAvailability: 'Today 21:00', synopsisAvailability: 'Today 21:00 - 22:00' }],
  ['tomorrow', at(11, 9), { listAvailability: 'Tomorrow 09:00', synopsisAvailability: 'Tomorrow 09:00 - 10:00' }],
  ['this week', at(14, 9), { listAvailability: 'Mon 09:00', synopsisAvailability: 'Mon 09:00 - 10:00' }],
  ['later', at(28, 9), { listAvailability: 'Mon 28 Jan 09:00' }],
  ['at no time', null, { listAvailability: '', synopsisAvailability: '', startTimeEpoch: null }],
])('an event %s', (_, start, texts) => expect(adapt(start)).toMatchObject(texts));

test('an event on air can be played, from the second after its start', () => {
  const start = at(10, 19, 50);
  expect(adapt(String(start), { eventId: 'e1' })).toMatchObject({
    type: 'WATCH_LIVE',
    isNow: true,
    isPlayable: true,
    eventId: 'e1',
    serviceKey: '4001',
    startTimeInSeconds: start,
    endTimeInSeconds: start + 3600,
    date: '7:50pm - 8:50pm',
    timeInfoString: '50 mins left',
    timeProgressedString: 'Watch from 10 mins',
    shouldShowAddToCalendar: false,
  });
  const starting = adapt(NOW);
  expect(starting).toMatchObject({ type: 'ASSET/LINEAR', isNow: false, shouldShowAddToCalendar: true });
  expect(starting).not.toHaveProperty('isPlayable');
  expect(adapt(start, { durationSeconds: 0 }).isNow).toBe(false);
});

test.each([
  [1, 60, 'Started 1 min ago'],
  [3, 60, 'Started 3 mins ago'],
  [30, 91, '1h 1m left'],
  [30, 60, '30 mins left'],
  [60, 60, '1 min left'],
])('%d minutes into an event of %d', (since, minutes, text) => {
  const event = { startTimeEpoch: NOW - since * 60, durationInSeconds: minutes * 60 };
  expect(getTimeInfoString(event, NOW)).toBe(text);
});

test('a duration that comes as a text counts as its number', () => {
  expect(getTimeInfoString({ startTimeEpoch: `${NOW - 600}`, durationInSeconds: '4800' }, NOW)).toBe('1h 10m left');
  expect(getLinearEventSynopsisAvailability(`${at(10, 21)}`, '3600')).toBe('Today 21:00 - 22:00');
});

test('how far an event can be rewound', () => {
  expect([0, 12, 90].map((minutes) => addTimeProgressedString(NOW - minutes * 60))).toEqual([
    'Watch from 1 min',
    'Watch from 12 mins',
    'Watch from 1h 30m',
  ]);
});

test('a guide covers the coming day', () => {
  const inGuide = (startTimeEpoch: number) => isEventInTheFollowing24Hours({ startTimeEpoch, durationInSeconds: 3600 });
  expect([NOW - 3601, NOW - 3599, at(11, 19), at(11, 21), 0].map(inGuide)).toEqual([false, true, true, false, false]);
  expect(replacePlaceholderWithDateForTomorrow('/YYYYMMDD/YYYYMMDD')).toBe('/20300111/YYYYMMDD');
});
