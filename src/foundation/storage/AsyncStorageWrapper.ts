import type { AsyncStorage } from '@react-native-async-storage/async-storage';
import { logObject } from '../logObject';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import { jsonTextOf } from '../../ott/jsonText';

export const STORAGE_KEY = {
  TERRITORY: 'territory',
  SERVER: 'server',
  VALID_SERVERS: 'validServers',
  STORED_APP_VERSION: 'storedAppVersion',
  LANGUAGE: 'language',
  LAST_SELECTED_MENU_INDEX: 'lastSelectedMenuIndex',
  ACCOUNT_MENU: 'accountMenu',
  RATE_APP_PREVENT_FUTURE_ALERTS: 'rateAppPreventFutureAlerts',
  RATE_APP_COUNT: 'rateAppCount',
  PROFILE_ALIAS: 'profileAlias',
  PERSONALISED_RECS_OPT_OUT: 'personalisedRecsOptOut',
  LABELS_HASH: 'labelsHash',
  LAST_LEAVING_CONTENT_NOTIFICATION_UNIX_TIME: 'lastLeavingContentNotificationEpochTime',
  NUMBER_OF_UNREAD_NOTIFICATIONS: 'numberOfUnreadNotifications',
  PARENTAL_PIN_ATTEMPTS: 'parentalPinAttempts',
  PARENTAL_PIN_LOCK_TIMESTAMP: 'parentalPinLockTimestamp',
  CONTINUE_WATCHING_SYNC_TIME: 'continueWatchingSyncTime',
  QORTV_MENU_CACHE: 'qortvmenuCache',
  /** A key of the host's preferences. */
  USER_DOWNLOAD_PREFERENCES: 'userDownloadPreferences',
  LABELS: 'cachedLabels',
  /** A key of the host's preferences. */
  USER_SOUND_QUALITY_PREFERENCES: 'chromecastSoundQuality',
  CUSTOMER: 'customer',
  /** What the user may watch. */
  CONTENT_SEGMENTS: 'contentSegments',
  APP_STORE_CUSTOMER: 'appStoreCustomer',
  /** In seconds: the device's clock less the service's. */
  CLOCK_DIFFERENCE: 'clockDifference',
  /** Whose things the device holds. */
  DEVICE_RECORD: 'deviceRecord',
  /** Followed by "_" and the product's identifier, as are the next. */
  PASS_NAME_PREFIX: 'passNamePrefix',
  PASS_SELECTED_PREFIX: 'passSelectedPrefix',
  PASS_BUYERS_PREFIX: 'passBuyersPrefix',
  /** Followed by "_" and the app store's transaction. */
  PASS_UNFINISHED_PREFIX: 'passUnfinishedPrefix',
  ORDER_PREFIX: 'orderPrefix',
} as const;

export const ERROR_KEYS = {
  INVALID_KEY_VALUE: 'Key and Value must not be undefined',
  INVALID_KEY: 'Key must be a string',
  INVALID_KEY_MULTI: 'Keys must be an array',
} as const;

/** What the client libraries keep answers in, for use without a connection. */
export type FallbackStore = {
  getValue(key: string): Promise<unknown>;
  setValue(key: string, value: unknown): Promise<void>;
  removeValue(key: string): Promise<void>;
  shouldUseFallbackWithoutRequest(): Promise<boolean>;
};

type Options = { nativeStorageInstance: AsyncStorage; isConnectedGetter: () => boolean };

/** Keeps any JSON value under a text key. A key without a readable value gives null. */
export class AsyncStorageService {
  private readonly options: Options;

  constructor(options: Options) {
    this.options = options;
  }

  async getItem<Value = unknown>(key: string): Promise<Value | null> {
    checkKeys([key]);
    return parse(await readOrNull(() => this.native.getItem(key))) as Value | null;
  }

  async setItem(key: string, value: unknown): Promise<void> {
    const text = encode(key, value);
    await askTwice(() => this.native.setItem(key, text));
  }

