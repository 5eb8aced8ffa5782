type Connection = 'wifi' | 'cellular' | 'none';
type State = { type: Connection; isConnected: boolean; isInternetReachable: boolean; details: null };
type Listener = (state: State) => void;

let connection: Connection = 'wifi';
const listeners = new Set<Listener>();

const state = (): State => {
  const isConnected = connection !== 'none';
  return { type: connection, isConnected, isInternetReachable: isConnected, details: null };
};

/** Connects or disconnects the simulated device. */
export function setConnection(next: Connection): void {
  connection = next;
  listeners.forEach((listener) => listener(state()));
}

export const isOnline = () => connection !== 'none';

/** Stands in for @react-native-community/netinfo, which tells a new listener the present state too. */
export function addEventListener(listener: Listener): () => void {
  listeners.add(listener);
  queueMicrotask(() => listeners.has(listener) && listener(state()));
  return () => void listeners.delete(listener);
}

export const fetch = () => Promise.resolve(state());
export const refresh = fetch;
export const configure = () => undefined;

export default { addEventListener, fetch, refresh, configure };
