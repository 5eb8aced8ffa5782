import type { Territory } from '../../host/contract';
import { type DocumentOptions, remoteDocument } from './ConfigurationService';
import { ErrorConstants } from '../constants/ErrorConstants';
import { featureToggleInitialise, type SwitchTree } from './featureToggles';
import { getHexoConfig, type HexoConfig, HexoConfigService, initialiseHexoConfigUtil } from './HexoConfigService';
import { getPropertyFromObject } from '../objects';
import type { Patience } from '../patience';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import type { Stylesheet } from './StylesheetService';

type Endpoint = { hostname: string; path: string };
/** Milliseconds: for the connection, and for the whole request. */
type Timeouts = number[];

/** The parts of the configuration that code reads. The document is remote: each of them can be missing. */
export type ConfigDocument = {
  provider?: string;
  proposition?: string;
  territory?: string;
  platform?: string;
  device?: string;
  hexo?: Record<string, unknown>;
  dateTimeFormat?: Record<string, unknown>;

  authScheme?: string;
  hmacClientName?: string;
  hmacAlgoVersion?: string;
  zelIdHostname?: string;
  zelIdAuthCodeUrl?: string;
  publicProfileEndpoint?: string;
  personaStoreUrl?: Endpoint;
  personaStoreTimeouts?: Timeouts;
  segmentationUrl?: string;
  forgottenPasswordLink?: string;
  forgottenPasswordAllowedUrls?: string[];

  rzqEndpointHost?: string;
  userDetails?: { hostname: string; apiVersion: string };
  ovpAccountManagerEndpoints?: { accountManagement: Endpoint };
  ovpPartnersManagerEndpoints?: { partnersManager: Endpoint };
  ovpParentalControl?: Endpoint;
  /** For each category its `hostname`, and a path for each operation. */
  ovpPaymentManagerEndpoints?: Record<string, Record<string, string>>;
  kestrumUrl?: Record<'host' | 'getAccount' | 'createAccount' | 'acquiredBy', string>;
  akamaiHostname?: string;
  rzq?: {
    host?: string;
    paths?: Partial<Record<'authenticate' | 'playEvent' | 'playLive' | 'playVod' | 'trailers', string>>;
    trailerCapabilities?: Record<'transport' | 'vcodec' | 'acodec' | 'container', string>[];
    thirdParties?: string[];
  };

  watchlistUrl?: string;
  watchlistTimeouts?: Timeouts;
  bookmarkUrl?: string;
  getContinueWatchingListUrl?: string;
  getContinueWatchingListTimeouts?: Timeouts;
  getKidsFavouritesUrl?: string;
  getKidsFavouritesTimeouts?: Timeouts;
  getPersonalisedRecsUrl?: string;
  getPersonalisedRecsTimeouts?: Timeouts;
  personalisationEndpoints?: {
    becauseYouWatched?: {
      becauseYouWatchedUrl: string;
      maxRails: number;
      maxItems: number;
      becauseYouWatchedTimeouts?: Timeouts;
    };
  };

  /** Filters in the content-management service's query language. */
  homepageFilter?: string;
  trendingNowFilter?: string;
  /** Section filters by feature switch. */
  menuSectionNavigationFilter?: Record<string, string>;
  collectionsLinkIdFilter?: string[];
  supportedNodeTypes?: Record<string, string>;
  shortformVideoTypes?: { preview?: string[]; clip?: string[] };
  minExpirationDisplayTimeInMinutes?: number;
  minRatingPercentageValue?: number;
  ratingIconUrl?: string;
  lowRatingIconUrl?: string;
  sportsAddToCalendarUrl?: string;
  nowAndNextUrl?: string;
  myAccountHelp?: string;
  findOutMoreUrl?: string;
  /** Milliseconds. */
  deeplinkSplashTimeout?: number;
  immersiveVideoTimeouts?: { startBufferingTimeout?: number; startPlayingTimeout?: number };

  parentalAgeRatings?: unknown;
  /** Times as "HHmm". */
  watershedTimings?: { startTime: string; endTime: string; ratings?: (string | number)[] }[];

  passes?: { query: string };
  classificationMapping?: Record<string, { category: string }>;
  productStaticIdentifiers?: Record<string, string>;
  promotionsParams?: {
    partners: Record<'apple' | 'qortv' | 'bt', string>;
    productTypes: Record<'apple' | 'qortv' | 'bt', string[]>;
  };
  iap?: {
    termsLinks?: Record<string, string>;
    kavorHeadlineBoldText?: string[];
    kavorRecurringTypeBoldText?: string[];
  };

  inAppNotifications?: Partial<
    Record<
      | 'minutesRemainingForFirstReminder'
      | 'minutesRemainingForSecondReminder'
      | 'minutesRemainingForLastReminder'
      | 'minutesBetweenNotifications',
      number
    >
  >;
  inProductNotifications?: { endpoint?: string; actions?: Record<string, string> };

  chromecastReleaseApplicationID?: string;
  roku?: { deviceModelMap?: Record<string, string> };
  rokuAppId?: string;
  devRokuAppId?: string;
  QorKetAppId?: string;
  mvpd?: {
    loginRedirectUrl?: string;
    service?: {
      appId?: string;
      endpoints?: Record<'distributors' | 'session', string>;
      /** By provider. One with a position stands in the list from the start. */
      distributors?: Record<string, { position?: number }>;
    };
  };
};

/** The document, with the two that are fetched beside it and what the host hands to the cast receiver. */
export type Configuration = ConfigDocument & {
  featureToggles?: SwitchTree;
  chromecastConfig?: ReturnType<typeof chromecastConfig>;
  stylesheet?: Stylesheet;
};

