import { getConfigValue } from '../foundation/documents/ConfigService';
import { getCurrentInstant, getDateTimeFormat, TimeConstants } from '../foundation/time/DateUtil';
import { TerritoryUtils } from '../foundation/TerritoryUtils';
import { isPremiumUser } from '../identity/profile/contentSegments';
import { getLabel, type LabelKey } from '../labels/getLabel';

/** How territories differ in the texts of a title. */
type TextStyle = {
  /** "1h" where others have "1 hour". */
  hasShortDurations: boolean;
  /** Whether every episode without a description names its season and number, not only catch-up ones. */
  describesAllEpisodes: boolean;
};

const textStyle = () =>
  TerritoryUtils.select<TextStyle>({
    default: { hasShortDurations: false, describesAllEpisodes: false },
    DE: { describesAllEpisodes: true },
    IT: { hasShortDurations: true, describesAllEpisodes: true },
  });

function labelsOnce() {
  const texts = new Map<string, string>();
  return (key: LabelKey, count = 1): string => {
    const name = count === 1 ? key : `${key} ${count}`;
    const known = texts.get(name);
    if (known !== undefined) return known;
    const text = getLabel(key, count);
    texts.set(name, text);
    return text;
  };
}

/**
 * What a record depends on beside its node. Read once for all the records of an answer: looking these up for each title
 * takes longer than all the rest.
 */
export const pageContext = () => ({
  /** An instant. */
  now: getCurrentInstant(),
  label: labelsOnce(),
  ...textStyle(),
  isPremiumUser: isPremiumUser(),
  /** Texts by the instants at which offers end: many titles leave together. */
  timesLeft: new Map<number, string | null>(),
  offerEndPattern: getDateTimeFormat(TimeConstants.ASSET_THUMBNAIL_DATE)?.toUpperCase(),
  leastMinutesLeft: getConfigValue('minExpirationDisplayTimeInMinutes') ?? 0,
  leastRating: getConfigValue('minRatingPercentageValue') ?? 0,
  ratingIconUrl: getConfigValue('ratingIconUrl'),
  lowRatingIconUrl: getConfigValue('lowRatingIconUrl'),
  shortformVideoTypes: getConfigValue('shortformVideoTypes'),
});
export type PageContext = Readonly<ReturnType<typeof pageContext>>;
