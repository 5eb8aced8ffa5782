import { host } from '../host/host';
import { getLabel } from '../labels/getLabel';
import { asFailure, isErrorDueToInvalidOAuthToken, withoutSecrets } from './failures';

/** What the host is told when the sign-in token is no longer valid: it shows the message. */
export const describeInvalidToken = (thrown: unknown) => ({
  ...withoutSecrets(asFailure(thrown)),
  message: getLabel('rzq.invalid_authentication_token_message'),
  shouldShowAlert: true,
});

/**
 * Has the host sign the user out when the failure shows that the sign-in token is no longer valid. The sign-out at the
 * identity service joins with sign-in, here and in the bridge's replies.
 */
export function handleAuthError(thrown: unknown): void {
  if (isErrorDueToInvalidOAuthToken(thrown)) host.RNSignOutHandler.signOutWithError(describeInvalidToken(thrown));
}
