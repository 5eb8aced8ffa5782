import type { RatingGroup } from '../../host/records/catalogue';
import { getStringFromNumber } from './AdapterUtils';
import type { PageContext } from '../PageContext';

type Score = string | number | null | undefined;

/** Of a low score only the icon is shown. */
export function computeRatingProps(rating: Score, page: PageContext): RatingGroup {
  const ratingPercentage = getStringFromNumber(rating);
  return Number(rating ?? 0) >= page.leastRating
    ? { ratingPercentage, filteredRatingPercentage: ratingPercentage, ratingIconUrl: page.ratingIconUrl }
    : { ratingPercentage, filteredRatingPercentage: null, ratingIconUrl: page.lowRatingIconUrl };
}
