import { OrientationWrapper } from '../host/device';
import { Colors } from '../ui/Colors';

/** What all cards of the list have in common. */
export function getCardStyle(screenWidth: number, isLandscape: boolean) {
  const portion = isLandscape ? 0.41 : OrientationWrapper.isTablet() ? 0.55 : 0.92;
  return {
    width: screenWidth * portion,
    marginHorizontal: 10,
    marginBottom: 20,
    alignSelf: 'center',
    alignItems: 'center',
    borderRadius: 20,
    backgroundColor: Colors.TERTIARY_200,
  } as const;
}
