import type { AppModule } from '../host/appContract';
import type { SignInAnswers, SignInStep } from '../host/contract';
import { host } from '../host/host';
import { type CaptchaPayload, refreshCaptcha } from '../identity/sign-in/CaptchaUtil';
import { forCurrentUser, rememberUser } from '../identity/currentUser';
import { plainFailure } from '../identity/failures';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { getAndUpdateUserDetails } from '../identity/profile/accountDetails';
import { handleUserProfile, initialiseSegmentationIdWithToken } from '../identity/profile/UserProfileService';
import { forgetFailedSignIn } from '../session/cutOffWork';
import { emitSignInSuccess } from '../session/SignInCommunicator';
import { type NativeSignInResult, signIn } from '../session/SignInService';
import { attemptSignOut } from '../session/SignOutUtil';
import { getStore } from '../state/store';

/** Tells the host how a step ended: once, by the method for its success or the one for its failure. */
async function answer<Step extends SignInStep>(step: Step, work: () => Promise<SignInAnswers[Step]>): Promise<void> {
  let result: SignInAnswers[Step];
  try {
    result = await work();
  } catch (failure) {
    return host.RNSignIn[`${step}Error`](plainFailure(failure));
  }
  const methods = host.RNSignIn as Record<string, (...result: unknown[]) => void>;
  methods[`${step}Response`]!(...(result ? [result] : []));
}

/** Without what can't cross to the host: functions, and the promise of a stored token. */
function resultForHost({
  status,
  authResponse,
  captchaInstanceUrl,
  payload,
}: NativeSignInResult): SignInAnswers['onSignIn'] {
  const plain = ({ captchaRequest: _, refreshCaptcha: __, ...data }: CaptchaPayload) => data;
  return {
    status,
    ...(authResponse && { authResponse: { oauth: authResponse.oauth } }),
    ...(captchaInstanceUrl && { captchaInstanceUrl }),
    ...(payload && { payload: plain(payload) }),
  };
}

/** The last step: who follows sign-ins hears of it, unless the user has left meanwhile. */
const loadParentalControl = (): Promise<void> =>
  forCurrentUser(() => getStore().dispatch(fetchParentalControlSettings()), emitSignInSuccess);

/** The profile shows whether the account is of use here. If not, nothing of the sign-in may stay. */
async function loadProfile(oauth: string, submittedIdentifier?: string): Promise<void> {
  const isSameUser = rememberUser();
  try {
    await handleUserProfile(oauth, submittedIdentifier);
  } catch (failure) {
    if (isSameUser()) await forgetFailedSignIn();
    throw failure;
  }
}

/** Lets the host drive a sign-in step by step. */
export const JSSignInModule: AppModule<'JSSignInModule'> = {
  /** With an end point, the call answers the captcha that the last one ended in. */
  signInWithUser: (userIdentifier, password, captchaEndPoint, captchaSessionId, captchaId, captcha) =>
    answer('onSignIn', async () => {
      const credentials = { userIdentifier, password };
      const form = { captchaSessionId, captchaId, captcha };
      return resultForHost(
        await (captchaEndPoint == null ? signIn(credentials) : signIn(credentials, captchaEndPoint, form)),
      );
    }),
  refreshCaptchaForUser: (...form) => answer('onRefreshCaptchaForUser', () => refreshCaptcha(...form)),
  handleProfile: (oauth, submittedIdentifier) =>
    answer('onHandleProfile', () => loadProfile(oauth, submittedIdentifier)),
  getAndUpdateUserDetails: () => answer('onUpdatedUserDetails', async () => void (await getAndUpdateUserDetails())),
  initialiseSegmentationIdWithToken: (oauth) =>
    answer('onInitialiseSegmentationIdWithToken', async () => void (await initialiseSegmentationIdWithToken(oauth))),
  fetchParentalControlSettings: () => answer('onFetchParentalControlSettings', loadParentalControl),
  /** A failure has no answer here. */
  async signOut() {
    await attemptSignOut();
    host.RNSignIn.onSignOutComplete();
  },
};
