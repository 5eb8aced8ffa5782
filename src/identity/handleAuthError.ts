import { host } from '../host/host';
import { getLabel } from '../labels/getLabel';
import { asFailure, isErrorDueToInvalidOAuthToken, withoutSecrets } from './failures';

/**
 * Has the host sign the user out when the failure shows that the sign-in token is no longer valid. The sign-out at the
 * identity service joins with sign-in, here and in the bridge's replies.
 */
export function handleAuthError(thrown: unknown): void {
  if (!isErrorDueToInvalidOAuthToken(thrown)) return;
  host.RNSignOutHandler.signOutWithError({
    ...withoutSecrets(asFailure(thrown)),
    message: getLabel('rzq.invalid_authentication_token_message'),
    shouldShowAlert: true,
  });
}
