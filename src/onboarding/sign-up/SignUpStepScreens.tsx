import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import { trackLoadState, trackNextClickAction } from '../../commerce/tracking/SignUpTrackingUtil';
import { getLabel } from '../../labels/getLabel';
import { clearSignUpData, setPassword, setValidation } from '../../state/signUp';
import { resetSignupStatusState } from '../../state/signUpStatus';
import { clearSelectedProduct } from '../../state/storeKit';
import { type AppDispatch, type Thunk, useAppSelector } from '../../state/store';
import { announce } from '../../ui/announce';
import { OPENING_MS } from '../../ui/openOnce';
import { ZelText } from '../../ui/ZelText';
import { calculateKeyboardVerticalOffset } from '../InterfaceUtil';
import { navigateTo, type Navigation } from '../../navigation/navigateTo';
import { SignUpForm } from './SignUpForm';
import {
  checkAnswers,
  failuresIn,
  initialAnswers,
  noFailures,
  type SignUpStep,
  signUpSteps,
  tidyAnswers,
} from './signUpSteps';
import { forgetNewAccount } from './SignUpStatusActions';
import { getFormStyles } from './SignUpStyles';

const markChecked =
  (flag: NonNullable<SignUpStep['flag']>, isChecked: boolean): Thunk =>
  (dispatch, getState) =>
    void dispatch(setValidation({ ...getState().signUp.validation, [flag]: isChecked }));

/** Whoever leaves the sign-up leaves nothing of it, unless there is an account now: its pass has yet to be bought. */
const abandonSignUp = (): Thunk => (dispatch, getState) => {
  dispatch(clearSignUpData());
  forgetNewAccount();
  if (getState().signUpStatus.success) return;
  dispatch(resetSignupStatusState());
  dispatch(clearSelectedProduct());
};

function SignUpStepScreen({ step }: { step: SignUpStep }) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useDispatch<AppDispatch>();
  const stored = useAppSelector((state) => state.signUp);
  const selectedProduct = useAppSelector((state) => state.storeKit.selectedProduct);
  const height = useAppSelector((state) => state.screenDimensions.height);
  const [typed, setTyped] = useState(() => initialAnswers(step, stored));
  const [failures, setFailures] = useState(noFailures);
  const [isChecked, setIsChecked] = useState(false);
  /** When the page came, until something is typed. */
  const cameAt = useRef(-Infinity);
  const { flag } = step;

  const reportPage = useEffectEvent(() => {
    if (step.shownWith !== null) trackLoadState(step.page, selectedProduct, step.shownWith);
  });
  useEffect(() => reportPage(), []);
  useEffect(
    () => () => {
      if (flag === 'nameScreen') dispatch(abandonSignUp());
      else if (flag) dispatch(markChecked(flag, false));
    },
    [dispatch, flag],
  );
  useFocusEffect(
    useCallback(() => {
      cameAt.current = performance.now();
      if (flag) return;
      // A password is typed again after every return.
      dispatch(setPassword(''));
      setFailures(noFailures);
      setIsChecked(false);
    }, [dispatch, flag]),
  );

  function onPress() {
    // The second tap of two, whose first has brought the next page or is about to.
    if (!navigation.isFocused() || performance.now() - cameAt.current < OPENING_MS) return;
    const answers = tidyAnswers(step, typed);
    setTyped(answers);
    const found = checkAnswers(step, answers, stored);
    setFailures(found);
    const reasons = failuresIn(found);
    announce(reasons.map((code) => getLabel(code)).join(' '));
    if (flag) dispatch(markChecked(flag, true));
    else setIsChecked(true);
    if (reasons.length > 0) return;
    step.store(answers, stored).forEach((action) => dispatch(action));
    trackNextClickAction(step.page, 'next', selectedProduct);
    if (!flag) setTyped(initialAnswers(step, stored));
    navigateTo(navigation, step.next(stored));
  }

  return (
    <SignUpForm
      title={getLabel(step.title)}
      fields={step.fields.map(({ id, type, label, hasPlaceholder = true }) => ({
        id,
        type,
        value: typed[id]!,
        label: getLabel(label),
        placeholder: hasPlaceholder ? getLabel(label) : undefined,
        validationError: failures.fields[id] ?? '',
      }))}
      handleChange={(text, id) => {
        cameAt.current = -Infinity;
        setTyped((last) => ({ ...last, [id]: text }));
      }}
      focusUpdate={() => undefined}
      onPress={onPress}
      buttonLabel={getLabel('signup.next')}
      isValidated={flag ? Boolean(stored.validation[flag]) : isChecked}
      validationError={failures.form}
      keyboardVerticalOffset={calculateKeyboardVerticalOffset(height)}
      accessibilityLabels={{ title: step.titleTestID, button: 'next_button', validationText: 'validation_text' }}
      subText={step.subText && <ZelText style={getFormStyles().requirements}>{getLabel(step.subText)}</ZelText>}
    />
  );
}

export const NameScreen = () => <SignUpStepScreen step={signUpSteps.Name} />;
export const AddressScreen = () => <SignUpStepScreen step={signUpSteps.Address} />;
export const EmailScreen = () => <SignUpStepScreen step={signUpSteps.Email} />;
export const EmailConfirmationScreen = () => <SignUpStepScreen step={signUpSteps.EmailConfirmation} />;
export const PasswordScreen = () => <SignUpStepScreen step={signUpSteps.Password} />;
