import { offerAppStorePasses } from '../commerce/commerceAccount';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { logObject } from '../foundation/logObject';
import { comesInTime } from '../foundation/patience';
import { runSteps, type Step, type StepGroup } from '../foundation/runSteps';
import { isAndroid } from '../host/platform';
import { changeUser } from '../identity/currentUser';
import { beginWork, endWork } from '../identity/deviceRecord';
import { onSignOutStarted, onSuccessfulSignOutFromSettings } from '../identity/SettingCommunicator';
import { forgetIdentitySession, signOut } from '../identity/sign-in/identitySession';
import { failWith, UI_NOTIFIABLE_ERRORS } from '../identity/sign-in/SignInServiceConstants';
import { sendOfflineBookmarksToServer } from '../mytv/BookmarkingHelpers';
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

function relaunchToSignIn(): void {
  if (isAndroid() && isFeatureEnabled(Features.SIGN_IN_UPFRONT)) ViewHelper.relaunchAppToSignInScreen();
}

const mark: Step = { name: 'mark', run: () => beginWork('sign-out') };
const traces: Step = { name: 'traces', run: clearStorage };
const markGone: Step = { name: 'mark gone', run: () => endWork('sign-out', { owner: undefined }) };

const signOutSteps: readonly StepGroup[] = [
  mark,
  { name: 'start to the host', run: onSignOutStarted },
  // The identity service ends the session, and the wipe takes them along.
  { name: 'positions that are still to be sent', run: () => comesInTime(sendOfflineBookmarksToServer()) },
  { name: 'identity service, not waited for', run: () => void signOut() },
  traces,
  // The host may end this run of the app in the next step.
  markGone,
  // Whoever signs up next picks one of them.
  { name: 'passes on sale', run: () => isFeatureEnabled(Features.SIGN_UP_SCREEN) && offerAppStorePasses() },
  { name: 'sign-in screen', run: relaunchToSignIn },
  { name: 'success to the host', run: onSuccessfulSignOutFromSettings },
];

let underWay: Promise<void> | undefined;

/** A sign-in waits for it, since the wipe would take the new user's tokens along. */
export const signOutEnded = async (): Promise<void> => underWay?.catch(() => undefined);

const signOutBy = (steps: readonly StepGroup[]): Promise<void> =>
  (underWay ??= runSteps(steps)
    .catch(async (failure) => {
      // Whoever hears of the failure can try again, or stay. If the app is closed before, the next start does it.
      await endWork('sign-out');
      throw failure;
    })
    .finally(() => {
      underWay = undefined;
    }));

/** Signs the user out. Whoever asks meanwhile joins. Fails with `SIGN_OUT_ERROR`. */
export const attemptSignOut = (): Promise<void> => signOutBy(signOutSteps);

/** @public Wipes the user and his session on this device, without a word to the service or the host. Fails with `SIGN_OUT_ERROR`. */
export const forceSignOut = (): Promise<void> =>
  signOutBy([mark, { together: [{ name: 'cookies', run: forgetIdentitySession }, traces] }, markGone]);
