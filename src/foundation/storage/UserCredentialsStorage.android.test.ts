import { configureHost, nativeModules } from '../../../simulator/nativeModules';
import { UserCredentialsStorage } from './UserCredentialsStorage';

test('only in Great Britain the host has credentials of earlier versions to move', async () => {
  const migrate = jest.spyOn(nativeModules.RNUserCredentialStorage, 'migrate').mockResolvedValue(true);
  configureHost({ territory: 'IT', environment: 'internal' });
  await expect(UserCredentialsStorage.migrateUser()).resolves.toBe(false);
  expect(migrate).not.toHaveBeenCalled();
  configureHost({ territory: 'GB', environment: 'internal' });
  await expect(UserCredentialsStorage.migrateUser()).resolves.toBe(true);
});
