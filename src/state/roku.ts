import type { RokuDevice } from '../host/records/devices';
import { slice } from './slice';

export const RokuActionTypes = {
  UPDATE_DEVICES: 'roku/UPDATE_DEVICES',
  REMOVE_DEVICES: 'roku/REMOVE_DEVICES',
  STOP_BROADCAST: 'roku/STOP_BROADCAST',
  START_BROADCAST: 'roku/START_BROADCAST',
  RESET_DEVICES: 'roku/RESET_DEVICES',
  DEVICE_CONNECTED: 'roku/DEVICE_CONNECTED',
  DEVICE_DISCONNECTED: 'ROKU/DEVICE_DISCONNECTED',
} as const;

export type RokuState = Readonly<{
  /** Whether the search that repeats itself has to end before its next turn. */
  stopBroadcast: boolean;
  connectedDevice: RokuDevice | null;
  devices: readonly RokuDevice[];
}>;
const initialState: RokuState = { stopBroadcast: false, connectedDevice: null, devices: [] };

/** A known box keeps its place and takes the scan's record, since its address may have changed. */
function merge(devices: readonly RokuDevice[], scan: readonly RokuDevice[]): RokuDevice[] {
  const lastPing = Date.now();
  const found = new Map<string, RokuDevice>();
  // Of a box that answers twice, the first answer counts.
  for (const device of scan) if (!found.has(device.deviceId)) found.set(device.deviceId, { ...device, lastPing });
  return [...new Map([...devices.map((device) => [device.deviceId, device] as const), ...found]).values()];
}

export const roku = slice(initialState, {
  [RokuActionTypes.UPDATE_DEVICES]: (state, { body }: { body: { devices: readonly RokuDevice[] } }) => ({
    devices: merge(state.devices, body.devices),
  }),
  [RokuActionTypes.REMOVE_DEVICES]: ({ devices }, { body }: { body: { deviceIds: readonly string[] } }) => ({
    devices: devices.filter(({ deviceId }) => !body.deviceIds.includes(deviceId)),
  }),
  [RokuActionTypes.DEVICE_CONNECTED]: (_, { body }: { body: { device: RokuDevice } }) => ({
    connectedDevice: body.device,
  }),
  [RokuActionTypes.DEVICE_DISCONNECTED]: { connectedDevice: null },
  [RokuActionTypes.STOP_BROADCAST]: { stopBroadcast: true },
  [RokuActionTypes.START_BROADCAST]: { stopBroadcast: false },
  [RokuActionTypes.RESET_DEVICES]: (_, { body }: { body?: Pick<RokuState, 'connectedDevice'> }) => ({
    ...initialState,
    ...body,
  }),
});

export const updateDevices = (devices: readonly RokuDevice[]) => ({
  type: RokuActionTypes.UPDATE_DEVICES,
  body: { devices },
});
export const removeDevices = (deviceIds: readonly string[]) => ({
  type: RokuActionTypes.REMOVE_DEVICES,
  body: { deviceIds },
});
/** Empties the list. A box that may still be connected stays so. */
export const resetDevices = (connectedDevice: RokuDevice | null = null) => ({
  type: RokuActionTypes.RESET_DEVICES,
  body: { connectedDevice },
});
export const deviceConnected = (device: RokuDevice) => ({ type: RokuActionTypes.DEVICE_CONNECTED, body: { device } });
export const deviceDisconnected = () => ({ type: RokuActionTypes.DEVICE_DISCONNECTED });
