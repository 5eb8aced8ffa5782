import { Dimensions } from 'react-native';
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
  for (let returns = 0; returns < 3; returns++) sendEvent('appStateDidChange', { app_state: 'active' });
  await device.settle();
  expect(listRequests()).toBe(before);
  sendEvent('APP_INITIALISED');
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

  sendEvent('appStateDidChange', { app_state: 'active' });
  await device.settle();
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
  sendEvent('appStateDidChange', { app_state: 'active' });
  await device.settle();
  expect(secondsBehind()).toBeLessThan(hour);
  isChanged.mockRestore();
});
