import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { logObject } from '../foundation/logObject';
import { open, runSteps, type StepGroup } from '../foundation/steps';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import { changeUser } from '../identity/currentUser';
import { clearCookiesAsPromise, signOut } from '../identity/identitySession';
import { failWith, UI_NOTIFIABLE_ERRORS } from '../identity/SignInServiceConstants';
import { ViewHelper } from '../ui/ViewHelper';
import { userTraces } from './userTraces';

/** Wipes all that is kept of the signed-in user. A failure leaves the tokens, for another try. */
export async function clearStorage(): Promise<void> {
  changeUser();
  try {
    await runSteps(userTraces);
  } catch (error) {
    logObject(error, 'sign-out');
    failWith(UI_NOTIFIABLE_ERRORS.SIGN_OUT_ERROR);
  }
}

/** The identity session goes with the user, without a word to the service. */
export const forceSignOut = async (): Promise<void> =>
  void (await Promise.all([clearCookiesAsPromise(), clearStorage()]));

function relaunchToSignIn(): void {
  if (isAndroid() && isFeatureEnabled(Features.SIGN_IN_UPFRONT)) ViewHelper.relaunchAppToSignInScreen();
}

const signOutSteps: readonly StepGroup[] = [
  { name: 'start to the host', run: () => host.RNSettingCommunicator.onSignOutStarted() },
  { name: 'identity service, not waited for', run: () => void signOut() },
  { name: 'traces', run: clearStorage },
  open('offers of the app store', 'commerce'),
  { name: 'sign-in screen', run: relaunchToSignIn },
  { name: 'success to the host', run: () => host.RNSettingCommunicator.onSignOutSuccess() },
];

let underWay: Promise<void> | undefined;

/** Signs the user out. Whoever asks meanwhile joins. Fails with `SIGN_OUT_ERROR`. */
export const attemptSignOut = (): Promise<void> =>
  (underWay ??= runSteps(signOutSteps).finally(() => {
    underWay = undefined;
  }));
