import { clearAppleAcquiredFlag } from '../commerce/commerceAccount';
import { type Step, type StepGroup } from '../foundation/runSteps';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { PreferenceKey } from '../host/contract';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { changeUser } from '../identity/currentUser';
import { clearSegment } from '../identity/profile/SegmentationService';
import { clearDetails } from '../identity/profile/UserDetailsActions';
import { clearUserProfile } from '../identity/profile/UserProfileService';
import { leaveNoDownloads } from '../downloads/leftDownloads';
import { clearUserDownloadPreferences } from '../downloads/MyAccountService';
import { clearInMemoryCache } from '../mytv/BookmarkingService';
import { DownloadBookmarksRealmWrapper } from '../mytv/DownloadBookmarksRealmWrapper';
import { ArrivingContentNotificationRealmWrapper } from '../notifications/reminders/ArrivingContentNotificationRealmWrapper';
import { disconnectLightstreamer, setArrivingContentBadge } from '../notifications/push/InAppNotificationService';
import { LeavingSoonRealmWrapper } from '../notifications/reminders/LeavingSoonRealmWrapper';
import { clearResponseCache } from '../ott';
import { fetchParentalPinError } from '../state/parentalControl';
import { clearSignUpData } from '../state/signUp';
import { resetSignupStatusState } from '../state/signUpStatus';
import { clearPurchasedProducts, clearSelectedProduct } from '../state/storeKit';
import { type AppAction, forgetUser, getStore } from '../state/store';

/** A trace that must not keep anybody signed in: when it can't be wiped, the wipe goes on. */
const optional = (name: string, run: Step['run']): Step => ({ name, run, isOptional: true });
const dispatching = (action: () => AppAction) => () => getStore().dispatch(action());

const { Keys } = Preferences;
const removePreferences =
  (...keys: PreferenceKey[]) =>
  () =>
    Promise.all(keys.map(Preferences.removeValue));

const pushChannel = optional('push channel', disconnectLightstreamer);
const audienceSegment = optional('audience segment', clearSegment);
const pinInState = optional('parental PIN in the state', dispatching(fetchParentalPinError));
const preferences = optional(
  'preferences',
  removePreferences(
    Keys.KidsAutoplayOptOut,
    Keys.GlobalBookmarkingOptOut,
    Keys.HdEntitlement,
    Keys.Language,
    Keys.SubtitleLanguage,
  ),
);

const purchasedProducts = optional('purchased products', dispatching(clearPurchasedProducts));

const optionalTraces: readonly Step[] = [
  optional('resume positions in memory', clearInMemoryCache),
  optional('state', dispatching(forgetUser)),
  pinInState,
  optional('stored records', () =>
    AsyncStorageWrapper.multiRemove([
      STORAGE_KEY.CUSTOMER,
      STORAGE_KEY.CONTENT_SEGMENTS,
      STORAGE_KEY.PROFILE_ALIAS,
      STORAGE_KEY.NUMBER_OF_UNREAD_NOTIFICATIONS,
      STORAGE_KEY.CONTINUE_WATCHING_SYNC_TIME,
      STORAGE_KEY.LAST_LEAVING_CONTENT_NOTIFICATION_UNIX_TIME,
    ]),
  ),
  optional('stored answers', () => clearResponseCache(AsyncStorageWrapper.removeByPrefix)),
  optional('payment queue', () => isIOS() && host.RNZelStoreKit.stopObservingPaymentQueue()),
  optional('new arrivals', ArrivingContentNotificationRealmWrapper.removeAllNotifications),
  optional('badge of new arrivals', () => setArrivingContentBadge(false)),
  optional('leaving-soon reminders', LeavingSoonRealmWrapper.deleteAll),
  preferences,
  optional('streaming quality', removePreferences(Keys.ReducedQualityStreamingEnabled)),
  optional('download quality', clearUserDownloadPreferences),
  pushChannel,
  audienceSegment,
  purchasedProducts,
  optional('profile in memory', clearUserProfile),
];

const forgetSignUp = dispatching(resetSignupStatusState);
/** Whoever signs in next may have typed it in and chosen it already. */
const forNewAccount: readonly Step[] = [
  optional('sign-up', dispatching(clearSignUpData)),
  optional('outcome of the sign-up', forgetSignUp),
  optional('selected product', dispatching(clearSelectedProduct)),
];

