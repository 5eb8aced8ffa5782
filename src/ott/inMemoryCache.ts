import type { CacheStore } from './cacheManager';

/** A store that lives as long as the app runs. */
export function inMemoryCache(): CacheStore {
  const values = new Map<string, unknown>();
  return {
    getValue: (key) => Promise.resolve(values.get(key)),
    setValue: (key, value) => Promise.resolve(values.set(key, value)),
    removeValue: (key) => Promise.resolve(values.delete(key)),
  };
}
