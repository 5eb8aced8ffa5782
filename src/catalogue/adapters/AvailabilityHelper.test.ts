import { prepareAdapters } from '../../../test/catalogue';
import {
  getAvailability,
  getFutureEpisodeFormattedText,
  getMyTVAvailability,
  getMyTVSeriesAvailability,
} from './AvailabilityHelper';
import { pageContext } from '../PageContext';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const NOW = new Date(2030, 0, 10, 14).getTime();

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  await prepareAdapters();
});

test.each([
  ['121 days', 121 * DAY, null],
  ['120 days', 120 * DAY, 'Watch until 10 May'],
  ['31 days', 31 * DAY, 'Watch until 10 Feb'],
  ['30 days', 30 * DAY, '30 days left'],
  ['a day', DAY, '1 day left'],
  ['5 hours', 5 * HOUR, '5 hours left'],
  ['20 minutes', HOUR / 3, '20 minutes left'],
  ['less than the configured minimum', HOUR / 6, '15 minutes left'],
  ['half a minute', HOUR / 120, null],
  ['nothing', -DAY, null],
])('an offer with %s left', (_, left, availabilityInfo) => {
  const page = { ...pageContext(), leastMinutesLeft: 15 };
  const offerEndTime = NOW + left;
  expect(getAvailability({ available: true, offerEndTs: offerEndTime }, page)).toEqual({
    isAvailable: true,
    availabilityInfo,
    offerEndTime,
  });
});

test('each title of a page says its own time', () => {
  const page = pageContext();
  const texts = [3, 1, 5].map((days) => getAvailability({ available: true, offerEndTs: NOW + days * DAY }, page));
  expect(texts.map(({ availabilityInfo }) => availabilityInfo)).toEqual(['3 days left', '1 day left', '5 days left']);
});

test('what the device may not play says so, whenever its offer ends', () => {
  const offerEndTime = NOW + DAY;
  const unavailable = { isAvailable: false, availabilityInfo: 'Not available' };
  expect(getAvailability({ available: false, offerEndTs: offerEndTime })).toEqual({
    ...unavailable,
    offerEndTime,
  });
  expect(getAvailability(null)).toEqual({ ...unavailable, offerEndTime: null });
});

test("an item of the user's lists that has expired isn't available", () => {
  const availability = { available: true, offerEndTs: NOW + 3 * DAY };
  const programme = { type: 'ASSET/PROGRAMME', attributes: { deviceAvailability: availability }, expired: true };
  expect(getMyTVAvailability(programme)).toMatchObject({
    isAvailable: false,
    availabilityInfo: '3 days left',
  });

  const series = (availableEpisodeCount: number, expired: boolean) => ({
    type: 'CATALOGUE/SERIES',
    attributes: { availableSeasonCount: 4, availableEpisodeCount },
    expired,
  });
  const gone = { isAvailable: false, availabilityInfo: 'Not available' };
  expect([series(8, false), series(0, false), series(8, true)].map((item) => getMyTVSeriesAvailability(item))).toEqual([
    { isAvailable: true, availabilityInfo: null },
    gone,
    gone,
  ]);
});

test.each([
  ['later today', new Date(2030, 0, 10, 21, 30), 'Available at 21:30'],
  ['tomorrow', new Date(2030, 0, 11, 3), 'Available tomorrow'],
  ['this week', new Date(2030, 0, 14, 3), 'Available Monday'],
  ['later', new Date(2030, 1, 1, 3), 'Available 1 Feb'],
])('an episode that comes %s', (_, start, text) => {
  expect(getFutureEpisodeFormattedText(start.getTime())).toBe(text);
});
