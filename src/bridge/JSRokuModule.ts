import { EventConstants } from '../foundation/documents/featureToggles';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { getDeviceConnectionFailureMsg, RokuConstants } from '../roku/RokuConstants';
import { rokuCasting } from '../roku/rokuCasting';

/** Ends the subscription to the switches, which lasts as long as the host has a connection. */
let featureToggleListener: (() => void) | undefined;

function followFeatureToggles(): void {
  featureToggleListener?.();
  const onFeatureToggled = (name: string, isOn: boolean) => {
    if (name === RokuConstants.ROKU && !isOn) rokuCasting.resetOnFeatureToggle();
  };
  featureToggleListener = ServiceLocator(ServiceTokens.EVENT_HUB).subscribe(
    EventConstants.EVENT_FEATURE_TOGGLED,
    onFeatureToggled,
  );
}

/** Casting to the boxes of the home network, for the host's list of devices and its remote control. */
export const JSRokuModule: AppModule<'JSRokuModule'> = {
  updateDevices: (devices) => host.RNRoku.updateDevices(devices),
  deviceConnectionDropped: (device) => host.RNRoku.deviceConnectionDropped(device),

  async connectDevice(deviceId) {
    const device = await rokuCasting.connectRokuDevice(deviceId);
    if (!device) return host.RNRoku.deviceConnectionFail(deviceId, getDeviceConnectionFailureMsg(deviceId));
    host.RNRoku.deviceConnected(device);
    followFeatureToggles();
  },

  disconnectDevice() {
    rokuCasting.disconnectRokuDevice();
    featureToggleListener?.();
    featureToggleListener = undefined;
  },

  closeRokuRemote: () => host.RNRoku.closeRokuRemote(),
  playout: (contentId, mediaType) => rokuCasting.playout(contentId, mediaType),
  showConnectDisconnect: () => host.RNRoku.showConnectDisconnect(),
};
