import AsyncStorage from '@react-native-async-storage/async-storage';
import { NativeModules } from 'react-native';
import type { HostModules } from '../src/host/contract';
import { loadSqlite, open } from './libraries/op-sqlite';
import { configureHost, type HostCall, onHostCall } from './nativeModules';
import { clearStorage } from './storage';

const host = NativeModules as HostModules;

test('keeps preferences, credentials and values apart until the storage is cleared', async () => {
  host.RNPreferences.setString('en', 'language');
  await host.RNUserCredentialStorage.addOAuthToken('user-1', 'token-1');
  await AsyncStorage.setItem('language', 'it');

  expect(await host.RNPreferences.getString('language')).toBe('en');
  expect(await host.RNUserCredentialStorage.getOAuthToken()).toBe('token-1');
  expect(await AsyncStorage.getAllKeys()).toEqual(['language']);

  host.RNUserCredentialStorage.removeAll();
  expect(await host.RNUserCredentialStorage.isSignedIn()).toBe(false);
  expect(await host.RNPreferences.getString('language')).toBe('en');

  clearStorage();
  expect(await host.RNPreferences.getString('language')).toBeNull();
  expect(await AsyncStorage.getItem('language')).toBeNull();
});

test('empties the databases too, while the app still holds them open', async () => {
  await loadSqlite();
  const connection = open({ name: 'test.sqlite' });
  connection.executeSync('CREATE TABLE Label (key TEXT)');
  connection.executeSync('INSERT INTO Label VALUES (?)', ['alert.close']);
  expect(open({ name: 'test.sqlite' }).executeSync('SELECT * FROM Label').rows).toEqual([{ key: 'alert.close' }]);
  clearStorage();
  expect(connection.executeSync('SELECT * FROM Label').rows).toEqual([]);
});

test('tells of each call with what arrives at the host', () => {
  const calls: HostCall[] = [];
  const stop = onHostCall((call) => calls.push(call));
  host.RNAnalytics.trackInfoError(7, undefined as never);
  host.RNRequestDispatcher.receivedError('r1', Object.assign(new Error('lost'), { code: 'OVP_00001' }));
  stop();
  host.RNAnalytics.popLastState();
  expect(calls).toEqual([
    { module: 'RNAnalytics', method: 'trackInfoError', args: [7, null] },
    { module: 'RNRequestDispatcher', method: 'receivedError', args: ['r1', { code: 'OVP_00001' }] },
  ]);
});

test('a chosen device shows in the host constants', () => {
  configureHost({ territory: 'DE', device: 'tablet', build: 'release' });
  expect(host.RNDeviceConstants.isTablet).toBe(true);
  expect(host.RNInitialisation).toMatchObject({ territory: 'DE', environment: 'mock', buildType: 'release' });
});
