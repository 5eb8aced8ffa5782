export type RokuDevice = Readonly<{
  friendlyName: string;
  serialNumber: string;
  modelName: string;
  /** The whole base address of the box's control service. */
  ipAddress: string;
  deviceId: string;
  deviceName: string | null;
  appId: string;
  /** When a scan last found the box, in milliseconds of this device's own clock. */
  lastPing?: number;
}>;
