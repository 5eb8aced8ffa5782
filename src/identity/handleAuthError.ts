import { host } from '../host/host';
import { getLabel } from '../labels/getLabel';
import { asFailure, isErrorDueToInvalidOAuthToken, withoutSecrets } from './failures';
import { signOut } from './identitySession';

/** Signs out at the identity service, and gives what the host is to be told: it shows the message. */
export function giveUpInvalidToken(thrown: unknown) {
  void signOut();
  return {
    ...withoutSecrets(asFailure(thrown)),
    message: getLabel('rzq.invalid_authentication_token_message'),
    shouldShowAlert: true,
  };
}

/** Has the host sign the user out when the failure shows that the sign-in token is no longer valid. */
export function handleAuthError(thrown: unknown): void {
  if (isErrorDueToInvalidOAuthToken(thrown)) host.RNSignOutHandler.signOutWithError(giveUpInvalidToken(thrown));
}
