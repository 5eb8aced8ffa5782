import { prepareAdapters } from '../../test/catalogue';
import { type HostCall, nativeModules, onHostCall } from '../../simulator/nativeModules';
import { tvBox } from '../../simulator/tvBox';
import type { RequestOptions } from '../ott/request';
import { appStateChanged } from '../state/app';
import { networkStateChanged } from '../foundation/NetworkUtil';
import { resetDevices, RokuActionTypes } from '../state/roku';
import { getStore, resetStore } from '../state/store';
import { createRokuCasting } from './createRokuCasting';
import type { DiscoverySocket } from './searchRokuDevices';

/** What a device of the home network replies to a search and to requests. Without `info` it stays silent. */
type Box = { reply?: string | readonly string[]; info?: string; apps?: string };

const box = (name: string, change: Box = {}): Box => ({
  info: tvBox.deviceInfo.replace(tvBox.deviceId, name).replace('71824', name),
  apps: tvBox.apps,
  ...change,
});
const ATTIC = '192.168.1.31';
const CELLAR = '192.168.1.32';
const addressOf = (host: string) => `http://${host}:8060/`;

let network: Record<string, Box>;
let commands: string[];
/** The addresses of which the app has asked anything. */
const asked = new Set<string>();
let searches: number;

/** Answers as the boxes do. One that is silent or gone keeps the app waiting for as long as it wants to. */
function request(url: string, { method, timeouts }: RequestOptions = {}) {
  asked.add(url.replace(/query.*/, ''));
  const [, host = '', command = ''] = /^http:\/\/([\d.]+):8060\/(.*)/.exec(url)!;
  if (method === 'POST') commands.push(`${host} ${command}`);
  const body = network[host]?.[command === 'query/apps' ? 'apps' : 'info'];
  if (body) return Promise.resolve({ status: 200, headers: {}, body, requestURL: url });
  return new Promise<never>((_, reject) => setTimeout(() => reject(new Error('Too late')), timeouts?.[0]));
}

function openSocket(): DiscoverySocket {
  const listeners: Record<string, (...values: never[]) => void> = {};
  const tell = (event: string, ...values: unknown[]) =>
    queueMicrotask(() => listeners[event]?.(...(values as never[])));
  return {
    on: (event: string, listener: (...values: never[]) => void) => void (listeners[event] = listener),
    bind: () => tell('listening'),
    send(_text, _offset, _length, _port, _address, done) {
      searches++;
      done();
      for (const [address, { reply = tvBox.reply(addressOf(address)) }] of Object.entries(network)) {
        for (const text of [reply, reply].flat()) tell('message', text, { address });
      }
    },
    close: () => tell('close'),
  };
}

const calls: HostCall[] = [];
onHostCall((call) => call.module === 'RNRoku' && calls.push(call));
/** What the host has been told since the last time, in short: a method, and the boxes that it was about. */
const told = () =>
  calls.splice(0).map(({ method, args: [about] }) => {
    const devices = [about].flat() as { deviceId: string }[];
    return [method, ...devices.map(({ deviceId }) => deviceId)].join(' ');
  });

const after = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);
const connected = () => getStore().getState().roku.connectedDevice?.deviceId ?? null;

let casting: ReturnType<typeof createRokuCasting>;
/** The box, or the text that tells why there is none. */
const connect = (deviceId: string) =>
  getStore()
    .dispatch(casting.connectRokuDevice(deviceId))
    .catch((failure: unknown) => failure);
const joinNetwork = (type: string) => {
  getStore().dispatch(networkStateChanged(type));
  casting.onConnectionChange(type);
};
const moveApp = (state: string) => {
  getStore().dispatch(appStateChanged(state));
  casting.onAppStateChanged(state);
};

beforeEach(async () => {
  await prepareAdapters();
  getStore().dispatch(appStateChanged('active'));
  getStore().dispatch(resetDevices());
  jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'setImmediate'] });
  network = { [ATTIC]: box('attic') };
  commands = [];
  searches = 0;
  calls.length = 0;
  casting = createRokuCasting({ openSocket, request });
  joinNetwork('wifi');
});
afterEach(() => {
  moveApp('background');
  jest.useRealTimers();
  nativeModules.RNDeviceConstants.isTablet = false;
});

