import type { Ref } from 'react';
import { Image, type TextInput, type TextInputProps, TouchableOpacity, View } from 'react-native';
import { Colors } from '../ui/Colors';
import { LARGEST_ANSWER_SCALE } from '../ui/fonts';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { ZelTextInput } from '../ui/ZelTextInput';
import { getSignInStyles } from './sign-in/SignInStyles';

type Props = Omit<TextInputProps, 'onChangeText'> & {
  value: string;
  onChangeText: (text: string) => void;
  /** The clear button stands in the field that took the focus last. */
  wasFocused: boolean;
  spoken?: string;
  ref?: Ref<TextInput>;
};

/** A white field for what a person signs in with, and a button that empties it. */
export function ClearableInput({ value, onChangeText, wasFocused, spoken, testID, style, children, ...props }: Props) {
  const styles = getSignInStyles();
  return (
    <View style={[styles.field, style]}>
      <ZelTextInput
        {...props}
        {...identified(testID, spoken)}
        value={value}
        onChangeText={onChangeText}
        placeholderTextColor={Colors.TERTIARY_400}
        autoCapitalize="none"
        autoCorrect={false}
        enablesReturnKeyAutomatically
        submitBehavior="submit"
        clearButtonMode="never"
        maxFontSizeMultiplier={LARGEST_ANSWER_SCALE}
        underlineColorAndroid="transparent"
        style={styles.fieldText}
      />
      {wasFocused && value !== '' && (
        // Screen readers have their own way to empty a field.
        <TouchableOpacity
          style={styles.clear}
          hitSlop={15}
          onPress={() => onChangeText('')}
          accessible={false}
          focusable={false}
          importantForAccessibility="no-hide-descendants"
          testID="clear-button"
        >
          <Image source={Images.icons.clear} style={styles.clearIcon} />
        </TouchableOpacity>
      )}
      {children}
    </View>
  );
}
