import { isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import { OrientationWrapper } from '../host/device';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import type { RokuDevice } from '../host/records/devices';
import type { RequestFunction } from '../ott/request';
import { deviceConnected, deviceDisconnected, removeDevices, resetDevices, updateDevices } from '../state/roku';
import { AppStateConstants } from '../state/app';
import { type AppAction, type AppDispatch, getStore, type RootState, type Thunk } from '../state/store';
import { getDeviceConnectionFailureMsg, launchPath, RokuConstants } from './RokuConstants';
import { rokuQueries } from './rokuQueries';
import { type DiscoverySocket, searchRokuDevices } from './searchRokuDevices';

const { BROADCAST_INTERVAL, ROKU_DEVICE_POLL_INTERVAL, RETRY_CONFIG, RETRY_CONFIG_CONNECTED_DEVICE } = RokuConstants;
/** A box stays in the list for so long after the last search that found it. */
const LOST_AFTER_MS = 60_000;

type Collaborators = { openSocket: () => DiscoverySocket; request: RequestFunction };
type Timer = ReturnType<typeof setInterval>;

const dispatch = (action: AppAction) => void getStore().dispatch(action);
const state = () => getStore().getState();

/** Whether a search has found a box that the list lacks. */
export function shouldUpdateDevices(
  devicesFromStore: readonly RokuDevice[],
  devicesFromBroadcast: readonly RokuDevice[],
): boolean {
  const known = idsOf(devicesFromStore);
  return devicesFromBroadcast.some(({ deviceId }) => !known.includes(deviceId));
}

/** No box is looked for or asked then. The return to the app begins again. */
const isInBackground = () => state().app.appState === AppStateConstants.BACKGROUND;
/** What the host takes for connected. */
const getConnected = () => state().roku.connectedDevice;
const findDevice = (id: string) => state().roku.devices.find(({ deviceId }) => deviceId === id);
const idsOf = (devices: readonly RokuDevice[]) => devices.map(({ deviceId }) => deviceId);

/** Finds the boxes of the home network and keeps the list current until one is connected, which it then watches. */
export function createRokuCasting({ openSocket, request }: Collaborators) {
  const { getRokuDeviceInfo, getRokuDeviceInfoWithRetry, describe, sendRokuCommand } = rokuQueries(request);
  const answers = ({ ipAddress }: RokuDevice, timeout?: number): Promise<boolean> =>
    getRokuDeviceInfo(ipAddress, timeout).then(
      () => true,
      () => false,
    );

  /** Set while the search repeats itself. */
  let broadcasting: Timer | undefined;
  /** Raised when the list is emptied: what a search begun before finds is no longer true. */
  let searchNumber = 0;
  let polling: Timer | undefined;
  /** Raised whenever the watch over a box begins or ends: answers to the one before count no more. */
  let pollNumber = 0;
  let attempt: { deviceId: string; isThere: Promise<boolean> } | null = null;

  /** The switches stay as start-up loaded them. */
  let isOffForThisRun = false;
  const isRokuEnabled = () =>
    !isOffForThisRun && isIOS() && !OrientationWrapper.isTablet() && isFeatureEnabled(RokuConstants.ROKU);
  const canSearch = () => isRokuEnabled() && state().network.networkState === RokuConstants.WIFI && !isInBackground();

  /** The host knows the list as the state has it, and hears of each box that comes or goes. */
  function changeList(action: AppAction, dispatch: AppDispatch = getStore().dispatch): void {
    const before = state().roku.devices;
    dispatch(action);
    const { devices } = state().roku;
    if (devices.length !== before.length || shouldUpdateDevices(before, devices)) host.RNRoku.updateDevices(devices);
  }

  function stopBroadcast(): void {
    clearInterval(broadcasting);
    broadcasting = undefined;
  }

  function startBroadcast(): void {
    stopBroadcast();
    if (!canSearch()) return;
    const search = () => inBackground(dispatchUpdate(), 'search for TV boxes');
    if (state().app.appState === AppStateConstants.ACTIVE) broadcasting = setInterval(search, BROADCAST_INTERVAL);
    search();
  }

  async function getRokuDevicesWithQorTvApp(): Promise<RokuDevice[]> {
    const addresses = await searchRokuDevices(openSocket);
    const devices = await Promise.all(addresses.map(describe));
    return devices.filter((device) => device !== null);
  }

  async function dispatchUpdate(): Promise<void> {
    if (state().roku.stopBroadcast) return stopBroadcast();
    const number = searchNumber;
    // The next search starts on time, whatever became of this one.
    const devices = await getRokuDevicesWithQorTvApp().catch(() => null);
    if (!devices || number !== searchNumber) return;
    inBackground(removeDevicesIfNeeded(devices, state, getStore().dispatch), 'removal of TV boxes');
    changeList(updateDevices(devices));
    // The list's record, since the box may have another address by now.
    const connected = getConnected();
    const device = connected && idsOf(devices).includes(connected.deviceId) && findDevice(connected.deviceId);
    if (device) keepConnected(device);
  }

  /** A box can miss a search and be there all the same. */
  async function removeDevicesIfNeeded(
    devicesFromBroadcast: readonly RokuDevice[],
    getState: () => RootState,
    dispatch: AppDispatch,
  ): Promise<void> {
    const number = searchNumber;
    const ids = idsOf(devicesFromBroadcast);
    const lost = getState().roku.devices.filter(
      ({ deviceId, lastPing = 0 }) => !ids.includes(deviceId) && Date.now() - lastPing >= LOST_AFTER_MS,
    );
    const answers = await Promise.all(lost.map((device) => getRokuDeviceInfoWithRetry(device, RETRY_CONFIG)));
    const deviceIds = idsOf(lost.filter((_, index) => !answers[index]));
    if (deviceIds.length === 0 || number !== searchNumber) return;
    changeList(removeDevices(deviceIds), dispatch);
  }

  function stopPollingConnectedDevice(): void {
    clearInterval(polling);
    pollNumber++;
  }

  function pollConnectedDevice(device: RokuDevice): void {
    stopPollingConnectedDevice();
    if (isInBackground()) return;
    const number = pollNumber;
    const poll = async () => {
      const isThere = await answers(device, RETRY_CONFIG_CONNECTED_DEVICE.timeout);
      if (!isThere && number === pollNumber) await retryDeviceInfo(device);
    };
    polling = setInterval(() => inBackground(poll(), 'watch over the TV box'), ROKU_DEVICE_POLL_INTERVAL);
  }

  async function retryDeviceInfo(device: RokuDevice): Promise<void> {
    stopPollingConnectedDevice();
    const number = pollNumber;
    const isThere = await getRokuDeviceInfoWithRetry(device, RETRY_CONFIG_CONNECTED_DEVICE);
    if (number !== pollNumber) return;
    if (isThere) return pollConnectedDevice(device);
    disconnect();
    host.RNRoku.deviceConnectionDropped(device);
  }

  function keepConnected(device: RokuDevice): void {
    dispatch(deviceConnected(device));
    stopBroadcast();
    resume();
  }

  function disconnect(): void {
    dispatch(deviceDisconnected());
    stopPollingConnectedDevice();
    startBroadcast();
  }

  /** While a box is connected, the search goes on only until the list has it. */
  function resume(): void {
    const connected = getConnected();
    if (connected) pollConnectedDevice(connected);
    if (!connected || !findDevice(connected.deviceId)) startBroadcast();
  }

  /** Another network has other boxes. The connected one counts until it is known to be gone. */
  function emptyList(): void {
    stopBroadcast();
    searchNumber++;
    changeList(resetDevices(getConnected()));
  }

  const connectedToWifi = (): Thunk<Promise<void>> => async () => {
    emptyList();
    resume();
  };

  const notConnectedToWifi = (): Thunk<Promise<void>> => async () => emptyList();

  function onConnectionChange(connection: string): void {
    // A new start of the app may have brought other switches.
    if (!isRokuEnabled()) return stopBroadcast();
    const follow = connection === RokuConstants.WIFI ? connectedToWifi : notConnectedToWifi;
    inBackground(getStore().dispatch(follow()), 'TV boxes of this network');
  }

  return {
    onConnectionChange,
    connectedToWifi,
    notConnectedToWifi,
    startBroadcast,
    stopBroadcast,
    getRokuDevicesWithQorTvApp,
    removeDevicesIfNeeded,
    pollConnectedDevice,
    stopPollingConnectedDevice,
    sendRokuCommand,

    /** At the end of each start of the app. */
    discoverRokuDevices: async (): Promise<void> => {
      isOffForThisRun = false;
      if (!broadcasting) onConnectionChange(state().network.networkState);
    },

    onAppStateChanged(appState: string): void {
      if (appState === AppStateConstants.BACKGROUND) {
        stopPollingConnectedDevice();
        stopBroadcast();
      } else if (appState === AppStateConstants.ACTIVE) {
        // Also away from the Wi-Fi: the host has to hear that the box is gone.
        resume();
      }
    },

    /** Gives the box. Fails with a text when it doesn't answer, or when another was asked for meanwhile. */
    connectRokuDevice:
      (deviceId: string): Thunk<Promise<RokuDevice>> =>
      async () => {
        const device = findDevice(deviceId);
        // The second tap on a box waits for the answer to the first.
        if (attempt?.deviceId !== deviceId) {
          attempt = { deviceId, isThere: device ? answers(device) : Promise.resolve(false) };
        }
        const own = attempt;
        const isThere = await own.isThere;
        if (attempt === own) {
          attempt = null;
          if (device && isThere) {
            keepConnected(device);
            sendRokuCommand(device.ipAddress, RokuConstants.KEY_INSTANTREPLAY);
          } else startBroadcast();
        }
        const connected = getConnected();
        if (isThere && connected?.deviceId === deviceId) return connected;
        throw getDeviceConnectionFailureMsg(deviceId);
      },

    disconnectRokuDevice: (): Thunk => () => {
      attempt = null;
      const connected = getConnected();
      if (connected) sendRokuCommand(connected.ipAddress, RokuConstants.KEY_HOME);
      disconnect();
    },

    /** Opens content in our channel app on the connected box. */
    playout(contentId: string, mediaType: string): void {
      const connected = getConnected();
      if (connected) sendRokuCommand(connected.ipAddress, launchPath(connected.appId, contentId, mediaType));
    },

    /** Somebody has turned casting off. */
    resetOnFeatureToggle: (): Thunk => () => {
      isOffForThisRun = true;
      attempt = null;
      stopPollingConnectedDevice();
      stopBroadcast();
      searchNumber++;
      dispatch(resetDevices());
      host.RNRoku.updateDevices([]);
    },
  };
}
