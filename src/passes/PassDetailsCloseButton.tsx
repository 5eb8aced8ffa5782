import { useEffect } from 'react';
import { Animated, Image, Pressable, useAnimatedValue } from 'react-native';
import { Colors } from '../ui/Colors';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';

const FADE_IN_DURATION = 600;
const CLOSE_BUTTON_TRANSITION_IN_DELAY = 400;

const getStyles = createStyles((_, windowWidth: number) => ({
  /** Its ground keeps it visible over the cards. */
  button: {
    position: 'absolute',
    zIndex: 2,
    top: 42,
    left: windowWidth * 0.88,
    width: 36,
    height: 36,
    borderRadius: 18,
    backgroundColor: Colors.BLUE_DARK_BACKGROUND,
  },
  icon: { width: 36, height: 36 },
}));

/** Closes a page of passes. It comes in after the page, and is gone at once. */
export function PassDetailsCloseButton({ onPress, windowWidth }: { onPress: () => void; windowWidth: number }) {
  const opacity = useAnimatedValue(0);
  const styles = getStyles(windowWidth);
  useEffect(() => {
    const [duration, delay] = [FADE_IN_DURATION, CLOSE_BUTTON_TRANSITION_IN_DELAY];
    Animated.timing(opacity, { toValue: 1, duration, delay, useNativeDriver: true }).start();
  }, [opacity]);
  function press() {
    opacity.setValue(0);
    onPress();
  }
  return (
    <Animated.View style={[styles.button, { opacity }]}>
      <Pressable hitSlop={20} onPress={press} accessibilityRole="button" {...identified('close_button')}>
        <Image source={Images.signup.close} style={styles.icon} />
      </Pressable>
    </Animated.View>
  );
}
