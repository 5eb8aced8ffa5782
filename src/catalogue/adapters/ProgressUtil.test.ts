import { prepareAdapters } from '../../../test/catalogue';
import { getStore } from '../../state/store';
import { setGlobalBookmarkingFlag } from '../../state/userProfile';
import { getProgress, getProgressFromDownloadedAsset, getResumePosition } from './ProgressUtil';

beforeEach(() => prepareAdapters());

test('the share is that of the whole running time, and none for those who opted out', () => {
  expect([0, 1800, 4000].map((position) => getProgress(60, position))).toEqual([0, 0.5, 1]);
  expect(getProgress(null, 1800)).toBe(0);
  getStore().dispatch(setGlobalBookmarkingFlag(true));
  expect(getProgress(60, 1800)).toBe(0);
});

test('a downloaded film that was watched into its credits counts as not begun', () => {
  getStore().dispatch(setGlobalBookmarkingFlag(false));
  const film = { classification: 'MOVIES', duration: 120, streamPosition: 7000, startOfCredits: 6900 };
  const show = { ...film, classification: 'ENTERTAINMENT' };
  expect([getProgressFromDownloadedAsset(film), getResumePosition(film)]).toEqual([0, 0]);
  expect([getProgressFromDownloadedAsset(show), getResumePosition(show)]).toEqual([7000 / 7200, 7000]);
});
