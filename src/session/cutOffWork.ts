import { deleteLeftDownloads, leaveNoDownloads } from '../downloads/leftDownloads';
import { comesInTime, giveHostTime, type Patience } from '../foundation/patience';
import { runSteps } from '../foundation/runSteps';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { changeUser } from '../identity/currentUser';
import { endWork, getCutOffWork } from '../identity/deviceRecord';
import { forgetIdentitySession, signOut } from '../identity/sign-in/identitySession';
import { sendOfflineBookmarksToServer } from '../mytv/BookmarkingHelpers';
import { cutOffTraces, failedSignInTraces } from './userTraces';

/** The next user must not be taken for whoever failed to sign in. */
export async function forgetFailedSignIn(): Promise<void> {
  changeUser();
  await runSteps(failedSignInTraces);
}

async function finishSignOut(patience?: Patience): Promise<void> {
  // They need the token.
  await comesInTime(sendOfflineBookmarksToServer(), patience);
  void signOut();
  changeUser();
  const wipes = await Promise.allSettled(cutOffTraces.map((trace) => runSteps(trace)));
  // The app starts meanwhile; a sign-in waits.
  const withoutDownloads = leaveNoDownloads();
  for (const wipe of wipes) if (wipe.status === 'rejected') throw wipe.reason;
  void withoutDownloads.then(() => endWork('sign-out', { owner: undefined }));
}

async function undoSignIn(): Promise<void> {
  await Promise.all([forgetFailedSignIn(), forgetIdentitySession()]);
  // Once more, so that a refusal counts here: a device that is still locked refuses, and the next start has to try again.
  await UserCredentialsStorage.removeOAuthToken();
  await endWork('sign-in');
}

/** What can't be ended now stays marked for the next start. */
async function endWorkOfLastRun(patience?: Patience): Promise<void> {
  const work = await getCutOffWork();
  if (work === 'sign-out') await finishSignOut(patience);
  else if (work === 'sign-in') await undoSignIn();
  void deleteLeftDownloads();
}

/**
 * For each start, which may find the last run of the app closed in the middle of a sign-in or a sign-out. Never fails: a
 * host that refuses, or is silent, keeps nobody out.
 */
export const endCutOffWork = (patience?: Patience): Promise<void> =>
  giveHostTime(() => endWorkOfLastRun(patience), 'cut-off work');
