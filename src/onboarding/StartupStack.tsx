import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ComponentType, useState } from 'react';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import type { AppScreens } from '../host/appContract';
import { getLabel } from '../labels/getLabel';
import { KavorDetailsScreen } from '../passes/KavorDetailsScreen';
import { PassDetailsScreen } from '../passes/PassDetailsScreen';
import { PassSelectionScreen } from '../passes/PassSelectionScreen';
import { Colors } from '../ui/Colors';
import { FONT_REGULAR } from '../ui/fonts';
import { identified } from '../ui/identified';
import { NavigationBackButton } from '../ui/NavigationBackButton';
import { navigationTheme } from '../ui/navigationTheme';
import { SafeAreaStackHeaderContainer } from '../ui/SafeAreaStackHeader';
import { ZelButton } from '../ui/ZelButton';
import { getPropFromNavigationParams, type Navigation, startupRoutes } from '../navigation/navigateTo';
import { SignInRequest, SignInScreen } from './sign-in/SignInScreen';
import { type SignUpStep, signUpSteps } from './sign-up/signUpSteps';
import {
  AddressScreen,
  EmailConfirmationScreen,
  EmailScreen,
  NameScreen,
  PasswordScreen,
} from './sign-up/SignUpStepScreens';
import { TermsScreen } from './sign-up/TermsScreen';
import { WebViewScreen } from './web-pages/WebViewScreen';
import { WelcomeScreen } from './welcome/WelcomeScreen';

type Options = NativeStackNavigationOptions;
type OptionsOf = (screen: { route: { name: string; params?: object }; navigation: Navigation }) => Options;
/** A screen loads when it is first shown. */
type Screens<Routes> = Record<keyof Routes, () => ComponentType>;

/** A stack of some routes, in their order; the first is where it starts. */
function createStack<Routes extends object>(routes: Routes, screens: Screens<Routes>, options: Options | OptionsOf) {
  const Stack = createNativeStackNavigator<Record<string, object | undefined>>();
  const names = Object.keys(routes) as (keyof Routes & string)[];
  return function RouteStack() {
    return (
      <Stack.Navigator screenOptions={options}>
        {names.map((name) => (
          <Stack.Screen key={name} name={name} getComponent={screens[name]} />
        ))}
      </Stack.Navigator>
    );
  };
}

const noHeader: Options = { headerShown: false };
const modal: Options = { ...noHeader, animation: 'slide_from_bottom' };
const ownHeader: Options = {
  header: (props) => <SafeAreaStackHeaderContainer {...props} />,
  headerTitleAlign: 'center',
  headerShadowVisible: false,
  headerTintColor: Colors.WHITE,
  headerTitleStyle: { color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 16, fontWeight: '400' },
};

const webViewOptions: OptionsOf = ({ navigation, route }) => ({
  ...ownHeader,
  title: getPropFromNavigationParams({ route }, 'title', ''),
  headerStyle: { backgroundColor: Colors.TERTIARY_200 },
  headerLeft: () => null,
  headerRight: () => (
    <ZelButton
      enabled
      message={getLabel('signin.done')}
      onPress={() => navigation.goBack()}
      messageStyle={{ padding: 8, fontSize: 14 }}
      textProps={{ maxFontSizeMultiplier: 1.2 }}
      {...identified('done_button')}
    />
  ),
});

export const accountCreationOptions: OptionsOf = ({ navigation, route: { name } }) => ({
  ...ownHeader,
  title: getLabel(name === 'Terms' ? 'signup.terms.navigation.title' : 'navigation.title'),
  headerStyle: { minHeight: 65, backgroundColor: Colors.SECONDARY_200 } as Options['headerStyle'],
  headerLeft: () => {
    const step: SignUpStep | undefined = signUpSteps[name as keyof typeof signUpSteps];
    return <NavigationBackButton navigation={navigation} destination={step?.back} title=" " />;
  },
});

const { SignIn, Registration } = startupRoutes;
const WebViewStack = createStack(SignIn.WebViewScreen, { WebViewScreen: () => WebViewScreen }, webViewOptions);
const SignInStack = createStack(SignIn.SignIn, { SignIn: () => SignInScreen }, noHeader);
const RootSignInStack = createStack(SignIn, { SignIn: () => SignInStack, WebViewScreen: () => WebViewStack }, modal);
const PassesStack = createStack(
  Registration.Passes,
  {
    PassSelection: () => PassSelectionScreen,
    KavorDetails: () => KavorDetailsScreen,
    PassDetails: () => PassDetailsScreen,
  },
  ({ route: { name } }) => ({ ...noHeader, animation: name === 'KavorDetails' ? 'slide_from_bottom' : 'fade' }),
);
const AccountCreationStack = createStack(
  Registration.CreateAccount,
  {
    Name: () => NameScreen,
    Terms: () => TermsScreen,
    Email: () => EmailScreen,
    EmailConfirmation: () => EmailConfirmationScreen,
    Address: () => AddressScreen,
    Password: () => PasswordScreen,
  },
  accountCreationOptions,
);
const RegistrationStack = createStack(
  Registration,
  { Passes: () => PassesStack, CreateAccount: () => AccountCreationStack, WebViewScreen: () => WebViewStack },
  modal,
);

const SignInOnly = createStack({ SignIn }, { SignIn: () => RootSignInStack }, noHeader);
const SignUpJourney = createStack(
  { Welcome: null, SignIn, Registration },
  { Welcome: () => WelcomeScreen, SignIn: () => RootSignInStack, Registration: () => RegistrationStack },
  noHeader,
);

/** Signing in, and, where it is switched on, the way from the welcome through a pass to an account. */
export function StartupStack(request: AppScreens['StartupStack']) {
  const [Routes] = useState(() => (isFeatureEnabled(Features.SIGN_UP_SCREEN) ? SignUpJourney : SignInOnly));
  return (
    <SignInRequest value={request}>
      <NavigationContainer theme={navigationTheme} documentTitle={{ enabled: false }}>
        <Routes />
      </NavigationContainer>
    </SignInRequest>
  );
}
