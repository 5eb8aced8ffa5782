import { useNavigation } from '@react-navigation/native';
import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { Image, Linking, ToastAndroid, TouchableOpacity, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { loadPurchaseData } from '../../commerce/commerceAccount';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { AppConfig } from '../../foundation/AppConfig';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { inBackground } from '../../foundation/logObject';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import type { AppScreens } from '../../host/appContract';
import { isAndroid, isIOS } from '../../host/platform';
import type { SignInResult } from '../../identity/sign-in/CaptchaUtil';
import { getCredentialFieldLengths } from '../../identity/sign-in/CredentialsUtil';
import { showErrorMessage } from '../../identity/sign-in/showErrorMessage';
import {
  CREDENTIAL_FIELDS,
  SIGN_IN_RESPONSE_STATUS,
  TEMPORARY_GUEST_TOKEN,
  UI_NOTIFIABLE_ERRORS,
} from '../../identity/sign-in/SignInServiceConstants';
import { getAccessibilityLabel, getLabel } from '../../labels/getLabel';
import { fetchWatchlist } from '../../mytv/MyTvActions';
import { signIn } from '../../session/SignInService';
import type { AppDispatch } from '../../state/store';
import { Colors } from '../../ui/Colors';
import { DataPrivacyLink } from '../../ui/DataPrivacyLink';
import { FastImageBackground } from '../../ui/FastImageBackground';
import { Modal } from '../../ui/Modal';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { type KeyboardDodger, KeyboardDodgingView } from '../../ui/KeyboardDodgingView';
import { PRESS_TEXT_OPACITY } from '../../ui/linkStyles';
import { NavigationBackButton } from '../../ui/NavigationBackButton';
import { NavigationBackHandler } from '../../ui/NavigationBackHandler';
import { useBackWaits } from '../../ui/useBackWaits';
import { ZelText } from '../../ui/ZelText';
import { ForgotPassword } from './ForgotPassword';
import { navigateTo, type Navigation } from '../../navigation/navigateTo';
import { enterApp } from '../../session/SignInCommunicator';
import { SignInForm, type SignInFormHandle } from './SignInForm';
import { SignInRecaptchaScreen } from './SignInRecaptchaScreen';
import { getSignInStyles } from './SignInStyles';
import { trackSignIn } from './signInTracking';
import { useSignInCaptcha } from './useSignInCaptcha';
import { useSingleFlight } from '../useSingleFlight';

const { TRACK_ACTIONS, URL_TRACKING } = AnalyticsConstants;
const STATUS = SIGN_IN_RESPONSE_STATUS;

/** What the host has asked somebody to sign in for. */
export const SignInRequest = createContext<AppScreens['StartupStack']>({});

/** For those without an account. On iOS it may not lead out of the app. */
function FindOutMore() {
  const styles = getSignInStyles();
  if (isIOS()) {
    const text = getLabel('signin.need_account');
    return (
      <ZelText style={styles.needAccountText} testID={text}>
        {text}
      </ZelText>
    );
  }
  const [label, link] = [getLabel('signin.moreinfo.label'), getLabel('signin.moreinfo.hyperlink')];
  function onPress() {
    trackSignIn(TRACK_ACTIONS.LOGIN_SIGNUP_FIND_OUT_MORE, false);
    const address = `${getConfigValue(ConfigConstants.FIND_OUT_MORE_URL) ?? ''}${URL_TRACKING.ANDROID_FIND_OUT_MORE}`;
    Linking.openURL(address).catch(() => undefined);
  }
  return (
    <TouchableOpacity
      activeOpacity={PRESS_TEXT_OPACITY}
      hitSlop={12}
      onPress={onPress}
      accessibilityRole="link"
      {...identified(label + link, label + link)}
    >
      <ZelText style={styles.findOutMoreText}>
        {`${label.trimEnd()} `}
        <ZelText style={styles.underlined}>{link}</ZelText>
      </ZelText>
    </TouchableOpacity>
  );
}

export function SignInScreen() {
  const navigation = useNavigation<Navigation>();
  const dispatch = useDispatch<AppDispatch>();
  const form = useRef<SignInFormHandle>(null);
  const keyboardDodger = useRef<KeyboardDodger>(null);
  const [loadingSignInResponse, attemptSignIn] = useSingleFlight();
  const [lengths, setLengths] = useState<Awaited<ReturnType<typeof getCredentialFieldLengths>>>({
    userIdentifierMaxLength: CREDENTIAL_FIELDS.USER_IDENTIFER.default,
    passwordMaxLength: CREDENTIAL_FIELDS.PASSWORD.default,
  });
  const captcha = useSignInCaptcha((result) => handleResult(result, true));
  const request = useContext(SignInRequest);
  useBackWaits(loadingSignInResponse || captcha.isAnswered);
  const cancelCaptcha = () => captcha.isAnswered || captcha.hide();

  useEffect(() => {
    getCredentialFieldLengths().then(setLengths, () => undefined);
  }, []);

  function onSuccessfulSignIn(fromCaptcha: boolean) {
    inBackground(dispatch(fetchWatchlist()), 'watchlist');
    // Otherwise the sign-in has loaded them.
    if (isFeatureEnabled(Features.NATIVE_SIGN_IN)) inBackground(loadPurchaseData(), 'passes on sale');
    trackSignIn(TRACK_ACTIONS.LOGIN_COMPLETE, fromCaptcha);
    if (isAndroid()) {
      const name = form.current?.getUsernameField().toLowerCase() ?? '';
      ToastAndroid.show(`${getLabel('signin.success')} ${name}`, ToastAndroid.SHORT);
    }
    enterApp(request);
  }

  function handleResult({ status, payload }: SignInResult, fromCaptcha: boolean) {
    if (status === STATUS.CAPTCHA_REQUEST && payload) captcha.show(payload);
    else if (status === STATUS.SUCCESS) {
      captcha.hide();
      onSuccessfulSignIn(fromCaptcha);
    } else showErrorMessage(undefined, captcha.hide);
  }

  const onSignInPressed = (userIdentifier: string, password: string) =>
    attemptSignIn(async () => {
      try {
        handleResult(await signIn({ userIdentifier, password }), false);
      } catch (failure) {
        const mustReset = failure === UI_NOTIFIABLE_ERRORS.PASSWORD_RESET;
        showErrorMessage(failure, mustReset ? () => form.current?.focusPasswordField() : undefined);
      }
    });

  function continueAsGuest() {
    const { IDENTIFIER, TOKEN } = TEMPORARY_GUEST_TOKEN;
    UserCredentialsStorage.setValue(IDENTIFIER, TOKEN).then(
      () => onSuccessfulSignIn(false),
      () => undefined,
    );
  }

  const styles = getSignInStyles();
  const privacyAddress = isFeatureEnabled(Features.DATA_PRIVACY_SIGN_IN) ? getHexoConfig().HEXO_DATA_PRIVACY_URL : '';
  const links: ReactNode = (
    <View style={styles.footer}>
      <FindOutMore />
      {privacyAddress !== '' && (
        <DataPrivacyLink
          endpoint={privacyAddress}
          navigate={(route, parameters) => navigateTo(navigation, route, parameters)}
          interactionEnabled={!loadingSignInResponse}
        />
      )}
    </View>
  );

  return (
    <NavigationBackHandler navigation={navigation}>
      <FastImageBackground source={Images.signin.background} style={styles.background}>
        <SafeAreaView style={styles.safeArea}>
          <KeyboardDodgingView ref={keyboardDodger} footer={links}>
            {isFeatureEnabled(Features.SIGN_UP_SCREEN) && (
              // Scrolls with the fields: it would lie over them where there is little room, and so would a header.
              <View style={styles.back}>
                <NavigationBackButton navigation={navigation} />
              </View>
            )}
            <View style={styles.content}>
              <Image
                source={Images.logo.signin}
                style={styles.logo}
                tintColor={Colors.NEUTRAL}
                accessible
                accessibilityLabel={getAccessibilityLabel('signIn.logo.accessibility')}
              />
              <SignInForm
                ref={form}
                {...lengths}
                onSignInPressed={onSignInPressed}
                onFocusChanged={() => keyboardDodger.current?.handleFocusChange()}
              />
              {AppConfig.isMockEnv && isIOS() && (
                <ZelText style={styles.continueAsGuestText} onPress={continueAsGuest}>
                  Continue as Guest
                </ZelText>
              )}
              <ForgotPassword loadingSignInResponse={loadingSignInResponse} />
            </View>
          </KeyboardDodgingView>
        </SafeAreaView>
      </FastImageBackground>
      {captcha.payload && (
        <Modal visible={captcha.isVisible} animationType="fade" onRequestClose={cancelCaptcha}>
          <SignInRecaptchaScreen
            recaptchaImageUrl={captcha.payload.captchaImageUrl}
            recaptchaAudioUrl={captcha.payload.captchaAudioUrl}
            onSubmitPress={captcha.onCaptchaSubmitPress}
            refreshCaptcha={captcha.refreshCaptcha}
            loadingCaptchaResponse={captcha.loadingCaptchaResponse}
            onCancelPress={cancelCaptcha}
          />
        </Modal>
      )}
    </NavigationBackHandler>
  );
}
