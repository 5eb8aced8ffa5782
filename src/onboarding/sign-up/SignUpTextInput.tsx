import { memo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { LabelKey } from '../../labels/getLabel';
import { Colors } from '../../ui/Colors';
import { LARGEST_ANSWER_SCALE } from '../../ui/fonts';
import { ZelTextInput } from '../../ui/ZelTextInput';
import { SignInConstants } from '../sign-in/SignInConstants';

const { EMAIL } = SignInConstants.fieldType;

export type SignUpField = Readonly<{
  id: string;
  value: string;
  /** Plain text without one. */
  type?: (typeof SignInConstants.fieldType)[keyof typeof SignInConstants.fieldType];
  placeholder?: string;
  /** What a screen reader calls the field, whatever stands in it. */
  label: string;
  /** What is wrong with this field. */
  validationError: LabelKey | '';
}>;

export type SignUpFieldHandlers = {
  handleChange: (text: string, id: string) => void;
  /** With false when a field is left empty. */
  focusUpdate: (isFocused: boolean, id: string) => void;
};
type Props = SignUpFieldHandlers & {
  field: SignUpField;
  style?: StyleProp<TextStyle>;
  secureTextEntry?: boolean;
  accessibilityLabel?: string;
  testID?: string;
};

export const SignUpTextInput = memo(function SignUpTextInput({
  field,
  handleChange,
  focusUpdate,
  testID = 'input_field',
  ...props
}: Props) {
  const { id, value, type, placeholder } = field;
  return (
    <ZelTextInput
      value={value}
      placeholder={placeholder}
      placeholderTextColor={Colors.TERTIARY_400}
      autoCapitalize={type ? 'none' : 'words'}
      autoCorrect={false}
      keyboardType={type === EMAIL ? 'email-address' : 'default'}
      returnKeyType="go"
      underlineColorAndroid="transparent"
      maxFontSizeMultiplier={LARGEST_ANSWER_SCALE}
      onChangeText={(text) => handleChange(text, id)}
      onFocus={() => focusUpdate(true, id)}
      onBlur={() => {
        if (value === '') focusUpdate(false, id);
      }}
      testID={testID}
      {...props}
    />
  );
});
