import { type StyleProp, type TextStyle, TouchableOpacity, type TouchableOpacityProps } from 'react-native';
import { select } from '../host/platform';
import { identified } from './identified';
import { PRESS_TEXT_OPACITY } from './linkStyles';
import { ZelText } from './ZelText';

type Props = Omit<TouchableOpacityProps, 'children'> & {
  text: string;
  textStyle: StyleProp<TextStyle>;
  /** Where a screen reader is to speak another text. */
  spoken?: string;
};

/** A text that opens a page. */
export const TextLink = ({ text, textStyle, spoken, testID, ...touchable }: Props) => (
  <TouchableOpacity
    activeOpacity={PRESS_TEXT_OPACITY}
    accessibilityRole={select({ android: 'link', ios: 'button' })}
    {...touchable}
    {...identified(testID, spoken)}
  >
    <ZelText style={textStyle}>{text}</ZelText>
  </TouchableOpacity>
);
