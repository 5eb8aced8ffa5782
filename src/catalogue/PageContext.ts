import { ConfigConstants } from '../foundation/documents/ConfigConstants';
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
  leastMinutesLeft: getConfigValue(ConfigConstants.MIN_EXPIRATION_DISPLAY_TIME_IN_MINUTES) ?? 0,
  leastRating: getConfigValue(ConfigConstants.MIN_RATING_PERCENTAGE_VALUE) ?? 0,
  ratingIconUrl: getConfigValue(ConfigConstants.RATING_ICON_URL),
  lowRatingIconUrl: getConfigValue(ConfigConstants.LOW_RATING_ICON_URL),
  shortformVideoTypes: getConfigValue(ConfigConstants.SHORTFORM_VIDEO_TYPES),
});
export type PageContext = Readonly<ReturnType<typeof pageContext>>;
