import dayjs from 'dayjs';
import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { startServices } from '../../test/services';
import { PIN } from '../../simulator/backend/ovp/shop';
import { nativeModules } from '../../simulator/nativeModules';
import type { Settings } from '../../simulator/settings';
import { getAllConfigValues } from '../foundation/documents/ConfigService';
import { setInitialNetworkState } from '../foundation/NetworkUtil';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { getStore, resetStore } from '../state/store';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { clearStorage } from '../session/SignOutUtil';
import { restoreParentalControl } from '../session/userSteps';
import { JSParentalPinModule } from './JSParentalPinModule';
import { checkWatershed } from '../identity/parental-control/watershed';

const device = simulateDevice();

const start = () => startServices(device, { scene: ['signed-in'] });
const at = (time: string) => dayjs(`2026-03-02T${time}`);

const matches = (pin: string) => {
  JSParentalPinModule.pinMatchesCachedPin(pin);
  return device.callsOf('RNParentalPin.receivePinMatchesCachedPin').at(-1)![0];
};

test('the PIN answers the host, also offline, until the user signs out', async () => {
  await start();
  expect([matches(PIN), matches('')]).toEqual([false, false]);
  await getStore().dispatch(fetchParentalControlSettings());
  expect([matches(PIN), matches('0000'), matches('')]).toEqual([true, false, false]);
  // The app starts anew behind the film.
  resetStore({ keepsUser: true });
  expect(matches(PIN)).toBe(true);

  device.choose({ scene: ['signed-in'], network: 'offline' });
  await setInitialNetworkState();
  resetStore();
  await getStore().dispatch(fetchParentalControlSettings());
  expect(matches(PIN)).toBe(true);
  await clearStorage();
  expect(matches(PIN)).toBe(false);
  await getStore().dispatch(fetchParentalControlSettings());
  expect(matches(PIN)).toBe(false);
  device.choose();
  await setInitialNetworkState();
});

test.each<[string, Partial<Settings>]>([
  ['is silent', { scene: ['signed-in', 'silent'] }],
  ['has an outage', { scene: ['signed-in', 'failing'] }],
  ['answers with a page', { scene: ['signed-in', 'failing'], failure: 'page' }],
])('the PIN of the last time counts after a start while the platform %s', async (_, settings) => {
  await start();
  await getStore().dispatch(fetchParentalControlSettings());
  resetStore();
  device.choose({ ...settings, only: '/parental-control' });
  const wait = setTimeout;
  const timers = jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation((run: () => void, milliseconds = 0) => wait(run, milliseconds / 20));
  restoreParentalControl();
  await device.settle();
  timers.mockRestore();
  expect(matches(PIN)).toBe(true);
});

test('the PIN of the last time counts before the platform has answered', async () => {
  await start();
  await getStore().dispatch(fetchParentalControlSettings());
  resetStore();
  const { isHeld, letGo } = holdAnswers('/parental-control');
  restoreParentalControl();
  await isHeld;
  expect(matches(PIN)).toBe(true);
  letGo();
});

test('the PIN stays known while the device is busy for a moment', async () => {
  await start();
  await getStore().dispatch(fetchParentalControlSettings());
  const { RNUserCredentialStorage: credentials } = nativeModules;
  jest.spyOn(credentials, 'isSignedIn').mockRejectedValueOnce(new Error('Busy'));
  jest.spyOn(credentials, 'getParentalControlSettings').mockRejectedValueOnce(new Error('Busy'));
  await getStore().dispatch(fetchParentalControlSettings());
  expect(matches(PIN)).toBe(true);
});

test('wrong PINs, and the lock that they have brought, outlive a restart', async () => {
  const lockTimestamp = Date.UTC(2026, 2, 2);
  await start();
  await AsyncStorageWrapper.multiSet([
    [STORAGE_KEY.PARENTAL_PIN_ATTEMPTS, 3],
    [STORAGE_KEY.PARENTAL_PIN_LOCK_TIMESTAMP, lockTimestamp],
  ]);
  restoreParentalControl();
  await device.settle();
  expect(getStore().getState().parentalControl).toMatchObject({ attempts: 3, lockTimestamp });
});