test('the host is told of the boxes with our channel app, once', async () => {
  Object.assign(network, {
    '192.168.1.2': box('silent', { info: undefined }),
    '192.168.1.3': box('without our app', {
      apps: '<apps><app version="9"/><app id="12" version="9">Other</app></apps>',
    }),
    '192.168.1.4': box('nameless', { info: '<device-info><device-id>4</device-id></device-info>' }),
    '192.168.1.5': box('broken', { info: 'no XML <' }),
    '192.168.1.6': box('for another', { reply: tvBox.reply(addressOf(CELLAR)) }),
    '192.168.1.7': { reply: 'HTTP/1.1 200 OK\r\n\r\n' },
  });
  await after(6);
  expect(calls.map(({ args }) => args)).toEqual([
    [
      [
        {
          friendlyName: 'QOR TV BOX ttic',
          serialNumber: 'SIM0000attic',
          modelName: 'Simulated Box',
          ipAddress: addressOf(ATTIC),
          deviceId: 'attic',
          deviceName: 'Living room',
          appId: '20201',
          lastPing: expect.any(Number) as number,
        },
      ],
    ],
  ]);
  // The start of the app ends while the search goes on.
  await casting.discoverRokuDevices();
  await after(30);
  expect(searches).toBe(4);
  expect(calls).toHaveLength(1);
});

test('a device speaks for itself, with one address, and so do no more than any home has', async () => {
  asked.clear();
  const addresses = Array.from({ length: 100 }, (_, index) => `10.0.0.${index}`);
  const ports = Array.from({ length: 100 }, (_, index) => `http://${ATTIC}:${8060 + index}/`);
  network = {
    [ATTIC]: box('attic', { reply: ports.map(tvBox.reply) }),
    '192.168.1.6': box('forged', { reply: tvBox.reply(addressOf(CELLAR)) }),
    ...Object.fromEntries(addresses.map((address) => [address, box(address)])),
  };
  await after(15);
  expect([...asked].filter((address) => !address.startsWith('http://10.'))).toEqual([addressOf(ATTIC)]);
  expect(asked.size).toBe(32);
});

test('a box that misses searches is given up after a minute, when it answers nothing at all', async () => {
  network[CELLAR] = box('cellar');
  await after(15);
  expect(told()).toEqual(['updateDevices attic', 'updateDevices attic cellar']);
  network[ATTIC]!.reply = 'deaf to searches';
  delete network[CELLAR];
  await after(60);
  expect(told()).toEqual([]);
  await after(30);
  expect(told()).toEqual(['updateDevices attic']);
});

test('a connected box is watched, and told to be gone when it stays silent; then it can be found again', async () => {
  await after(6);
  expect(await connect('attic')).toMatchObject({ deviceId: 'attic' });
  casting.playout('a&b', 'movie');
  expect(commands).toEqual([
    `${ATTIC} keypress/InstantReplay`,
    `${ATTIC} launch/20201?contentId=a%26b&mediaType=movie`,
  ]);
  told();
  searches = 0;

  // It misses one question only.
  const there = network[ATTIC]!;
  await after(9);
  delete network[ATTIC];
  await after(3);
  network[ATTIC] = there;
  await after(60);
  expect([connected(), told(), searches]).toEqual(['attic', [], 0]);

  delete network[ATTIC];
  await after(22);
  expect([connected(), told()]).toEqual([null, ['deviceConnectionDropped attic']]);
  casting.playout('abc', 'movie');
  expect(commands).toHaveLength(2);
  await after(100);
  expect(told()).toEqual(['updateDevices']);
  network[ATTIC] = there;
  await after(15);
  expect(told()).toEqual(['updateDevices attic']);
  expect(await connect('attic')).toMatchObject({ deviceId: 'attic' });
});

test('whoever has disconnected a box is not told when it goes off', async () => {
  await after(6);
  await connect('attic');
  getStore().dispatch(casting.disconnectRokuDevice());
  expect(commands.at(-1)).toBe(`${ATTIC} keypress/Home`);
  delete network[ATTIC];
  told();
  await after(30);
  expect(told()).toEqual([]);
});

test('the last box that was asked for is the one that is connected', async () => {
  network[CELLAR] = box('cellar');
  await after(15);
  const answers = await Promise.all(['attic', 'cellar', 'cellar'].map(connect));
  const cellar = expect.objectContaining({ deviceId: 'cellar' }) as object;
  expect(answers).toEqual(['Could not connect to roku device with id attic', cellar, cellar]);
  expect(commands).toEqual([`${CELLAR} keypress/InstantReplay`]);
  // The first box going away is of no interest any more.
  await connect('attic');
  await connect('cellar');
  delete network[ATTIC];
  told();
  await after(60);
  expect([connected(), told()]).toEqual(['cellar', []]);
});

test('a box that cannot be reached starts the search again', async () => {
  await after(6);
  searches = 0;
  expect(await connect('unknown')).toBe('Could not connect to roku device with id unknown');
  await after(1);
  expect(searches).toBe(1);
  getStore().dispatch(casting.disconnectRokuDevice());
  await after(1);
  expect([searches, commands]).toEqual([2, []]);
  // Something else has the address by now, such as the login page of a hotel's network.
  network[ATTIC] = { info: '<html>Welcome</html>' };
  expect(await connect('attic')).toBe('Could not connect to roku device with id attic');
  delete network[ATTIC];
  const answer = connect('attic');
  await after(2);
  expect([await answer, connected()]).toEqual(['Could not connect to roku device with id attic', null]);
});

