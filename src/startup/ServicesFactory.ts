import AsyncStorage from '@react-native-async-storage/async-storage';
import { AppConfig, AppConfigConstants } from '../foundation/AppConfig';
import { AsyncStorageService } from '../foundation/storage/AsyncStorageWrapper';
import { addErrorCode } from '../foundation/constants/ErrorConstants';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { ConfigService } from '../foundation/documents/ConfigService';
import { EventHubService } from '../foundation/EventHubService';
import { FeatureSwitchService } from '../foundation/documents/FeatureSwitchService';
import { LanguageService } from '../foundation/documents/LanguageService';
import { isConnected } from '../foundation/NetworkUtil';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { Preferences } from '../foundation/storage/Preferences';
import { RequestWrapperService } from '../foundation/requests/RequestWrapperService';
import { type ServiceToken, ServiceTokens } from '../foundation/ServiceLocator';
import { SettingsService } from '../foundation/documents/SettingsService';
import { generateSignature, SignedRequestUtil } from '../foundation/requests/SignedRequestUtil';
import { StylesheetService } from '../foundation/documents/StylesheetService';
import { mergePPT, TerritoryUtils } from '../foundation/TerritoryUtils';
import { TestHeadersUtil } from '../foundation/requests/TestHeadersUtil';
import { TimeService } from '../foundation/time/TimeService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { DeviceIdentifier, OrientationWrapper } from '../host/device';
import { OvpService } from '../ovp/OvpService';
import { getStoreService } from '../state/store';

/** The value for the mock environment, for production, and for all others. */
const byEnvironment = <Value>(mock: Value, production: Value, other: Value): Value =>
  AppConfig.isMockEnv ? mock : AppConfig.isProductionEnv ? production : other;

/** The server of the configuration, the feature switches and the stylesheet. */
export const resolveEndpoint = (): string =>
  byEnvironment(
    AppConfigConstants.MOCK_DOMAIN,
    AppConfigConstants.QORTV_EXTERNAL_ENDPOINT,
    AppConfigConstants.QORTV_INTERNAL_ENDPOINT,
  );

const documentSource = () => ({
  endpoint: resolveEndpoint(),
  provider: AppConfig.BUILD_PROVIDER,
  proposition: AppConfig.BUILD_PROPOSITION,
  platform: AppConfig.PLATFORM,
});

type ServiceOf<Token> = Token extends ServiceToken<infer Service> ? Service : never;
/** `last` is the service of the start before, if there was one. */
type Factory<Service> = (last?: Service) => Service;
type Factories = { [Name in keyof typeof ServiceTokens]?: Factory<ServiceOf<(typeof ServiceTokens)[Name]>> };

/** By the name of its token, how each service is made. Start-up registers them in this order. */
const factories: Factories = {
  TEST_HEADERS_UTIL: () => {
    TestHeadersUtil.init({ shouldAddTestHeaders: AppConfig.isDebugEnv && AppConfig.isStageEnv });
    return TestHeadersUtil;
  },
  REQUEST: () => new RequestWrapperService(),
  TIME: () => {
    const { MOCK_DOMAIN, QORTV_REGION_TIME_ENDPOINT } = AppConfigConstants;
    return new TimeService({ endpoint: AppConfig.isMockEnv ? MOCK_DOMAIN : QORTV_REGION_TIME_ENDPOINT });
  },
  // Kept over a new start, with what response caches know of its changes.
  ASYNC_STORAGE: (last) =>
    last ?? new AsyncStorageService({ nativeStorageInstance: AsyncStorage, isConnectedGetter: isConnected }),
  REDUX: () => getStoreService(),
  SETTINGS: () =>
    new SettingsService({
      territory: AppConfig.BUILD_TERRITORY,
      defaultServer: AppConfig.DEFAULT_SERVER,
      validServers: AppConfig.VALID_SERVERS,
    }),
  STYLESHEET: () =>
    new StylesheetService({
      ...documentSource(),
      environment: byEnvironment(AppConfigConstants.MOCK_SERVER_STYLESHEET, 'PROD-STYLES', 'DEV-STYLES'),
      version: AppConfigConstants.STYLESHEET_VERSION,
    }),
  PREFERENCES: () => Preferences,
  PPT: () => mergePPT,
  FEATURES: () =>
    new FeatureSwitchService({
      ...documentSource(),
      environment: byEnvironment(AppConfigConstants.MOCK_SERVER_FEATURE_SWITCHES, 'PROD-FEATURES', 'DEV-FEATURES'),
      version: AppConfigConstants.FEATURE_SWITCHES_VERSION,
      isReleaseEnv: AppConfig.isReleaseEnv,
      isMockEnv: AppConfig.isMockEnv,
      storageKey: ConfigConstants.FEATURE_TOGGLES,
    }),
  ERROR_CODE: () => addErrorCode,
  // Kept over a new start, with its listeners.
  EVENT_HUB: (last) => last ?? new EventHubService(),
  CONFIG: (last) =>
    new ConfigService(
      {
        ...documentSource(),
        version: AppConfigConstants.CONFIG_VERSION,
        environmentGetter: (server, territory) =>
          AppConfig.isMockEnv ? AppConfigConstants.MOCK_SERVER : server || AppConfig.DEFAULT_SERVER[territory],
      },
      last,
    ),
  DEVICE_INFO: () => ({
    ...DeviceIdentifier,
    deviceType: OrientationWrapper.isTablet() ? 'TABLET' : 'MOBILE',
  }),
  LANGUAGE: (last) =>
    new LanguageService({ isMockEnv: AppConfig.isMockEnv, defaultLanguage: AppConfigConstants.DEFAULT_LANGUAGE }, last),
  TERRITORY_UTIL: () => TerritoryUtils,
  SIGNED_REQUEST_UTIL: () =>
    new SignedRequestUtil({ signedRequestStatusGetter: () => AppConfig.SIGNED_REQUEST.STATUS }),
  OTT_TOKEN_STORAGE: () => OttTokenStorage,
  HMAC_SIGNATURE: () => ({ generateSignature }),
  USER_CREDENTIAL_STORAGE: () => UserCredentialsStorage,
  OVP: () => new OvpService(),
};

export const serviceFactories = Object.entries(factories).map(
  ([name, create]) => [ServiceTokens[name as keyof Factories], create] as [ServiceToken<unknown>, Factory<unknown>],
);
