import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { simulateDevice } from '../../test/device';
import { getServer } from '../foundation/documents/SettingsService';
import { DebugSettingsScreen } from './DebugSettingsScreen';
import { initialise } from '../startup/StartupService';

const device = simulateDevice();

test('a tester chooses a server, and the app starts anew with it', async () => {
  device.choose({ territory: 'IE', environment: 'internal' });
  await initialise();
  render(<DebugSettingsScreen />);
  fireEvent.press(await screen.findByText('DEV'));
  await waitFor(() => expect(screen.getByRole('radio', { name: 'DEV' })).toBeChecked());
  expect(await getServer()).toBe('DEV');

  device.calls.length = 0;
  fireEvent.press(screen.getByRole('button'));
  await initialise();
  expect(device.callsOf('RNViewHelper.finishActivity')).toHaveLength(1);
  expect(device.callsOf('RNInitialisation.launchApp')).toHaveLength(1);
  expect([...device.requests].some(({ url }) => url.includes('/DEV/IE/'))).toBe(true);
});
