import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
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
const email = `bo${Date.now()}@gb.example`;
const answers: Record<string, string> = {
  firstName: 'Bo',
  lastName: 'Lee',
  postcode: 'SW1A 1AA',
  houseNumber: '10',
  email,
  emailConfirmed: email,
  password: 'evening-1',
};
const Screen = ReduxComponent(StartupStack);

test('whoever signs in is greeted, and the host closes the screen', async () => {
  await initialise();
  render(<Screen />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('sign_in_button'));
  fireEvent.changeText(screen.getByTestId('userIdentifier_field'), 'Ada@gb.example');
  fireEvent.changeText(screen.getByTestId('password_field'), 'television');
  fireEvent.press(screen.getByTestId('zel_button_enabled'));
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toEqual([[true]]));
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

test('where nothing can be bought, joining leads to the account at once, and that into the app', async () => {
  await initialise();
  render(<Screen />, { wrapper: Root });
  fireEvent.press(await screen.findByTestId('join_now_button'));
  for (const { fields } of Object.values(signUpSteps)) {
    for (const { id } of fields) fireEvent.changeText(await screen.findByTestId(`${id}Field`), answers[id]!);
    fireEvent.press(screen.getAllByTestId('next_button').at(-1)!);
  }
  fireEvent(await screen.findByTestId('termsSwitch'), 'valueChange', true);
  fireEvent.press(screen.getByTestId('create_account_button'));
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toEqual([[true]]));
  await act(() => device.settle());
});
