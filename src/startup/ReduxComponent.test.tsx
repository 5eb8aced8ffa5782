import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { simulateDevice } from '../../test/device';
import { resetStore, useAppSelector } from '../state/store';
import { ReloadableReduxComponent } from './ReduxComponent';
import { initialise } from './StartupService';

const device = simulateDevice();
const launches = () => device.callsOf('RNInitialisation.launchApp').length;

const Screen = ({ title }: { title: string }) => (
  <Text>{title + (useAppSelector((state) => state.menu.menus) ? ' with a menu' : '')}</Text>
);
const isDrawn = () => screen.queryByText(/^Screen/) !== null;

test('in a release build a screen is there at once, whatever the state, and starts nothing', async () => {
  device.choose({ build: 'release' });
  resetStore();
  const Registered = ReloadableReduxComponent(Screen);
  render(<Registered title="Screen" />);
  screen.getByText('Screen');
  await act(initialise);
  screen.getByText('Screen with a menu');
  act(resetStore);
  screen.getByText('Screen');
  expect(launches()).toBe(1);
});

test('in a debug build a screen starts the app when nothing has, and waits for it', async () => {
  resetStore();
  const Registered = ReloadableReduxComponent(Screen);
  render(<Registered title="Screen" />);
  expect(isDrawn()).toBe(false);
  await waitFor(() => expect([isDrawn(), launches()]).toEqual([true, 1]));

  // As after a change of the test headers, which waits for the end of the start: the host draws its screens again.
  await act(device.settle);
  act(resetStore);
  expect(isDrawn()).toBe(false);
  screen.rerender(<Registered title="Screen, drawn again" />);
  await waitFor(() => expect([isDrawn(), launches()]).toEqual([true, 2]));
});
