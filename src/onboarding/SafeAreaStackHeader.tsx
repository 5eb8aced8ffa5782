import { getHeaderTitle, Header } from '@react-navigation/elements';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ZelText } from '../ui/ZelText';

/** The header of a stack, below the device's own bar also where another stack lies around it. */
export const SafeAreaStackHeaderContainer = ({ back, options, route }: NativeStackHeaderProps) => (
  <Header
    {...(options as object)}
    back={back}
    title={getHeaderTitle(options, route.name)}
    headerTitle={({ children, onLayout }) => (
      <ZelText
        numberOfLines={2}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={1.2}
        accessibilityRole="header"
        onLayout={onLayout}
        style={[options.headerTitleStyle, { textAlign: 'center' }]}
      >
        {children}
      </ZelText>
    )}
    // The library leaves no room for a button at the right.
    headerTitleContainerStyle={{ maxWidth: '52%' }}
    headerStatusBarHeight={useSafeAreaInsets().top}
  />
);
