import { getStringFromNumber } from './AdapterUtils';
import { type PageContext, pageContext } from './PageContext';
import type { RatingGroup } from './records';

type Score = string | number | null | undefined;

/** A low score isn't shown; its icon is. */
export function computeFilteredRatingAndIcon(
  rating: Score,
  page: PageContext = pageContext(),
): Omit<RatingGroup, 'ratingPercentage'> {
  return +(rating ?? 0) >= page.leastRating
    ? { filteredRatingPercentage: getStringFromNumber(rating), ratingIconUrl: page.ratingIconUrl }
    : { filteredRatingPercentage: null, ratingIconUrl: page.lowRatingIconUrl };
}

export const computeRatingProps = (rating: Score, page?: PageContext): RatingGroup => ({
  ratingPercentage: getStringFromNumber(rating),
  ...computeFilteredRatingAndIcon(rating, page),
});
