import { type StyleProp, type TextStyle, TouchableOpacity, type TouchableOpacityProps } from 'react-native';
import { selectByPlatform } from '../host/platform';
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
  <TouchableOpacity accessible={false} activeOpacity={PRESS_TEXT_OPACITY} {...touchable}>
    <ZelText
      style={textStyle}
      accessibilityRole={selectByPlatform({ android: 'link', ios: 'button' })}
      accessibilityLabel={spoken}
      testID={testID}
    >
      {text}
    </ZelText>
  </TouchableOpacity>
);
