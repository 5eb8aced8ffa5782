import { registerServices } from '../../test/services';
import { resolvePollingIntervalMap } from './pollingIntervals';

const MINUTE = 60_000;
const NOW = Date.parse('2026-03-01T20:00:00Z');
beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  registerServices();
});
afterEach(() => jest.useRealTimers());

const event = (minutesLeft: number | null, eventStage = 'UPCOMING', type = 'ASSET/SLE') => ({
  type,
  eventStage,
  offerEndTime: minutesLeft === null ? null : NOW + minutesLeft * MINUTE,
});

test.each([
  ['no event', [], -1],
  ['ends in 9 minutes', [event(9)], MINUTE],
  ['ends in 10 minutes', [event(10)], 5 * MINUTE],
  ['ends in 59 minutes', [event(120), null, event(59)], 5 * MINUTE],
  ['ends in 2 hours', [event(120)], -1],
  ['is delayed and should have ended', [event(-5, 'DELAYED')], MINUTE],
  ['has no end', [event(null)], MINUTE],
  ['is on already', [event(9, 'LIVE')], -1],
  ['is no single event', [event(9, 'UPCOMING', 'ASSET/PROGRAMME')], -1],
])('an event that %s', (_, data, expected) =>
  expect(resolvePollingIntervalMap([{ data: [] }, { data }])).toEqual({ 'RAIL/LIVE': -1, 'ASSET/SLE': expected }),
);

test.each([
  ['with programmes', [{}], MINUTE],
  ['without any', [], -1],
])('a live rail %s', (_, data, expected) => {
  const rails = [{ attributes: { linkId: 'LIVE' }, data }, { attributes: { linkId: 'LIVE' }, data: [] }, {}];
  expect(resolvePollingIntervalMap(rails)['RAIL/LIVE']).toBe(expected);
});
