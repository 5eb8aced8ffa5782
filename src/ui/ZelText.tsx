import { Text, type TextProps } from 'react-native';
import { AccessibilityComponent } from './AccessibilityComponent';
import { createStyles } from './styles';
import { FONT_REGULAR } from './fonts';

type Props = TextProps & React.RefAttributes<Text> & { maxCharacters?: number };

const getStyles = createStyles(() => ({ text: { fontFamily: FONT_REGULAR } }));

/** Rows and buttons have fixed heights: larger texts than this would be cut. */
const LARGEST_SCALE = 1.5;

export const ZelText = AccessibilityComponent(function ZelTextBase({
  maxCharacters,
  style,
  children,
  ...props
}: Props) {
  return (
    <Text maxFontSizeMultiplier={LARGEST_SCALE} {...props} style={[getStyles().text, style]}>
      {maxCharacters && typeof children === 'string' ? children.slice(0, maxCharacters) : children}
    </Text>
  );
});
