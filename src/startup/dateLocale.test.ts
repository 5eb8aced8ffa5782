import dayjs from 'dayjs';
import { configureHost } from '../../simulator/nativeModules';
import { formatInstant } from '../foundation/time/DateUtil';
import { setDateLocale } from './dateLocale';

test.each([
  ['IT', 'it', 'giovedì 5 marzo'],
  ['DE', 'de', 'Donnerstag 5 März'],
  ['IE', 'en-ie', 'Thursday 5 March'],
  ['GB', 'en-gb', 'Thursday 5 March'],
] as const)('dates in %s', (territory, locale, text) => {
  configureHost({ territory });
  setDateLocale();
  expect(dayjs.locale()).toBe(locale);
  expect(formatInstant('2026-03-05T09:05:00', 'dddd D MMMM')).toBe(text);
});
