import { OrientationWrapper } from '../host/device';

/** The width of the list's cards, by that of the screen. */
export function getCardWidth(screenWidth: number, isLandscape: boolean): number {
  if (isLandscape) return screenWidth * 0.41;
  return screenWidth * (OrientationWrapper.isTablet() ? 0.55 : 0.92);
}
