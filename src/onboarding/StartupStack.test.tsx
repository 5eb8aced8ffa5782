import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AccessibilityInfo, Alert, DeviceEventEmitter } from 'react-native';
import { buyer } from '../../simulator/appStore';
import { captchaText } from '../../simulator/backend/identity/routes';
import type { Settings } from '../../simulator/settings';
import { simulateDevice } from '../../test/device';
import { Root } from '../entry/Root';
import { ServiceLocator } from '../foundation/ServiceLocator';
import { getLabel } from '../labels/getLabel';
import { initialise } from '../startup/StartupService';
import { signUpSuccess } from '../state/signUpStatus';
import { getStore, resetStore } from '../state/store';
import { selectProduct } from '../state/storeKit';
import { StartupController } from './StartupController';
import { StartupStack } from './StartupStack';

const device = simulateDevice();
// The app goes on by itself between the steps of a test.
beforeEach(() => Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));
const alert = jest.spyOn(Alert, 'alert');
const handedOver = () => device.callsOf('RNSignInCommunicator.onSignInSuccess').length;
const tracked = () =>
  device
    .callsOf('RNAnalytics.trackAction')
    .map(([name, sections]) => [name, (sections as { sectionValue: string }[])[1]?.sectionValue]);

async function open(settings: Partial<Settings> = {}) {
  device.choose(settings);
  resetStore();
  await initialise();
  alert.mockClear();
  render(<StartupStack />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('sign_in_button'));
}

function signIn(password = 'television') {
  fireEvent.changeText(screen.getByTestId('userIdentifier_field'), 'ada@gb.example');
  expect(screen.getByTestId('zel_button_disabled')).toBeDisabled();
  fireEvent.changeText(screen.getByTestId('password_field'), password);
  fireEvent.press(screen.getByTestId('zel_button_enabled'));
}

/** The title and the message of the next alert, whose button is pressed. */
async function closeAlert() {
  await waitFor(() => expect(alert).toHaveBeenCalled());
  const [title, message, buttons] = alert.mock.lastCall!;
  alert.mockClear();
  buttons![0]!.onPress!();
  return [title, message];
}

/** The host shows the start before there are services: what stands around it can't know yet that passes are on sale. */
test('the start leads on once the app and the host are ready, and whoever joins there can choose a pass', async () => {
  resetStore();
  ServiceLocator.reset();
  render(<StartupController />, { wrapper: Root });
  await initialise();
  await act(() => device.settle());
  expect(screen.queryByTestId('join_now_button')).not.toBeOnTheScreen();
  DeviceEventEmitter.emit('NativeInitialisationFinished');
  fireEvent.press(await screen.findByTestId('join_now_button'));
  await screen.findByTestId('MOVIES_pass_selection_button');
});

test('a refused password is told of and stays; two presses are one attempt, and the host takes over', async () => {
  await open();
  signIn('a-guess');
  expect((await closeAlert())[0]).toBe('Incorrect username/password');
  expect(screen.getByTestId('password_field')).toHaveProp('value', 'a-guess');
  expect(handedOver()).toBe(0);

  fireEvent.changeText(screen.getByTestId('password_field'), 'television');
  fireEvent.press(screen.getByTestId('zel_button_enabled'));
  fireEvent.press(screen.getByTestId('zel_button_enabled'));
  screen.getByText('Authenticating...');
  // Back waits, also for the swipe, which the system makes.
  expect(screen.UNSAFE_queryAllByProps({ preventNativeDismiss: true })).not.toEqual([]);
  fireEvent.press(screen.getByTestId('back_button'));
  screen.getByTestId('password_field');
  await waitFor(() => expect(handedOver()).toBe(1));
  await act(() => device.settle());
  expect(handedOver()).toBe(1);
  expect(tracked()).toEqual([
    ['loginStarted', 'sign in'],
    ['loginError', 'sign in'],
    ['loginStarted', 'sign in'],
    ['loginStarted', 'sign in'],
    ['loginComplete', 'sign in'],
  ]);
});

test('where the host takes the steps after a sign-in, the passes on sale to the user are loaded all the same', async () => {
  await open({ features: 'nativeSignIn' });
  signIn();
  await waitFor(() => expect(getStore().getState().products.products).not.toEqual([]));
});

