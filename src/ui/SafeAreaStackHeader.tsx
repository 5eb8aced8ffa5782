import { getHeaderTitle, Header } from '@react-navigation/elements';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isLow } from './isLow';
import { useKeyboardOpen } from './KeyboardDodgingView';
import { ZelText } from './ZelText';

/** Above and below a title that needs more than the usual height. */
const MARGIN = 4;

/** The header of a stack, below the device's own bar also where another stack lies around it. */
export function SafeAreaStackHeaderContainer({ back, options, route }: NativeStackHeaderProps) {
  const { top } = useSafeAreaInsets();
  const [titleHeight, setTitleHeight] = useState(0);
  const isTyping = useKeyboardOpen();
  // What is typed, and what has to be read for it, need the room.
  if (isLow(useWindowDimensions().height) && isTyping) return <View style={{ height: top }} />;
  const { minHeight = 0 } = (StyleSheet.flatten(options.headerStyle) ?? {}) as { minHeight?: number };
  return (
    <Header
      {...(options as object)}
      back={back}
      title={getHeaderTitle(options, route.name)}
      headerTitle={({ children }) => (
        <ZelText
          numberOfLines={3}
          adjustsFontSizeToFit
          maxFontSizeMultiplier={1}
          accessibilityRole="header"
          onLayout={({ nativeEvent }) => setTitleHeight(nativeEvent.layout.height)}
          style={[options.headerTitleStyle, { textAlign: 'center' }]}
        >
          {children}
        </ZelText>
      )}
      headerStyle={[options.headerStyle, { minHeight: Math.max(minHeight, top + titleHeight + 2 * MARGIN) }]}
      // The library leaves no room for a button at the right.
      headerTitleContainerStyle={{ maxWidth: '52%' }}
      headerStatusBarHeight={top}
    />
  );
}
