import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { inBackground } from '../../foundation/logObject';
import { recordsOf } from '../../foundation/arrays';
import { isRecord } from '../../foundation/objects';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { createOVPUserDetailsService } from '../../ovp/OvpService';
import { getStore } from '../../state/store';
import { type Customer, initialState, type Segment, setUserDetails, type UserDetails } from '../../state/userDetails';
import { rememberUser } from '../currentUser';
import { handleAuthError } from '../handleAuthError';
import { fetchPersonaStore, getPersonaIdFromUserCredentials } from './PersonaUtil';

/** The segment of accounts that may watch in HD. */
const HD = 'HD';

/** The account's details on the video platform; nothing when nobody is signed in. */
export async function getUserDetails(): Promise<UserDetails | undefined> {
  const isSameUser = rememberUser();
  if (!(await UserCredentialsStorage.isSignedIn())) return undefined;
  const personaId = await getPersonaIdFromUserCredentials();
  try {
    const details: unknown = await createOVPUserDetailsService(personaId).getUserDetails();
    // A page of the network's own must not take the user's entitlements away.
    if (!isRecord(details)) throw new Error('The answer holds no details');
    return details;
  } catch (failure) {
    if (isSameUser()) handleAuthError(failure);
    throw failure;
  }
}

/** Keeps what the user is entitled to, for the app and the host. Without details it asks for them. */
export async function setUserEntitlement(userDetails?: UserDetails): Promise<void> {
  const isSameUser = rememberUser();
  if (!(await UserCredentialsStorage.isSignedIn())) return;
  const details = userDetails ?? (await getUserDetails());
  if (!isSameUser()) return;
  getStore().dispatch(setUserDetails(details));
  const segments = recordsOf(details?.segmentation?.content);
  inBackground(AsyncStorageWrapper.setItem(STORAGE_KEY.CONTENT_SEGMENTS, segments), 'content segments');
  const entitlements = recordsOf(details?.entitlements).map(({ indicativeContentSegments: _, ...rest }) => rest);
  await UserCredentialsStorage.addUserEntitlement(entitlements);
}

/** What the user may watch holds from last time until the account has answered: home is asked for before. */
export async function restoreContentSegments(): Promise<void> {
  const content = await AsyncStorageWrapper.getItem<readonly Segment[]>(STORAGE_KEY.CONTENT_SEGMENTS);
  if (content) getStore().dispatch(setUserDetails({ segmentation: { content } }));
}

export async function setHdEntitlementFlag(userDetails?: UserDetails): Promise<void> {
  const isEntitled = recordsOf(userDetails?.segmentation?.account).some(({ name }) => name === HD);
  Preferences.setBoolean(Preferences.Keys.HdEntitlement, isEntitled);
}

let lastAsked = 0;
let lastKept = 0;

/**
 * What the user may watch, and in which quality, changes with each purchase, here or elsewhere. An earlier question can be
 * answered last: by then it doesn't know of a pass just bought. Keeping the answer makes nobody wait.
 */
export async function refreshUserDetails(): Promise<UserDetails | undefined> {
  const isSameUser = rememberUser();
  const asked = ++lastAsked;
  const details = await getUserDetails();
  if (isSameUser() && asked > lastKept) {
    lastKept = asked;
    inBackground(setUserEntitlement(details), 'entitlements');
    inBackground(setHdEntitlementFlag(details), 'HD entitlement');
  }
  return details;
}

/** Loads the persona, then the details for it. Never fails: it gives the failure in place of the details. */
export async function getAndUpdateUserDetails(): Promise<unknown> {
  const isSameUser = rememberUser();
  try {
    if (isFeatureEnabled(Features.PERSONA_STORE)) await fetchPersonaStore();
    return isSameUser() ? await refreshUserDetails() : undefined;
  } catch (failure) {
    return failure;
  }
}

/** Null is nobody, also on a device that has no room left. */
export const setCustomer = (customer: Customer | null): Promise<void> =>
  customer
    ? AsyncStorageWrapper.setItem(STORAGE_KEY.CUSTOMER, customer)
    : AsyncStorageWrapper.removeItem(STORAGE_KEY.CUSTOMER);

export const forgetAccount = (): Promise<void> =>
  AsyncStorageWrapper.multiRemove([STORAGE_KEY.CUSTOMER, STORAGE_KEY.CONTENT_SEGMENTS]);

/** The stored record, or one that names nobody. */
export const getCustomer = async (): Promise<Customer> =>
  (await AsyncStorageWrapper.getItem<Customer>(STORAGE_KEY.CUSTOMER)) ?? initialState.customer;
