import AsyncStorage from '@react-native-async-storage/async-storage';
import { storagePlace } from '../simulator/storage';
import { getStore } from '../src/state/store';

/** What the device keeps, and the state, as plain data. */
export async function allThatIsKept(): Promise<Record<string, unknown>> {
  const stored = await AsyncStorage.getMany(await AsyncStorage.getAllKeys());
  const entries = ['preferences', 'credentials', 'cookies'].flatMap((name) => {
    const place = storagePlace(name);
    return place.keys().map((key) => [`${name}/${key}`, place.get(key)]);
  });
  const all = { ...stored, ...(Object.fromEntries(entries) as object), ...getStore().getState() };
  return JSON.parse(JSON.stringify(all)) as Record<string, unknown>;
}

/** Where a text stands in it. */
export async function tracesOf(text: string): Promise<string[]> {
  const all = Object.entries(await allThatIsKept());
  return all.filter(([, value]) => JSON.stringify(value).toLowerCase().includes(text)).map(([name]) => name);
}
