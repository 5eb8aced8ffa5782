import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { logObject } from '../foundation/logObject';
import { isConnected } from '../foundation/NetworkUtil';
import { comesInTime, giveHostTime } from '../foundation/patience';
import { deleteLeftDownloads } from '../downloads/leftDownloads';
import { runSteps, type StepGroup } from '../foundation/runSteps';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import * as CaptchaUtil from '../identity/sign-in/CaptchaUtil';
import { extractCaptchaUrl, type SirenEntity } from '../identity/client/sirenUtils';
import type { Form, SignedIn, ZelIdClient } from '../identity/client/ZelIdService';
import { changeUser, rememberUser } from '../identity/currentUser';
import { beginWork, endWork } from '../identity/deviceRecord';
import { asFailure } from '../identity/failures';
import { createIdentityClient } from '../identity/sign-in/identityClient';
import { forgetIdentitySession, lastSessionEnded } from '../identity/sign-in/identitySession';
import { classifySignInResponse } from '../identity/sign-in/SignInResponseIdentifier';
import {
  failWith,
  SIGN_IN_RESPONSE_STATUS,
  UI_NOTIFIABLE_ERRORS,
  ZELID_ERRORS,
} from '../identity/sign-in/SignInServiceConstants';
import { sendOfflineBookmarksToServer } from '../mytv/BookmarkingHelpers';
import { forgetFailedSignIn } from './cutOffWork';
import { emitSignInSuccess } from './SignInCommunicator';
import { answerForms, RETRY, verifySignInSuccess } from './signInForms';
import { signOutEnded } from './SignOutUtil';
import { takeOverDevice } from './takeOverDevice';
import { signInSteps } from './userSteps';

type UserCredentials = CaptchaUtil.UserCredentials;

const { CAPTCHA_REQUEST } = SIGN_IN_RESPONSE_STATUS;

/** A service that asks for new terms again and again, though they were noted, would ask for ever. */
const MAXIMUM_TERMS_RETRIES = 3;

/** The captcha of a security check or of a new account, whose answer goes on with the sign-in. */
export const buildCaptchaPayload = (userCredentials: UserCredentials | null | undefined, entity: SirenEntity) =>
  CaptchaUtil.loadCaptchaPayload(userCredentials, entity, signIn);

/** What a host gets that drives the sign-in itself, step by step. */
export type NativeSignInResult = CaptchaUtil.SignInResult & { authResponse?: SignedIn; captchaInstanceUrl?: string };

/** What follows a success answer: the device becomes the user's, and the steps run for as long as he stays. */
async function admit(
  { userIdentifier }: UserCredentials,
  answer: SignedIn,
  getSteps: (token: string) => StepGroup,
): Promise<void> {
  const isSameUser = rememberUser();
  // A refused token may have had the host sign out meanwhile.
  const check = () => isSameUser() || failWith(UI_NOTIFIABLE_ERRORS.OAUTH_STORE_MISSING);
  const token = await verifySignInSuccess(answer);
  check();
  await takeOverDevice(token, userIdentifier);
  await runSteps(getSteps(token), check);
}

/** Goes on from any answer of the identity service, up to the loaded user or a captcha. */
export async function handleSignInResponse(
  service: ZelIdClient,
  userCredentials: UserCredentials,
  response: unknown,
): Promise<CaptchaUtil.SignInResult> {
  const { status, answer, entity } = await answerForms(service, userCredentials, response);
  if (entity) return { status, payload: await buildCaptchaPayload(userCredentials, entity) };
  await admit(userCredentials, answer, (token) => signInSteps(token, userCredentials.userIdentifier));
  return { status };
}

/** For a host that takes the steps after the token itself. */
export async function handleSignInResponseNative(
  service: ZelIdClient,
  userCredentials: UserCredentials,
  response: unknown,
): Promise<NativeSignInResult> {
  const { status, answer, entity } = await answerForms(service, userCredentials, response);
  if (entity) {
    const payload = await buildCaptchaPayload(userCredentials, entity);
    return { status, captchaInstanceUrl: extractCaptchaUrl(entity), payload };
  }
  await admit(userCredentials, answer, () => ({ name: 'sign-in event', run: emitSignInSuccess }));
  return { status, authResponse: answer };
}

