import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Image, Switch, View } from 'react-native';
import { useDispatch } from 'react-redux';
import {
  PageName,
  trackAccountExistsClickAction,
  trackCreateAccountClicked,
  trackLoadState,
} from '../../commerce/tracking/SignUpTrackingUtil';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { isIOS } from '../../host/platform';
import { UI_NOTIFIABLE_ERRORS } from '../../identity/sign-in/SignInServiceConstants';
import { getLabel, hasLabel, type LabelKey } from '../../labels/getLabel';
import { setEmailOptInPreference, setTermsAndConditionsAgreement, type SignUpState } from '../../state/signUp';
import { resetSignupErrors } from '../../state/signUpStatus';
import { type AppDispatch, useAppSelector } from '../../state/store';
import { alert } from '../../ui/AlertUtil';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD, FONT_LIGHT } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { type KeyboardDodger, KeyboardDodgingView } from '../../ui/KeyboardDodgingView';
import { SpinnerAnimationView, SpinnerConstants } from '../../ui/SpinnerAnimationView';
import { createStyles } from '../../ui/styles';
import { useBackWaits } from '../../ui/useBackWaits';
import { ZelButton } from '../../ui/ZelButton';
import { ZelText } from '../../ui/ZelText';
import { getValidationError } from './FormValidationUtil';
import { calculateKeyboardVerticalOffset } from '../InterfaceUtil';
import { LegalLink } from './LegalLink';
import { navigateTo, type Navigation, resetTo } from '../../navigation/navigateTo';
import { SignInRecaptchaForm } from '../sign-in/SignInRecaptchaForm';
import type { SignUpDetailsRecord } from './SignUpService';
import { refreshCaptcha, signUpUser } from './SignUpStatusActions';
import { getFormStyles } from './SignUpStyles';
import { validation } from './SignUpValidation';
import { useSingleFlight } from '../useSingleFlight';
import { ValidationError } from './ValidationError';

const { EMAIL_IN_USE, EMAIL_INVALID } = UI_NOTIFIABLE_ERRORS;

