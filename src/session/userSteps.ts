import { finishEarlierPurchases } from '../commerce/appStore/listenToStore';
import { loadPurchaseData, verifyUserAccountAddressDetails } from '../commerce/commerceAccount';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import { isConnected } from '../foundation/NetworkUtil';
import { comesInTime } from '../foundation/patience';
import { runSteps, type StepGroup } from '../foundation/runSteps';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { isAndroid, isIOS } from '../host/platform';
import { rememberUser, forCurrentUser } from '../identity/currentUser';
import { doWithout } from '../identity/doWithout';
import {
  fetchParentalControlSettings,
  initialisePinAttempts,
  restoreParentalControlSettings,
} from '../identity/parental-control/ParentalControlActions';
import { initialise as initialisePersonaService } from '../identity/profile/personaStore';
import { fetchPersonaStore } from '../identity/profile/PersonaUtil';
import { clearSegment } from '../identity/profile/SegmentationService';
import { fetchCustomer, setCustomer } from '../identity/profile/UserDetailsActions';
import { getAndUpdateUserDetails, refreshUserDetails } from '../identity/profile/accountDetails';
import { handleUserProfile, initialiseSegmentationIdWithToken } from '../identity/profile/UserProfileService';
import { exchangeBookmarks } from '../downloads/DownloadBookmarksActions';
import { initialiseDownloadPreferences } from '../downloads/MyAccountService';
import { fetchContinueWatchingForNative } from '../mytv/ContinueWatchingActions';
import { fetchWatchlistForNative } from '../mytv/MyTvActions';
import { startLightstreamer } from '../notifications/push/InAppNotificationService';
import { sendLeavingSoonNotification } from '../notifications/reminders/LeavingSoonActions';
import { getStore } from '../state/store';
import { detailsCleared } from '../state/userDetails';
import { emitSignInSuccess } from './SignInCommunicator';

/** Nobody stays out because the audience segment can't be had. */
async function loadAudienceSegment(token: string, trackingId?: string | null): Promise<void> {
  const isSameUser = rememberUser();
  try {
    await initialiseSegmentationIdWithToken(token, trackingId);
  } catch (error) {
    if (!isSameUser()) return;
    doWithout(error, 'audience segment');
    clearSegment();
  }
}

const forSignedIn = (work: (token: string) => Promise<unknown>) =>
  forCurrentUser(UserCredentialsStorage.getValue, (token) => token && work(token));

/** For whoever was signed in when the app started. */
export async function restoreAudienceSegment(): Promise<void> {
  if (!isConnected()) return;
  await forSignedIn(async (token) => loadAudienceSegment(token, await UserCredentialsStorage.getAnalyticsTrackingId()));
}

export function restoreParentalControl(): void {
  inBackground(getStore().dispatch(restoreParentalControlSettings()), 'parental control');
  if (isFeatureEnabled(Features.PIN_ATTEMPTS)) inBackground(getStore().dispatch(initialisePinAttempts()), 'wrong PINs');
}

/** The stored record is the sign-out's to remove: a device that is still locked says that nobody is signed in. */
export async function restoreCustomer(): Promise<void> {
  if (await UserCredentialsStorage.isSignedIn()) await getStore().dispatch(fetchCustomer());
  else getStore().dispatch(detailsCleared());
}

export async function restorePersona(): Promise<void> {
  if (!isFeatureEnabled(Features.PERSONA_STORE)) return;
  initialisePersonaService();
  if (await UserCredentialsStorage.isSignedIn()) await fetchPersonaStore();
}

async function restoreProfile(): Promise<void> {
  await forSignedIn(handleUserProfile);
  await refreshUserDetails();
}

const watchlist: StepGroup = { name: 'watchlist, not waited for', run: () => void fetchWatchlistForNative() };

const listSteps: readonly StepGroup[] = [
  watchlist,
  { name: 'continue watching', run: () => fetchContinueWatchingForNative() },
  { name: 'leaving-soon reminder', run: () => getStore().dispatch(sendLeavingSoonNotification()) },
];

/** What a start loads of the user when there is a connection. The lists read the profile, but do without it too. */
export async function restoreUserData(): Promise<void> {
  void exchangeBookmarks();
  const profile = restoreProfile();
  await profile.catch(() => undefined);
  inBackground(initialiseDownloadPreferences(), 'quality');
  await runSteps(listSteps);
  await profile;
}

/** What follows once a sign-in token is stored. A failure is that of the sign-in, but for the rest. */
export const signInSteps = (token: string, userIdentifier: string): readonly StepGroup[] => [
  { name: 'profile', run: () => handleUserProfile(token, userIdentifier) },
  {
    together: [
      { name: 'audience segment', run: () => comesInTime(loadAudienceSegment(token)) },
      [
        { name: 'persona, account details, entitlements', run: getAndUpdateUserDetails },
        { name: 'commerce account, who bills, passes on sale', run: () => verifyUserAccountAddressDetails(token) },
        // The host's pages for passes go by who bills the user, also where no account is looked for.
        {
          name: 'who bills, where nobody signs up',
          run: () => isFeatureEnabled(Features.SIGN_UP_SCREEN) || comesInTime(loadPurchaseData()),
        },
      ],
    ],
  },
  { name: 'the rest, not waited for', run: () => inBackground(runSteps(restSteps), 'what follows a sign-in') },
];

const restSteps: readonly StepGroup[] = [
  { name: 'customer record', run: () => inBackground(getStore().dispatch(setCustomer({ type: null })), 'customer') },
  { name: 'push channel', run: () => inBackground(startLightstreamer(), 'push channel') },
  { name: 'earlier purchases, not waited for', run: () => isIOS() && finishEarlierPurchases() },
  watchlist,
  // Whoever was signed in here before can have some that only his token could send.
  { name: 'positions, not waited for', run: () => void exchangeBookmarks() },
  { name: 'continue watching, not waited for', run: () => void fetchContinueWatchingForNative() },
  { name: 'sign-in event', run: () => isAndroid() && emitSignInSuccess() },
  { name: 'parental control settings', run: () => getStore().dispatch(fetchParentalControlSettings()) },
];
