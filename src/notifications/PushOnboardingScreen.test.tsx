import { fireEvent, render, screen } from '@testing-library/react-native';
import { onHostCall } from '../../simulator/nativeModules';
import { PushOnboardingScreen } from './PushOnboardingScreen';

test('the host hears of each choice', () => {
  const calls: string[] = [];
  onHostCall(({ module, method }) => calls.push(`${module}.${method}`));
  render(<PushOnboardingScreen />);
  fireEvent.press(screen.getByTestId('accept_button'));
  fireEvent.press(screen.getByTestId('deny_button'));
  expect(calls).toEqual(['RNPushOnboarding.accept', 'RNPushOnboarding.deny']);
});
