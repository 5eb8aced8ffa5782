import { Text, type TextProps } from 'react-native';
import { AccessibilityComponent } from './AccessibilityComponent';
import { createStyles } from './styles';
import { FONT_REGULAR, LARGEST_TEXT_SCALE } from './fonts';

type Props = TextProps & React.RefAttributes<Text> & { maxCharacters?: number };

const getStyles = createStyles(() => ({ text: { fontFamily: FONT_REGULAR } }));

export const ZelText = AccessibilityComponent(function ZelTextBase({
  maxCharacters,
  style,
  children,
  ...props
}: Props) {
  return (
    <Text maxFontSizeMultiplier={LARGEST_TEXT_SCALE} {...props} style={[getStyles().text, style]}>
      {maxCharacters && typeof children === 'string' ? children.slice(0, maxCharacters) : children}
    </Text>
  );
});
