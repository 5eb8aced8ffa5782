import { DarkTheme, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ComponentProps, type ComponentType, useEffect, useState } from 'react';
import { View } from 'react-native';
import { fetchInAppPurchaseDataForAppleBilling } from '../../src/commerce/InAppPurchaseActions';
import { KAVOR_ID } from '../../src/commerce/PassConstants';
import { getHexoConfig } from '../../src/foundation/documents/HexoConfigService';
import { isIOS } from '../../src/host/platform';
import { UI_NOTIFIABLE_ERRORS } from '../../src/identity/sign-in/SignInServiceConstants';
import { accountCreationOptions } from '../../src/onboarding/StartupStack';
import { ForgotPassword } from '../../src/onboarding/sign-in/ForgotPassword';
import { SignInForm } from '../../src/onboarding/sign-in/SignInForm';
import { SignInRecaptchaScreen } from '../../src/onboarding/sign-in/SignInRecaptchaScreen';
import { SignInScreen } from '../../src/onboarding/sign-in/SignInScreen';
import { SignUpForm } from '../../src/onboarding/sign-up/SignUpForm';
import {
  AddressScreen,
  EmailConfirmationScreen,
  EmailScreen,
  NameScreen,
  PasswordScreen,
} from '../../src/onboarding/sign-up/SignUpStepScreens';
import { TermsScreen } from '../../src/onboarding/sign-up/TermsScreen';
import { ValidationError } from '../../src/onboarding/sign-up/ValidationError';
import { WebPage } from '../../src/onboarding/web-pages/WebPage';
import { WelcomeScreen } from '../../src/onboarding/welcome/WelcomeScreen';
import { KavorDetailsScreen } from '../../src/passes/KavorDetailsScreen';
import { PassDetailsScreen } from '../../src/passes/PassDetailsScreen';
import { describeCard } from '../../src/passes/PassSelectionListItem';
import { PassSelectionScreen } from '../../src/passes/PassSelectionScreen';
import type { CategoryPromotionRecord } from '../../src/state/promotions';
import { getStore, type RootState } from '../../src/state/store';
import { Sample, Samples } from './Samples';
import { WithState } from './WithState';

const Stack = createNativeStackNavigator<{ Screen: object | undefined }>();

type Change = (state: RootState) => Partial<RootState>;

/** A screen in a stack of its own, over a state that is changed in parts. */
const screen =
  (
    Screen: ComponentType,
    change: Change = () => ({}),
    getParams: () => object | undefined = () => undefined,
    options: ComponentProps<typeof Stack.Navigator>['screenOptions'] = { headerShown: false },
  ) =>
  () => (
    <WithState change={change}>
      <NavigationContainer theme={DarkTheme} documentTitle={{ enabled: false }}>
        <Stack.Navigator screenOptions={options}>
          <Stack.Screen name="Screen" component={Screen} initialParams={getParams()} />
        </Stack.Navigator>
      </NavigationContainer>
    </WithState>
  );

/** A step of the sign-up, under its header. */
const step = (Screen: ComponentType, change?: Change) => screen(Screen, change, undefined, accountCreationOptions);

/** With the passes of the simulated app store, which Android lacks. */
const withPasses = (Screen: ComponentType) => () => {
  const [hasPasses, setHasPasses] = useState(false);
  useEffect(() => {
    const offers = getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());
    void offers.then(() => setHasPasses(categories().length > 0));
  }, []);
  return hasPasses && <Screen />;
};

const categories = () => getStore().getState().promotions.promotions as CategoryPromotionRecord[];
const bought =
  (getIds: () => string[]): Change =>
  ({ storeKit, signUpStatus }) => ({
    storeKit: { ...storeKit, purchasedProducts: getIds() },
    // Whoever has an account on Android goes on into the app.
    signUpStatus: { ...signUpStatus, success: isIOS() },
  });
const failed =
  (error: keyof typeof UI_NOTIFIABLE_ERRORS): Change =>
  ({ signUpStatus }) => ({ signUpStatus: { ...signUpStatus, error: UI_NOTIFIABLE_ERRORS[error] } });

const nothing = () => undefined;
const resolved = () => Promise.resolve();

