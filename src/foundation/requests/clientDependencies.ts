// `serviceLocator` is what the client libraries use of the app. The app finds its own services by `ServiceLocator`.
import type { CacheItem } from '../../ott';
import type { getConfigValue } from '../documents/ConfigService';

type ValueCache<Value> = {
  getValue(key?: string): Promise<Value | null | undefined>;
  setValue(key: string, value: Value): Promise<unknown>;
  removeValue(key?: string): Promise<unknown>;
};

type Slots = {
  simplifiedRequestDecorator: object;
  loggingService: object;
  /** Milliseconds of the server-corrected clock. */
  timeService: { getUnixTime(): Promise<number> };
  hmacSignatureService: object;
  asyncCache: ValueCache<unknown>;
  userTokenCache: ValueCache<CacheItem<{ userToken: string }>>;
  /** The identity service's token, stored under its user's identifier. */
  oauthTokenCache: ValueCache<string>;
  networkInformationService: { isInternetConnected(): Promise<boolean> };
  configService: { getConfigValue: typeof getConfigValue };
  ottRequestBuilder: object;
  // For libraries that bring their own: the app leaves these three empty.
  personaStoreRequestBuilder: object;
  personaStoreResponseValidator: object;
  personaStoreService: object;
  personaService: { getPersonaStore(): Promise<unknown>; createPersona(payload: object): Promise<unknown> };
};

/** Every start-up fills the slots anew once the host has been told to launch. */
export const serviceLocator: { [Slot in keyof Slots]: Slots[Slot] | null } = {
  simplifiedRequestDecorator: null,
  loggingService: null,
  timeService: null,
  hmacSignatureService: null,
  asyncCache: null,
  userTokenCache: null,
  oauthTokenCache: null,
  networkInformationService: null,
  configService: null,
  ottRequestBuilder: null,
  personaStoreRequestBuilder: null,
  personaStoreResponseValidator: null,
  personaStoreService: null,
  personaService: null,
};