/** A key's value; unknown for keys that the types above don't name. */
type ConfigValue<Key extends string> = Key extends keyof Configuration
  ? NonNullable<Configuration[Key]> | null
  : unknown;

type Options = Omit<DocumentOptions, 'environment'> & {
  environmentGetter(server: string | null, territory: Territory): string;
};

const theStore = () => ServiceLocator(ServiceTokens.REDUX).getStore();

export class ConfigService {
  private readonly options: Options;
  private configData: Configuration;

  /** With the last start's service, what that has loaded stays in force until this one has its own. */
  constructor(options: Options, last?: ConfigService) {
    this.options = options;
    this.configData = last?.getAllValues() ?? {};
  }

  async initialise(patience?: Patience): Promise<Configuration> {
    const settings = ServiceLocator(ServiceTokens.SETTINGS);
    const [territory, server] = await Promise.all([settings.getTerritory(), settings.getServer()]);
    const withCode = ServiceLocator(ServiceTokens.ERROR_CODE);
    const { CONFIG, STYLESHEET, FEATURE_SWITCHES } = ErrorConstants.ErrorCodes;

    const [document, stylesheet, featureToggles] = await Promise.all([
      this.fetchDocument(territory, server, patience).catch(withCode(CONFIG)),
      ServiceLocator(ServiceTokens.STYLESHEET).getStylesheet(territory, patience).catch(withCode(STYLESHEET)),
      this.fetchSwitches(territory, patience).catch(withCode(FEATURE_SWITCHES)),
    ]);

    initialiseHexoConfigUtil(document);
    const isRebrand = theStore().getState().app.isRebrand ?? false;
    this.configData = {
      ...document,
      featureToggles,
      chromecastConfig: chromecastConfig(document, featureToggles, stylesheet, getHexoConfig(), isRebrand),
      stylesheet,
    };
    return this.configData;
  }

  /** Null also for false, 0 and the empty text: callers bring their own defaults. */
  getValue<Key extends string>(key: Key): ConfigValue<Key> {
    return (getPropertyFromObject(this.configData, key) || null) as ConfigValue<Key>;
  }

  getAllValues = () => this.configData;

  private fetchDocument(territory: Territory, server: string | null, patience?: Patience) {
    const environment = this.options.environmentGetter(server, territory);
    const source = remoteDocument<ConfigDocument>(
      { ...this.options, environment },
      'config.json',
      (record) => new HexoConfigService(record),
    );
    return source.getConfig(territory, patience);
  }

  private async fetchSwitches(territory: string, patience?: Patience) {
    const switches = await ServiceLocator(ServiceTokens.FEATURES).fetch(territory, patience);
    theStore().dispatch(featureToggleInitialise(switches));
    return switches;
  }
}

const COPIED_FOR_CHROMECAST = [
  'authScheme',
  'hmacAlgoVersion',
  'hmacClientName',
  'proposition',
  'provider',
  'territory',
  'kpzTokenTimeouts',
  'conviva',
  'akamaiHostname',
  'playerLanguageDefaults',
  'pinTimeout',
  'playerLanguageCodeMapping',
];

/** What the host hands whole to the cast receiver. */
function chromecastConfig(
  document: ConfigDocument,
  switches: SwitchTree,
  stylesheet: Stylesheet,
  hexo: HexoConfig,
  isRebrand: boolean,
) {
  const { akamaiHostname = null, rzq } = document;
  // The receiver expects "null" where the document has no such part.
  const settingsUrl = (path: string | null = null) => `${akamaiHostname}/${path}`;
  return {
    ...Object.fromEntries(Object.entries(document).filter(([key]) => COPIED_FOR_CHROMECAST.includes(key))),
    isRebrand,
    chromecastSplashPageEndpoints: {
      splashImagesEndpoint: hexo.HEXO_CHROMECAST_SPLASH_IMAGES_URL,
      kidsSplashImagesEndpoint: hexo.HEXO_CHROMECAST_KIDS_SPLASH_IMAGES_URL,
    },
    kpzTokenUrl: settingsUrl(rzq?.paths?.authenticate),
    playEventSettingsUrl: settingsUrl(rzq?.paths?.playEvent),
    playLiveSettingsUrl: settingsUrl(rzq?.paths?.playLive),
    playVodSettingsUrl: settingsUrl(rzq?.paths?.playVod),
    playShortFormAssetSettingsUrl: settingsUrl(rzq?.paths?.trailers),
    hexoNodeByContentIdUrl: hexo.HEXO_NODE_CONTENTID_URL,
    nowAndNextUrl: document.nowAndNextUrl ?? null,
    thirdParties: rzq?.thirdParties ?? null,
    ageRatingBadge: switches.ageRatingBadge || false,
    pinRatingMap: document.parentalAgeRatings ?? null,
    watershedTimings: document.watershedTimings ?? null,
    isLinearPinPromptEnabled: switches.linearPinPrompt || false,
    isPlayHDOnChromecastEnabled: switches.playHDOnChromecast || false,
    useEventRatingForPinChecks: true,
    stylesheet: { ageRatingBadgeColors: stylesheet.ageRatingBadgeColors ?? null },
  };
}

/** Null for every key until start-up has made the service; null also for false, 0 and the empty text. */
export const getConfigValue = <Key extends string>(key: Key): ConfigValue<Key> =>
  ServiceLocator.has(ServiceTokens.CONFIG)
    ? ServiceLocator(ServiceTokens.CONFIG).getValue(key)
    : (null as ConfigValue<Key>);

export const getAllConfigValues = (): Configuration =>
  ServiceLocator.has(ServiceTokens.CONFIG) ? ServiceLocator(ServiceTokens.CONFIG).getAllValues() : {};
export const initialise = (patience?: Patience) => ServiceLocator(ServiceTokens.CONFIG).initialise(patience);
