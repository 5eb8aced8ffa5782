import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Image, useWindowDimensions, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { PageName, trackAccountExistsClickAction, trackLoadState } from '../../commerce/tracking/SignUpTrackingUtil';
import { isIOS } from '../../host/platform';
import { getLabel, type LabelKey } from '../../labels/getLabel';
import { navigateTo, type Navigation } from '../../navigation/navigateTo';
import { resetSignupErrors } from '../../state/signUpStatus';
import { useAppSelector } from '../../state/store';
import { announce } from '../../ui/announce';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { isLow } from '../../ui/isLow';
import { type KeyboardDodger, KeyboardDodgingView } from '../../ui/KeyboardDodgingView';
import { SpinnerAnimationView, SpinnerConstants } from '../../ui/SpinnerAnimationView';
import { createStyles } from '../../ui/styles';
import { ZelButton } from '../../ui/ZelButton';
import { calculateKeyboardVerticalOffset } from '../InterfaceUtil';
import { SignInRecaptchaForm } from '../sign-in/SignInRecaptchaForm';
import { getValidationError } from './FormValidationUtil';
import { EmailOptIn, LegalMessage } from './LegalMessage';
import { getFormStyles } from './SignUpStyles';
import { validation } from './SignUpValidation';
import { reasonsFor, useAccountCreation } from './useAccountCreation';
import { ValidationError } from './ValidationError';

const getStyles = createStyles(({ isTablet }) => ({
  content: { alignItems: 'center', paddingTop: 16 },
  error: { marginTop: 0, marginBottom: 30 },
  image: { width: isTablet ? 240 : 175, height: isTablet ? 244 : 177, resizeMode: 'contain' },
  button: {
    width: 288,
    marginTop: 36,
    marginBottom: isTablet ? 83 : 63,
    borderRadius: 6,
    backgroundColor: Colors.PRIMARY_300,
  },
  captcha: { paddingHorizontal: 32 },
  veil: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.2)',
  },
  underlined: { textDecorationLine: 'underline' },
}));

/** The last step of the sign-up: the terms, and the account itself. While a captcha is asked for, it takes their place. */
export function TermsScreen() {
  const navigation = useNavigation<Navigation>();
  const dispatch = useDispatch();
  const { captchaId, captchaUrl, captchaAudioUrl, error } = useAppSelector((state) => state.signUpStatus);
  const selectedProduct = useAppSelector((state) => state.storeKit.selectedProduct);
  const { height } = useWindowDimensions();
  const [isAgreed, setIsAgreed] = useState(false);
  const [validationError, setValidationError] = useState<LabelKey | ''>('');
  const page = useRef<KeyboardDodger>(null);
  const styles = getStyles();

  const reportPage = useEffectEvent(() => trackLoadState(PageName.TermsAndConditionScreen, selectedProduct));
  useEffect(() => {
    reportPage();
    return () => void dispatch(resetSignupErrors());
  }, [dispatch]);

  function tell(reasons: readonly LabelKey[]) {
    announce(reasons.map((code) => getLabel(code)).join(' '));
    // The button may stand a page below the message.
    page.current?.showTop();
  }
  const { asksForConsent, isBusy, createAccount, replaceCaptcha } = useAccountCreation(tell);

  function onPressCreateAccount() {
    const { code = '' } = getValidationError({ terms: isAgreed }, validation);
    setValidationError(code);
    if (code) tell([code]);
    else void createAccount();
  }

  function renderError() {
    const reasons = validationError ? [validationError] : error ? reasonsFor(error) : [];
    if (reasons.length < 2) return reasons[0] && <ValidationError error={reasons[0]} style={styles.error} />;
    return (
      <ValidationError
        errors={reasons}
        errorStyles={[undefined, styles.underlined]}
        style={styles.error}
        onPress={() => {
          trackAccountExistsClickAction();
          navigateTo(navigation, 'SignIn');
        }}
      />
    );
  }

  const isAskedForCaptcha = captchaId !== null;
  return (
    <View style={getFormStyles().background}>
      <KeyboardDodgingView
        ref={page}
        showsAbove
        reserved={isAskedForCaptcha ? calculateKeyboardVerticalOffset(height) : 0}
      >
        {isAskedForCaptcha ? (
          <View style={styles.captcha}>
            <SignInRecaptchaForm
              recaptchaImageUrl={captchaUrl ?? ''}
              recaptchaAudioUrl={captchaAudioUrl ?? undefined}
              onSubmitPress={createAccount}
              refreshCaptcha={replaceCaptcha}
              loadingCaptchaResponse={isBusy}
            />
          </View>
        ) : (
          <View style={styles.content}>
            {renderError()}
            {isIOS() ? (
              <Image
                source={isAgreed ? Images.signup.termsIconAccepted : Images.signup.termsIcon}
                style={styles.image}
                testID={isAgreed ? 'accepted_terms_image' : 'non_accepted_terms_image'}
              />
            ) : (
              // Room for a picture that Android lacks, where there is some.
              !isLow(height) && <View style={styles.image} />
            )}
            {asksForConsent && <EmailOptIn />}
            <LegalMessage
              isAgreed={isAgreed}
              onPress={setIsAgreed}
              navigate={(route, parameters) => navigateTo(navigation, route, parameters)}
              selectedProduct={selectedProduct}
            />
            <ZelButton
              enabled
              message={getLabel('signup.terms.button.title')}
              onPress={onPressCreateAccount}
              fontStyle={FONT_BOLD}
              style={styles.button}
              {...identified('create_account_button')}
            />
          </View>
        )}
      </KeyboardDodgingView>
      {isBusy && (
        <View style={styles.veil}>
          <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
        </View>
      )}
    </View>
  );
}
