import { NativeModules } from 'react-native';
import { host, HOST_PATIENCE } from './host';

let log: jest.SpyInstance;
beforeEach(() => {
  log = jest.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => jest.restoreAllMocks());

const throws = () => {
  throw new RangeError('secret');
};
const tell = () => host.RNSettingCommunicator.onSignOutStarted();
const ask = () => host.RNUserCredentialStorage.isSignedIn();

test.each([
  ['throws', throws, 'RangeError'],
  ['fails later', () => Promise.reject(new RangeError('secret')), 'RangeError'],
  ['is missing', null, 'missing'],
])('a call by which the host is only told something stops nothing when it %s, and is logged', async (_, act, name) => {
  jest.replaceProperty(NativeModules, 'RNSettingCommunicator', { onSignOutStarted: act });
  expect(tell()).toBeUndefined();
  await Promise.resolve();
  expect(log.mock.lastCall).toEqual(['Failure', 'RNSettingCommunicator.onSignOutStarted', { name }]);
});

test.each([
  ['throws', throws, 'RangeError'],
  ['never answers', () => new Promise(() => undefined), 'no answer'],
  ['answers something else', () => ({ signedIn: true }), 'wrong answer'],
  ['is missing', null, 'missing'],
])('a question to the host fails by its name when it %s', async (_, act, name) => {
  jest.useFakeTimers();
  jest.replaceProperty(NativeModules, 'RNUserCredentialStorage', { isSignedIn: act });
  const outcome = expect(ask()).rejects.toMatchObject({ name: 'RNUserCredentialStorage.isSignedIn' });
  await jest.advanceTimersByTimeAsync(HOST_PATIENCE);
  await outcome;
  expect(log.mock.lastCall).toEqual(['Failure', 'RNUserCredentialStorage.isSignedIn', { name }]);
  jest.useRealTimers();
});

test.each([1, null])('a host that says yes or no by %p is understood', async (answer) => {
  jest.replaceProperty(NativeModules, 'RNUserCredentialStorage', { isSignedIn: async () => answer });
  expect(await ask()).toBe(answer);
});

test('secure storage that is busy for a moment is asked again', async () => {
  const isSignedIn = jest.fn().mockRejectedValueOnce(new Error('busy')).mockResolvedValue(true);
  jest.replaceProperty(NativeModules, 'RNUserCredentialStorage', { isSignedIn });
  expect(await ask()).toBe(true);
  expect(log).not.toHaveBeenCalled();
});

test.each([
  ['a customer of the app store', 'RNZelStoreKit', () => host.RNZelStoreKit.purchaseProduct('pass')],
  [
    'a buyer who is asked whether to send his receipt again',
    'RNInAppPurchase',
    () => host.RNInAppPurchase.onReceiptValidationError('pass', 'code'),
  ],
])('%s may take his time', async (_, module, act) => {
  jest.useFakeTimers();
  const answer = () => new Promise((resolve) => setTimeout(resolve, 6 * HOST_PATIENCE, true));
  jest.replaceProperty(NativeModules, module, new Proxy({}, { get: () => answer }));
  const outcome = act();
  await jest.advanceTimersByTimeAsync(6 * HOST_PATIENCE);
  expect(await outcome).toBe(true);
  jest.useRealTimers();
});

test('whoever launches the app hears that it was not launched', () => {
  jest.replaceProperty(NativeModules, 'RNInitialisation', { launchApp: throws });
  expect(() => host.RNInitialisation.launchApp(false, null, null)).toThrow('not called');
});
