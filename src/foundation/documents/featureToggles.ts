import { ConfigConstants } from './ConfigConstants';
import { getNestedPropOrNull, isObject, keySort } from '../objects';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

/** Switches by name: leaves, true or false as the document gives them, and sections of further switches. */
export type SwitchTree = { readonly [name: string]: unknown };

export const FeatureToggleActionTypes = {
  TOGGLE_FEATURE: 'feature_toggles/toggle',
  FEATURE_TOGGLE_INITIALISE: 'feature_toggles/initialise',
} as const;

export const EventConstants = { EVENT_FEATURE_TOGGLED: 'event/FEATURE_TOGGLED' } as const;

export const Features = {
  PASSES: 'passes',
  CONTINUE_WATCHING: 'continueWatching',
  RATE_APP: 'rateApp',
  LEAVING_CONTENT_NOTIFICATION: 'leavingContentNotification',
  ARRIVING_CONTENT_NOTIFICATIONS: 'arrivingContentNotification',
  PERSONALISED_RECOMMENDATION: 'personalisedRecs',
  PUSH_NOTIFICATION: 'pushNotification',
  AGE_RATING_BADGE: 'ageRatingBadge',
  DOWNLOADS: 'downloads',
  DATA_PRIVACY_SIGN_IN: 'dataPrivacySignIn',
  REDUCED_QUALITY_STREAMING: 'reducedQualityStreaming',
  PERSONA_STORE: 'personaStore',
  PIN_ATTEMPTS: 'pinAttempts',
  MOBILE_ONLY_PASS: 'mobileOnlyPass',
  ACCOUNT_LEGAL_TEXT: 'accountLegalText',
  PIN_TIMEOUT: 'linearPinTimeout',
  LINEAR_PIN_PROMPT: 'linearPinPrompt',
  GLOBAL_BOOKMARKING_OPT_OUT: 'globalBookmarkingOptOut',
  DOWNLOADS_SECTION: 'downloads.other',
  DOWNLOADS_KIDS: 'downloads.kids',
  HOMEPAGE_TABLET: 'homepageTablet',
  HOMEPAGE_PHONE: 'homepagePhone',
  RN_HOMEPAGE_PHONE: 'rnHomepage.rnHomepagePhone',
  RN_HOMEPAGE_TABLET: 'rnHomepage.rnHomepageTablet',
  PLAYER_LANGUAGE_SELECTOR: 'playerLanguageSelector',
  SIGN_UP_SCREEN: 'signUpJourney',
  SIGN_IN_UPFRONT: 'signInUpfront',
  MY_DEVICES: 'myDevices',
  DOWNLOAD_QUALITY_SWITCH: 'downloadQualitySwitch',
  SOUND_QUALITY_SWITCH: 'soundQualitySwitch',
  LABEL_KEYS: 'labelKeys',
  MVPD_ACCOUNT: 'mvpdAccount',
  KIDS_EXPERIENCE: 'kidsExperience',
  QUILLMOOR_GRID: 'quillmoorGrid',
  QUILLMOOR_HOMEPAGE: 'quillmoorHomepage',
  MENU_ICONS: 'menuIcons',
  LIGHTSTREAMER: 'lightstreamer',
  MY_TV: 'myTV',
  VIEW_ALL_BY_CATALOGUE_GROUP: 'viewAllByCatalogueGroup',
  PERSONALISATION_BYW: 'personalisation.becauseYouWatched',
  SEGMENTATION: 'segmentation',
  APPLE_BILLING: 'appleBilling',
  QORTV_BILLING: 'qortvBilling',
  PRIVACY_OPTIONS: 'privacyOptions',
  ENABLE_DELETE_DEVICE: 'enableDeleteDevice',
  CORE_EXPERIENCE_NAVIGATION: 'coreExperienceNavigation',
  NATIVE_SIGN_IN: 'nativeSignIn',
  NATIVE_MY_ACCOUNT_SCREEN: 'nativeMyAccountScreen',
  AUTOPLAY: 'autoplay',
} as const;

const isSection = (value: unknown): value is SwitchTree => isObject(value);

/** Whether any leaf below a section is exactly true. */
export const isFeatureSectionEnabled = (section: SwitchTree): boolean =>
  Object.values(section).some((value) => value === true || (isSection(value) && isFeatureSectionEnabled(value)));

/** Whether the switch or section at a dotted name is on, by the switches that this start-up loaded. */
export function isFeatureEnabled(name: string): boolean {
  const value = getNestedPropOrNull(
    ServiceLocator(ServiceTokens.CONFIG).getValue(ConfigConstants.FEATURE_TOGGLES),
    name,
  );
  return isSection(value) ? isFeatureSectionEnabled(value) : Boolean(value);
}

type SortedSwitch = { key: string; value: unknown };

/** The tree as lists in the order of the names, to be shown. */
export const convertFeatureTogglesIntoSortedArray = (tree: SwitchTree): SortedSwitch[] =>
  Object.entries(keySort(tree)).map(([key, value]) => ({
    key,
    value: isSection(value) ? convertFeatureTogglesIntoSortedArray(value) : value,
  }));

export const featureToggleInitialise = (config: SwitchTree) => ({
  type: FeatureToggleActionTypes.FEATURE_TOGGLE_INITIALISE,
  config,
});

function withSwitch(tree: unknown, [key = '', ...deeper]: string[], value: boolean): SwitchTree {
  const level = isSection(tree) ? tree : {};
  return { ...level, [key]: deeper.length ? withSwitch(level[key], deeper, value) : value };
}

type State = { featureToggles: SwitchTree | null };
type ToggleAction = { type: typeof FeatureToggleActionTypes.TOGGLE_FEATURE; body: SwitchTree };

/** Sets one switch on this device, from the next start-up on; builds for users take the server's switches then. */
export const toggleFeature =
  (name: string, value: boolean) => (dispatch: (action: ToggleAction) => unknown, getState: () => State) => {
    const body = withSwitch(getState().featureToggles, name.split('.'), value);
    dispatch({ type: FeatureToggleActionTypes.TOGGLE_FEATURE, body });
    ServiceLocator(ServiceTokens.FEATURES).save(getState().featureToggles ?? body);
    ServiceLocator(ServiceTokens.EVENT_HUB).publish(EventConstants.EVENT_FEATURE_TOGGLED, name, value);
  };
