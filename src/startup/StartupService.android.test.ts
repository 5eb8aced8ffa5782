import { Alert, Dimensions } from 'react-native';
import { simulateDevice } from '../../test/device';
import { sendEvent } from '../../simulator/hostEvents';
import { getCurrentEpoch } from '../foundation/time/DateUtil';
import { addStreamPositionProgressFromBookmarks } from '../mytv/BookmarkingHelpers';
import { reportStreamPosition } from '../mytv/streamPositions';
import { fetchContinueWatchingSuccess } from '../state/continueWatching';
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

test('a start that waits for changed test headers goes its own way when these fail', async () => {
  device.choose({ scene: ['failing'], only: 'config.json' });
  const changed = expect(testReinitialise()).rejects.toBeTruthy();
  const started = initialise();
  await changed;
  device.choose();
  await started;
  expect(calls()).toContain('launchApp');
});

test('the store follows the window', async () => {
  await initialise();
  const { screen, ...dimensions } = { screen: Dimensions.get('screen'), scale: 1, fontScale: 1 };
  const turn = (width: number, height: number) => Dimensions.set({ screen, window: { width, height, ...dimensions } });
  turn(400, 800);
  turn(800, 400);
  expect(getStore().getState().screenDimensions).toMatchObject({ width: 800, isLandscape: true, isHeightTall: false });
  turn(400, 800);
  expect(getStore().getState().screenDimensions).toMatchObject({ width: 400, isLandscape: false, isHeightTall: true });
});

test('continue watching is looked at again once the host has come back, and only once', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  await device.settle();
  const listRequests = () => [...device.requests].filter(({ url }) => url.endsWith('/continue-watching')).length;
  const yesterday = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 25 * 3_600_000);
  getStore().dispatch(fetchContinueWatchingSuccess([]));
  yesterday.mockRestore();
  const before = listRequests();
  for (let returns = 0; returns < 3; returns++) await device.comeBack();
  expect(listRequests()).toBe(before);
  sendEvent('RNInitialisation', 'APP_INITIALISED');
  await device.settle();
  expect(listRequests()).toBe(before + 1);
});

test('resume positions are exchanged at each return to the app', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  await device.settle();
  const send = globalThis.fetch;
  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  await reportStreamPosition('quiet-orbit-sd', 600);
  globalThis.fetch = send;
  const bookmarkRequests = (method: string) =>
    [...device.requests].filter((request) => request.method === method && request.url.includes('/bookmarks')).length;
  const open = () => addStreamPositionProgressFromBookmarks({ contentId: 'quiet-orbit-sd' });
  await open();
  const before = bookmarkRequests('GET');
  await open();
  expect([bookmarkRequests('GET'), bookmarkRequests('PUT')]).toEqual([before, 0]);

  await device.comeBack();
  expect(bookmarkRequests('PUT')).toBe(1);
  // Another device may have gone on with it.
  expect(bookmarkRequests('GET')).toBeGreaterThan(before);
});

test("the app's clock is right again after a return from where the device's was changed", async () => {
  await initialise();
  const hour = 3600;
  const isChanged = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 3 * hour * 1000);
  const secondsBehind = () => new Date().getTime() / 1000 - getCurrentEpoch();
  expect(secondsBehind()).toBeGreaterThan(2 * hour);
  await device.comeBack();
  expect(secondsBehind()).toBeLessThan(hour);
  isChanged.mockRestore();
});

test('whoever left before the alert of a failed start could open finds it on return, until the app has started', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const comeBack = async () => {
    await device.comeBack();
    return alert.mock.calls.length;
  };
  device.choose({ network: 'offline' });
  await initialise();
  expect(await comeBack()).toBe(2);
  // The next failure shows too, whatever became of the last alert.
  await initialise();
  expect(alert).toHaveBeenCalledTimes(3);
  device.choose();
  alert.mock.lastCall![2]![0]!.onPress!();
  await initialise();
  expect(calls()).toContain('launchApp');
  expect(await comeBack()).toBe(3);
});

test('an alert over the running app does not come back', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  device.choose({ scene: ['signed-in', 'failing'], only: '/auth/users/me' });
  await initialise();
  await device.comeBack();
  expect(alert).toHaveBeenCalledTimes(1);
});

test('a host that asks again while the app loads what belongs to the user is told to launch again', async () => {
  device.choose({ scene: ['signed-in'] });
  const send = globalThis.fetch;
  let goOn!: () => void;
  const isHeld = new Promise<void>((resolve) => (goOn = resolve));
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    if (url.includes('/auth/users/me')) await isHeld;
    return send(url, options);
  }) as typeof fetch;
  const first = initialise();
  while (!calls().includes('launchApp')) await new Promise((resolve) => setTimeout(resolve, 5));
  const second = initialise();
  goOn();
  await Promise.all([first, second]);
  expect(calls().filter((method) => method === 'launchApp')).toHaveLength(2);
});