const getStyles = createStyles(({ isTablet }) => ({
  content: { alignItems: 'center', paddingTop: 16 },
  error: { marginTop: 0, marginBottom: 30 },
  image: { width: isTablet ? 240 : 175, height: isTablet ? 244 : 177, resizeMode: 'contain' },
  /** Switches are 51 points wide, and on some systems more. */
  row: { flexDirection: 'row', justifyContent: 'space-between', width: 298, marginTop: 24 },
  rowContent: { width: 220 },
  rowText: { color: Colors.WHITE, fontFamily: FONT_LIGHT, fontSize: 14 },
  switch: { width: 51, height: 31, marginTop: 3 },
  privacy: { flexDirection: 'row', flexWrap: 'wrap', width: 298, marginTop: 18 },
  refund: { width: 298, paddingRight: 10 },
  privacyText: { color: Colors.WHITE, fontFamily: FONT_LIGHT, fontSize: 14 },
  buttonContainer: { height: 79, marginTop: 36, marginBottom: isTablet ? 48 : 28 },
  button: { width: 288, borderRadius: 6, backgroundColor: Colors.PRIMARY_300 },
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

const toRecord = (answers: SignUpState, captchaId: string | null, captcha: string | null): SignUpDetailsRecord => ({
  title: 'Other',
  firstName: answers.firstName,
  lastName: answers.lastName,
  email: answers.email,
  confirmEmail: answers.email,
  password: answers.password,
  confirmPassword: answers.password,
  terms: answers.termsAgreement,
  captchaId,
  captcha,
  postcode: answers.postcode,
  houseNumber: answers.houseNumber,
  marketingConsent: answers.emailOptInPreference,
  emailMarketing: answers.emailOptInPreference,
});

/** Some countries have one text for the whole line, which is the link then. */
const splitText = (lead: LabelKey, link: LabelKey, whole: LabelKey): [string, LabelKey] =>
  hasLabel(link) ? [`${getLabel(lead)} `, link] : ['', whole];

/** The switch speaks the text beside it, which is hidden from screen readers. */
type RowProps = { children: ReactNode; spoken: string; value: boolean; onChange: (isOn: boolean) => void; id: string };

function SwitchRow({ children, spoken, value, onChange, id }: RowProps) {
  const styles = getStyles();
  return (
    <View style={styles.row}>
      <View style={styles.rowContent}>{children}</View>
      <Switch
        style={styles.switch}
        value={value}
        onValueChange={onChange}
        trackColor={{ true: Colors.PRIMARY_300, false: Colors.TERTIARY_400 }}
        thumbColor={Colors.WHITE}
        {...identified(id, spoken)}
      />
    </View>
  );
}

/** The last step of the sign-up: the terms, and the account itself. */
export function TermsScreen() {
  const navigation = useNavigation<Navigation>();
  const dispatch = useDispatch<AppDispatch>();
  const answers = useAppSelector((state) => state.signUp);
  const { captchaId, captchaUrl, success, inProgress, error } = useAppSelector((state) => state.signUpStatus);
  const selectedProduct = useAppSelector((state) => state.storeKit.selectedProduct);
  const height = useAppSelector((state) => state.screenDimensions.height);
  const [isAgreed, setIsAgreed] = useState(false);
  const [captchaValue, setCaptchaValue] = useState<string | null>(null);
  const [validationError, setValidationError] = useState<LabelKey | ''>('');
  const [isAttempting, attempt] = useSingleFlight();
  useBackWaits(isAttempting);
  const page = useRef<KeyboardDodger>(null);
  const styles = getStyles();
  const navigate = (...[route, parameters]: [Parameters<typeof navigateTo>[1], object?]) =>
    navigateTo(navigation, route, parameters);

  const reportPage = useEffectEvent(() => trackLoadState(PageName.TermsAndConditionScreen, selectedProduct));
  useEffect(() => {
    reportPage();
    return () => void dispatch(resetSignupErrors());
  }, [dispatch]);

  const reportError = useEffectEvent(() => {
    if (error === EMAIL_IN_USE || error === EMAIL_INVALID) return;
    trackCreateAccountClicked(selectedProduct, { name: 'error', errorCode: 'warning' });
  });
  const hasFailed = error !== null;
  useEffect(() => {
    if (!hasFailed) return;
    reportError();
    page.current?.showTop();
  }, [hasFailed]);

  const leave = useEffectEvent(() => {
    trackCreateAccountClicked(selectedProduct, { name: 'successful' });
    resetTo(navigation, 'Registration');
  });
  useEffect(() => {
    if (success) leave();
  }, [success]);

  function onPressCreateAccount() {
    const { code = '' } = getValidationError({ terms: isAgreed }, validation);
    setValidationError(code);
    // The button may stand a page below the message.
    if (code) return page.current?.showTop();
    void attempt(async () => {
      dispatch(setTermsAndConditionsAgreement(true));
      await dispatch(signUpUser(toRecord({ ...answers, termsAgreement: true }, captchaId, captchaValue)));
    });
  }

  const handleCaptchaSubmit = (answer: string) =>
    attempt(async () => {
      setCaptchaValue(answer);
      const nextCaptcha = await dispatch(signUpUser(toRecord(answers, captchaId, answer)));
      if (nextCaptcha) alert(getLabel('captcha.invalid'), getLabel('captcha.try_again'), [getLabel('captcha.ok')]);
    });

  function renderError() {
    if (validationError) return <ValidationError error={validationError} style={styles.error} />;
    if (!error) return null;
    if (error !== EMAIL_IN_USE) {
      const code = error === EMAIL_INVALID ? 'email.email.invalid' : 'signup.terms.create.account.error';
      return <ValidationError error={code} style={styles.error} />;
    }
    return (
      <ValidationError
        errors={['signup.email_error.label', 'signup.email_error.hyperlink']}
        errorStyles={[undefined, styles.underlined]}
        style={styles.error}
        onPress={() => {
          trackAccountExistsClickAction();
          navigate('SignIn');
        }}
      />
    );
  }

  function renderTerms() {
    const { HEXO_TERMS_OF_USE_URL, HEXO_DATA_PRIVACY_URL } = getHexoConfig();
    // Its line breaks are made for one size of text.
    const optIn = getLabel('signup.terms.email.opt_in_preference').replace(/\s+/g, ' ');
    const [agree, terms] = splitText('signup.terms.optin.text1', 'signup.terms.optin.text2', 'signup.terms.optin.text');
    const [read, privacy] = splitText(
      'signup.terms.privacy.cta1',
      'signup.terms.privacy.cta2',
      'signup.terms.privacy.cta',
    );
    return (
      <View style={styles.content}>
        {renderError()}
        {isIOS() ? (
          <Image
            source={isAgreed ? Images.signup.termsIconAccepted : Images.signup.termsIcon}
            style={styles.image}
            testID={isAgreed ? 'accepted_terms_image' : 'non_accepted_terms_image'}
          />
        ) : (
          <View style={styles.image} />
        )}
        <SwitchRow
          id="emailOptInSwitch"
          spoken={optIn}
          value={answers.emailOptInPreference}
          onChange={(isOn) => dispatch(setEmailOptInPreference(isOn))}
        >
          <ZelText aria-hidden style={styles.rowText}>
            {optIn}
          </ZelText>
        </SwitchRow>
        <SwitchRow id="termsSwitch" spoken={agree + getLabel(terms)} value={isAgreed} onChange={setIsAgreed}>
          {agree !== '' && (
            <ZelText aria-hidden style={styles.rowText}>
              {agree}
            </ZelText>
          )}
          <LegalLink label={terms} endpoint={HEXO_TERMS_OF_USE_URL} navigate={navigate} />
        </SwitchRow>
        <View style={styles.privacy}>
          {read !== '' && <ZelText style={styles.privacyText}>{read}</ZelText>}
          <LegalLink label={privacy} endpoint={HEXO_DATA_PRIVACY_URL} navigate={navigate} />
          {hasLabel('signup.terms.privacy.cta4') && (
            <ZelText style={styles.privacyText}>{` ${getLabel('signup.terms.privacy.cta4')}`}</ZelText>
          )}
        </View>
        {hasLabel('signup.terms.privacy.cta5') && (
          <ZelText style={[styles.privacyText, styles.refund]}>{getLabel('signup.terms.privacy.cta5')}</ZelText>
        )}
        <View style={styles.buttonContainer}>
          <ZelButton
            enabled
            message={getLabel('signup.terms.button.title')}
            onPress={onPressCreateAccount}
            fontStyle={FONT_BOLD}
            style={styles.button}
            {...identified('create_account_button')}
          />
        </View>
      </View>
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
              onSubmitPress={handleCaptchaSubmit}
              refreshCaptcha={() => void attempt(() => dispatch(refreshCaptcha())).catch(() => undefined)}
              loadingCaptchaResponse={isAttempting}
            />
          </View>
        ) : (
          renderTerms()
        )}
      </KeyboardDodgingView>
      {(isAttempting || (inProgress && !isAskedForCaptcha)) && (
        <View style={styles.veil}>
          <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
        </View>
      )}
    </View>
  );
}
