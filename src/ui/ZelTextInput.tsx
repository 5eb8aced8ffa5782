/*
 * Draws a TextInput in the regular font with a cap on enlargement, both of which the caller can
 * override; the ref travels among the other properties.
 */
import { TextInput, type TextInputProps } from 'react-native';
import { AccessibilityComponent } from './AccessibilityComponent';
import { FONT_REGULAR, LARGEST_TEXT_SCALE } from './fonts';
import { createStyles } from './styles';

const getStyles = createStyles(() => ({ input: { fontFamily: FONT_REGULAR } }));

export const ZelTextInput = AccessibilityComponent(function ZelTextInput({
  style,
  ...props
}: TextInputProps & React.RefAttributes<TextInput>) {
  return <TextInput maxFontSizeMultiplier={LARGEST_TEXT_SCALE} {...props} style={[getStyles().input, style]} />;
});
// Names what AccessibilityComponent returned, not the function inside.
ZelTextInput.displayName = 'ZelTextInput';
