/** What holds all that the simulated device keeps. */
type Store = {
  getItem(key: string): string | null;
  setItem(key: string, text: string): void;
  removeItem(key: string): void;
  keys(): string[];
  clear(): void;
};

function inMemory(): Store {
  const texts = new Map<string, string>();
  return {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, text) => void texts.set(key, text),
    removeItem: (key) => void texts.delete(key),
    keys: () => [...texts.keys()],
    clear: () => texts.clear(),
  };
}

let store = inMemory();

/** Keeps everything where it outlives the page. */
export const keepIn = (lasting: Store) => {
  store = lasting;
};

const clearing = new Set<() => void>();

/** For what is kept open outside of these texts. */
export const onClear = (clear: () => void) => void clearing.add(clear);

export function clearStorage(): void {
  store.clear();
  clearing.forEach((clear) => clear());
}

/** All texts, to be put back later. */
export const copyStorage = (): string => JSON.stringify(store.keys().map((key) => [key, store.getItem(key)]));

export function restoreStorage(copy: string): void {
  store.clear();
  for (const [key, text] of JSON.parse(copy) as [string, string][]) store.setItem(key, text);
}

/** One of the places where an app keeps things, such as the host's preferences. Values are plain data. */
export function storagePlace(name: string) {
  const prefix = `${name}/`;
  const keys = () =>
    store
      .keys()
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length));
  const remove = (key: string) => store.removeItem(prefix + key);
  return {
    get(key: string): unknown {
      const text = store.getItem(prefix + key);
      return text === null ? null : JSON.parse(text);
    },
    set: (key: string, value: unknown) => store.setItem(prefix + key, JSON.stringify(value ?? null)),
    remove,
    keys,
    clear: () => keys().forEach(remove),
  };
}
