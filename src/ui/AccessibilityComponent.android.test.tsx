/*
 * Checks which label a button carries: in the mock environment a test identifier takes the label's
 * place, while in production the label stays what a screen reader should say.
 */
import { render, screen } from '@testing-library/react-native';
import { configureHost } from '../../simulator/nativeModules';
import { ZelButton } from './ZelButton';

test.each([
  ['mock', 'submit', 'submit'],
  ['mock', undefined, 'Sign in'],
  ['production', 'submit', 'Sign in'],
] as const)('in the %s environment with the test identifier %s', (environment, testID, label) => {
  configureHost({ environment });
  render(<ZelButton testID={testID} accessibilityLabel="Sign in" message="Go" />);
  expect(screen.getByRole('button')).toHaveProp('accessibilityLabel', label);
});
