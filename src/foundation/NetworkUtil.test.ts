import NetInfo from '@react-native-community/netinfo';
import { setConnection } from '../../simulator/libraries/netinfo';
import { registerServices } from '../../test/services';
import { getStore } from '../state/store';
import { isConnected, networkStateListener, setInitialNetworkState, setNetworkState } from './NetworkUtil';

const typeInStore = () => getStore().getState().network.networkState;

beforeEach(() => registerServices());

test('reads flag and type by themselves', async () => {
  // A platform can't always tell.
  jest.spyOn(NetInfo, 'fetch').mockResolvedValueOnce({ isConnected: null } as never);
  await setInitialNetworkState();
  expect(isConnected()).toBe(true);
  setConnection('none');
  await setNetworkState();
  expect([isConnected(), typeInStore()]).toEqual([true, 'none']);
  await setInitialNetworkState();
  expect(isConnected()).toBe(false);
});

test('runs the tasks at every report of a connection, and hands every type on', () => {
  const log = jest.spyOn(console, 'warn').mockReturnValue();
  const tasks = [jest.fn(), jest.fn()];
  const replaced = jest.fn();
  const onConnectionChange = jest.fn();
  networkStateListener([replaced]);
  networkStateListener(tasks, onConnectionChange);

  setConnection('none');
  expect([isConnected(), typeInStore()]).toEqual([false, 'none']);
  expect(tasks[0]).not.toHaveBeenCalled();

  setConnection('wifi');
  setConnection('cellular');
  expect([isConnected(), typeInStore()]).toEqual([true, 'cellular']);
  for (const task of tasks) expect(task).toHaveBeenCalledTimes(2);

  tasks[0]!.mockImplementation(() => {
    throw new Error('at once');
  });
  setConnection('wifi');
  expect(tasks[1]).toHaveBeenCalledTimes(2);
  expect(log).toHaveBeenCalledTimes(1);
  expect(replaced).not.toHaveBeenCalled();
  expect(onConnectionChange.mock.calls.flat()).toEqual(['none', 'wifi', 'cellular', 'wifi']);
  networkStateListener([]);
  setConnection('none');
  expect(onConnectionChange).toHaveBeenLastCalledWith('none');
});
