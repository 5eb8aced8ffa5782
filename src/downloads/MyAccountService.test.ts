import { onHostCall } from '../../simulator/nativeModules';
import { clearStorage } from '../../simulator/storage';
import { host } from '../host/host';
import * as MyAccountService from './MyAccountService';

beforeEach(clearStorage);

test('the download quality is the usual one until somebody has chosen', async () => {
  const quality = () => MyAccountService.loadUserDownloadPreferences();
  jest.spyOn(host.RNPreferences, 'getString').mockRejectedValueOnce(new Error('There is none'));
  await MyAccountService.initialiseDownloadPreferences();
  expect(await quality()).toBe('bitrateStandard');
  await MyAccountService.persistUserDownloadPreferences('bitrateLow');
  await MyAccountService.initialiseDownloadPreferences();
  expect(await quality()).toBe('bitrateLow');
  MyAccountService.clearUserDownloadPreferences();
  expect(await quality()).toBe('bitrateStandard');
});

test('the cast receiver hears of each choice of the sound', async () => {
  const told: unknown[] = [];
  onHostCall(({ module, args }) => module === 'RNChromecast' && told.push(args[0]));
  jest.spyOn(host.RNPreferences, 'getString').mockRejectedValueOnce(new Error('There is none'));
  await MyAccountService.initialiseSoundQualityPreferences();
  await MyAccountService.persistSoundQualityPreferences('EAC3');
  expect(await MyAccountService.initialiseSoundQualityPreferences()).toBe('EAC3');
  expect(told).toEqual(['setAudioCodec:AAC', 'setAudioCodec:EAC3']);
});
