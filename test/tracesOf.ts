import AsyncStorage from '@react-native-async-storage/async-storage';
import { storagePlace } from '../simulator/storage';
import { getStore } from '../src/state/store';

/** Where a text stands in what the device keeps and in the state. */
export async function tracesOf(text: string): Promise<string[]> {
  const stored = await AsyncStorage.getMany(await AsyncStorage.getAllKeys());
  const entries = ['preferences', 'credentials', 'cookies'].flatMap((name) => {
    const place = storagePlace(name);
    return place.keys().map((key) => [`${name}/${key}`, place.get(key)]);
  });
  const all = [...Object.entries(stored), ...entries, ...Object.entries(getStore().getState())] as [string, unknown][];
  return all.filter(([, value]) => JSON.stringify(value)?.toLowerCase().includes(text)).map(([name]) => name);
}
