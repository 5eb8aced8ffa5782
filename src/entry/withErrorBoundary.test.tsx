import { act, render, screen } from '@testing-library/react-native';
import { Alert, Text } from 'react-native';
import { nativeModules } from '../../simulator/nativeModules';
import { withErrorBoundary } from './withErrorBoundary';

let isBroken: boolean;
function Screen() {
  if (isBroken) throw new TypeError('No such thing');
  return <Text>Fine</Text>;
}

const finish = jest.spyOn(nativeModules.RNViewHelper, 'finishActivity');
const alert = jest.spyOn(Alert, 'alert');
beforeEach(() => {
  isBroken = true;
  jest.clearAllMocks();
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
});
const log = jest.spyOn(console, 'warn').mockImplementation(() => undefined);

test.each([
  ['InProductNotificationModal', 1, 0],
  ['MenuScreen', 0, 0],
  ['StartupStack', 0, 1],
])('%s, when it cannot be drawn, ends itself (%d) or offers to try again (%d)', (name, ended, offered) => {
  const Whole = withErrorBoundary(name, Screen);
  render(<Whole />);
  expect([finish.mock.calls.length, alert.mock.calls.length]).toEqual([ended, offered]);
  expect(log).toHaveBeenCalledWith('Failure', name, { name: 'TypeError' });
  if (!offered) return;
  isBroken = false;
  act(() => void alert.mock.lastCall![2]![0]!.onPress!());
  screen.getByText('Fine');
});
