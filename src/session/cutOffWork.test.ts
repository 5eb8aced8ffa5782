import AsyncStorage from '@react-native-async-storage/async-storage';
import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import { copyStorage, restoreStorage } from '../../simulator/storage';
import { PATIENCE } from '../foundation/patience';
import { STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { host } from '../host/host';
import { clearUserProfile } from '../identity/profile/UserProfileService';
import { initialise } from '../startup/StartupService';
import { signIn } from './SignInService';

const device = simulateDevice();
const never = () => new Promise<never>(() => undefined);

async function closeAppDuring(underWay: string): Promise<void> {
  await initialise();
  await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await device.settle();
  device.calls.length = 0;
  const record = JSON.parse((await AsyncStorage.getItem(STORAGE_KEY.DEVICE_RECORD))!) as object;
  await AsyncStorage.setItem(STORAGE_KEY.DEVICE_RECORD, JSON.stringify({ ...record, underWay }));
}

test.each(['sign-in', 'sign-out'])(
  'after a %s that was cut off the app starts without the user, and asks for no relaunch',
  async (underWay) => {
    await closeAppDuring(underWay);
    await initialise();
    expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
    expect(device.callsOf('RNInitialisation.launchApp')).toHaveLength(1);
    expect(device.callsOf('RNSettingCommunicator.onSignOutSuccess')).toEqual([]);
  },
);

test('whoever has signed in is there at the next start, whichever reading of the marks the device was too busy for', async () => {
  const read = AsyncStorage.getItem.bind(AsyncStorage);
  let readings = 1;
  for (let refused = 0; refused < readings; refused++) {
    await initialise();
    readings = 0;
    const reading = jest.spyOn(AsyncStorage, 'getItem').mockImplementation(async (key) => {
      if (key === STORAGE_KEY.DEVICE_RECORD && readings++ === refused) throw new Error('Busy');
      return read(key);
    });
    await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
    await device.settle();
    reading.mockRestore();
    await initialise();
    expect([refused, await UserCredentialsStorage.isSignedIn()]).toEqual([refused, true]);
  }
});

test.each([
  ['without room for a mark, whoever was just signing in is not taken for the last user', Infinity, 'ben@gb.example'],
  ['that was too busy for the mark at first, a sign-in that was cut off is undone', 1, null],
])('on a device %s', async (_, refusals, alias) => {
  await initialise();
  await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await device.settle();
  const write = AsyncStorage.setItem.bind(AsyncStorage);
  const writing = jest.spyOn(AsyncStorage, 'setItem').mockImplementation(async (key, value) => {
    if (key === STORAGE_KEY.DEVICE_RECORD && refusals-- > 0) throw new Error('Refused');
    return write(key, value);
  });
  const { isHeld, letGo } = holdAnswers('/public/profile');
  const signedIn = signIn({ userIdentifier: 'ben@gb.example', password: PASSWORD });
  await isHeld;
  // What an app that is closed now leaves for its next start.
  const left = copyStorage();
  letGo();
  writing.mockRestore();
  await signedIn;
  await device.settle();
  restoreStorage(left);
  clearUserProfile();
  await initialise();
  await device.settle();
  expect(await UserCredentialsStorage.getProfileAlias()).toBe(alias);
});

test.each([
  ['refuses', () => Promise.reject(new Error('Locked'))],
  ['is silent about', never],
])('a host that %s the end of a sign-out keeps nobody from the app', async (_, answer) => {
  await closeAppDuring('sign-out');
  const patience = jest.replaceProperty(PATIENCE, 'host', 300 as never);
  const removals = [
    jest.spyOn(host.RNUserCredentialStorage, 'removeOAuthToken'),
    jest.spyOn(host.RNUserCredentialStorage, 'removePersonaId'),
    jest.spyOn(host.RNDownloads, 'deleteAllDownloads'),
  ];
  removals.forEach((removal) => removal.mockImplementation(answer));
  await initialise();
  expect(device.callsOf('RNInitialisation.launchApp')).toHaveLength(1);
  removals.forEach((removal) => removal.mockRestore());
  patience.restore();
  // The next start does what this one could not.
  await initialise();
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
});

test.each(['sign-in', 'sign-out'])(
  'a %s that was cut off is ended as soon as the device is unlocked',
  async (underWay) => {
    await closeAppDuring(underWay);
    const { RNUserCredentialStorage: credentials } = host;
    const lock = [
      jest.spyOn(credentials, 'removeOAuthToken').mockRejectedValue(new Error('Locked')),
      jest.spyOn(credentials, 'isSignedIn').mockResolvedValue(false),
    ];
    await initialise();
    lock.forEach((locked) => locked.mockRestore());
    expect(await UserCredentialsStorage.isSignedIn()).toBe(true);
    await device.comeBack();
    expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
  },
);
