import { act, fireEvent, render, screen, waitFor, waitForElementToBeRemoved } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import type { Settings } from '../../simulator/settings';
import { simulateDevice } from '../../test/device';
import { Root } from '../entry/Root';
import { initialise } from '../startup/StartupService';
import { ReduxComponent } from '../startup/ReduxComponent';
import { signUpSteps } from './sign-up/signUpSteps';
import { StartupStack } from './StartupStack';

const toasts: string[] = [];
jest.mock('react-native/Libraries/Components/ToastAndroid/ToastAndroid', () => ({
  __esModule: true,
  default: { show: (text: string) => toasts.push(text) },
}));

const device = simulateDevice();
// The app goes on by itself between the steps of a test.
beforeEach(() => Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));
const Screen = ReduxComponent(StartupStack);

/** Ireland asks whether somebody wants offers once its own texts have come: it is first, before those of another country. */
test.each<[string, Partial<Settings>, boolean]>([
  ['without offers for who isn’t asked', { territory: 'IE', scene: ['failing'], only: '/labels' }, false],
  ['without offers for who wants none', {}, true],
])('where nothing can be bought, joining leads to the account at once, %s', async (_, settings, isAsked) => {
  const email = `bo${Date.now()}@${(settings.territory ?? 'GB').toLowerCase()}.example`;
  const person = { firstName: 'Bo', lastName: 'Lee', postcode: 'SW1A 1AA', houseNumber: '10' };
  const answers: Record<string, string> = { ...person, email, emailConfirmed: email, password: 'evening-1' };
  device.choose(settings);
  await initialise();
  render(<Screen />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('join_now_button'));
  for (const { fields } of Object.values(signUpSteps)) {
    for (const { id } of fields) fireEvent.changeText(await screen.findByTestId(`${id}Field`), answers[id]!);
    fireEvent.press(screen.getAllByTestId('next_button').at(-1)!);
  }
  fireEvent(await screen.findByTestId('termsSwitch'), 'valueChange', true);
  if (isAsked) fireEvent(screen.getByTestId('emailOptInSwitch'), 'valueChange', false);
  else expect(screen.queryByTestId('emailOptInSwitch')).toBeNull();
  fireEvent.press(screen.getByTestId('create_account_button'));
  // An account that is being made can't be taken back.
  act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
  fireEvent.press(screen.getAllByTestId('back_button').at(-1)!);
  screen.getByTestId('create_account_button');
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toEqual([[true]]));
  const { body } = [...device.requests].find(({ url }) => url.includes('/signup/'))!;
  expect(Object.fromEntries(new URLSearchParams(String(body)))).toMatchObject({
    ...person,
    email,
    confirmEmail: email,
    password: 'evening-1',
    confirmPassword: 'evening-1',
    marketingConsent: 'false',
    emailMarketing: 'false',
    terms: 'true',
  });
  await act(() => device.settle());
});

test('whoever signs in is greeted, and the host closes the screen for the one that he was on his way to', async () => {
  await initialise();
  render(<Screen destination="account" origin="home" section="passes" />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('sign_in_button'));
  fireEvent.changeText(screen.getByTestId('userIdentifier_field'), 'Ada@gb.example');
  fireEvent.changeText(screen.getByTestId('password_field'), 'television');
  fireEvent.press(screen.getByTestId('zel_button_enabled'));
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toEqual([[true]]));
  expect(device.callsOf('RNViewHelper.startActivity')).toEqual([['account', 'home', { section: 'passes' }]]);
  expect(toasts).toEqual(['Signed in as ada@gb.example']);
});

test('the back key closes a legal page before the sign-in that it lies over', async () => {
  await initialise();
  render(<Screen />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('sign_in_button'));
  fireEvent.press(await screen.findByTestId('data_privacy_link'));
  await screen.findByTestId('done_button');
  const pressBack = () => act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
  pressBack();
  expect(screen.queryByTestId('done_button')).toBeNull();
  expect(device.callsOf('RNViewHelper.finishActivity')).toEqual([]);
  pressBack();
  expect(device.callsOf('RNViewHelper.finishActivity')).toHaveLength(1);
});

test('while somebody is being signed in, back waits: by the key and by the button', async () => {
  await initialise();
  render(<Screen />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('sign_in_button'));
  fireEvent.changeText(screen.getByTestId('userIdentifier_field'), 'ada@gb.example');
  fireEvent.changeText(screen.getByTestId('password_field'), 'a-guess');
  fireEvent.press(screen.getByTestId('zel_button_enabled'));
  const pressBoth = () => {
    act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
    fireEvent.press(screen.getByTestId('back_button'));
  };
  pressBoth();
  expect(device.callsOf('RNViewHelper.finishActivity')).toEqual([]);
  screen.getByText('Authenticating...');

  await screen.findByText('Forgotten your password');
  pressBoth();
  expect(device.callsOf('RNViewHelper.finishActivity')).toHaveLength(1);
  await waitForElementToBeRemoved(() => screen.queryByTestId('password_field'));
});
