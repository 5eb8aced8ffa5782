// The app's own services, by token. What the client libraries use of the app is `serviceLocator`, in requests/.
import type { AsyncStorageService } from './storage/AsyncStorageWrapper';
import type { ConfigService } from './documents/ConfigService';
import type { EventHubService } from './EventHubService';
import type { FeatureSwitchService } from './documents/FeatureSwitchService';
import type { SwitchTree } from './documents/featureToggles';
import type { HexoConfigService } from './documents/HexoConfigService';
import type { LanguageService } from './documents/LanguageService';
import type { OttTokenStorage } from './storage/OttTokenStorage';
import type { Preferences } from './storage/Preferences';
import type { RequestWrapperService } from './requests/RequestWrapperService';
import type { SettingsService } from './documents/SettingsService';
import type { GenerateSignature, SignedRequestUtil } from './requests/SignedRequestUtil';
import type { StylesheetService } from './documents/StylesheetService';
import type { mergePPT, TerritoryUtils } from './TerritoryUtils';
import type { TestHeadersUtil } from './requests/TestHeadersUtil';
import type { TimeService } from './time/TimeService';
import type { UserCredentialsStorage } from './storage/UserCredentialsStorage';

declare const service: unique symbol;
/** A service's identity, which knows the service's type. */
export type ServiceToken<T> = symbol & { readonly [service]?: T };

/** The app's one store, as far as the foundation reads it. */
type StoreService = {
  getStore(): {
    dispatch(action: { type: string }): unknown;
    getState(): {
      app: { isRebrand?: boolean };
      featureToggles: SwitchTree | null;
      personaStore: { persona?: { personaId?: string } | null };
    };
  };
};

type DeviceInfo = { getDeviceID(): Promise<string>; deviceType: 'TABLET' | 'MOBILE' };

const token = <T>(description: string): ServiceToken<T> => Symbol(description);

export const ServiceTokens = {
  ASYNC_STORAGE: token<AsyncStorageService>('AsyncStorageService'),
  CONFIG: token<ConfigService>('ConfigService'),
  EVENT_HUB: token<EventHubService>('EventHubService'),
  FEATURES: token<FeatureSwitchService>('FeatureSwitchService'),
  LANGUAGE: token<LanguageService>('LanguageService'),
  OVP: token<{ readonly authScheme: string }>('OvpService'),
  HEXO_CONFIG: token<HexoConfigService>('HexoConfigService'),
  REDUX: token<StoreService>('ReduxStoreService'),
  REQUEST: token<RequestWrapperService>('RequestWrapper'),
  SETTINGS: token<SettingsService>('SettingsService'),
  STYLESHEET: token<StylesheetService>('StylesheetService'),
  TIME: token<TimeService>('TimeService'),
  PAYMENT: token<never>('AppleStoreService'),
  MYTV_API: token<never>('MyTVAPIService'),
  SIGNED_REQUEST_UTIL: token<SignedRequestUtil>('SignedRequestUtil'),
  TEST_HEADERS_UTIL: token<typeof TestHeadersUtil>('TestHeadersUtil'),
  ERROR_CODE: token<(code: number) => (error: unknown) => never>('ErrorCodeUtilProxy'),
  PPT: token<typeof mergePPT>('PPTProxy'),
  PREFERENCES: token<Omit<typeof Preferences, 'Keys' | 'removeAll'>>('PreferencesProxy'),
  DEVICE_INFO: token<DeviceInfo>('DeviceInfoProxy'),
  TERRITORY_UTIL: token<typeof TerritoryUtils>('TerritoryUtilsProxy'),
  OTT_TOKEN_STORAGE: token<typeof OttTokenStorage>('OttTokenStorageProxy'),
  HMAC_SIGNATURE: token<{ generateSignature: GenerateSignature }>('HMACSignatureCommunicatorProxy'),
  USER_CREDENTIAL_STORAGE: token<typeof UserCredentialsStorage>('UserCredentialStorageProxy'),
  PERSONALISATION: token<never>('PersonalisationService'),
};

export function ServiceLocatorFactory() {
  const services = new Map<symbol, unknown>();

  function lookUp<T>(token: ServiceToken<T>): T {
    if (!services.has(token)) {
      // The log has the name only: a host may ask before it has started the app.
      throw Object.assign(new Error(`Service ${String(token)} is not registered.`), { name: 'NotInitialisedError' });
    }
    return services.get(token) as T;
  }

  return Object.assign(lookUp, {
    has: (token: symbol) => services.has(token),

    register<T>(token: ServiceToken<T>, service: NoInfer<T>) {
      if (services.has(token)) throw new Error(`Service ${String(token)} is already registered.`);
      services.set(token, service);
    },

    unregister(token: symbol) {
      if (!services.delete(token)) {
        throw new Error(`Service ${String(token)} does not exist, so it can't be unregistered.`);
      }
    },

    /** Empties the registry, and gives what was in it. */
    reset(): ReadonlyMap<symbol, unknown> {
      const last = new Map(services);
      services.clear();
      return last;
    },
  });
}

/** Look a service up at each use: every start-up replaces them all. */
export const ServiceLocator = ServiceLocatorFactory();
