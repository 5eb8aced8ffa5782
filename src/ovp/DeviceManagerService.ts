// One of the video platform's clients that the app itself doesn't use.
import { singletonFromFactory } from '../ott';
import {
  createClient,
  type Endpoint,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
} from './client';
import { apiContentTypeConstants as types } from './OVPConstants';

const dcm = operationsUnder('/dcm');
const hide = ['/devices/', 'deviceId'] as const;

/** The devices that are registered for the account. */
export const DeviceManagerService = singletonFromFactory(
  ({ endpoints, ...options }: OvpServiceOptions<{ dcm: Endpoint }>, dependencies: OvpServiceDependencies) => {
    const deviceRecord = (id: string, name: string) => ({
      id,
      name,
      type: options.deviceType,
      platform: options.devicePlatform,
    });
    const operations = {
      getAllDevices: () => dcm('GET /devices', types.DEVICES_GET_ALL),
      getDeviceRegistrationStatus: () => dcm('GET /account/status', types.DEVICE_REGISTRATION_STATUS),
      removeDevice: (id: string) => dcm(`DELETE /devices/${encodeURIComponent(id)}`, types.DEVICE_REMOVE, { hide }),
      updateDevice: (id: string, name: string) =>
        dcm(`PUT /devices/${encodeURIComponent(id)}`, types.DEVICE_UPDATE, { body: deviceRecord(id, name), hide }),
      addDevice: (id: string, name: string) => dcm('POST /devices', 'adddevice', { body: deviceRecord(id, name) }),
    };
    return createClient('DeviceManagementService', operations, endpoints?.dcm, options, dependencies);
  },
);
