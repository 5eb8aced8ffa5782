import { OrientationWrapper } from '../../../host/device';
import { isAndroid } from '../../../host/platform';
import { Colors } from '../../../ui/Colors';
import { FONT_BOLD } from '../../../ui/fonts';
import { createStyles } from '../../../ui/styles';

export const notificationViewHeight = 84;
const BUTTON_HEIGHT = notificationViewHeight * 0.38;
const PICTURE_HEIGHT = notificationViewHeight * 0.707;
const PICTURE_WIDTH = (PICTURE_HEIGHT * 16) / 9;
const SMALL_PHONE = 375;

const getButtonAspectRatio = (screenWidth: number) => (screenWidth < SMALL_PHONE ? 4.5 : 5);
const getButtonMargin = () => (OrientationWrapper.isTablet() ? 15 : 0);

/** Whether both buttons fit into half the width. */
export const buttonsCanFitPortrait = (screenWidth: number): boolean =>
  screenWidth / 2 > 2 * (BUTTON_HEIGHT * getButtonAspectRatio(screenWidth) + getButtonMargin());

/** On tablets with enough room the buttons stand beside the episode; elsewhere a swipe sideways leads to them. */
export const isLongView = (screenWidth: number, isLandscape: boolean): boolean =>
  OrientationWrapper.isTablet() && (isLandscape || buttonsCanFitPortrait(screenWidth));

export const getStyles = createStyles(({ isTablet }, screenWidth: number, isLong: boolean, showTwoButtons: boolean) => {
  const line = { color: Colors.WHITE, fontSize: 13, lineHeight: 19 };
  const buttonsPage = showTwoButtons ? screenWidth : screenWidth / (isAndroid() ? 1.7 : 2);
  return {
    /** The host's container reaches above the banner. */
    area: { flex: 1, justifyContent: 'flex-end', paddingTop: 20, overflow: 'hidden' },
    banner: { backgroundColor: Colors.TERTIARY_200 },
    row: { flexDirection: 'row' },
    episode: {
      flexDirection: 'row',
      alignItems: 'center',
      width: isLong ? '50%' : screenWidth,
      height: notificationViewHeight,
      paddingHorizontal: 12,
    },
    picture: { width: PICTURE_WIDTH, height: PICTURE_HEIGHT },
    playIcon: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
    playImage: { width: PICTURE_WIDTH * 0.33, height: PICTURE_WIDTH * 0.33 },
    texts: { flex: 1, marginLeft: 12 },
    leaving: { ...line, fontFamily: FONT_BOLD },
    line,
    buttons: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: showTwoButtons && !isTablet ? 'space-evenly' : 'flex-end',
      width: isLong ? '50%' : buttonsPage,
      height: notificationViewHeight,
    },
    button: {
      minHeight: BUTTON_HEIGHT,
      height: BUTTON_HEIGHT,
      aspectRatio: getButtonAspectRatio(screenWidth),
      marginRight: getButtonMargin(),
      borderRadius: BUTTON_HEIGHT / 2,
      backgroundColor: Colors.TERTIARY_300,
    },
    primary: { backgroundColor: Colors.PRIMARY_300 },
    buttonText: { fontSize: 13 },
  };
});
