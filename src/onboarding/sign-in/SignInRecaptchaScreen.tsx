import { useRef } from 'react';
import { Image, View } from 'react-native';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { isAndroid, isIOS } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import { Colors } from '../../ui/Colors';
import { FastImageBackground } from '../../ui/FastImageBackground';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { type KeyboardDodger, KeyboardDodgingView } from '../../ui/KeyboardDodgingView';
import { SpinnerAnimationView, SpinnerConstants } from '../../ui/SpinnerAnimationView';
import { createStyles } from '../../ui/styles';
import { TEST_ID } from '../../ui/testIds';
import { ZelButton } from '../../ui/ZelButton';
import { getSignInStyles } from './SignInStyles';
import { type CaptchaProps, SignInRecaptchaForm } from './SignInRecaptchaForm';

const getStyles = createStyles(() => ({
  content: { alignItems: 'center', marginHorizontal: 32 },
  cancel: { alignSelf: 'center', width: 288, margin: 10 },
  spinner: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));

/** The captcha over the whole screen, for a modal. On Android the back key cancels it. */
export function SignInRecaptchaScreen({ onCancelPress, ...captcha }: CaptchaProps & { onCancelPress: () => void }) {
  const keyboardDodger = useRef<KeyboardDodger>(null);
  const signInStyles = getSignInStyles();
  const styles = getStyles();
  return (
    <SafeAreaProvider>
      <FastImageBackground source={Images.signin.background} style={signInStyles.background}>
        <SafeAreaView style={signInStyles.safeArea}>
          <KeyboardDodgingView
            ref={keyboardDodger}
            showsAbove
            footer={
              isIOS() && (
                <ZelButton
                  enabled
                  message={getLabel('signin.cancel')}
                  onPress={onCancelPress}
                  style={styles.cancel}
                  {...identified(TEST_ID.CANCEL_BUTTON)}
                />
              )
            }
          >
            <View style={styles.content}>
              <Image source={Images.logo.signin} style={signInStyles.captchaLogo} tintColor={Colors.NEUTRAL} />
              <SignInRecaptchaForm {...captcha} onFocusChanged={() => keyboardDodger.current?.handleFocusChange()} />
            </View>
          </KeyboardDodgingView>
          {isAndroid() && captcha.loadingCaptchaResponse && (
            <View style={styles.spinner}>
              <SpinnerAnimationView
                width={SpinnerConstants.WIDTH.FULL_SCREEN}
                layout={null}
                testId={TEST_ID.ANIMATED_SPINNER}
              />
            </View>
          )}
        </SafeAreaView>
      </FastImageBackground>
    </SafeAreaProvider>
  );
}