test('a captcha can be heard, and left; a wrong answer brings another, and the right one signs in', async () => {
  await open({ scene: ['captcha'] });
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValueOnce(true);
  signIn();
  const shownCaptcha = () => {
    const { uri } = screen.getByTestId('captcha_image').props.source as { uri: string };
    return /captcha\/([^/]+)/.exec(uri)![1]!;
  };
  const answer = (text: string) => {
    fireEvent.changeText(screen.getByTestId('recaptcha_field'), text);
    fireEvent.press(screen.getByTestId('submit_button'));
  };
  await screen.findByTestId('recaptcha_field');
  await act(() => device.settle());
  fireEvent.press(screen.getByLabelText('Captcha'));
  expect(device.callsOf('RNAudioPlayer.play')).toEqual([[expect.stringContaining(shownCaptcha())]]);
  fireEvent.press(screen.getByTestId('cancel-button'));
  expect(screen.queryByTestId('recaptcha_field')).toBeNull();

  fireEvent.press(screen.getByTestId('zel_button_enabled'));
  await screen.findByTestId('recaptcha_field');
  const first = shownCaptcha();
  answer('wrong');
  expect(await closeAlert()).toEqual(['Sorry, the characters do not match', 'Please try again with a new Captcha']);
  expect(shownCaptcha()).not.toBe(first);
  await waitFor(() => expect(screen.getByTestId('recaptcha_field')).toHaveProp('value', ''));

  answer(captchaText(shownCaptcha()));
  await waitFor(() => expect(handedOver()).toBe(1));
  expect(tracked().slice(-2)).toEqual([
    ['loginCaptchaError', 'sign in-captcha'],
    ['loginComplete', 'sign in-captcha'],
  ]);
});

test('the page for a forgotten password closes as soon as it leads elsewhere, and says when it can’t be had', async () => {
  await open();
  fireEvent.press(screen.getByTestId('forgotten_details_link'));
  const page = screen.getByTestId('web view');
  const { uri } = page.props.source as { uri: string };
  const mayLoad = page.props.onShouldStartLoadWithRequest as (request: object) => boolean;
  expect(mayLoad({ url: `${uri}/sent`, isTopFrame: true })).toBe(true);
  expect(mayLoad({ url: 'https://evil.test/', isTopFrame: false })).toBe(true);
  fireEvent(page, 'loadStart', { nativeEvent: { url: uri } });
  screen.getByTestId('web view');
  fireEvent(page, 'loadStart', { nativeEvent: { url: 'https://evil.test/' } });
  expect(screen.queryByTestId('web view')).toBeNull();

  fireEvent.press(screen.getByTestId('forgotten_details_link'));
  fireEvent(screen.getByTestId('web view'), 'error', { nativeEvent: { code: -1009 } });
  screen.getByText(getLabel('myaccount.generic_error'));
  fireEvent.press(screen.getByText(getLabel('signin.done')));
  fireEvent.press(screen.getByTestId('forgotten_details_link'));
  expect(screen.getByTestId('web view')).toHaveProp('incognito', true);
});

test('the pass picked before there was an account is bought once there is one, once', async () => {
  await open({ scene: ['signed-in', 'app-store-customer'] });
  const product = { productId: 'qortv.movies.month.subs.01', passName: 'Movies' };
  getStore().dispatch(selectProduct(product));
  getStore().dispatch(signUpSuccess());
  fireEvent.press(screen.getByTestId('join_now_button', { includeHiddenElements: true }));
  await waitFor(() => expect(getStore().getState().storeKit.purchasedProducts).toEqual([product.productId]));
  await act(() => device.settle());
  expect(device.callsOf('RNZelStoreKit.purchaseProduct')).toEqual([[product.productId]]);
  expect(screen.queryByTestId('back_button')).toBeNull();

  await initialise();
  await act(() => device.settle());
  screen.getByText('Start Watching');
});

test.each(['ask', 'fail'] as const)(
  'when the store answers with "%s", the app opens without a pass',
  async (answer) => {
    await open({ scene: ['signed-in', 'app-store-customer'] });
    jest.spyOn(buyer, 'confirm').mockResolvedValueOnce(answer);
    getStore().dispatch(selectProduct({ productId: 'qortv.movies.month.subs.01', passName: 'Movies' }));
    getStore().dispatch(signUpSuccess());
    fireEvent.press(screen.getByTestId('join_now_button', { includeHiddenElements: true }));
    await act(() => device.settle());
    fireEvent.press(screen.getByText('Get QOR Membership later'));
    expect(handedOver()).toBe(1);
  },
);

test('without the sign-up it opens on the sign-in, with nothing to go back to; legal pages lie over it', async () => {
  device.choose({ features: '-signUpJourney' });
  await initialise();
  render(<StartupStack />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('data_privacy_link'));
  fireEvent.press(await screen.findByTestId('done_button'));
  expect(screen.queryByTestId('done_button')).toBeNull();
  screen.getByTestId('userIdentifier_field');
  expect(screen.queryByTestId('back_button')).toBeNull();
  // The app store doesn't let an app lead to where accounts are sold.
  expect(screen.queryByRole('link')).not.toBeOnTheScreen();
});
