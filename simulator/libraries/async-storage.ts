import type { AsyncStorage } from '@react-native-async-storage/async-storage';
import { storagePlace } from '../storage';

/** Stands in for @react-native-async-storage/async-storage. */
export function createAsyncStorage(name: string): AsyncStorage {
  const place = storagePlace(name);
  const read = (key: string) => place.get(key) as string | null;
  return {
    getItem: (key) => Promise.resolve(read(key)),
    setItem: (key, text) => Promise.resolve(place.set(key, text)),
    removeItem: (key) => Promise.resolve(place.remove(key)),
    getMany: (keys) => Promise.resolve(Object.fromEntries(keys.map((key) => [key, read(key)]))),
    setMany: (entries) => Promise.resolve(Object.entries(entries).forEach(([key, text]) => place.set(key, text))),
    removeMany: (keys) => Promise.resolve(keys.forEach(place.remove)),
    getAllKeys: () => Promise.resolve(place.keys()),
    clear: () => Promise.resolve(place.clear()),
  };
}

export default createAsyncStorage('values');
