import { host } from '../host/host';
import { attemptSignOut } from '../session/SignOutUtil';
import { failureForHost } from './JSSignInModule';

export const JSSignOutModule = {
  /** Of a success the sign-out itself tells the host. */
  signOut: () =>
    attemptSignOut().catch((failure) => host.RNSignOutHandler.signOutFailedWithError(failureForHost(failure))),
};
