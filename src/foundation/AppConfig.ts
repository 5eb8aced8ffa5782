import type { BuildValues, Territory } from '../host/contract';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { addresses } from './addresses';
import { logObject } from './logObject';

export const AppConfigConstants = {
  ENVIRONMENT: { mock: 'mock', stage: 'stage', internal: 'internal', production: 'production' },
  BUILD_TYPE: { debug: 'debug', release: 'release' },
  VALID_TERRITORIES: { IE: 'IE', GB: 'GB', IT: 'IT', DE: 'DE' },
  VALID_PROPOSITIONS: { QORTV: 'QORTV' },
  DEFAULT_LANGUAGE: 'en',
  MOCK_SERVER: 'MOCK',
  MOCK_SERVER_FEATURE_SWITCHES: 'MOCK-FEATURES',
  MOCK_SERVER_STYLESHEET: 'MOCK-STYLESHEET',
  CONFIG_VERSION: '38.0.0',
  FEATURE_SWITCHES_VERSION: '38.0.0',
  STYLESHEET_VERSION: '1.3',
  get MOCK_DOMAIN() {
    return addresses.mockServer;
  },
  get QORTV_INTERNAL_ENDPOINT() {
    return addresses.internalConfiguration;
  },
  get QORTV_EXTERNAL_ENDPOINT() {
    return addresses.externalConfiguration;
  },
  get QORTV_REGION_TIME_ENDPOINT() {
    return addresses.regionAndTime;
  },
} as const;

type NeededBuildValue = Exclude<keyof BuildValues, 'mvpdPublicKey' | 'mvpdPrivateKey'>;

const perTerritory = <T>(value: T): Record<Territory, T> => ({ IE: value, GB: value, IT: value, DE: value });

/** What the host says of this build, asked at each use. */
export const AppConfig = {
  get BUILD_TERRITORY() {
    return host.RNInitialisation.territory;
  },
  get BUILD_PROPOSITION() {
    return host.RNInitialisation.proposition;
  },
  get BUILD_PROVIDER() {
    return host.RNInitialisation.provider;
  },

  get isMockEnv() {
    return host.RNInitialisation.environment === 'mock';
  },
  get isInternalEnv() {
    return host.RNInitialisation.environment === 'internal';
  },
  get isStageEnv() {
    return host.RNInitialisation.environment === 'stage';
  },
  get isProductionEnv() {
    return host.RNInitialisation.environment === 'production';
  },
  get isDebugEnv() {
    return host.RNInitialisation.buildType === 'debug';
  },
  get isReleaseEnv() {
    return host.RNInitialisation.buildType === 'release';
  },

  get PLATFORM() {
    return isIOS() ? 'IOS' : 'ANDROID';
  },
  get PLATFORM_CONFIG() {
    return AppConfig.PLATFORM;
  },
  SIGNED_REQUEST: { STATUS: '' },

  get DEFAULT_SERVER(): Record<Territory, string> {
    return perTerritory(AppConfig.isProductionEnv ? 'PROD' : AppConfig.isStageEnv ? 'STAGE' : 'E2E');
  },
  /** The servers that a tester may choose. */
  get VALID_SERVERS(): Record<Territory, string[]> {
    if (AppConfig.isProductionEnv) return perTerritory(['PROD']);
    if (AppConfig.isStageEnv) return perTerritory(['STAGE']);
    return { ...perTerritory(['E2E']), IE: ['E2E', 'DEV'] };
  },

  /** The app starts all the same, with the wrong servers and texts. */
  logUnknownBuildValues(): void {
    const { ENVIRONMENT, BUILD_TYPE, VALID_TERRITORIES, VALID_PROPOSITIONS } = AppConfigConstants;
    const anyText = null;
    const known: Record<NeededBuildValue, object | typeof anyText> = {
      environment: ENVIRONMENT,
      buildType: BUILD_TYPE,
      territory: VALID_TERRITORIES,
      proposition: VALID_PROPOSITIONS,
      provider: anyText,
      deviceLocale: anyText,
      bundleId: anyText,
      appVersion: anyText,
      buildNumber: anyText,
      model: anyText,
      systemVersion: anyText,
    };
    const log = (name: string, value: unknown) => logObject({ name: String(value) }, `unknown ${name}`);
    for (const name of Object.keys(known) as NeededBuildValue[]) {
      const value: unknown = host.RNInitialisation[name];
      const values = known[name];
      if (typeof value !== 'string' || (values && !Object.hasOwn(values, value))) log(name, value);
    }
    const { isTablet } = host.RNDeviceConstants;
    if (typeof isTablet !== 'boolean') log('isTablet', isTablet);
  },

  getStageEndpointForLabel(): string | undefined {
    const { islandStageLabels, continentStageLabels } = addresses;
    const hosts = { IE: islandStageLabels, GB: islandStageLabels, IT: continentStageLabels, DE: continentStageLabels };
    const labelHost = hosts[AppConfig.BUILD_TERRITORY] as string | undefined;
    return labelHost && `${labelHost}/adapter-talvo/v3/labels`;
  },
};
