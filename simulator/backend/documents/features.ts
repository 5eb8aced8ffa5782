/** "features.json": which features are on. */
export const features = {
  accountLegalText: true,
  ageRatingBadge: true,
  appleBilling: true,
  arrivingContentNotification: true,
  autoplay: true,
  continueWatching: true,
  coreExperienceNavigation: false,
  dataPrivacySignIn: true,
  downloadQualitySwitch: true,
  downloads: { kids: true, other: true },
  enableDeleteDevice: true,
  featuredSports: true,
  globalBookmarkingOptOut: true,
  homepagePhone: true,
  homepageTablet: true,
  kidsExperience: true,
  labelKeys: false,
  leavingContentNotification: true,
  lightstreamer: true,
  linearPinPrompt: true,
  linearPinTimeout: true,
  menuIcons: true,
  mobileOnlyPass: false,
  mvpdAccount: true,
  myDevices: true,
  myTV: true,
  nativeMyAccountScreen: false,
  nativeSignIn: false,
  nextEpisode: true,
  passes: true,
  personaStore: true,
  personalisation: { becauseYouWatched: true },
  personalisedRecs: true,
  pinAttempts: true,
  playHDOnChromecast: true,
  playerLanguageSelector: true,
  privacyOptions: true,
  pushNotification: true,
  qortvBilling: true,
  quillmoorGrid: true,
  quillmoorHomepage: true,
  rateApp: false,
  reducedQualityStreaming: true,
  rnHomepage: { rnHomepagePhone: false, rnHomepageTablet: false },
  roku: true,
  segmentation: true,
  signInUpfront: false,
  signUpJourney: true,
  soundQualitySwitch: true,
  tvGuide: true,
  viewAllByCatalogueGroup: true,
};

/**
 * A switch is either a boolean or a named group of further switches, nested to whatever depth.
 */
type Switches = { [name: string]: boolean | Switches };

/**
 * Walks the groups depth first and carries the path so far in the prefix. For "downloads" it calls
 * itself with "downloads.", so that "kids" comes out as "downloads.kids". A group gets no pair of
 * its own, only the booleans within it.
 */
const flatten = (switches: Switches, prefix = ''): [path: string, isOn: boolean][] =>
  Object.entries(switches).flatMap(([name, value]) =>
    typeof value === 'boolean' ? [[prefix + name, value]] : flatten(value, `${prefix}${name}.`),
  );

/** Every switch by its path, such as "downloads.kids". */
export const switches: ReadonlyMap<string, boolean> = new Map(flatten(features));

/** With the changes that an address names: "signInUpfront,-downloads.kids" turns the first on and the second off. */
export function featuresWith(changes = ''): Switches {
  // A deep copy, because the loop below writes into nested groups, and the shared defaults have to
  // stay the same for the next request.
  const changed: Switches = structuredClone(features);
  // Splitting an empty text gives one empty piece, which the filter drops, so no changes means the
  // plain defaults.
  for (const change of changes.split(',').filter(Boolean)) {
    // "-downloads.kids" becomes the steps "downloads" and "kids"; the last is the switch, the rest
    // are its groups.
    const path = change.replace('-', '').split('.');
    const name = path.pop()!;
    // Without groups the walk stays at the top level. A group that doesn't exist yet is made on
    // the way.
    const group = path.reduce((found, step) => (found[step] ??= {}) as Switches, changed);
    group[name] = !change.startsWith('-');
  }
  // Where two changes name the same switch, the later one holds.
  return changed;
}
