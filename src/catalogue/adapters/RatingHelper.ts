import type { RatingGroup } from '../../host/records/catalogue';
import { getStringFromNumber } from './AdapterUtils';
import { pageContext } from '../PageContext';

type Score = string | number | null | undefined;

/** Of a low score only the icon is shown. */
export function computeRatingProps(rating: Score, page = pageContext()): RatingGroup {
  const ratingPercentage = getStringFromNumber(rating);
  return Number(rating ?? 0) >= page.leastRating
    ? { ratingPercentage, filteredRatingPercentage: ratingPercentage, ratingIconUrl: page.ratingIconUrl }
    : { ratingPercentage, filteredRatingPercentage: null, ratingIconUrl: page.lowRatingIconUrl };
}

/** @public The score to show and its icon, for callers who don't need the score itself. */
export function computeFilteredRatingAndIcon(rating: Score): Omit<RatingGroup, 'ratingPercentage'> {
  const { ratingPercentage: _, ...shown } = computeRatingProps(rating);
  return shown;
}
