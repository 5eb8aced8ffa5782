import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { rememberUser } from '../identity/currentUser';
import { setCustomer } from '../identity/profile/UserDetailsActions';
import { getStore } from '../state/store';
import { CUSTOMER_TYPE_MVPD } from '../state/userDetails';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { getMvpdSession } from './MvpdService';

/**
 * Links the account to the provider if somebody has signed in with it on this device. Tells whether the link stands. The
 * provider's page may still be open when somebody else has signed in, whose account it isn't for: `isSameUser` asks for whoever opened it.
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
  const { customerDetails } = store.getState().userDetails.customer;
  // The rest of what is known of the user has nothing to do with it.
  if (isSameUser()) await store.dispatch(setCustomer({ type: null, customerDetails })).catch(() => undefined);
  return false;
}
