import AsyncStorage from '@react-native-async-storage/async-storage';
import { registerServices } from '../../../test/services';
import { clearStorage } from '../../../simulator/storage';
import { AsyncStorageWrapper, STORAGE_KEY } from '../storage/AsyncStorageWrapper';
import { getServer, getTerritory, initialise, setServer } from './SettingsService';

beforeEach(clearStorage);

test('keeps a chosen server, as long as the build offers it', async () => {
  registerServices({ environment: 'internal', territory: 'IE' });
  expect(await getServer()).toBeNull();
  await initialise();
  expect(await getServer()).toBe('E2E');
  await setServer('DEV');
  await initialise();
  expect(await getServer()).toBe('DEV');

  registerServices({ environment: 'production', territory: 'IE' });
  expect(await getServer()).toBeNull();
  await initialise();
  expect(await getServer()).toBe('PROD');
});

test('a full device starts all the same', async () => {
  registerServices({ environment: 'internal', territory: 'IE' });
  const full = jest.spyOn(AsyncStorage, 'setMany').mockRejectedValue(new Error('No room'));
  await initialise();
  full.mockRestore();
  expect(await getServer()).toBeNull();
});

test("is in the build's territory until another is stored", async () => {
  registerServices({ territory: 'DE' });
  await initialise();
  expect(await getTerritory()).toBe('DE');
  await AsyncStorageWrapper.setItem(STORAGE_KEY.TERRITORY, 'XX');
  expect(await getTerritory()).toBe('DE');
  await AsyncStorageWrapper.setItem(STORAGE_KEY.TERRITORY, 'IT');
  expect(await getTerritory()).toBe('IT');
});
