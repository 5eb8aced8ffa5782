import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { Image, type TextInput, TouchableOpacity, View, type ViewProps } from 'react-native';
import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../../foundation/analytics/TrackingUtil';
import { AppConfig } from '../../foundation/AppConfig';
import { mergePPT } from '../../foundation/TerritoryUtils';
import { withPlainApostrophes } from '../../foundation/texts';
import { getAccessibilityLabel, getLabel } from '../../labels/getLabel';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { createStyles } from '../../ui/styles';
import { TEST_ID } from '../../ui/testIds';
import { ZelButton } from '../../ui/ZelButton';
import { ClearableInput } from '../ClearableInput';
import { getSignInStyles, getSubmitStyles } from './SignInStyles';
import { signInSections } from './signInTracking';

const { INTERACTION_TYPE, LINK_DETAIL_VALUE, PAGE_TYPE, SCREEN_NAME, SCREEN_TYPE, TRACK_ACTIONS } = AnalyticsConstants;

const NAMES = ['userIdentifier', 'password'] as const;
type Name = (typeof NAMES)[number];
const NOTHING: Readonly<Record<Name, string>> = { userIdentifier: '', password: '' };

export type SignInFormHandle = {
  getUsernameField: () => string;
  focusPasswordField: () => void;
  dismissKeyboard: () => void;
  hidePasswordField: () => void;
};
type Props = ViewProps & {
  enabled?: boolean;
  userIdentifierMaxLength?: number;
  passwordMaxLength?: number;
  onSignInPressed: (userIdentifier: string, password: string) => Promise<unknown>;
  onFocusChanged?: () => void;
  /** The marketing campaign that brought the user here. */
  campaign?: { identifier?: string; action?: string };
  ref?: Ref<SignInFormHandle>;
};

/** Whether what was typed goes after each attempt. No market has it so today. */
const shouldClearFields = () => mergePPT({ default: { shouldClearFields: false } }).shouldClearFields;

const getStyles = createStyles(() => ({
  submitWrapper: { width: 288, marginBottom: 5 },
  /** No market lets passwords be shown today. */
  visibility: { display: 'none', position: 'absolute', right: 0, width: 44, height: 44 },
  visibilityIcon: { width: 24 },
}));

/** Takes the credentials. Signing in, and what is said of it, are the caller's. */
export function SignInForm({
  enabled: startsEnabled = false,
  userIdentifierMaxLength,
  passwordMaxLength,
  onSignInPressed,
  onFocusChanged,
  campaign,
  ref,
  ...props
}: Props) {
  const [texts, setTexts] = useState(NOTHING);
  const [lastFocused, setLastFocused] = useState<Name>();
  const [hidesPassword, setHidesPassword] = useState(true);
  const inputs = { userIdentifier: useRef<TextInput>(null), password: useRef<TextInput>(null) };
  const enabled = texts === NOTHING ? startsEnabled : NAMES.every((name) => texts[name] !== '');
  const userIdentifier = withPlainApostrophes(texts.userIdentifier).trim();

  const trackPage = useEffectEvent(() => {
    const { identifier, action } = campaign ?? {};
    Analytics.trackState(signInSections(), {
      pageType: PAGE_TYPE.LOGIN,
      ...(identifier && action && { campaign: identifier, campaignAction: action }),
    });
  });
  useEffect(() => trackPage(), []);

  const focus = (name: Name) => inputs[name].current?.focus();
  const dismissKeyboard = () => NAMES.forEach((name) => inputs[name].current?.blur());
  useImperativeHandle(ref, () => ({
    getUsernameField: () => userIdentifier,
    focusPasswordField: () => focus('password'),
    dismissKeyboard,
    hidePasswordField: () => setHidesPassword(true),
  }));

  async function signIn() {
    dismissKeyboard();
    const linkDetails = buildLinkDetails(
      SCREEN_TYPE.SIGN_IN,
      SCREEN_NAME.SIGN_IN,
      '',
      LINK_DETAIL_VALUE.SUBMIT,
      INTERACTION_TYPE.CLICK,
    );
    Analytics.trackAction(TRACK_ACTIONS.LOGIN_STARTED, signInSections(), { pageType: PAGE_TYPE.LOGIN, linkDetails });
    // The caller tells of failures.
    await onSignInPressed(userIdentifier, texts.password).catch(() => undefined);
    if (shouldClearFields()) setTexts({ ...NOTHING });
  }

  function field(name: Name, other: Name) {
    return {
      ref: inputs[name],
      value: texts[name],
      wasFocused: lastFocused === name,
      placeholder: getLabel(`${name}.label`),
      spoken: getAccessibilityLabel(`${name}.label.accessibility`),
      returnKeyType: texts[other] ? 'go' : 'next',
      // Password managers fill both fields at the same moment.
      onChangeText: (text: string) => setTexts((last) => ({ ...last, [name]: text })),
      onFocus() {
        setLastFocused(name);
        onFocusChanged?.();
      },
      onSubmitEditing() {
        if (!texts[other]) focus(other);
        else if (texts[name]) void signIn();
      },
    } as const;
  }

  const styles = getStyles();
  return (
    <View style={getSignInStyles().form} {...props}>
      <ClearableInput
        {...field('userIdentifier', 'password')}
        keyboardType="email-address"
        maxLength={userIdentifierMaxLength}
        testID={TEST_ID.USER_IDENTIFIER}
      />
      <ClearableInput
        {...field('password', 'userIdentifier')}
        secureTextEntry={hidesPassword}
        maxLength={passwordMaxLength}
        testID={TEST_ID.PASSWORD}
      >
        <TouchableOpacity
          style={styles.visibility}
          onPress={() => setHidesPassword(!hidesPassword)}
          accessibilityRole="button"
          accessibilityHint={getAccessibilityLabel('password.visibility.button.accessibility.hint')}
          {...identified(
            TEST_ID.PASSWORD_VISIBILITY_BUTTON,
            getAccessibilityLabel(
              `password.visibility.button.${hidesPassword ? 'hide' : 'show'}.selected.accessibility`,
            ),
          )}
        >
          <Image
            source={hidesPassword ? Images.signin.showPassword : Images.signin.hidePassword}
            style={styles.visibilityIcon}
          />
        </TouchableOpacity>
      </ClearableInput>
      <ZelButton
        enabled={enabled}
        message={getLabel('signin.submit')}
        onPress={() => void signIn()}
        buttonWrapperStyle={styles.submitWrapper}
        style={getSubmitStyles(AppConfig.BUILD_TERRITORY, enabled).submit}
        {...identified(`zel_button_${enabled ? 'enabled' : 'disabled'}`)}
      />
    </View>
  );
}
