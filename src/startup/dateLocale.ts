import dayjs from 'dayjs';
import german from 'dayjs/locale/de';
import british from 'dayjs/locale/en-gb';
import irish from 'dayjs/locale/en-ie';
import italian from 'dayjs/locale/it';
import { AppConfig } from '../foundation/AppConfig';

// Functions, so that only the territory's own locale loads.
const localeMapping = {
  IT: () => italian,
  DE: () => german,
  IE: () => irish,
  GB: () => british,
};

/** From here on, dates read as people of the build's territory write them. */
export function setDateLocale(): void {
  const getLocale = localeMapping[AppConfig.BUILD_TERRITORY] ?? localeMapping.GB;
  dayjs.locale(getLocale());
}
