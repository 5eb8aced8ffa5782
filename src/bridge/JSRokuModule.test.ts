import { tvBox } from '../../simulator/tvBox';
import { simulateDevice } from '../../test/device';
import { toggleFeature } from '../foundation/documents/featureToggles';
import { initialise } from '../startup/StartupService';
import { getStore } from '../state/store';
import { JSRokuModule } from './JSRokuModule';

const device = simulateDevice();
const told = () =>
  device.calls.filter(({ module }) => module === 'RNRoku').map(({ method, args }) => [method, ...args]);

async function hostIsTold(method: string): Promise<void> {
  while (!told().some(([name]) => name === method)) await new Promise((resolve) => setTimeout(resolve, 50));
}

test('the host connects to a box of the list, until casting is turned off', async () => {
  device.choose({ scene: ['tv-box'] });
  await initialise();
  await JSRokuModule.connectDevice('unknown');
  await hostIsTold('updateDevices');
  const box = expect.objectContaining({ deviceId: tvBox.deviceId, deviceName: 'Living room' }) as object;
  await JSRokuModule.connectDevice(tvBox.deviceId);
  expect(told()).toEqual([
    ['deviceConnectionFail', 'unknown', 'Could not connect to roku device with id unknown'],
    ['updateDevices', [box]],
    ['deviceConnected', box],
  ]);

  getStore().dispatch(toggleFeature('downloads.kids', false));
  expect(told()).toHaveLength(3);
  getStore().dispatch(toggleFeature('roku', false));
  expect(told().slice(3)).toEqual([['updateDevices', []]]);
  expect(getStore().getState().roku).toMatchObject({ devices: [], connectedDevice: null });
  JSRokuModule.disconnectDevice();
});