  async removeItem(key: string): Promise<void> {
    checkKeys([key]);
    await askTwice(() => this.native.removeItem(key));
  }

  async multiGet(keys: readonly string[]): Promise<Record<string, unknown>> {
    checkKeys(keys);
    const texts = await readOrNull(() => this.native.getMany([...keys]));
    return Object.fromEntries(keys.map((key) => [key, parse(texts?.[key])]));
  }

  async multiSet(pairs: readonly (readonly [key: string, value: unknown])[]): Promise<void> {
    checkList(pairs);
    const texts = Object.fromEntries(pairs.map(([key, value]) => [key, encode(key, value)]));
    await askTwice(() => this.native.setMany(texts));
  }

  async multiRemove(keys: readonly string[]): Promise<void> {
    checkKeys(keys);
    await askTwice(() => this.native.removeMany([...keys]));
  }

  /** Removes all values whose keys begin with the text. */
  async removeByPrefix(prefix: string): Promise<void> {
    const keys = await this.native.getAllKeys();
    await this.native.removeMany(keys.filter((key) => key.startsWith(prefix)));
  }

  clear(): Promise<void> {
    return this.native.clear();
  }

  /** Always the same one: response caches over it know of each other's changes by that. */
  asFallbackStore(): FallbackStore {
    return this.fallbackStore;
  }

  private readonly fallbackStore: FallbackStore = {
    getValue: (key) => this.getItem(key),
    setValue: async (key, value) => this.native.setItem(key, encode(key, value, jsonTextOf)),
    removeValue: (key) => this.removeItem(key),
    shouldUseFallbackWithoutRequest: () => Promise.resolve(!this.options.isConnectedGetter()),
  };

  private get native(): AsyncStorage {
    return this.options.nativeStorageInstance;
  }
}

function checkList(list: unknown): void {
  if (!Array.isArray(list)) throw new Error(ERROR_KEYS.INVALID_KEY_MULTI);
}

function checkKeys(keys: readonly unknown[]): void {
  checkList(keys);
  if (!keys.every((key) => typeof key === 'string')) throw new Error(ERROR_KEYS.INVALID_KEY);
}

function encode(key: string, value: unknown, toText: (value: unknown) => string = JSON.stringify): string {
  if (key === undefined || value === undefined) throw new Error(ERROR_KEYS.INVALID_KEY_VALUE);
  checkKeys([key]);
  return toText(value);
}

/**
 * For a device that is busy for a moment: much would be done otherwise where nothing can be read, and a mark or a buyer
 * that isn't written is missed only in a later run of the app.
 */
const askTwice = <Value>(ask: () => Promise<Value>): Promise<Value> => ask().catch(ask);

/** What a device can't read counts as absent: the app has to start all the same. */
async function readOrNull<Value>(read: () => Promise<Value>): Promise<Value | null> {
  try {
    return await askTwice(read);
  } catch (error) {
    logObject(error, 'storage');
    return null;
  }
}

function parse(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return null;
  }
}

const storage = () => ServiceLocator(ServiceTokens.ASYNC_STORAGE);

/** The storage service in force. Without one the promises fail, so that nothing is thrown at callers who don't wait. */
export const AsyncStorageWrapper = {
  getItem: async <Value = unknown>(key: string) => storage().getItem<Value>(key),
  setItem: async (key: string, value: unknown) => storage().setItem(key, value),
  removeItem: async (key: string) => storage().removeItem(key),
  multiGet: async (keys: readonly string[]) => storage().multiGet(keys),
  multiSet: async (pairs: readonly (readonly [key: string, value: unknown])[]) => storage().multiSet(pairs),
  multiRemove: async (keys: readonly string[]) => storage().multiRemove(keys),
  removeByPrefix: async (prefix: string) => storage().removeByPrefix(prefix),
  clear: async () => storage().clear(),
};
