import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import { isRecord } from '../foundation/objects';
import { comesInTime } from '../foundation/patience';
import { ottHeaders } from '../foundation/requests/HeadersUtil';
import { getRequest } from '../foundation/requests/RequestWrapperService';
import { createSignedRequest, generateSignature } from '../foundation/requests/SignedRequestUtil';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { isIOS } from '../host/platform';
import { rememberUser } from '../identity/currentUser';
import { isAccountMissingError } from '../identity/failures';
import { getPersonaIdFromUserCredentials } from '../identity/profile/PersonaUtil';
import { getCustomer } from '../identity/profile/accountDetails';
import { type Answer, type HeaderMap, TIME_LIMITS } from '../ott';
import { createOVPTokenService } from '../ovp/OvpService';
import { getStore } from '../state/store';
import { adaptAddressInfo } from './adaptAddressInfo';
import { fetchInAppPurchaseDataForAppleBilling, fetchInAppPurchaseDataForQorTvBilling } from './InAppPurchaseActions';
import { PassConstants } from './PassConstants';

/**
 * The account at the commerce service, which every user needs, and whether the app store brought them: that decides who
 * bills. The answer outlives the run of the app, for when the service can't be reached.
 */
const FLAG = Preferences.Keys.AppleAcquiredCustomer;

type Operation = 'getAccount' | 'createAccount' | 'acquiredBy';

function send(operation: Operation, method: string, headers: HeaderMap, body?: object): Promise<Answer> {
  const endpoints = getConfigValue(ConfigConstants.KESTRUM_END_POINTS)!;
  return createSignedRequest(generateSignature, getRequest())(endpoints.host + endpoints[operation], {
    method,
    headers: { ...ottHeaders({ withPrefix: true }), ...headers },
    ...(body && { body: JSON.stringify(body) }),
    // It only asks, and its last answer can stand in.
    ...(operation === 'acquiredBy' && { timeouts: [TIME_LIMITS.reading] }),
  });
}

/** After a start, or a sign-in, there may be no user token yet. */
const sendForUser: typeof send = async (operation, method, headers) =>
  createOVPTokenService(await getPersonaIdFromUserCredentials()).tokenize((userToken) =>
    send(operation, method, { ...headers, 'X-ZelOTT-UserToken': userToken }),
  )();

export const getAccountDetailsFromAccountManager = () => sendForUser('getAccount', 'GET', {});

async function createAccount(oauth: string): Promise<void> {
  const { customerDetails } = await getCustomer();
  const { signUp } = getStore().getState();
  // Where the profile can't be had, its names are empty. A new customer has just typed them in.
  const addresses = await adaptAddressInfo({
    ...signUp,
    firstName: customerDetails?.firstName || signUp.firstName,
    lastName: customerDetails?.lastName || signUp.lastName,
  });
  const headers = { 'X-ZelId-OAuth-Token': oauth, 'Content-Type': 'application/json' };
  await send('createAccount', 'POST', headers, addresses);
}

/** The answer is kept here too: of the host's own flag not every host can tell "no" from "not known". */
const { APP_STORE_CUSTOMER } = STORAGE_KEY;

function keepAnswer(isAppleAcquired: boolean): boolean {
  Preferences.setBoolean(FLAG, isAppleAcquired);
  inBackground(AsyncStorageWrapper.setItem(APP_STORE_CUSTOMER, isAppleAcquired), 'keep who brought the customer');
  return isAppleAcquired;
}

/** An account without a partner counts as the app store's. */
export function setAppleAcquiredFlag(response?: Pick<Answer, 'body'> | null): boolean {
  // A page of the network's own must not move anybody to the app store.
  if (!isRecord(response?.body)) throw new Error('Invalid Data');
  const { acquiredBy } = response.body as { acquiredBy?: string | null };
  return keepAnswer(!acquiredBy || acquiredBy.toLowerCase() === 'itunes');
}

export const clearAppleAcquiredFlag = () =>
  Promise.all([Preferences.removeValue(FLAG), AsyncStorageWrapper.removeItem(APP_STORE_CUSTOMER)]);

const isAppStoreOpen = () => isIOS() && isFeatureEnabled(Features.APPLE_BILLING);

/** Starts to load them, where the app store sells any. */
export function offerAppStorePasses(): void {
  if (isAppStoreOpen()) void getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());
}

/** What the last answer was. Whoever has none is taken for a customer of the app store, who at least sees its passes. */
async function getLastAnswer(): Promise<boolean> {
  const answer = await AsyncStorageWrapper.getItem<boolean>(APP_STORE_CUSTOMER).catch(() => null);
  const known: unknown = answer ?? (await Preferences.getValue(FLAG).catch(() => null));
  if (known !== null && known !== undefined) return Boolean(known);
  offerAppStorePasses();
  Preferences.setBoolean(FLAG, true);
  return true;
}

/** Whether the app store brought the user. Never fails. */
export async function getIsAppleAcquiredStatusFromYIB(): Promise<boolean> {
  const isSameUser = rememberUser();
  try {
    const stored = await Preferences.getBoolean(FLAG);
    const response = await sendForUser('acquiredBy', 'POST', { 'X-ZelOTT-PartnerId': PassConstants.PARTNER.APPLE });
    if (!isSameUser()) return stored;
    const isAppleAcquired = setAppleAcquiredFlag(response);
    if (isAppleAcquired && !stored) offerAppStorePasses();
    return isAppleAcquired;
  } catch {
    return isSameUser() && getLastAnswer();
  }
}

/** Whatever the host has asked for meanwhile brings the add-on along, and must not be replaced: somebody is buying. */
function isShopInUse(): boolean {
  const { products, loading } = getStore().getState().products;
  return loading || products.length > 0;
}

/**
 * Starts to load the passes on sale, from the app store or from the service's own billing, whichever bills the user: the
 * offers of one would take the place of the other's. After each start and each sign-in.
 */
export async function loadPurchaseData(): Promise<void> {
  const isOwnShopOpen = isFeatureEnabled(Features.QORTV_BILLING);
  if (!isAppStoreOpen() && !isOwnShopOpen) return;
  const isSameUser = rememberUser();
  const isAppStoreCustomer = await getIsAppleAcquiredStatusFromYIB();
  if (!isSameUser()) return;
  if (isAppStoreCustomer) offerAppStorePasses();
  else if (isOwnShopOpen && (await UserCredentialsStorage.isSignedIn()) && !isShopInUse()) {
    const offers = getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling(PassConstants.PASS_CATEGORY.HD));
    inBackground(offers, 'load the passes on sale');
  }
}

/**
 * Makes sure that whoever signs in has an account, and learns who bills him. Gives the sign-in token back; fails when there
 * is no account to be had.
 */
export async function verifyUserAccountAddressDetails(oauth: string): Promise<string> {
  if (!isFeatureEnabled(Features.SIGN_UP_SCREEN)) return oauth;
  const isSameUser = rememberUser();
  try {
    await getAccountDetailsFromAccountManager();
  } catch (error) {
    if (!isSameUser()) throw error;
    if (!isAccountMissingError(error)) {
      keepAnswer(false);
      throw Object.assign(new Error('Get account from account manager failed'), { cause: error });
    }
    await createAccount(oauth);
    keepAnswer(true);
  }
  await comesInTime(loadPurchaseData());
  return oauth;
}