describe('the watershed', () => {
  const evening = { startTime: '2100', endTime: '0530', ratings: ['18'] };
  const day = { startTime: '1200', endTime: '2300', ratings: ['15', '16'] };
  const late = { startTime: '2000', endTime: '2100', ratings: ['18'] };
  const lunch = { startTime: '1200', endTime: '1400', ratings: ['18'] };
  const noon = { startTime: '1200', endTime: '0100', ratings: ['18'] };

  test.each<[string, string, string, (typeof evening)[], [boolean, string | null]]>([
    ['starts with its minute', '21:00:40', '18', [evening], [true, '5:30am']],
    ['does not start before', '20:59:59', '18', [evening], [false, null]],
    ['runs past midnight', '03:00', '18', [evening], [true, '5:30am']],
    ['ends after its last minute', '05:30:59', '18', [evening], [true, '5:30am']],
    ['is over then', '05:31', '18', [evening], [false, null]],
    ['tells its end for other ratings too', '23:15', '15', [evening], [false, '5:30am']],
    ['has no hole after noon', '12:30', '18', [noon], [true, '1:00am']],
    ['holds no time when its start is unreadable', '03:00', '18', [{ ...evening, startTime: '9pm' }], [false, null]],
    ['holds no time when its end is unreadable', '22:00', '18', [{ ...evening, endTime: '' }], [false, null]],
    ['holds no time that is written otherwise', '21:30', '18', [{ ...evening, startTime: '21:00' }], [false, null]],
    ['survives an empty entry', '22:00', '18', [null as never, evening], [true, '5:30am']],
    ['goes on into the next window', '20:30', '18', [late, evening], [true, '5:30am']],
    ['ends with its own window, not with an earlier one behind it', '22:00', '18', [evening, late], [true, '5:30am']],
    ['ends before a window of its own', '13:00', '18', [lunch, evening], [true, '2:00pm']],
    ['ends where the longest of several ends', '20:30', '18', [late, noon], [true, '1:00am']],
    ['has some end for what always needs the PIN', '13:00', '18', [{ ...evening, endTime: '2059' }], [true, '8:59pm']],
    ['is found behind another one', '22:00', '18', [day, evening], [true, '5:30am']],
    ['tells the end of the one that blocks', '22:00', '16', [evening, day], [true, '11:00pm']],
  ])('%s', async (_, time, rating, watershedTimings, [isBlocked, endTime]) => {
    await start();
    Object.assign(getAllConfigValues(), { watershedTimings });
    expect(checkWatershed(rating, at(time))).toEqual({ isBlocked, endTime });
  });

  test('blocks a programme that ends in it, also without a time service', async () => {
    await start();
    const now = dayjs();
    const inAnHour = now.add(1, 'hour');
    const window = { startTime: inAnHour.format('HHmm'), endTime: inAnHour.format('HHmm'), ratings: ['18'] };
    Object.assign(getAllConfigValues(), { watershedTimings: [window] });
    device.choose({ scene: ['failing'] });
    await JSParentalPinModule.isWatershed('18', true, inAnHour.unix());
    await JSParentalPinModule.isWatershed('18', true, 0);
    const [before, after] = [-5, 5].map((minutes) => now.add(minutes, 'minute').format('HHmm'));
    const current = { startTime: before, endTime: after, ratings: ['18'] };
    Object.assign(getAllConfigValues(), { watershedTimings: [window, current] });
    await JSParentalPinModule.isWatershed('18', true, inAnHour.unix());
    const answers = device.callsOf('RNParentalPin.receiveIsWatershed');
    expect(answers).toEqual([
      [true, inAnHour.format('h:mma')],
      [false, null],
      [true, inAnHour.format('h:mma')],
    ]);
  });
});
