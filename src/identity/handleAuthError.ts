import { host } from '../host/host';
import { getLabel } from '../labels/getLabel';
import { rememberUser } from './currentUser';
import { isErrorDueToInvalidOAuthToken, refusalOf } from './failures';
import { signOut } from './sign-in/identitySession';

/** Signs out at the identity service, and gives what the host is to be told: it shows the message. */
export function giveUpInvalidToken(thrown: unknown) {
  void signOut();
  return {
    ...refusalOf(thrown),
    message: getLabel('rzq.invalid_authentication_token_message'),
    shouldShowAlert: true,
  };
}

/** The host shows the refusal's message, and asks for a sign-out. */
export const signOutWithError = (refusal: ReturnType<typeof giveUpInvalidToken>): void =>
  host.RNSignOutHandler.signOutWithError(refusal);

let isToldOfThisUser = () => false;

/**
 * Has the host sign the user out when the failure shows that the sign-in token is no longer valid. Once for each user:
 * many requests fail together, and the last of many alerts would sign out whoever has signed in again meanwhile.
 */
export function handleAuthError(thrown: unknown): void {
  if (!isErrorDueToInvalidOAuthToken(thrown) || isToldOfThisUser()) return;
  isToldOfThisUser = rememberUser();
  signOutWithError(giveUpInvalidToken(thrown));
}
