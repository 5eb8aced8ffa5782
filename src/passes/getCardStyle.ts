import { OrientationWrapper } from '../host/device';
import { Colors } from '../ui/Colors';
import { LARGEST_TEXT_SCALE } from '../ui/fonts';

/** How much the texts of a card may grow: in a row of cards, all have to fit at once. */
export const getLargestScale = (isLandscape: boolean): number => (isLandscape ? 1.2 : LARGEST_TEXT_SCALE);

/** The width of the smallest phones held sideways. */
export const SMALLEST_LANDSCAPE = 568;

/** How wide a card is, beside the screen. */
const LANDSCAPE_MULTIPLIER = 0.41;
/** On the smallest phones, where else only a sliver of the third card would be seen. */
const SMALL_LANDSCAPE_MULTIPLIER = 0.55;
const PORTRAIT_TABLET_MULTIPLIER = 0.55;
const PORTRAIT_PHONE_MULTIPLIER = 0.92;

/** What all cards of the list have in common. */
export function getCardStyle(screenWidth: number, isLandscape: boolean) {
  const isTablet = OrientationWrapper.isTablet();
  const inLandscape = screenWidth <= SMALLEST_LANDSCAPE ? SMALL_LANDSCAPE_MULTIPLIER : LANDSCAPE_MULTIPLIER;
  const inPortrait = isTablet ? PORTRAIT_TABLET_MULTIPLIER : PORTRAIT_PHONE_MULTIPLIER;
  return {
    width: screenWidth * (isLandscape ? inLandscape : inPortrait),
    marginHorizontal: 10,
    marginBottom: 20,
    // A phone held sideways has little room: its cards are as high as the list.
    alignSelf: isLandscape && !isTablet ? 'stretch' : 'center',
    alignItems: 'center',
    borderRadius: 20,
    backgroundColor: Colors.TERTIARY_200,
  } as const;
}
