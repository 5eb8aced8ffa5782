import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  AccessibilityInfo,
  Image,
  Pressable,
  type TextInput,
  TouchableOpacity,
  useWindowDimensions,
  View,
} from 'react-native';
import { AppConfig } from '../../foundation/AppConfig';
import { logObject } from '../../foundation/logObject';
import { host } from '../../host/host';
import { select } from '../../host/platform';
import { getAccessibilityLabel, getLabel } from '../../labels/getLabel';
import { Colors } from '../../ui/Colors';
import { identified } from '../../ui/identified';
import { isLow } from '../../ui/isLow';
import { PRESS_TEXT_OPACITY } from '../../ui/linkStyles';
import { createStyles } from '../../ui/styles';
import { TEST_ID } from '../../ui/testIds';
import { ZelButton } from '../../ui/ZelButton';
import { ZelText } from '../../ui/ZelText';
import { ClearableInput } from '../ClearableInput';
import { getSubmitStyles } from './SignInStyles';

/** Between two presses of the return key that both count, in milliseconds. */
const RETURN_PAUSE = 250;

export type CaptchaProps = {
  recaptchaImageUrl: string;
  /** The same captcha, spoken. */
  recaptchaAudioUrl?: string;
  /** Fulfils with `loadingCaptchaResponse` still set when the answer was not taken. */
  onSubmitPress: (answer: string) => Promise<unknown>;
  refreshCaptcha: () => void;
  loadingCaptchaResponse: boolean;
};

const getStyles = createStyles((_, isLow: boolean) => ({
  form: { width: '100%', maxWidth: isLow ? 640 : 360, paddingTop: 30, alignSelf: 'center' },
  header: { marginBottom: 20 },
  text: { flexShrink: 1, marginBottom: 5, color: Colors.WHITE, fontSize: 16, textAlign: 'center' },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  link: { textDecorationLine: 'underline' },
  /** The picture is read while its letters are typed: where there is little room, it stands beside the field. */
  question: isLow ? { flexDirection: 'row', alignItems: 'flex-end', gap: 16 } : {},
  imageBox: {
    ...(isLow ? { flex: 1, height: 64, marginBottom: 20 } : { height: 80, marginBottom: 30 }),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
  },
  image: { width: 200, height: 60, resizeMode: 'contain' },
  field: { ...(isLow ? { flex: 1 } : { width: '100%' }), borderRadius: 10 },
}));

function useScreenReader(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    const listener = AccessibilityInfo.addEventListener('screenReaderChanged', setIsOn);
    AccessibilityInfo.isScreenReaderEnabled().then(setIsOn, (error: unknown) => logObject(error, 'screen reader'));
    return () => listener.remove();
  }, []);
  return isOn;
}

/** Shows a captcha and takes its answer. With a screen reader, the picture speaks and the texts above it ask for another. */
export function SignInRecaptchaForm({
  recaptchaImageUrl,
  recaptchaAudioUrl,
  onSubmitPress,
  refreshCaptcha,
  loadingCaptchaResponse,
  onFocusChanged,
  ref,
}: CaptchaProps & { onFocusChanged?: () => void; ref?: Ref<{ dismissKeyboard: () => void }> }) {
  const [answer, setAnswer] = useState('');
  const [wasFocused, setWasFocused] = useState(false);
  const [submitButtonEnabled, setSubmitButtonEnabled] = useState(false);
  const [isAnswered, setIsAnswered] = useState(false);
  const screenReaderEnabled = useScreenReader();
  const input = useRef<TextInput>(null);
  const lastReturn = useRef(-Infinity);
  const styles = getStyles(isLow(useWindowDimensions().height));

  useImperativeHandle(ref, () => ({
    dismissKeyboard() {
      input.current?.blur();
      setWasFocused(false);
    },
  }));

  function change(text: string) {
    setAnswer(text);
    setSubmitButtonEnabled(text !== '');
  }
  if (isAnswered) {
    setIsAnswered(false);
    // An answer that wasn't taken stays, to be changed.
    if (!loadingCaptchaResponse) change('');
  }

  function submit() {
    setSubmitButtonEnabled(false);
    onSubmitPress(answer).then(
      () => setIsAnswered(true),
      () => setSubmitButtonEnabled(true),
    );
  }

  function submitByReturn() {
    const now = Date.now();
    const isFirst = now - lastReturn.current >= RETURN_PAUSE;
    lastReturn.current = now;
    if (!isFirst || !answer) return;
    input.current?.blur();
    submit();
  }

  function newCaptcha() {
    if (screenReaderEnabled) host.RNAudioPlayer.stop();
    refreshCaptcha();
  }

  return (
    <View style={styles.form}>
      <Pressable
        style={styles.header}
        accessible={screenReaderEnabled}
        accessibilityRole={screenReaderEnabled ? 'button' : undefined}
        accessibilityLabel={
          screenReaderEnabled
            ? [
                getLabel('securitycheck.preamble'),
                getAccessibilityLabel('requestCaptcha.submit.label.accessibility'),
                getLabel('requestCaptcha.submit.hyperlink'),
              ].join(' ')
            : undefined
        }
        disabled={!screenReaderEnabled}
        onPress={newCaptcha}
      >
        <ZelText style={styles.text}>{getLabel('securitycheck.preamble')}</ZelText>
        <View style={styles.line}>
          <ZelText style={styles.text}>{getLabel('requestCaptcha.submit.label')}</ZelText>
          <TouchableOpacity
            disabled={screenReaderEnabled}
            accessibilityRole="button"
            activeOpacity={PRESS_TEXT_OPACITY}
            hitSlop={12}
            onPress={newCaptcha}
          >
            <ZelText style={styles.text}>
              {' '}
              <ZelText style={[styles.text, styles.link]}>{getLabel('requestCaptcha.submit.hyperlink')}</ZelText>{' '}
            </ZelText>
          </TouchableOpacity>
        </View>
      </Pressable>
      <View style={styles.question}>
        <Pressable
          style={styles.imageBox}
          accessibilityRole="button"
          accessibilityLabel="Captcha"
          onPress={() => {
            if (screenReaderEnabled && recaptchaAudioUrl) host.RNAudioPlayer.play(recaptchaAudioUrl);
          }}
        >
          <Image source={{ uri: recaptchaImageUrl }} style={styles.image} testID="captcha_image" />
        </Pressable>
        <ClearableInput
          ref={input}
          value={answer}
          onChangeText={change}
          wasFocused={wasFocused}
          onFocus={() => {
            setWasFocused(true);
            onFocusChanged?.();
          }}
          onSubmitEditing={submitByReturn}
          placeholder={getLabel('captcha.label')}
          spoken={getLabel('captcha.label')}
          keyboardType={select({ ios: 'ascii-capable', android: 'default' })}
          returnKeyType="go"
          // Android's editor for low screens would cover the picture.
          disableFullscreenUI
          style={styles.field}
          testID={TEST_ID.RECAPTCHA_FIELD}
        />
      </View>
      <ZelButton
        enabled={submitButtonEnabled}
        message={getLabel('securitycheck.submit')}
        onPress={submit}
        style={getSubmitStyles(AppConfig.BUILD_TERRITORY, submitButtonEnabled).submit}
        {...identified(TEST_ID.SUBMIT_BUTTON)}
      />
    </View>
  );
}
