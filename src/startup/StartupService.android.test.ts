import { simulateDevice } from '../../test/device';
import { getStore } from '../state/store';
import { initialise, testReinitialise } from './StartupService';

const device = simulateDevice();
const calls = () => device.calls.filter(({ module }) => module === 'RNInitialisation').map(({ method }) => method);

test('on Android the host reads what it needs itself, and is only told to launch', async () => {
  await initialise();
  expect(calls().filter((method) => method !== 'addListener')).toEqual(['launchApp']);
  expect(getStore().getState().startupServiceStatus.nativeInitialised).toBe(true);
});

test('changed test headers count at once, and the host is asked to draw its screens anew', async () => {
  await testReinitialise();
  expect(calls()).toEqual(['prepareForReinitialise']);
  expect(getStore().getState().startupServiceStatus).toMatchObject({ initialised: false, initialising: false });
});