async function signInWith(userCredentials: UserCredentials, endpoint?: string, requestBody?: Form) {
  const client = createIdentityClient(userCredentials?.userIdentifier, { headers: { 'Cache-control': 'no-store' } });
  await OttTokenStorage.deleteValue().catch((error) => logObject(error, 'user token'));
  const answer = await client.signUserIn(endpoint, requestBody);
  const handle = isFeatureEnabled(Features.NATIVE_SIGN_IN) ? handleSignInResponseNative : handleSignInResponse;
  return handle(client, userCredentials, answer);
}

/** Whoever is still signed in may never have signed out, and have positions that only his token can send. */
async function sendLastUsersPositions(): Promise<void> {
  if (await UserCredentialsStorage.isSignedIn()) await comesInTime(sendOfflineBookmarksToServer());
}

/** Whether the answer is the next security check, with another captcha. */
const isNextCheck = (failure: unknown): boolean =>
  asFailure(failure).name === ZELID_ERRORS.INVALID_CAPTCHA || classifySignInResponse(failure) === CAPTCHA_REQUEST;

/** The failure as the caller gets it. */
function explain(failure: unknown): unknown {
  if (failure === RETRY) return UI_NOTIFIABLE_ERRORS.TERMS_AND_CONDITIONS_REQUIRED;
  const { response, errorCode } = asFailure(failure) as ReturnType<typeof asFailure> & { errorCode?: number };
  if (!errorCode && !isConnected()) return UI_NOTIFIABLE_ERRORS.NO_NETWORK;
  return isNextCheck(failure) ? response?.body : failure;
}

type Asked = [userCredentials: UserCredentials, endpoint?: string, requestBody?: Form];

/** The same credentials once more whenever new terms were noted. The answer to a captcha counts once. */
async function signInUntilKnown(asked: Asked, retries = MAXIMUM_TERMS_RETRIES): ReturnType<typeof signInWith> {
  try {
    return await signInWith(...asked);
  } catch (failure) {
    if (failure !== RETRY || retries === 0) throw failure;
    return signInUntilKnown([asked[0]], retries - 1);
  }
}

/** Nothing of the last user is under way after it, and nothing of him is left that would count as the next one's. */
async function makeWay(isNew: boolean): Promise<void> {
  // In this order: the sign-out is what ends the session.
  await signOutEnded();
  await lastSessionEnded();
  await deleteLeftDownloads();
  if (isNew) await giveHostTime(sendLastUsersPositions, 'last user');
  await beginWork('sign-in');
  if (!isNew) return;
  // With the last user's token the app would load things that the next one sees. Should it be closed now, the next
  // one's orders would name the last user's alias.
  const { removeOAuthToken, removeProfileAlias } = UserCredentialsStorage;
  await giveHostTime(() => Promise.allSettled([removeOAuthToken(), removeProfileAlias()]), 'last user');
  // A session that nobody ended, as after an answer that was cut off, would sign its user in instead of this one.
  await forgetIdentitySession();
}

let underWay: { asked: string; isStillFor: () => boolean; result: Promise<CaptchaUtil.SignInResult> } | undefined;

/**
 * Signs a user in, up to the loaded user or a captcha. `endpoint` and `requestBody` answer a captcha. Fails with one of
 * `UI_NOTIFIABLE_ERRORS`, with the next security check after a wrong captcha, or with the failure of a step. A second
 * tap gets the outcome of the first.
 */
export function signIn(...args: Asked): Promise<CaptchaUtil.SignInResult> {
  const asked = JSON.stringify(args);
  if (underWay?.asked === asked && underWay.isStillFor()) return underWay.result;
  // The session and the mark are those of the sign-in that has begun last.
  const isLast = () => underWay === call;
  // After a sign-out meanwhile, the tokens are another's.
  const forget = async () => call.isStillFor() && forgetFailedSignIn();
  const run = async () => {
    try {
      await makeWay(args[1] === undefined);
      changeUser();
      call.isStillFor = rememberUser();
      const result = await signInUntilKnown(args);
      // Whoever has yet to read a captcha isn't signed in, and may give up.
      if (result.payload) await forget();
      return result;
    } catch (failure) {
      await forget();
      // The service may have signed the user in all the same: the next person, and web pages, would find the account.
      if (isLast() && !isNextCheck(failure)) await forgetIdentitySession();
      throw explain(failure);
    } finally {
      if (isLast()) await endWork('sign-in');
      if (isLast()) underWay = undefined;
    }
  };
  const call: NonNullable<typeof underWay> = { asked, isStillFor: () => true, result: run() };
  underWay = call;
  return call.result;
}