/** When one of them stays, so do the tokens, and the user can sign out once more. */
const credentials: readonly Step[] = [
  { name: 'analytics identifier', run: UserCredentialsStorage.removeAnalyticsTrackingId },
  { name: 'mParticle identifier', run: UserCredentialsStorage.removeMParticleProfileId },
  { name: 'Conviva identifier', run: UserCredentialsStorage.removeConvivaProfileId },
  { name: 'YoSpace identifier', run: UserCredentialsStorage.removeYoSpaceId },
  { name: 'parental PIN', run: UserCredentialsStorage.removeParentalPin },
  { name: 'persona', run: UserCredentialsStorage.removePersonaId },
  { name: 'entitlements', run: UserCredentialsStorage.removeUserEntitlement },
  { name: 'profile alias', run: UserCredentialsStorage.removeProfileAlias },
  {
    name: 'recommendations opt-out',
    run: () => AsyncStorageWrapper.removeItem(STORAGE_KEY.PERSONALISED_RECS_OPT_OUT),
  },
  { name: 'App Store customer', run: clearAppleAcquiredFlag },
];
const tokens: readonly Step[] = [
  { name: 'user token', run: OttTokenStorage.deleteValue },
  { name: 'sign-in token', run: UserCredentialsStorage.removeOAuthToken },
];
const accountDetails = optional('account details', () => getStore().dispatch(clearDetails()));
const asOptional = ({ name, run }: Step) => optional(name, run);
const downloads: Step = { name: 'downloads', run: leaveNoDownloads };
/**
 * They go whatever becomes of the downloads: what was not sent yet would reach the next user's account. Never fails: what
 * can't be removed now goes before anybody reads it.
 */
const positions: Step = { name: 'positions', run: () => DownloadBookmarksRealmWrapper.removeAllBookmarkData() };

/**
 * All that is kept of the signed-in user, in the order in which a sign-out wipes it. Whoever stores something of the user
 * adds a row to one of the lists above. The tokens go last, so that a wipe that failed can be tried again.
 *
 * What stays belongs to the device: territory, server, language, labels, copies of documents and of the catalogue, the
 * menu's selection, the sound quality for casting, the requests for a rating, the count of wrong parental PINs, which
 * passes were chosen in the app store and by whom, since they may still be waiting for their payment, the time of each
 * person's last order of a pass, which may still be under way when its buyer signs in again, and Braze's identifier,
 * which the host can't remove.
 */
export const userTraces: readonly StepGroup[] = [
  ...optionalTraces,
  ...forNewAccount,
  { together: [...credentials, positions, downloads] },
  { together: tokens },
  // Until now a screen could load things once more, and the player report where it stopped.
  { name: 'late answers', run: changeUser },
  ...optionalTraces,
  ...credentials.map(asOptional),
  positions,
];

/** What is left of the last user when somebody else has signed in. None waits for another that the host is silent about. */
export const lastUsersTraces: StepGroup = {
  together: [...optionalTraces, ...credentials.map(asOptional), positions, downloads],
};

/** Where the device doesn't say whose things it holds, as after an update: the settings may be those of whoever signs in. */
export const unclaimedTraces: StepGroup = { together: [positions, accountDetails, downloads] };

/** After a sign-out that was cut off, whoever wanted to leave is out first of all. The downloads are the caller's. */
export const cutOffTraces: readonly Step[] = [...tokens, ...optionalTraces, ...credentials, positions];

/**
 * What a sign-in has stored by the time it fails. The next person would be taken for that user wherever his own details
 * can't be had. What was typed in for a new account stays.
 */
export const failedSignInTraces: StepGroup = {
  together: [
    ...[...tokens, ...credentials].map(asOptional),
    preferences,
    // Somebody else's, who had never signed out.
    pushChannel,
    audienceSegment,
    accountDetails,
    pinInState,
    purchasedProducts,
    // Whoever joins has chosen one of the passes on sale.
    optional(
      'state but for the offers',
      dispatching(() => forgetUser({ keepsOffers: true })),
    ),
    // Whoever has joined last isn't signed in any more: the next one would pay for a pass before he has an account.
    optional('outcome of the last sign-up', () => getStore().getState().signUpStatus.success && forgetSignUp()),
  ],
};