test('another network has other boxes', async () => {
  await after(6);
  told();
  await after(4);
  joinNetwork('cellular');
  await after(30);
  // Not what the search found that was under way.
  expect(told()).toEqual(['updateDevices']);
  network = { [CELLAR]: box('cellar') };
  joinNetwork('wifi');
  await after(6);
  expect(told()).toEqual(['updateDevices cellar']);
  // Behind the settings of the device, one search has to do.
  moveApp('inactive');
  searches = 0;
  joinNetwork('wifi');
  await after(30);
  expect(searches).toBe(1);
});

test.each(['active', 'inactive'])(
  'a report of the same network costs neither the connection nor the list (%s)',
  async (state) => {
    await after(6);
    await connect('attic');
    told();
    // Somebody may turn the Wi-Fi off and on over the app.
    moveApp(state);
    joinNetwork('wifi');
    expect(connected()).toBe('attic');
    casting.playout('abc', 'movie');
    expect(commands).toHaveLength(2);
    await after(6);
    expect([connected(), told()]).toEqual(['attic', ['updateDevices', 'updateDevices attic']]);
    searches = 0;
    await after(30);
    expect(searches).toBe(0);
  },
);

test('in the background nothing is asked; afterwards it goes on where it was', async () => {
  await after(6);
  moveApp('background');
  searches = 0;
  await after(30);
  expect(searches).toBe(0);
  moveApp('active');
  await after(1);
  expect(searches).toBe(1);

  await connect('attic');
  moveApp('background');
  delete network[ATTIC];
  told();
  await after(60);
  expect(told()).toEqual([]);
  moveApp('active');
  await after(22);
  expect(told()).toEqual(['deviceConnectionDropped attic']);
});

test('another network in the background is only looked at on return, when the box has another address', async () => {
  await after(6);
  await connect('attic');
  moveApp('background');
  network = { [CELLAR]: network[ATTIC]!, '192.168.1.33': box('kitchen') };
  told();
  asked.clear();
  searches = 0;
  joinNetwork('wifi');
  await after(60);
  expect([told(), asked.size, searches, connected()]).toEqual([['updateDevices'], 0, 0, 'attic']);

  moveApp('active');
  await after(30);
  expect([told(), searches]).toEqual([['updateDevices attic kitchen'], 1]);
  casting.playout('abc', 'movie');
  expect(commands.at(-1)).toContain(CELLAR);
  delete network[CELLAR];
  await after(22);
  expect(told()).toEqual(['deviceConnectionDropped attic']);
});

test('a new start of the app, also one in the background, leaves the box connected', async () => {
  await after(6);
  await connect('attic');
  moveApp('background');
  resetStore({ keepsUser: true });
  searches = 0;
  joinNetwork('wifi');
  await after(30);
  expect([connected(), searches]).toEqual(['attic', 0]);
  casting.playout('abc', 'movie');
  expect(commands).toHaveLength(2);
});

test('whoever leaves home while the app is in the background no longer casts when he comes back to it', async () => {
  await after(6);
  await connect('attic');
  moveApp('background');
  network = {};
  joinNetwork('cellular');
  moveApp('active');
  told();
  await after(22);
  expect(told()).toEqual(['deviceConnectionDropped attic']);
});

test('turned off, it is off until the app starts again', async () => {
  await after(6);
  getStore().dispatch(casting.disconnectRokuDevice());
  await connect('attic');
  told();
  getStore().dispatch(casting.resetOnFeatureToggle());
  expect([told(), connected()]).toEqual([['updateDevices'], null]);
  searches = 0;
  joinNetwork('wifi');
  moveApp('active');
  await after(30);
  expect([told(), searches]).toEqual([[], 0]);
  await casting.discoverRokuDevices();
  await after(6);
  expect(told()).toEqual(['updateDevices attic']);
});

test('the state can end the search before its next turn', async () => {
  await after(6);
  getStore().dispatch({ type: RokuActionTypes.STOP_BROADCAST });
  searches = 0;
  await after(30);
  getStore().dispatch({ type: RokuActionTypes.START_BROADCAST });
  await after(30);
  expect(searches).toBe(0);
  casting.startBroadcast();
  await after(1);
  expect(searches).toBe(1);
});

test('tablets do not search', async () => {
  nativeModules.RNDeviceConstants.isTablet = true;
  searches = 0;
  joinNetwork('wifi');
  await after(30);
  moveApp('active');
  await after(30);
  expect(searches).toBe(0);
});
