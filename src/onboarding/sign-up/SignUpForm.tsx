/*
 * Draws a step's title, fields, extra text and button, and passes typing, focus and presses back
 * to the step. It holds only two things itself: whether passwords are readable, and a handle on
 * the view that keeps clear of the keyboard. Errors arrive as props at two levels, for one field
 * or for the whole form, and either kind turns a field red.
 */
import { memo, type ReactNode, useEffect, useRef, useState } from 'react';
import { Image, Keyboard, TouchableOpacity, View } from 'react-native';
import { getLabel, type LabelKey } from '../../labels/getLabel';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { type KeyboardDodger, KeyboardDodgingView } from '../../ui/KeyboardDodgingView';
import { ZelButton } from '../../ui/ZelButton';
import { ZelText } from '../../ui/ZelText';
import { SignInConstants } from '../sign-in/SignInConstants';
import { FORM_LIFT, getFormStyles, getInputPadding } from './SignUpStyles';
import { type SignUpField, type SignUpFieldHandlers, SignUpTextInput } from './SignUpTextInput';
import { ValidationError } from './ValidationError';

/**
 * These are compared shallowly by memo, so a step has to pass a new array when a field changes;
 * one altered in place wouldn't be drawn again.
 */
type Props = SignUpFieldHandlers & {
  title: string;
  /**
   * Drawn in this order. Each id is the React key as well as part of the test identifier, so it
   * must be unique within the form.
   */
  fields: readonly SignUpField[];
  /**
   * Called at every press, as the button is never disabled: the step has to decide whether its
   * answers will do.
   */
  onPress: () => void;
  buttonLabel: string;
  /** Shows whether each field is right. */
  isValidated: boolean;
  /** What is wrong with the form as a whole. */
  validationError?: LabelKey | '';
  /**
   * Added to FORM_LIFT to give the space reserved in the keyboard view.
   */
  keyboardVerticalOffset?: number;
  /** Test identifiers. */
  accessibilityLabels?: { title?: string; button?: string; validationText?: string };
  /** Between the fields and the button. */
  subText?: ReactNode;
};

/** The form that each step of the sign-up shows. What is typed, checked and stored is the step's. */
export const SignUpForm = memo(function SignUpForm({
  title,
  fields,
  onPress,
  buttonLabel,
  isValidated,
  validationError,
  keyboardVerticalOffset = 0,
  accessibilityLabels = {},
  subText,
  handleChange,
  focusUpdate,
}: Props) {
  // One flag for the whole form: with two password fields, the button in either shows or hides
  // both.
  const [passwordVisibility, setPasswordVisibility] = useState(false);
  const keyboardDodger = useRef<KeyboardDodger>(null);
  const styles = getFormStyles();
  // The message for the whole form stands above the fields and may be scrolled out of sight. This
  // runs only when that message changes, so the same error twice in a row doesn't scroll again,
  // nor does an error of a single field.
  useEffect(() => {
    if (validationError) keyboardDodger.current?.showTop();
  }, [validationError]);

  function press() {
    // It would cover what is wrong.
    Keyboard.dismiss();
    onPress();
  }

  // Called as a plain function, not used as a component. A component defined in here would be a
  // new type at each render, and its input would be mounted anew and lose the focus while somebody
  // types.
  function renderField(field: SignUpField) {
    const { id, type } = field;
    const isPassword = type === SignInConstants.fieldType.PASSWORD;
    // An error of the whole form marks every field, even one without a message of its own. The
    // icon still waits for isValidated.
    const isInError = Boolean(field.validationError || validationError);
    // The icon and the show/hide button lie over the right end of the input, so its padding
    // depends on which of them are there. The button sits 10 points from the edge, or 44 once the
    // icon needs that place.
    const input = (
      <View
        style={[
          styles.fieldContainer,
          isInError && styles.fieldInError,
          // The red box has the margin then.
          field.validationError && { marginTop: 0 },
        ]}
      >
        <SignUpTextInput
          field={field}
          handleChange={handleChange}
          focusUpdate={(isFocused, id) => {
            // Only gaining the focus matters to the keyboard view; the step hears of both gaining
            // and losing it.
            if (isFocused) keyboardDodger.current?.handleFocusChange();
            focusUpdate(isFocused, id);
          }}
          style={[
            styles.textInput,
            { paddingRight: getInputPadding(isValidated, isPassword) },
            isInError && { color: Colors.ALERTS_ERROR },
          ]}
          secureTextEntry={isPassword && !passwordVisibility}
          {...identified(`${id}Field`, field.label)}
        />
        {isValidated && (
          <Image
            source={isInError ? Images.icons.icExclamationMarkRed : Images.icons.icTickGreen}
            style={[styles.fieldIcon, isInError && { right: 8 }]}
            {...identified('validation_icon')}
          />
        )}
        {isPassword && (
          <TouchableOpacity
            style={[styles.visibilityButton, { right: isValidated ? 44 : 10 }]}
            activeOpacity={0.5}
            hitSlop={13}
            onPress={() => setPasswordVisibility(!passwordVisibility)}
            accessibilityRole="button"
            {...identified('visibility_button')}
          >
            <ZelText style={styles.visibilityText}>
              {getLabel(passwordVisibility ? 'password.hide' : 'password.show')}
            </ZelText>
          </TouchableOpacity>
        )}
      </View>
    );
    // The outer view is there with or without an error and only its style changes, so the input
    // keeps its place in the tree, and with it the focus, when a message appears.
    return (
      <View key={id} style={field.validationError && styles.fieldValidationContainer}>
        {input}
        {field.validationError !== '' && (
          <ZelText style={styles.fieldValidationError} {...identified(accessibilityLabels.validationText)}>
            {getLabel(field.validationError)}
          </ZelText>
        )}
      </View>
    );
  }

  // The error of the whole form comes before the fields, which is why showTop brings it into view.
  return (
    <View style={styles.background}>
      <KeyboardDodgingView ref={keyboardDodger} reserved={keyboardVerticalOffset + FORM_LIFT}>
        <View style={styles.formView}>
          <ZelText style={styles.questionLabel} accessibilityRole="header" {...identified(accessibilityLabels.title)}>
            {title}
          </ZelText>
          {Boolean(validationError) && (
            <ValidationError error={validationError} testID={accessibilityLabels.validationText} />
          )}
          {fields.map(renderField)}
          {subText}
          <ZelButton
            enabled
            message={buttonLabel}
            onPress={press}
            fontStyle={FONT_BOLD}
            style={styles.button}
            {...identified(accessibilityLabels.button)}
          />
        </View>
      </KeyboardDodgingView>
    </View>
  );
});
