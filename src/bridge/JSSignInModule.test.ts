import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { startServices } from '../../test/services';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import { captchaText } from '../../simulator/backend/identity/routes';
import type { Settings } from '../../simulator/settings';
import { getAllConfigValues } from '../foundation/documents/ConfigService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { clearSignInSuccessListeners, subscribeToSignInSuccess } from '../session/SignInCommunicator';
import { JSSignInModule } from './JSSignInModule';

const device = simulateDevice();

async function start(settings: Partial<Settings> = {}) {
  await startServices(device, settings);
  Object.assign(getAllConfigValues().featureToggles!, { nativeSignIn: true });
}

const answers = () =>
  device.calls.filter(({ module }) => module === 'RNSignIn').map(({ method, args }) => [method, ...args]);

test('the host signs a user in step by step, and gets each answer once', async () => {
  await start();
  await JSSignInModule.signInWithUser('ada@gb.example', PASSWORD, null);
  const [[method, result] = []] = answers() as [string, { authResponse: { oauth: string } }][];
  expect([method, result]).toEqual([
    'onSignInResponse',
    { status: 0, authResponse: { oauth: expect.any(String) as string } },
  ]);
  const { oauth } = result!.authResponse;
  await JSSignInModule.handleProfile(oauth, 'ada@gb.example');
  await JSSignInModule.getAndUpdateUserDetails();
  await JSSignInModule.initialiseSegmentationIdWithToken(oauth);
  await JSSignInModule.fetchParentalControlSettings();
  await JSSignInModule.signOut();
  expect(answers().slice(1)).toEqual([
    ['onHandleProfileResponse'],
    ['onUpdatedUserDetailsResponse'],
    ['onInitialiseSegmentationIdWithTokenResponse'],
    ['onFetchParentalControlSettingsResponse'],
    ['onSignOutComplete'],
  ]);
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
});

test('the host shows a captcha, asks for another, and answers it', async () => {
  await start({ scene: ['captcha'] });
  await JSSignInModule.signInWithUser('ada@gb.example', PASSWORD, null);
  const [[, first] = []] = answers() as [string, { status: number; captchaInstanceUrl: string; payload: Captcha }][];
  expect(first!.status).toBe(2);
  const { captchaCheckEndPoint, captchaSessionId } = first!.payload;
  const form = ['ada@gb.example', PASSWORD, captchaCheckEndPoint, captchaSessionId] as const;
  await JSSignInModule.refreshCaptchaForUser(...form, first!.captchaInstanceUrl);
  const [, second] = answers()[1] as [string, Captcha];
  expect(second).toMatchObject({ userName: 'ada@gb.example', password: PASSWORD, captchaCheckEndPoint });
  expect(second.captchaId).not.toBe(first!.payload.captchaId);

  await JSSignInModule.signInWithUser(...form, second.captchaId, 'wrong');
  expect(answers()[2]).toEqual(['onSignInError', expect.objectContaining({ class: ['securitycheck'] })]);
  await JSSignInModule.signInWithUser(...form, second.captchaId, captchaText(second.captchaId));
  expect(answers()[3]).toMatchObject(['onSignInResponse', { status: 0 }]);
});

test('an account of another service leaves nothing behind', async () => {
  await start();
  await JSSignInModule.signInWithUser('ada@elsewhere.example', PASSWORD, null);
  await JSSignInModule.handleProfile((await UserCredentialsStorage.getValue())!, 'ada@elsewhere.example');
  expect(answers()[1]).toMatchObject([
    'onHandleProfileError',
    { errorCode: 9, errorMsg: expect.any(String) as string },
  ]);
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
});

test('nobody hears that somebody is signed in who has signed out before his last step was done', async () => {
  await start();
  await JSSignInModule.signInWithUser('ada@gb.example', PASSWORD, null);
  await device.settle();
  const follow = jest.fn();
  subscribeToSignInSuccess(follow);
  const { isHeld, letGo } = holdAnswers('/parental-control');
  const lastStep = JSSignInModule.fetchParentalControlSettings();
  await isHeld;
  await JSSignInModule.signOut();
  letGo();
  await lastStep;
  await device.settle();
  clearSignInSuccessListeners();
  expect(follow).not.toHaveBeenCalled();
});

type Captcha = { captchaCheckEndPoint: string; captchaSessionId: string; captchaId: string };
