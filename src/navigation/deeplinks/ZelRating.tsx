import { Image, View } from 'react-native';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';

type Props = { rating: number; maxRating: number; testID?: string };

function starFor(missing: number) {
  if (missing > 0.5) return Images.stars.empty;
  return missing === 0.5 ? Images.stars.halfFilled : Images.stars.filled;
}

/** A row of stars. */
export const ZelRating = ({ rating, maxRating, testID }: Props) => (
  <View style={{ flexDirection: 'row' }} accessible {...identified(testID, `${rating}/${maxRating}`)}>
    {Array.from({ length: maxRating }, (_, index) => (
      <Image key={index} source={starFor(index + 1 - rating)} style={{ width: 16, height: 16 }} />
    ))}
  </View>
);
