import { useEffect } from 'react';
import { Animated, TouchableHighlight, useAnimatedValue, View } from 'react-native';
import { Colors } from '../ui/Colors';
import { createStyles } from '../ui/styles';
import { ZelText } from '../ui/ZelText';
import { ViewAllContainerHeight } from './MyTvPopover';

type Props = { width: number; onPressViewAll: () => void; label: string };

const getStyles = createStyles(() => ({
  strip: {
    height: ViewAllContainerHeight,
    marginTop: 12,
    paddingVertical: 10,
    paddingHorizontal: 20,
    borderBottomLeftRadius: 6,
    borderBottomRightRadius: 6,
  },
  touchable: { flex: 1, borderRadius: 5 },
  button: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    backgroundColor: Colors.PRIMARY_300,
  },
  label: { color: Colors.WHITE, fontSize: 13 },
}));

export function ViewAllButton({ width, onPressViewAll, label }: Props) {
  const styles = getStyles();
  const opacity = useAnimatedValue(0);
  useEffect(() => {
    const fade = Animated.timing(opacity, { toValue: 1, duration: 500, useNativeDriver: true });
    fade.start();
    return () => fade.stop();
  }, [opacity]);
  return (
    <Animated.View style={[styles.strip, { width, opacity }]}>
      <TouchableHighlight style={styles.touchable} hitSlop={10} onPress={onPressViewAll} accessibilityRole="button">
        <View style={styles.button}>
          <ZelText numberOfLines={1} style={styles.label}>
            {label}
          </ZelText>
        </View>
      </TouchableHighlight>
    </Animated.View>
  );
}
