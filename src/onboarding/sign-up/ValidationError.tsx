import { memo } from 'react';
import { Image, Pressable, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { getLabel, type LabelKey } from '../../labels/getLabel';
import { LARGEST_ANSWER_SCALE } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { ZelText } from '../../ui/ZelText';
import { getFormStyles } from './SignUpStyles';

type Props = {
  error?: LabelKey | '';
  /** Shown in one line. */
  errors?: readonly LabelKey[];
  /** For the texts of `errors`, by their places there. */
  errorStyles?: readonly StyleProp<TextStyle>[];
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** The red box that tells what is wrong with a form as a whole. Whoever finds the error has it announced. */
export const ValidationError = memo(function ValidationError({
  error,
  errors,
  errorStyles = [],
  onPress,
  style,
  testID = 'validation_error',
}: Props) {
  const styles = getFormStyles();
  const text = {
    style: styles.genericValidationError,
    maxFontSizeMultiplier: LARGEST_ANSWER_SCALE,
    ...identified(testID),
  };
  const content = (
    <>
      {Boolean(error) && <ZelText {...text}>{getLabel(error as LabelKey)}</ZelText>}
      {errors && (
        <ZelText {...text}>
          {errors.map((code, index) => (
            <ZelText key={code} style={errorStyles[index]}>{`${getLabel(code)} `}</ZelText>
          ))}
        </ZelText>
      )}
      <Image
        source={Images.icons.icExclamationMarkWhite}
        style={styles.genericIcon}
        {...identified('validation_icon')}
      />
    </>
  );
  const box = [styles.genericValidationContainer, style];
  if (!onPress) {
    return (
      <View style={box} role="alert">
        {content}
      </View>
    );
  }
  return (
    <Pressable style={box} onPress={() => onPress()} accessibilityRole="button">
      {content}
    </Pressable>
  );
});