const LONG = 'firstName.invalid.characters.startorend';
const name = { id: 'firstName', label: 'First name', placeholder: 'First name', validationError: '' } as const;
const Form = (props: Partial<ComponentProps<typeof SignUpForm>>) => (
  <View style={{ width: 360, maxWidth: '100%', height: 420 }}>
    <SignUpForm
      title="What's your name?"
      fields={[{ ...name, value: '' }]}
      handleChange={nothing}
      focusUpdate={nothing}
      onPress={nothing}
      buttonLabel="Next"
      isValidated={false}
      keyboardVerticalOffset={0}
      accessibilityLabels={{ title: 'title', button: 'button', validationText: 'text' }}
      {...props}
    />
  </View>
);

const password = { ...name, id: 'password', type: 'password', value: 'television1' } as const;

const Forms = () => (
  <Samples>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 16 }}>
      <Sample name="Empty">
        <Form />
      </Sample>
      <Sample name="One field is wrong">
        <Form
          isValidated
          fields={[
            { ...name, value: '-Ann', validationError: LONG },
            { ...name, id: 'lastName', value: 'Lee' },
          ]}
        />
      </Sample>
      <Sample name="The form is wrong">
        <Form isValidated validationError="confirmEmail.must.match.email" fields={[{ ...name, value: 'ann@gb' }]} />
      </Sample>
      <Sample name="Passwords: before and after the check">
        <Form fields={[password]} />
        <Form fields={[password]} isValidated />
      </Sample>
      <Sample name="A box that can be pressed">
        <ValidationError errors={['signup.email_error.label', 'signup.email_error.hyperlink']} onPress={nothing} />
      </Sample>
      <Sample name="Signing in">
        <SignInForm onSignInPressed={resolved} />
      </Sample>
      <Sample name="The link beside it, free and busy">
        <ForgotPassword loadingSignInResponse={false} />
        <ForgotPassword loadingSignInResponse />
      </Sample>
    </View>
  </Samples>
);

const Captcha = ({ isLoading }: { isLoading: boolean }) => (
  <SignInRecaptchaScreen
    recaptchaImageUrl="/identity/captcha/1/image"
    onSubmitPress={resolved}
    refreshCaptcha={nothing}
    loadingCaptchaResponse={isLoading}
    onCancelPress={nothing}
  />
);

export const onboarding: Record<string, ComponentType> = {
  Welcome: screen(WelcomeScreen),
  'Sign-in': screen(SignInScreen),
  Captcha: () => <Captcha isLoading={false} />,
  'Captcha, busy': () => <Captcha isLoading />,
  'Sign-up forms': Forms,
  'Sign-up: name': step(NameScreen),
  'Sign-up: address': step(AddressScreen),
  'Sign-up: e-mail': step(EmailScreen),
  'Sign-up: e-mail again': step(EmailConfirmationScreen, ({ signUp }) => ({
    signUp: { ...signUp, email: 'ann@gb.example' },
  })),
  'Sign-up: password': step(PasswordScreen),
  'Sign-up: terms': step(TermsScreen),
  'Sign-up: terms, account refused': step(TermsScreen, failed('MALFORMED_RESONSE')),
  'Sign-up: terms, e-mail in use': step(TermsScreen, failed('EMAIL_IN_USE')),
  'Sign-up: terms, captcha': step(TermsScreen, ({ signUpStatus }) => ({
    signUpStatus: { ...signUpStatus, captchaId: '1', captchaUrl: '/identity/captcha/1/image' },
  })),
  'Legal page': () => <WebPage htmlEndpoint={getHexoConfig().HEXO_TERMS_OF_USE_URL} />,
  'Choose a pass': withPasses(screen(PassSelectionScreen)),
  'Choose a pass: one is bought': withPasses(
    screen(
      PassSelectionScreen,
      bought(() => [categories()[1]!.productIds[0]!]),
    ),
  ),
  'Choose a pass: loading': screen(PassSelectionScreen, ({ promotions }) => ({
    promotions: { ...promotions, loading: true },
  })),
  'Choose a pass: none on sale': screen(PassSelectionScreen, ({ promotions }) => ({
    promotions: { ...promotions, promotions: [], loading: false },
  })),
  'Passes of a category': withPasses(
    screen(PassDetailsScreen, undefined, () => ({
      item: describeCard(categories()[0]!, 1),
      passes: categories()[0]!.passList,
    })),
  ),
  'Kavor details': withPasses(
    screen(
      KavorDetailsScreen,
      bought(() => [KAVOR_ID]),
    ),
  ),
};
