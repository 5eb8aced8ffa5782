import { isNumberGiven, requireText } from './arguments';
import {
  ArgumentIsNullOrUndefinedError,
  ArgumentOutOfRangeError,
  ArgumentTypeMismatchError,
  InvalidOperationError,
} from './errors';
import { type LoggingService, logSafely } from './loggingService';
import type { Answer } from './request';

export type CacheItem<Data = unknown> = {
  data?: Data;
  /** In milliseconds. */
  lastModifiedDate: number;
  isValid: boolean;
};

export type CacheStore = {
  getValue(key: string): Promise<unknown>;
  setValue(key: string, value: unknown): Promise<unknown>;
  removeValue(key: string): Promise<unknown>;
};

export type CacheManagerOptions = {
  /** Without a store nothing is cached. */
  cache?: CacheStore;
  /** The HTTP statuses whose answers are stored, and those that remove the stored one. */
  saveToCachePolicy?: readonly number[];
  removeFromCachePolicy?: readonly number[] | null;
  /** In milliseconds. */
  timeService?: { getUnixTime(): Promise<number> };
  loggingService?: Partial<LoggingService>;
  /** For how many milliseconds an item answers in place of the network, and when the network fails. */
  durationUntilInvalidatedAsCache?: number | null;
  durationUntilInvalidatedAsFallback?: number | null;
};

export type ExecuteRequestResult<Response extends Pick<Answer, 'status' | 'body'> = Answer> = {
  /** Absent when the stored item has answered. */
  response?: Response;
  data?: unknown;
  error?: unknown;
};

const KEY_PREFIX = 'responseCache/';

/** Numbers requests and changes in the order in which they began. */
let lastTurn = 0;
/** When a user left: what was asked for before may not be stored any more. */
let clearedIn = 0;
/**
 * For each store, by key, whose turn it was to store, invalidate or remove. An answer that comes late must not replace a
 * newer one.
 */
const changes = new WeakMap<CacheStore, Map<string, number>>();

/**
 * Empties the response caches of all clients, for the sign-out: the keys don't name the user. Takes the function that
 * removes everything from the store whose key begins with a text.
 */
export async function clearResponseCache(removeByPrefix: (prefix: string) => Promise<unknown>): Promise<void> {
  clearedIn = ++lastTurn;
  await removeByPrefix(KEY_PREFIX);
}

export function cacheManager(options: CacheManagerOptions) {
  checkOptions(options);
  const { cache, saveToCachePolicy = [200], removeFromCachePolicy, timeService, loggingService } = options;
  const changedIn = (cache && changes.get(cache)) ?? new Map<string, number>();
  if (cache) changes.set(cache, changedIn);
  const logError = (error: unknown) => logSafely(loggingService, 'logError', error);

  /** Runs a store's or a clock's operation, whose failure is logged and gives nothing. */
  async function attempt<Result>(operation: () => Promise<Result> | undefined): Promise<Result | undefined> {
    try {
      return await operation();
    } catch (error) {
      await logError(error);
      return undefined;
    }
  }

  const now = async () => (await attempt(() => timeService?.getUnixTime())) ?? Date.now();

  const read = async (cacheKey: string) =>
    (await attempt(() => cache?.getValue(KEY_PREFIX + cacheKey))) as CacheItem | null | undefined;

  function remove(cacheKey: string) {
    changedIn.set(cacheKey, ++lastTurn);
    return attempt(() => cache?.removeValue(KEY_PREFIX + cacheKey));
  }

  async function write(cacheKey: string, item: CacheItem, turn: number) {
    if (turn < clearedIn || turn < (changedIn.get(cacheKey) ?? 0)) return;
    changedIn.set(cacheKey, turn);
    await attempt(() => cache?.setValue(KEY_PREFIX + cacheKey, item));
  }

  const writeNew = async (cacheKey: string, data: unknown, turn = ++lastTurn) =>
    write(cacheKey, { data, lastModifiedDate: await now(), isValid: true }, turn);

  /** Only what can answer is read: a long list takes its time. */
  async function readYoungerThan(duration: number | null | undefined, cacheKey: string) {
    const item = duration ? await read(cacheKey) : undefined;
    if (!item) return undefined;
    const age = (await now()) - item.lastModifiedDate;
    // An item from the future, stored before the clock was set back, would otherwise stay fresh until then.
    return age >= 0 && age < duration! ? item : undefined;
  }

  return {
    async executeRequest<Response extends Pick<Answer, 'status' | 'body'>>(
      bakedRequest: () => Promise<Response>,
      cacheKey: string,
      forceRefresh = false,
    ): Promise<ExecuteRequestResult<Response>> {
      const turn = ++lastTurn;
      const fresh = forceRefresh ? undefined : await readYoungerThan(options.durationUntilInvalidatedAsCache, cacheKey);
      if (fresh?.isValid) return { data: fresh.data };
      let response: Response;
      try {
        response = await bakedRequest();
      } catch (error) {
        const older = await readYoungerThan(options.durationUntilInvalidatedAsFallback, cacheKey);
        return older ? { data: older.data } : { error };
      }
      const { status, body } = response;
      if (cache && saveToCachePolicy.includes(status)) await writeNew(cacheKey, body, turn);
      else if (cache && removeFromCachePolicy?.includes(status)) await remove(cacheKey);
      return { response, data: body };
    },

    /** Null when there is none, or when it was invalidated. */
    getData(cacheKey: string): Promise<unknown> {
      requireText('cacheKey', cacheKey);
      return read(cacheKey).then((item) => (item?.isValid ? item.data : null));
    },

    updateData(cacheKey: string, data: unknown): Promise<void> {
      return writeNew(cacheKey, data);
    },

    invalidateData(cacheKey: string): Promise<void> {
      requireText('cacheKey', cacheKey);
      const turn = ++lastTurn;
      changedIn.set(cacheKey, turn);
      return read(cacheKey).then((item) => (item ? write(cacheKey, { ...item, isValid: false }, turn) : undefined));
    },

    deleteData(cacheKey: string): Promise<void> {
      requireText('cacheKey', cacheKey);
      return remove(cacheKey).then(() => undefined);
    },
  };
}

function checkOptions(options: CacheManagerOptions): void {
  if (!options.cache) return;
  if (options.saveToCachePolicy === null) {
    throw new ArgumentIsNullOrUndefinedError(
      'When cache is passed the given saveToCachePolicy parameter is expected to be defined',
    );
  }
  for (const policy of ['saveToCachePolicy', 'removeFromCachePolicy'] as const) {
    const statuses = options[policy];
    if (statuses === undefined || statuses === null) continue;
    if (!Array.isArray(statuses)) {
      throw new ArgumentTypeMismatchError(`The given ${policy} parameter is expected to be an array`);
    }
    if (statuses.length === 0) throw new InvalidOperationError(`The given ${policy} should not be an empty array`);
  }
  for (const duration of ['durationUntilInvalidatedAsCache', 'durationUntilInvalidatedAsFallback'] as const) {
    const milliseconds = options[duration];
    if (isNumberGiven(duration, milliseconds) && milliseconds < 1) {
      throw new ArgumentOutOfRangeError(`When ${duration} is passed, it should >= 1`);
    }
  }
}
