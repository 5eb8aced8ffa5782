import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { rememberUser } from '../identity/currentUser';
import { setCustomer } from '../identity/profile/UserDetailsActions';
import { getStore } from '../state/store';
import { CUSTOMER_TYPE_MVPD } from '../state/userDetails';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { getMvpdSession } from './MvpdService';

/**
 * Links the account to the provider if somebody has signed in with it on this device. Tells whether the link stands.
 * `isSameUser` is that of whoever opened the provider's page: it can still be open when somebody else has signed in.
 */
export async function handleMvpdLogin({ id, name }: MvpdDistributor, isSameUser = rememberUser()): Promise<boolean> {
  const store = getStore();
  try {
    // The link is kept with an account.
    if (!(await UserCredentialsStorage.isSignedIn())) return false;
    const { distributor } = await getMvpdSession();
    if (!isSameUser()) return false;
    if (distributor?.id === id) {
      await store.dispatch(setCustomer({ type: CUSTOMER_TYPE_MVPD, provider: { name } }));
      return true;
    }
  } catch {
    // As without a session.
  }
  // Only a link goes: the user's name stays.
  const { customerDetails } = store.getState().userDetails.customer;
  if (isSameUser()) await store.dispatch(setCustomer({ type: null, customerDetails })).catch(() => undefined);
  return false;
}
