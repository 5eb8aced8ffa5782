import { prepareAdapters } from '../../../test/catalogue';
import { getDurationStringFromRuntime } from './DurationUtil';

test.each([
  ['GB', ['1h 30m', '1 hour', '2 hours', '45 mins', '1 min']],
  ['DE', ['1Std. 30Min.', '1 Stunde', '2 Stunden', '45 Min.', '1 Min.']],
  ['IT', ['1h 30m', '1h', '2h', '45m', '1m']],
] as const)('running times in %s', async (territory, texts) => {
  await prepareAdapters({ territory });
  expect([90, 60, 120, 45, 1].map((minutes) => getDurationStringFromRuntime(minutes))).toEqual(texts);
  expect([0, null, '90'].map((value) => getDurationStringFromRuntime(value))).toEqual([null, null, null]);
});
