import type { CacheStore } from './cacheManager';

/** A store that lives as long as the app runs. */
export function inMemoryCache(): CacheStore {
  const values = new Map<string, unknown>();
  return {
    getValue: async (key) => values.get(key),
    async setValue(key, value) {
      values.set(key, value);
      return value;
    },
    removeValue: async (key) => void values.delete(key),
  };
}
