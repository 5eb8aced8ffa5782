import { registerServices, serve } from '../../../test/services';
import { initialise } from '../documents/ConfigService';
import {
  addDays,
  addMinutes,
  formatEpoch,
  formatInstant,
  getDateTimeFormat,
  getDiffInDaysFromEpoch,
  getDiffInDaysFromInstants,
  getDiffInHoursFromInstants,
  getDiffInMinutesFromInstants,
  getWeekdayAndTimeFormat,
  isBeforeMidnight,
  isOnNow,
  isTomorrow,
  isWithinNumberOfMinutes,
  isWithinOneDay,
  isWithinSevenDays,
  readTime,
} from './DateUtil';

/** In March 2026. In Europe the clocks change in the night to the 29th. */
const at = (day: number, hour = 0, minute = 0) => new Date(2026, 2, day, hour, minute).getTime();
const iso = (day: number, hour = 0, minute = 0) => new Date(at(day, hour, minute)).toISOString();

beforeEach(() => void jest.useFakeTimers({ now: at(28, 21, 30) }));

test.each<[string, () => unknown, unknown]>([
  ['today lasts until midnight', () => isBeforeMidnight(at(28, 23, 59)), true],
  ['midnight is tomorrow', () => [isBeforeMidnight(at(29)), isTomorrow(at(29))], [false, true]],
  ['tomorrow has an end', () => [isTomorrow(at(29, 23, 59)), isTomorrow(at(30))], [true, false]],
  ['seven days end in the same evening', () => [at(35, 21), at(35, 23)].map(isWithinSevenDays), [true, false]],
  ['what has passed is not ahead', () => isWithinSevenDays(at(28, 21)), false],
  ['a day counts to both sides', () => [at(27, 22), at(27, 21), at(30, 0)].map(isWithinOneDay), [true, false, false]],
  ['a programme starts with its first second', () => isOnNow(at(28, 21, 30), at(28, 22)), true],
  ['and is over at its end', () => isOnNow(at(28, 20), at(28, 21, 30)), false],
  ['ten minutes ago is less than an hour ago', () => isWithinNumberOfMinutes(at(28, 21, 20), 60), true],
  ['an hour ago is not', () => isWithinNumberOfMinutes(at(28, 20, 30), 60), false],
  ['nor is what lies ahead', () => isWithinNumberOfMinutes(at(28, 21, 40), 60), false],
  ['nor anything without a number', () => isWithinNumberOfMinutes(at(28, 21, 30), null), false],

  ['minutes are whole', () => getDiffInMinutesFromInstants(at(28, 21), at(28, 21, 10) + 59_000), 10],
  ['and below 0 towards the past', () => getDiffInMinutesFromInstants(at(28, 21, 10), at(28, 21)), -10],
  ['texts count as instants', () => getDiffInHoursFromInstants(iso(28, 10), at(28, 15, 59)), 5],
  ['days between instants have 24 hours', () => getDiffInDaysFromInstants(at(27, 22), at(28, 21)), 0],
  ['days between epochs end at midnight', () => getDiffInDaysFromEpoch(at(28, 23) / 1000, `${at(29, 1) / 1000}`), 1],
  ['the next day has the same hour', () => addDays(at(28, 21, 30), 1), at(29, 21, 30)],
  ['minutes can be taken off', () => addMinutes(iso(28, 21), -30), at(28, 20, 30)],

  ['an instant as text', () => formatInstant(at(5, 9, 5), 'h:mma YYYYMMDD HHmm'), '9:05am 20260305 0905'],
  ['an epoch that came as text', () => formatEpoch(`${at(5, 21) / 1000}`, 'HH:mm'), '21:00'],
  ['a duration, whatever the time zone', () => formatInstant(5425, 'HH:mm:ss', true), '01:30:25'],
  ['weekday and time', () => getWeekdayAndTimeFormat(iso(29, 10), 'HH:mm'), 'Sunday 10:00'],
  [
    'no time, no text',
    () => [formatInstant(null, 'HH'), formatEpoch(undefined, 'HH'), formatInstant('soon', 'HH')],
    ['', '', ''],
  ],
  ['no pattern, no text', () => [formatInstant(at(5), null), getWeekdayAndTimeFormat(iso(5), null)], ['', '']],
  ['a time of day', () => readTime('2130', 'HHmm').valueOf(), at(28, 21, 30)],
  ['not a time of day', () => readTime('9 pm', 'HHmm').isValid(), false],
])('%s', (_, run, expected) => expect(run()).toEqual(expected));

test('finds a pattern by its dotted key, whether the document nests it or not', async () => {
  registerServices();
  const dateTimeFormat = { 'pass.time': 'HH:mm', watchLive: { time: { h_mm_a: 'h:mma' } } };
  serve({ 'config.json': { hexo: {}, dateTimeFormat }, 'features.json': { none: false }, 'stylesheet.json': {} });
  await initialise();
  expect([
    getDateTimeFormat('pass.time'),
    getDateTimeFormat('watchLive.time.h_mm_a'),
    getDateTimeFormat('year'),
  ]).toEqual(['HH:mm', 'h:mma', null]);
});
