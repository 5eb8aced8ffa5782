import { prepareAdapters } from '../../../test/catalogue';
import { getStore } from '../../state/store';
import { setGlobalBookmarkingFlag } from '../../state/userProfile';
import { evaluateStartOfCredits, getProgress, getProgressFromDownloadedAsset, getResumePosition } from './ProgressUtil';

beforeEach(() => prepareAdapters());

test('the share is that of the whole running time, and none for those who opted out', () => {
  expect([0, 1800, 4000].map((position) => getProgress(60, position))).toEqual([0, 0.5, 1]);
  expect(getProgress(null, 1800)).toBe(0);
  getStore().dispatch(setGlobalBookmarkingFlag(true));
  expect(getProgress(60, 1800)).toBe(0);
});

test('only a downloaded film that was watched into its credits counts as not begun', () => {
  getStore().dispatch(setGlobalBookmarkingFlag(false));
  const film = { classification: 'MOVIES', duration: 120, streamPosition: 7000, startOfCredits: 6900 };
  const show = { ...film, classification: 'ENTERTAINMENT' };
  const begun = { ...film, streamPosition: 3600 };
  expect([getProgressFromDownloadedAsset(film), getResumePosition(film)]).toEqual([0, 0]);
  expect([getProgressFromDownloadedAsset(show), getResumePosition(show)]).toEqual([7000 / 7200, 7000]);
  expect([getProgressFromDownloadedAsset(begun), getResumePosition(begun)]).toEqual([0.5, 3600]);
});

test.each([
  ['at the marker', 3_000_500, 100, 'MOVIES', 3000.5],
  ["before a film's end", null, 100, 'MOVIES', 5820],
  ["before a series' end", 0, 50, 'TVSERIES', 2970],
  ["before a show's end", 0, 50, 'ENTERTAINMENT', 2970],
  ['at the end of a match', null, 90, 'SPORTS', 5400],
  ['at the start of what has no length', null, null, 'KIDS', 0],
])('credits start %s', (_, marker, minutes, classification, seconds) => {
  expect(evaluateStartOfCredits(marker, minutes, classification)).toBe(seconds);
});
