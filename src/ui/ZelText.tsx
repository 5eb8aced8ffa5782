/*
 * Draws text in the regular font with a cap on its enlargement. The caller's properties may
 * override the cap, and its style comes after the default font.
 */
import { Text, type TextProps } from 'react-native';
import { AccessibilityComponent } from './AccessibilityComponent';
import { createStyles } from './styles';
import { FONT_REGULAR, LARGEST_TEXT_SCALE } from './fonts';

/**
 * Cuts a plain string only; other children are shown whole, and 0 means no limit.
 */
type Props = TextProps & React.RefAttributes<Text> & { maxCharacters?: number };

const getStyles = createStyles(() => ({ text: { fontFamily: FONT_REGULAR } }));

export const ZelText = AccessibilityComponent(function ZelTextBase({
  maxCharacters,
  numberOfLines,
  style,
  children,
  ...props
}: Props) {
  // A single word that may shrink would be broken for a second line instead.
  const isWord = props.adjustsFontSizeToFit && typeof children === 'string' && !children.includes(' ');
  // A missing or zero numberOfLines is passed on unchanged, even for a single word.
  return (
    <Text
      maxFontSizeMultiplier={LARGEST_TEXT_SCALE}
      {...props}
      numberOfLines={numberOfLines && isWord ? 1 : numberOfLines}
      style={[getStyles().text, style]}
    >
      {maxCharacters && typeof children === 'string' ? children.slice(0, maxCharacters) : children}
    </Text>
  );
});
