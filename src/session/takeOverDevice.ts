import { giveHostTime } from '../foundation/patience';
import { runSteps } from '../foundation/runSteps';
import { changeDeviceRecord, digestsOf, readDeviceRecord } from '../identity/deviceRecord';
import { getAccountNames } from '../identity/profile/UserProfileService';
import { lastUsersTraces, unclaimedTraces } from './userTraces';

/**
 * Whoever has signed in finds his own things on the device, and nothing of anybody else's, who may never have signed out.
 * Fails when the account is of no use here: then all stays as it was.
 */
export async function takeOverDevice(token: string, userIdentifier: string): Promise<void> {
  const { owner = [] } = await readDeviceRecord();
  const typed = digestsOf([userIdentifier]);
  const isOwner = (names: readonly string[]) => names.some((name) => owner.includes(name));
  const isSame = owner.length === 0 || isOwner(typed) || isOwner(digestsOf(await getAccountNames(token)));
  const traces = !isSame ? lastUsersTraces : owner.length === 0 ? unclaimedTraces : [];
  await giveHostTime(() => runSteps(traces), 'last user');
  // His other names are in his profile, which can't always be had.
  await changeDeviceRecord((record) => ({ ...record, owner: isOwner(typed) ? owner : typed }));
}
