import { prepareAdapters } from '../../../test/catalogue';
import { pageContext } from '../PageContext';
import { computeRatingProps } from './RatingHelper';

test('a score is shown from the configured minimum on; its icon always is', async () => {
  await prepareAdapters();
  const page = { ...pageContext(), ratingIconUrl: 'high', lowRatingIconUrl: 'low' };
  const shown = (rating: string | number | null, leastRating: number) =>
    Object.values(computeRatingProps(rating, { ...page, leastRating }));
  const [ratingPercentage, filteredRatingPercentage, ratingIconUrl] = ['75', '75', 'high'];
  expect(computeRatingProps('75', { ...page, leastRating: 60 })).toEqual({
    ratingPercentage,
    filteredRatingPercentage,
    ratingIconUrl,
  });
  expect(shown(59, 60)).toEqual(['59', null, 'low']);
  expect(shown(null, 60)).toEqual([null, null, 'low']);
  expect(shown(null, 0)).toEqual([null, null, 'high']);
  expect(shown(0, 0)).toEqual(['0', '0', 'high']);
});
