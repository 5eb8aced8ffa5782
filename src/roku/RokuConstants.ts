const SSDP_ADDRESS = '239.255.255.250';
const SSDP_PORT = 1900;
/** Milliseconds between attempts, and for each of them. */
const RETRY_CONFIG = { times: 5, interval: 1500, timeout: 1000 };

export const RokuConstants = {
  SSDP_ADDRESS,
  SSDP_PORT,
  /** Only devices with the control protocol answer, within 5 seconds. */
  QUERY_STRING: [
    'M-SEARCH * HTTP/1.1',
    `HOST: ${SSDP_ADDRESS}:${SSDP_PORT}`,
    'MAN: "ssdp:discover"',
    'ST: roku:ecp',
    'MX: 5',
    '\r\n',
  ].join('\r\n'),

  // Elements of a device's description
  DEVICE_NAME: 'user-device-name',
  SERIAL_NUMBER: 'serial-number',
  DEVICE_ID: 'device-id',
  MODEL_NUMBER: 'model-number',
  APPLICATION_ID: 'application-id',
  QOR_TV: 'qor tv',

  // Milliseconds
  BROADCAST_INTERVAL: 10000,
  ROKU_DEVICE_POLL_INTERVAL: 10000,
  /** Later answers are not heard. */
  SOCKET_CLOSE_TIMEOUT: 3500,
  RETRY_CONFIG,
  RETRY_CONFIG_CONNECTED_DEVICE: RETRY_CONFIG,

  /** The network type on which devices are looked for. */
  WIFI: 'wifi',
  /** The feature switch, and the block of the configuration. */
  ROKU: 'roku',

  // Paths of commands
  KEY_UP: 'keypress/Up',
  KEY_DOWN: 'keypress/Down',
  KEY_LEFT: 'keypress/Left',
  KEY_RIGHT: 'keypress/Right',
  KEY_SELECT: 'keypress/Select',
  KEY_BACK: 'keypress/Back',
  KEY_HOME: 'keypress/Home',
  KEY_REWIND: 'keypress/Rev',
  KEY_FASTFORWARD: 'keypress/Fwd',
  KEY_PLAY: 'keypress/Play',
  KEY_INSTANTREPLAY: 'keypress/InstantReplay',
  KEY_INFO: 'keypress/Info',
  KEY_LAUNCH_APP: 'launch/',
} as const;

/** The command that opens content in a device's channel app. */
export const launchPath = (appId: string, contentId: string, mediaType: string): string =>
  `${RokuConstants.KEY_LAUNCH_APP}${encodeURIComponent(appId)}?contentId=${encodeURIComponent(contentId)}&mediaType=${encodeURIComponent(mediaType)}`;

/** The host takes the failure as a text. */
export const getDeviceConnectionFailureMsg = (deviceId: string): unknown =>
  `Could not connect to roku device with id ${deviceId}`;
