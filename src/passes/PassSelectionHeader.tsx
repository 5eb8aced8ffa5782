import { Animated, Image, Pressable, useWindowDimensions } from 'react-native';
import { OrientationWrapper } from '../host/device';
import { isIOS } from '../host/platform';
import { getLabel } from '../labels/getLabel';
import { Colors } from '../ui/Colors';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { ZelText } from '../ui/ZelText';

type Props = {
  isLandscape: boolean;
  isLoading: boolean;
  /** How far the list below has scrolled. */
  scrollY: Animated.Value;
  headerMaxHeight: number;
  headerMinHeight: number;
  /** False where there is nothing to go back to. */
  onBackPress: (() => void) | false;
  isShortened?: boolean;
};

const NARROW = 350;

const getStyles = createStyles(({ isIOS, isTablet }, isLandscape: boolean, maxHeight: number) => {
  // A phone held sideways has room for little more than the cards.
  const isSideways = isLandscape && !isTablet;
  return {
    header: isLandscape
      ? { height: isSideways ? undefined : '30%', justifyContent: 'center' }
      : { position: 'absolute', zIndex: 1, top: 0, right: 0, left: 0, height: maxHeight },
    content: {
      flex: isLandscape ? undefined : 1,
      backgroundColor: Colors.SECONDARY_200,
      shadowColor: Colors.SECONDARY_200,
    },
    back: { position: 'absolute', zIndex: 1, top: isSideways ? 12 : 20, left: 12 },
    backIcon: { width: 20, height: 20, resizeMode: 'contain' },
    logo: {
      width: '100%',
      height: isTablet ? 69 : isSideways ? 36 : 51,
      marginTop: isSideways ? 12 : 60,
      alignItems: 'center',
      justifyContent: 'center',
    },
    logoImage: { width: '100%', height: '100%', resizeMode: 'center' },
    text: {
      margin: isSideways ? 6 : 15,
      // Once the header has shrunk, the way back is beside it.
      marginHorizontal: 40,
      color: Colors.WHITE,
      fontSize: isLandscape && isIOS && isTablet ? 25 : 20,
      textAlign: 'center',
    },
  };
});

/** The logo and the invitation over the list. Upright, it shrinks to a strip as the list scrolls. */
export function PassSelectionHeader({
  isLandscape,
  isLoading,
  scrollY,
  headerMaxHeight,
  headerMinHeight,
  onBackPress,
  isShortened,
}: Props) {
  const styles = getStyles(isLandscape, headerMaxHeight);
  const { width, fontScale } = useWindowDimensions();
  // The strip holds the arrow and the text in one line.
  const isTight = Boolean(onBackPress) && width / fontScale < NARROW;
  const hasLogo = !isShortened || !isLandscape || OrientationWrapper.isTablet();
  const distance = headerMaxHeight - headerMinHeight;
  const follow = (inputRange: number[], outputRange: number[]) =>
    scrollY.interpolate({ inputRange, outputRange, extrapolate: 'clamp' });
  const shrinking = !isLandscape && {
    header: { transform: [{ translateY: follow([0, distance], [0, -distance]) }] },
    back: { transform: [{ translateY: follow([0, distance], [0, distance]) }] },
    text: isTight && { transform: [{ scale: follow([0, distance], [1, 0.8]) }] },
    logo: {
      opacity: follow([0, 10, 80], [1, 1, 0]),
      transform: [{ scale: follow([0, 200], [1, 0]) }],
    },
  };
  const shadow = {
    shadowOpacity: follow([80, distance], [0, 1]),
    shadowRadius: follow([79, distance], [0, 5]),
    shadowOffset: { width: 0, height: follow([79, distance], [0, 15]) },
  };
  return (
    <Animated.View
      style={[styles.header, shrinking && shrinking.header, { opacity: isLoading ? 0.5 : 1 }]}
      pointerEvents="box-none"
    >
      <Animated.View style={[styles.content, shadow]}>
        {onBackPress && (
          <Animated.View style={[styles.back, shrinking && shrinking.back]}>
            <Pressable hitSlop={20} onPress={onBackPress} accessibilityRole="button" {...identified('back_button')}>
              <Image
                source={isIOS() ? Images.icon.ios.back.white : Images.icon.android.back.white}
                style={styles.backIcon}
                tintColor={Colors.WHITE}
              />
            </Pressable>
          </Animated.View>
        )}
        {hasLogo && (
          <Animated.View style={[styles.logo, shrinking && shrinking.logo]}>
            <Image
              source={Images.logo.signin}
              style={styles.logoImage}
              tintColor={Colors.NEUTRAL}
              {...identified('logo')}
            />
          </Animated.View>
        )}
        <Animated.View style={shrinking && shrinking.text}>
          <ZelText
            numberOfLines={1}
            adjustsFontSizeToFit
            style={styles.text}
            accessibilityRole="header"
            {...identified('subtitle')}
          >
            {getLabel('pass.selection.header')}
          </ZelText>
        </Animated.View>
      </Animated.View>
    </Animated.View>
  );
}
