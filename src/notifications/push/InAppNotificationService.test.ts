import { waitFor } from '@testing-library/react-native';
import { paymentMessage } from '../../../simulator/paymentMessage';
import { simulateDevice } from '../../../test/device';
import { PASSWORD } from '../../../simulator/backend/identity/accounts';
import { Features, toggleFeature } from '../../foundation/documents/featureToggles';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { host } from '../../host/host';
import type { IpnPayload } from '../../host/records/notices';
import { changeUser } from '../../identity/currentUser';
import { signIn } from '../../session/SignInService';
import { attemptSignOut } from '../../session/SignOutUtil';
import { initialise } from '../../startup/StartupService';
import { getStore } from '../../state/store';
import {
  adaptPayload,
  disconnectLightstreamer,
  isValidPaymentMessage,
  lightstreamerSubscribe,
  startLightstreamer,
  unsubscribeLightstreamer,
} from './InAppNotificationService';

const device = simulateDevice();
beforeEach(() => device.choose({ scene: ['signed-in'] }));
afterEach(() => {
  unsubscribeLightstreamer();
  disconnectLightstreamer();
});

const MESSAGES = 'https://push.test/push/messages';
const pause = () => new Promise((resolve) => setTimeout(resolve, 50));

/** Sends a message to all who follow the channel, once they are so many. */
const push = (message: IpnPayload, receivers: number) =>
  waitFor(async () => {
    await pause();
    const answer = await fetch(MESSAGES, { method: 'POST', body: JSON.stringify(message) });
    expect(await answer.json()).toMatchObject({ receivers });
  });

/** What the push server was told of a campaign's messages. */
async function answersTo(campaign: string) {
  const answers = (await (await fetch(MESSAGES)).json()) as Pick<IpnPayload, 'information'>[];
  return answers.filter(({ information }) => information?.acmCampaignId === campaign);
}

const NOW = expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d/) as string;
const ACKNOWLEDGED = {
  activityTimestamp: NOW,
  activityType: 'IPN_DELIVERY_STATUS',
  provider: 'QOR',
  providerTerritory: 'GB',
  response: {
    deliverySuccess: { deliverySuccessDateTime: NOW, applicationContext: 'HOME', deviceId: 'simulated-device' },
  },
  target: { customer: paymentMessage.customer, devicePlatformModel: 'MOBILE' },
};
const REFUSED = {
  response: {
    error: { errorType: 'General Error' },
    delivered: { responseDateTime: NOW, deviceId: 'simulated-device' },
  },
};

test.each<[string, IpnPayload['notification'], string, object[], number]>([
  ['opens the notice for a payment message', {}, '1.0', [ACKNOWLEDGED], 1],
  ['refuses a payment message of another version', {}, '1.1', [ACKNOWLEDGED, REFUSED], 0],
  ['only acknowledges messages of other types', { ipnMessageType: 'survey' }, '1.0', [ACKNOWLEDGED], 0],
])('%s', async (campaign, change, ipnActivityTypeVersion, answers, notices) => {
  const notification = { ...paymentMessage.notification, ...change };
  const information = { ipnActivityTypeVersion, acmCampaignId: campaign };
  await initialise();
  await lightstreamerSubscribe('HOME');
  await push({ ...paymentMessage, notification, information }, 1);
  while ((await answersTo(campaign)).length < answers.length) await pause();
  await pause();
  expect(await answersTo(campaign)).toMatchObject(answers);
  const notice = ['InProductNotificationModal', ' ', { ...paymentMessage, notification, information }];
  expect(device.callsOf('RNViewHelper.startActivity')).toEqual(Array(notices).fill(notice));
});

test.each<[string, object, boolean]>([
  ['in any letter case', { templateType: 'PopUp' }, true],
  ['of another template', { templateType: 'banner' }, false],
  ['without a template', { templateType: null }, false],
  ['whose version is a number', { typeVersion: 1 }, false],
  ['with an empty title', { ipnTitle: '' }, false],
  ['without a body', { ipnMessageBody: null }, false],
])('whether a payment message %s can be shown', (_, change, isShown) => {
  expect(isValidPaymentMessage({ ...adaptPayload(paymentMessage), ...change })).toBe(isShown);
});

test('the host has one subscription, which follows the user who is signed in', async () => {
  device.choose();
  await initialise();
  await lightstreamerSubscribe('HOME');
  await push(paymentMessage, 0);

  await signIn({ userIdentifier: 'ada@gb.example', password: PASSWORD });
  await push(paymentMessage, 1);
  await attemptSignOut();
  await push(paymentMessage, 0);

  await UserCredentialsStorage.setValue('ada', 'token');
  await startLightstreamer();
  await push(paymentMessage, 1);
  await lightstreamerSubscribe('PLAYER');
  await push(paymentMessage, 1);
  await startLightstreamer();
  await push(paymentMessage, 1);

  // The user signs out while the channel starts.
  const start = startLightstreamer();
  changeUser();
  disconnectLightstreamer();
  await start;
  await push(paymentMessage, 0);

  await startLightstreamer();
  await push(paymentMessage, 1);
  // The device has lost the token, and the app starts once more.
  await UserCredentialsStorage.removeOAuthToken();
  await startLightstreamer();
  await push(paymentMessage, 0);

  await UserCredentialsStorage.setValue('ada', 'token');
  await startLightstreamer();
  await push(paymentMessage, 1);
  unsubscribeLightstreamer();
  await push(paymentMessage, 0);
});

test("nobody is shown a payment notice of the last user's", async () => {
  await initialise();
  await lightstreamerSubscribe('HOME');
  let answer!: (deviceId: string) => void;
  const asked = new Promise<void>((resolve) => {
    jest.spyOn(host.RNDeviceIdentifier, 'getDeviceID').mockImplementation(() => {
      resolve();
      return new Promise((resolve) => (answer = resolve));
    });
  });
  await push(paymentMessage, 1);
  await asked;
  changeUser();
  answer('slow-device');
  await pause();
  expect(device.callsOf('RNViewHelper.startActivity')).toEqual([]);
  jest.restoreAllMocks();
});

test.each([
  ['fails to sign in', 'wrong', []],
  ['has yet to read a captcha', PASSWORD, ['captcha']],
] as const)('whoever %s over somebody else gets no notices of his', async (_, password, scene) => {
  await initialise();
  await lightstreamerSubscribe('HOME');
  await push(paymentMessage, 1);
  device.choose({ scene: [...scene] });
  await signIn({ userIdentifier: 'benedetto@gb.example', password }).catch(() => undefined);
  await push(paymentMessage, 0);
});

test('with the switch off there is no channel', async () => {
  // Only builds for testing keep switches of their own.
  device.choose({ scene: ['signed-in'], environment: 'internal' });
  await initialise();
  getStore().dispatch(toggleFeature(Features.LIGHTSTREAMER, false));
  disconnectLightstreamer();
  await initialise();
  await lightstreamerSubscribe('HOME');
  await push(paymentMessage, 0);
});
