import { retry, type RetryOptions } from '../foundation/async';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getPropertyFromObject } from '../foundation/objects';
import type { RokuDevice } from '../host/records/devices';
import type { RequestFunction } from '../ott/request';
import { RokuConstants } from './RokuConstants';
import { xmlElements } from './xmlElements';

/** What a box tells of itself. */
type DeviceInfo = Record<'deviceName' | 'deviceId' | 'modelNumber' | 'serialNumber', string | null>;

/** Milliseconds. */
const QUERY_TIMEOUT = 2000;

const DEVICE_MODELS: Record<string, string> = {
  '9310QF': 'Larkmoor',
  '9520QF': 'Fennick',
  '9521QF': 'Fennick',
  '9740QF': 'Ostrel',
};

export const getDeviceModel = (modelNumber: string | null): string =>
  getPropertyFromObject({ ...DEVICE_MODELS, ...getConfigValue('roku')?.deviceModelMap }, modelNumber ?? '') ??
  'QORTV Box';

const succeeds = (query: Promise<unknown>): Promise<boolean> =>
  query.then(
    () => true,
    () => false,
  );

/** The record of a box that carries our channel app. One that doesn't say who it is can't be told from others. */
function adaptDevice(ipAddress: string, info: DeviceInfo, appId: string): RokuDevice | null {
  const { serialNumber, deviceId, deviceName, modelNumber } = info;
  if (!serialNumber || !deviceId) return null;
  const friendlyName = `QOR TV BOX ${serialNumber.slice(-4)}`;
  const modelName = getDeviceModel(modelNumber);
  return { friendlyName, serialNumber, modelName, ipAddress, deviceId, deviceName, appId };
}

/** What can be asked of a box at the address of its control service. */
export function rokuQueries(request: RequestFunction) {
  async function getRokuDeviceInfo(ipAddress: string, timeout = QUERY_TIMEOUT): Promise<DeviceInfo> {
    const { body } = await request(`${ipAddress}query/device-info`, { timeouts: [timeout] });
    const description = String(body);
    if (!description.includes('<device-info')) throw new Error('No description of a device');
    const read = (name: string) => xmlElements(description, name).at(-1)?.text ?? null;
    const { DEVICE_NAME, DEVICE_ID, MODEL_NUMBER, SERIAL_NUMBER } = RokuConstants;
    return {
      deviceName: read(DEVICE_NAME),
      deviceId: read(DEVICE_ID),
      modelNumber: read(MODEL_NUMBER),
      serialNumber: read(SERIAL_NUMBER),
    };
  }

  /** The identifier of our channel app on the box, which has several builds; null when it has none. */
  async function getRokuQorTvApp(ipAddress: string): Promise<string | null> {
    const { body } = await request(`${ipAddress}query/apps`, { timeouts: [QUERY_TIMEOUT] });
    const ours = [
      getConfigValue(ConfigConstants.ROKU_APP_ID),
      getConfigValue(ConfigConstants.DEV_ROKU_APP_ID),
      getConfigValue(ConfigConstants.QOR_KET_APP_ID),
    ];
    const installed = xmlElements(String(body), 'app').map((app) => app.attribute('id'));
    return installed.find((id) => id && ours.includes(id)) ?? null;
  }

  return {
    answers: ({ ipAddress }: RokuDevice, timeout?: number) => succeeds(getRokuDeviceInfo(ipAddress, timeout)),

    answersSometime: ({ ipAddress }: RokuDevice, { timeout, ...attempts }: Required<RetryOptions>) =>
      succeeds(retry(() => getRokuDeviceInfo(ipAddress, timeout), attempts)),

    /** Null for a box without our channel app, and for one that doesn't answer as it should. */
    describe: async (ipAddress: string): Promise<RokuDevice | null> => {
      try {
        const [info, appId] = await Promise.all([getRokuDeviceInfo(ipAddress), getRokuQorTvApp(ipAddress)]);
        return appId === null ? null : adaptDevice(ipAddress, info, appId);
      } catch {
        return null;
      }
    },

    /** Nobody waits for the answer. */
    sendRokuCommand: (ipAddress: string, command: string): void =>
      void request(`${ipAddress}${command}`, { method: 'POST' }).catch(() => undefined),
  };
}
