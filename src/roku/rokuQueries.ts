import { retry, type RetryOptions } from '../foundation/async';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getPropertyFromObject } from '../foundation/objects';
import type { RokuDevice } from '../host/records/devices';
import type { RequestFunction } from '../ott/request';
import { RokuConstants } from './RokuConstants';
import { xmlElements } from './xmlElements';

/** What a box tells of itself, with the address of its control service. */
type DeviceInfo = Record<'deviceName' | 'deviceId' | 'modelNumber' | 'serialNumber', string | null> & {
  ipAddress: string;
};
type InstalledApp = { appId: string; appName: string };

/** Milliseconds. */
const QUERY_TIMEOUT = 2000;

const defaultDeviceModelMap: Record<string, string> = {
  '9310QF': 'Larkmoor',
  '9520QF': 'Fennick',
  '9521QF': 'Fennick',
  '9740QF': 'Ostrel',
};

export const getDeviceInfoUrl = (url: string): string => `${url}query/device-info`;
export const getAppInfoUrl = (url: string): string => `${url}query/apps`;

export const getDeviceModel = (modelNumber: string | null): string =>
  getPropertyFromObject(
    { ...defaultDeviceModelMap, ...getConfigValue(RokuConstants.ROKU)?.deviceModelMap },
    modelNumber ?? '',
  ) ?? 'QORTV Box';

/** Of a serial number, people are shown the last four characters. */
export const getQortvFriendlyName = (serialNumber: string): string => `QOR TV BOX ${serialNumber}`;

/** The record of a box that carries our channel app. One that doesn't say who it is can't be told from others. */
export function adaptDevice(info: DeviceInfo, { appId }: Pick<InstalledApp, 'appId'>): RokuDevice | null {
  const { serialNumber, deviceId, deviceName, modelNumber, ipAddress } = info;
  if (!serialNumber || !deviceId) return null;
  const friendlyName = getQortvFriendlyName(serialNumber.slice(-4));
  const modelName = getDeviceModel(modelNumber);
  return { friendlyName, serialNumber, modelName, ipAddress, deviceId, deviceName, appId };
}

/** What can be asked of a box at the address of its control service. */
export function rokuQueries(request: RequestFunction) {
  async function getRokuDeviceInfo(ipAddress: string, timeout = QUERY_TIMEOUT): Promise<DeviceInfo> {
    const { body } = await request(getDeviceInfoUrl(ipAddress), { timeouts: [timeout] });
    const description = String(body);
    if (!description.includes('<device-info')) throw new Error('No description of a device');
    const read = (name: string) => xmlElements(description, name).at(-1)?.text ?? null;
    const { DEVICE_NAME, DEVICE_ID, MODEL_NUMBER, SERIAL_NUMBER } = RokuConstants;
    return {
      deviceName: read(DEVICE_NAME),
      deviceId: read(DEVICE_ID),
      modelNumber: read(MODEL_NUMBER),
      serialNumber: read(SERIAL_NUMBER),
      ipAddress,
    };
  }

  /** Null when no attempt was answered. */
  const getRokuDeviceInfoWithRetry = (
    { ipAddress }: Pick<RokuDevice, 'ipAddress'>,
    { times, interval, timeout }: Partial<RetryOptions> = {},
  ): Promise<DeviceInfo | null> => {
    const usual = RokuConstants.RETRY_CONFIG;
    const attempts = { times: times || usual.times, interval: interval || usual.interval };
    return retry(() => getRokuDeviceInfo(ipAddress, timeout || usual.timeout), attempts).catch(() => null);
  };

  /** Our channel app on the box, which has several builds; null when it has none. */
  async function getRokuQorTvAppJson(url: string): Promise<InstalledApp | null> {
    const { body } = await request(getAppInfoUrl(url), { timeouts: [QUERY_TIMEOUT] });
    const ours = [
      getConfigValue(ConfigConstants.ROKU_APP_ID),
      getConfigValue(ConfigConstants.DEV_ROKU_APP_ID),
      getConfigValue(ConfigConstants.QOR_KET_APP_ID),
    ];
    const installed = xmlElements(String(body), 'app').map((app) => ({
      appId: app.attribute('id') ?? '',
      appName: app.text,
    }));
    return installed.find(({ appId }) => appId && ours.includes(appId)) ?? null;
  }

  return {
    getRokuDeviceInfo,
    getRokuDeviceInfoWithRetry,
    getRokuQorTvAppJson,

    /** Null for a box without our channel app, and for one that doesn't answer as it should. */
    describe: async (ipAddress: string): Promise<RokuDevice | null> => {
      try {
        const [info, app] = await Promise.all([getRokuDeviceInfo(ipAddress), getRokuQorTvAppJson(ipAddress)]);
        return app && adaptDevice(info, app);
      } catch {
        return null;
      }
    },

    /** Nobody waits for the answer. */
    sendRokuCommand: (ipAddress: string, command: string): void =>
      void request(`${ipAddress}${command}`, { method: 'POST' }).catch(() => undefined),
  };
}
