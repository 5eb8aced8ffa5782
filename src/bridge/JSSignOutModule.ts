import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { plainFailure } from '../identity/failures';
import { attemptSignOut } from '../session/SignOutUtil';

export const JSSignOutModule: AppModule<'JSSignOutModule'> = {
  /** Of a success the sign-out itself tells the host. */
  signOut: () =>
    attemptSignOut().catch((failure) => host.RNSignOutHandler.signOutFailedWithError(plainFailure(failure))),
};
