import NetInfo from '@react-native-community/netinfo';
import { inBackground, logObject } from './logObject';
import { ServiceLocator, ServiceTokens } from './ServiceLocator';

export const NetworkStateActionTypes = { NETWORK_STATE_CHANGE: 'network_state/NETWORK_STATE_CHANGE' } as const;

export const networkStateChanged = (networkState: string) => ({
  type: NetworkStateActionTypes.NETWORK_STATE_CHANGE,
  body: { networkState },
});

export const ConnectionConstants = { CONNECTION_ONLINE: 'online', CONNECTION_OFFLINE: 'offline' } as const;

type Task = () => unknown;

let connected = true;
let stopListening: (() => void) | undefined;
let handOver: ((type: string) => void) | undefined;

/** The last reading; true until there is one. */
export const isConnected = (): boolean => connected;

/** For the reports. */
export const getOnlineStatus = () =>
  connected ? ConnectionConstants.CONNECTION_ONLINE : ConnectionConstants.CONNECTION_OFFLINE;

/** A platform that can't tell whether it is connected leaves the last reading in force. */
const remember = (reading: boolean | null) => {
  connected = reading ?? connected;
};

const tellStore = (type: string) =>
  void ServiceLocator(ServiceTokens.REDUX).getStore().dispatch(networkStateChanged(type));

export async function setInitialNetworkState(): Promise<void> {
  try {
    // Otherwise the library asks an address of its own maker's choice, again and again, whether there is an internet.
    if (!stopListening) NetInfo.configure({ reachabilityShouldRun: () => false });
    remember((await NetInfo.fetch()).isConnected);
  } catch {
    // The listener brings the next reading.
  }
}

/** Puts the type of connection into the store. */
export async function setNetworkState(): Promise<void> {
  try {
    tellStore((await NetInfo.fetch()).type);
  } catch {
    // As above.
  }
}

/** Starts them in order and waits for none. After one that throws at once, the others are left out. */
function runTasks(tasks: readonly Task[]) {
  try {
    for (const task of tasks) inBackground(Promise.resolve(task()), 'back online');
  } catch (error) {
    logObject(error, 'back online');
  }
}

/**
 * Runs the tasks whenever the platform reports a connection, also when it only changes to another network, and hands
 * the type of every connection on. A second call replaces the first; when it brings tasks only, the types still go to
 * where they went.
 */
export function networkStateListener(executeWhenBackOnline: readonly Task[], onConnectionChange = handOver): void {
  handOver = onConnectionChange;
  stopListening?.();
  stopListening = NetInfo.addEventListener(({ isConnected, type }) => {
    remember(isConnected);
    tellStore(type);
    if (isConnected) runTasks(executeWhenBackOnline);
    onConnectionChange?.(type);
  });
}
