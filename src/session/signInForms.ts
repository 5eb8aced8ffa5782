import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { UserCredentials } from '../identity/sign-in/CaptchaUtil';
import type { SirenEntity } from '../identity/client/sirenUtils';
import type { SignedIn, ZelIdClient } from '../identity/client/ZelIdService';
import { handleCredentialsRequest } from '../identity/sign-in/CredentialsUtil';
import { classifySignInResponse } from '../identity/sign-in/SignInResponseIdentifier';
import { failWith, SIGN_IN_RESPONSE_STATUS, UI_NOTIFIABLE_ERRORS } from '../identity/sign-in/SignInServiceConstants';

const { SUCCESS, CAPTCHA_REQUEST, CREDENTIALS_REQUEST, TERMS_AND_CONDITIONS_REQUEST } = SIGN_IN_RESPONSE_STATUS;

/** Thrown when new terms were noted, and the sign-in has to start again. */
export const RETRY: unknown = 'RETRY';

/** A service that answers a wrong password with the same form, and not with an error, would ask for ever. */
const MAXIMUM_CREDENTIALS_POSTS = 2;

/** Gives the token once it is stored. */
export async function verifySignInSuccess(signedIn: Partial<SignedIn>): Promise<string> {
  await signedIn.localStoreSetOauthResponse;
  const isStored = 'localStoreSetOauthResponse' in signedIn && (await UserCredentialsStorage.isSignedIn());
  return isStored ? signedIn.oauth! : failWith(UI_NOTIFIABLE_ERRORS.OAUTH_STORE_MISSING);
}

/** Answers the forms that need nobody's help, up to a token or a captcha. */
export async function answerForms(service: ZelIdClient, userCredentials: UserCredentials, first: unknown) {
  let response = first;
  for (let posts = 0; ; posts++) {
    const status = classifySignInResponse(response);
    if (status === SUCCESS) return { status, answer: response as SignedIn };
    if (status === CAPTCHA_REQUEST) return { status, entity: response as SirenEntity };
    if (status === TERMS_AND_CONDITIONS_REQUEST) throw RETRY;
    if (status !== CREDENTIALS_REQUEST) failWith(UI_NOTIFIABLE_ERRORS.MALFORMED_RESONSE);
    if (posts === MAXIMUM_CREDENTIALS_POSTS) failWith(UI_NOTIFIABLE_ERRORS.INVALID_CREDENTIALS_SERVER_REJECTION);
    response = await handleCredentialsRequest(service, userCredentials, response as SirenEntity);
  }
}
