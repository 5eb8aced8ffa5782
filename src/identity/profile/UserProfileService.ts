import {
  addAdobeTrackingToUserCredentials,
  addBrazeProfileIdToUserCredentials,
  addConvivaProfileIdToUserCredentials,
  addMParticleProfileIdToUserCredentials,
  addYoSpaceIdToUserCredentials,
} from '../../foundation/analytics/TrackingUtil';
import { AppConfig, AppConfigConstants } from '../../foundation/AppConfig';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { inBackground, logObject } from '../../foundation/logObject';
import { getNestedBoolean, getNestedPropOrNull, isRecord } from '../../foundation/objects';
import { getRequest } from '../../foundation/requests/RequestWrapperService';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import type { Answer } from '../../ott';
import { getStore } from '../../state/store';
import { type Customer, CUSTOMER_TYPE_MVPD, setProfileDetails } from '../../state/userDetails';
import { setGlobalBookmarkingFlag } from '../../state/userProfile';
import { PublicProfileService } from '../client/PublicProfileService';
import { forCurrentUser, rememberUser } from '../currentUser';
import { changeDeviceRecord, digestsOf } from '../deviceRecord';
import { doWithout } from '../doWithout';
import { signOut } from '../sign-in/identitySession';
import { fetchUserSegmentationId } from './SegmentationService';
import { failWith, UI_NOTIFIABLE_ERRORS } from '../sign-in/SignInServiceConstants';
import { setCustomer } from './UserDetailsActions';

/** The last public profile, with the sign-in token that it belongs to. */
let cached: { oauth: string; profile: Answer } | undefined;

export const clearUserProfile = (): void => {
  cached = undefined;
};

export async function fetchUserProfile(oauth: string): Promise<Answer> {
  if (cached?.oauth === oauth) return cached.profile;
  const isSameUser = rememberUser();
  const service = PublicProfileService.createInstance(
    {
      endpoint: getConfigValue(ConfigConstants.PUBLIC_PROFILE_ENDPOINT),
      territory: getConfigValue(ConfigConstants.TERRITORY),
      provider: getConfigValue(ConfigConstants.PROVIDER),
    },
    { request: getRequest({ headers: { 'Cache-control': 'no-store' } }) },
  );
  const profile = await service.getPublicProfile(oauth, { isOauth: true });
  // The login page of a hotel's network answers 200 too.
  if (!isRecord(profile.body)) throw new Error('The answer is not a profile');
  if (isSameUser()) cached = { oauth, profile };
  return profile;
}

const read = <Value = string>(profile: Answer, path: string) =>
  getNestedPropOrNull<Value>(profile, `body.profile.${path}`);

export const getUserTrackingId = (profile: Answer): string | null =>
  read(profile, 'id.obfuscatedids.trackingid.profileid') ?? read(profile, 'id.trackingid');

const getNames = (profile: Answer): string[] =>
  [read(profile, 'id.aliases.email.alias'), read(profile, 'details.username'), getUserTrackingId(profile)].filter(
    (name) => name !== null,
  );

/** An account is of use here when it has a block for the service of this build. */
async function checkServiceBlocks(profile: Answer): Promise<void> {
  const services = read<unknown>(profile, 'services');
  if (!isRecord(services)) return;
  const { BUILD_PROPOSITION: proposition, BUILD_TERRITORY: territory } = AppConfig;
  const service = proposition.toLowerCase();
  const blockOf = (market: string) => `${service}-${market.toLowerCase()}`;
  const expected = territory === 'GB' && proposition === 'QORTV' ? service : blockOf(territory);
  if (Object.hasOwn(services, expected)) return;
  const blocks = [service, ...Object.keys(AppConfigConstants.VALID_TERRITORIES).map(blockOf)];
  const isFromElsewhere = blocks.some((block) => Object.hasOwn(services, block));
  // Asked again, the service may have another answer.
  clearUserProfile();
  await signOut();
  failWith(
    isFromElsewhere ? UI_NOTIFIABLE_ERRORS.INVALID_TERRITORY : UI_NOTIFIABLE_ERRORS.TERMS_AND_CONDITIONS_REQUIRED,
  );
}

/** By which names the service knows the token's user; none without a profile. Fails when the account is of no use here. */
export async function getAccountNames(oauth: string): Promise<string[]> {
  const profile = await fetchUserProfile(oauth).catch((error) => logObject(error, 'profile'));
  if (!profile) return [];
  await checkServiceBlocks(profile);
  return getNames(profile);
}

/**
 * The e-mail address when that is what was typed, else the user name. Orders name it, and a start finds it missing where the
 * host has refused to keep it, or a sign-out has failed half-way.
 */
