import { OrientationWrapper } from '../host/device';
import { isAndroid } from '../host/platform';
import { SignInConstants } from './sign-in/SignInConstants';

/** How much room a form keeps below itself, so that the keyboard finds it free, in points. */
export function calculateKeyboardVerticalOffset(screenHeight: number): number {
  const { TABLET, PHONE, ANDROID } = SignInConstants.keyboardVerticalOffsetMultiplier;
  if (OrientationWrapper.isTablet()) return screenHeight * TABLET;
  return isAndroid() ? ANDROID : screenHeight * PHONE;
}
