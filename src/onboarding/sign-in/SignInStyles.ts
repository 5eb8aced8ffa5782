/*
 * Builds the style sheets of the sign-in through createStyles, the first from the platform and the
 * size of the device, the second from a territory and the state of the button. Both logos take one
 * width, so they change size together. Their heights differ in origin: the captcha's follows from
 * the aspect ratio on both platforms, the main one's only on iOS.
 */
import { AspectRatios } from '../../ui/Images';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD, FONT_REGULAR } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';

/** The look that the sign-in screen and its captcha share. */
export const getSignInStyles = createStyles(({ isIOS, isTablet }) => {
  // A change here resizes the iOS and captcha logos in proportion. The Android heights, 59 and 41,
  // are fixed and have to be changed by hand.
  const logoWidth = isTablet ? 260 : 180;
  // Only this variant has a top margin; the Android one makes room with a larger margin below, 70
  // instead of 34.
  const iOSLogo = {
    width: logoWidth,
    height: logoWidth / AspectRatios.logo.startup,
    // It stands 125 points above the middle of what it heads, on tablets 100.
    marginTop: isTablet ? 77 : 26,
    marginBottom: 34,
  };
  // With resizeMode 'contain' the picture is fitted into this box undistorted, even where the box
  // has other proportions.
  const androidLogo = { width: logoWidth, height: isTablet ? 59 : 41, marginBottom: 70 };
  return {
    background: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
    safeArea: { flex: 1 },
    back: { position: 'absolute', zIndex: 1, top: 0, left: 0, height: 48, justifyContent: 'center' },
    content: { alignItems: 'center', marginHorizontal: 16, paddingBottom: 10 },
    footer: { alignItems: 'center', marginHorizontal: 16 },
    logo: { ...(isIOS ? iOSLogo : androidLogo), resizeMode: 'contain' },
    captchaLogo: {
      width: logoWidth,
      height: logoWidth / AspectRatios.logo.startup,
      marginBottom: 25,
      resizeMode: 'contain',
    },
    form: { alignItems: 'center' },
    field: { width: 288, marginBottom: 20, borderRadius: 5, backgroundColor: Colors.WHITE, overflow: 'hidden' },
    fieldText: {
      height: 44,
      paddingLeft: 10,
      paddingRight: 27,
      color: Colors.BLACK,
      fontFamily: FONT_REGULAR,
      fontSize: 16,
    },
    clear: { position: 'absolute', top: 16, right: 8 },
    clearIcon: { width: 14, height: 14 },
    findOutMoreText: { color: Colors.WHITE, fontSize: 16, textAlign: 'center' },
    needAccountText: { marginHorizontal: isTablet ? 50 : 16, color: Colors.WHITE, fontSize: 16, textAlign: 'center' },
    underlined: { textDecorationLine: 'underline' },
    continueAsGuestText: { marginTop: 40, color: Colors.WHITE, fontFamily: FONT_BOLD, textAlign: 'center' },
  };
});

/** Buttons are rounder where the service has its other look. */
export const getSubmitStyles = createStyles((_, territory: string, isEnabled: boolean) => ({
  submit: {
    borderRadius: territory === 'GB' || territory === 'IE' ? 6 : 30,
    backgroundColor: isEnabled ? Colors.PRIMARY_200 : Colors.PRIMARY_300,
  },
}));
