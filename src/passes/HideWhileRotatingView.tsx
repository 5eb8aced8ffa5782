import { type PropsWithChildren, useEffect, useState } from 'react';
import { type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';

/** The system turns the screen in about this time. */
const ROTATION_MS = 300;

/** Lists that are built anew for the other orientation would be seen to jump. */
export function HideWhileRotatingView({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) {
  const { width, height } = useWindowDimensions();
  const isLandscape = width > height;
  const [shownLandscape, setShownLandscape] = useState(isLandscape);
  useEffect(() => {
    const timer = setTimeout(() => setShownLandscape(isLandscape), ROTATION_MS);
    return () => clearTimeout(timer);
  }, [isLandscape]);
  return <View style={[style, shownLandscape !== isLandscape && { opacity: 0 }]}>{children}</View>;
}
