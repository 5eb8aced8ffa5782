import { useEffect, useState } from 'react';
import { Animated, type StyleProp, useAnimatedValue, type ViewStyle } from 'react-native';
import { Colors } from '../ui/Colors';
import { SpinnerAnimationView, SpinnerConstants } from '../ui/SpinnerAnimationView';
import { createStyles } from '../ui/styles';

const FADE_MS = 400;

const getStyles = createStyles(() => ({
  overlay: {
    position: 'absolute',
    inset: 0,
    zIndex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.BLACK_50,
  },
}));

/** `visible` also while something fades out. */
export function useFadeAnimation({ show }: { show: boolean }) {
  const opacityValue = useAnimatedValue(0);
  const [isFading, setIsFading] = useState(show);
  if (show && !isFading) setIsFading(true);
  useEffect(() => {
    const fade = Animated.timing(opacityValue, { toValue: show ? 1 : 0, duration: FADE_MS, useNativeDriver: true });
    fade.start(({ finished }) => finished && setIsFading(show));
  }, [show, opacityValue]);
  return { opacityValue, visible: isFading };
}

type Props = { show?: boolean; style?: StyleProp<ViewStyle> };

/** Covers what it stands in, touches included, while the user has to wait. */
export function LoadingOverlay({ show = false, style }: Props) {
  const { opacityValue, visible } = useFadeAnimation({ show });
  if (!visible) return null;
  return (
    <Animated.View style={[getStyles().overlay, { opacity: opacityValue }, style]}>
      <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN + 30} />
    </Animated.View>
  );
}
