import { type PropsWithChildren, type RefAttributes, useEffect, useState } from 'react';
import {
  Animated,
  Image,
  type ImageProps,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  useAnimatedValue,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from './Colors';
import { isValidUri } from '../foundation/texts';
import { FastImageBackground, filling } from './FastImageBackground';
import { Gradient, type Point } from './Gradient';

type Props = PropsWithChildren<
  Pick<ImageProps, 'resizeMode' | 'accessibilityLabel' | 'testID' | 'accessible'> &
    RefAttributes<View> & {
      /** The app's own images are numbers. */
      source: number | { uri?: string | null };
      placeholderImage?: ImageSourcePropType;
      placeholderStyle?: StyleProp<ViewStyle>;
      coloredPlaceHolder?: boolean;
      style?: StyleProp<ViewStyle>;
      animated?: boolean;
      fadeDuration?: number;
      addGradient?: boolean;
      /** Null for none. */
      gradientColors?: readonly string[] | null;
      gradientStart?: Point;
      gradientEnd?: Point;
      linearGradientStyle?: StyleProp<ViewStyle>;
      /** Called once the image is loaded and faded in. */
      onImageLoaded?: () => void;
      /** Changes nothing: every image is cached. */
      cache?: boolean;
    }
>;

const GRADIENT = [Colors.TRANSPARENT, Colors.GRADIENT_GREY];

/** With one side given, the other follows from the image's own proportions. */
function useAspectRatio(address: unknown, style: StyleProp<ViewStyle>): number | undefined {
  const [aspectRatio, setAspectRatio] = useState<number>();
  const { width, height, aspectRatio: given } = StyleSheet.flatten(style) ?? {};
  const isMissing = given === undefined && (width === undefined) !== (height === undefined);
  useEffect(() => {
    if (!isMissing || !isValidUri(address)) return;
    let isShown = true;
    Image.getSize(
      address,
      (width, height) => isShown && setAspectRatio(width / height),
      () => undefined,
    );
    return () => {
      isShown = false;
    };
  }, [address, isMissing]);
  return aspectRatio;
}

export function ImageWithPlaceholder({
  source,
  placeholderImage,
  placeholderStyle,
  coloredPlaceHolder = false,
  style,
  resizeMode = 'cover',
  animated = true,
  fadeDuration = 300,
  addGradient = false,
  gradientColors = GRADIENT,
  gradientStart = { x: 0, y: 0.67 },
  gradientEnd = { x: 0, y: 1 },
  linearGradientStyle,
  onImageLoaded,
  accessibilityLabel,
  testID,
  accessible,
  children,
  ref,
}: Props) {
  const address = typeof source === 'number' ? source : source.uri;
  const isValid = typeof address === 'number' || isValidUri(address);
  const aspectRatio = useAspectRatio(address, style);
  const [fades] = useState(animated);
  const [loaded, setLoaded] = useState<typeof address>();
  const [hasFadedIn, setHasFadedIn] = useState(false);
  const opacity = useAnimatedValue(fades ? 0 : 1);
  useEffect(() => () => opacity.stopAnimation(), [address, opacity]);

  const isLoaded = isValid && loaded === address;
  const isOverImage = isLoaded || (isValid && !fades);
  const isPlaceholderShown = coloredPlaceHolder ? !isValid : !isLoaded || !hasFadedIn;
  // Under a placeholder that fills the picture they stand where they stay: moved, they would load their own pictures anew.
  const isInPlaceholder = isPlaceholderShown && !isOverImage && placeholderStyle !== undefined;

  function fadeIn() {
    setLoaded(address);
    Animated.timing(opacity, { toValue: 1, duration: fadeDuration, useNativeDriver: true }).start(({ finished }) => {
      if (!finished) return;
      setHasFadedIn(true);
      onImageLoaded?.();
    });
  }

  return (
    <View ref={ref} style={[{ aspectRatio }, style]} testID={testID}>
      {isPlaceholderShown && (placeholderStyle ?? placeholderImage) !== undefined && (
        <View style={placeholderStyle ?? filling}>
          {!coloredPlaceHolder && placeholderImage !== undefined && (
            <Image
              source={placeholderImage}
              style={filling}
              resizeMode={resizeMode}
              testID={testID && `${testID}_placeholder`}
            />
          )}
          {isInPlaceholder && children}
        </View>
      )}
      {isValid && (
        <Animated.View key={address} style={[filling, { opacity }]}>
          <FastImageBackground
            source={typeof address === 'number' ? address : { uri: address, cache: 'force-cache' }}
            style={filling}
            resizeMode={resizeMode}
            // Android's own fade would come on top.
            fadeDuration={0}
            onLoad={fades ? fadeIn : undefined}
            accessibilityLabel={accessibilityLabel}
            accessible={accessible}
          >
            {addGradient && gradientColors && isOverImage && (
              <Gradient
                colors={gradientColors}
                start={gradientStart}
                end={gradientEnd}
                style={[filling, linearGradientStyle]}
              />
            )}
          </FastImageBackground>
        </Animated.View>
      )}
      {/* Without a placeholder they wait for the image. */}
      {!isInPlaceholder && (isPlaceholderShown || isOverImage) && children}
    </View>
  );
}