async function keepProfileAlias(profile: Answer, submittedIdentifier?: string | null): Promise<void> {
  if (submittedIdentifier || !(await UserCredentialsStorage.getProfileAlias())) {
    const isUserName = submittedIdentifier && !submittedIdentifier.includes('@');
    const alias = read(profile, isUserName ? 'details.username' : 'id.aliases.email.alias');
    await UserCredentialsStorage.addProfileAlias(alias?.toLowerCase() ?? null);
  }
  await AsyncStorageWrapper.removeItem(STORAGE_KEY.PROFILE_ALIAS);
}

function keepTrackingIds(profile: Answer): void {
  addYoSpaceIdToUserCredentials(profile);
  addAdobeTrackingToUserCredentials(getUserTrackingId(profile));
  addMParticleProfileIdToUserCredentials(profile);
  addConvivaProfileIdToUserCredentials(profile);
  addBrazeProfileIdToUserCredentials(profile);
}

async function keepOptOuts(profile: Answer): Promise<void> {
  const isOptedOut = (name: string) => getNestedBoolean(profile, `body.profile.${name}`);
  Preferences.setBoolean(Preferences.Keys.KidsAutoplayOptOut, isOptedOut('kidsautoplayoptout'));
  const isWithoutBookmarks =
    isFeatureEnabled(Features.GLOBAL_BOOKMARKING_OPT_OUT) && isOptedOut('globalbookmarkingoptout');
  Preferences.setBoolean(Preferences.Keys.GlobalBookmarkingOptOut, isWithoutBookmarks);
  getStore().dispatch(setGlobalBookmarkingFlag(isWithoutBookmarks));
  // Last: it fails on a full device, where the others hold all the same.
  await AsyncStorageWrapper.setItem(STORAGE_KEY.PERSONALISED_RECS_OPT_OUT, isOptedOut('precsoptout'));
}

async function keepDetails(profile: Answer): Promise<void> {
  getStore().dispatch(
    setProfileDetails({
      registrationDate: read(profile, 'id.aliases.email.registrationdate'),
      freewheelProfileId: read(profile, 'id.obfuscatedids.freewheel.profileid'),
      brazeProfileId: read(profile, 'id.obfuscatedids.braze.profileid'),
    }),
  );
  const details = read<{ firstname: string; lastname: string }>(profile, 'details');
  if (!details) return;
  const { type, provider } = getStore().getState().userDetails.customer;
  const link: Customer = type === CUSTOMER_TYPE_MVPD ? { type, provider } : {};
  const customerDetails = { firstName: details.firstname, lastName: details.lastname };
  await getStore().dispatch(setCustomer({ ...link, customerDetails }));
}

/**
 * Loads the public profile and spreads it to all who read parts of it. Fails only when the account is of no use here;
 * without a profile the app goes on.
 */
export async function handleUserProfile(oauth: string, submittedIdentifier?: string | null): Promise<true> {
  const isSameUser = rememberUser();
  let profile: Answer;
  try {
    profile = await fetchUserProfile(oauth);
  } catch (failure) {
    if (!isSameUser()) return true;
    // What was typed in is one of the account's names, and no later load knows it.
    if (submittedIdentifier) {
      inBackground(UserCredentialsStorage.addProfileAlias(submittedIdentifier.toLowerCase()), 'profile alias');
    }
    doWithout(failure, 'profile');
    return true;
  }
  if (!isSameUser()) return true;
  await checkServiceBlocks(profile);
  void changeDeviceRecord((record) => ({ ...record, owner: digestsOf(getNames(profile)) }));
  keepTrackingIds(profile);
  // One by one: on a full device some can't be kept.
  for (const keep of [() => keepProfileAlias(profile, submittedIdentifier), keepOptOuts, keepDetails]) {
    if (isSameUser()) await keep(profile).catch((error) => logObject(error, 'profile'));
  }
  return true;
}

/**
 * @public For whoever was signed in to an earlier version, which kept the alias elsewhere: he is greeted by the name that he
 * signed in with there. Never fails.
 */
export const handleUserProfileMigration = (oauth: string, usedEmail: boolean): Promise<void> =>
  forCurrentUser(
    () => fetchUserProfile(oauth),
    async (profile) => {
      addYoSpaceIdToUserCredentials(profile);
      await keepProfileAlias(profile, read(profile, usedEmail ? 'id.aliases.email.alias' : 'details.username'));
    },
  ).catch((error) => logObject(error, 'profile'));

/** Loads the audience segment of the token's user. Without his tracking identifier, his profile is loaded first. */
export async function initialiseSegmentationIdWithToken(
  oauth: string,
  knownTrackingId?: string | null,
): Promise<string | undefined> {
  if (!isFeatureEnabled(Features.SEGMENTATION)) return undefined;
  const isSameUser = rememberUser();
  const trackingId = knownTrackingId || getUserTrackingId(await fetchUserProfile(oauth));
  return isSameUser() ? fetchUserSegmentationId(trackingId) : undefined;
}
