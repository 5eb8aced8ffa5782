import { EventConstants } from '../foundation/documents/featureToggles';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { RokuConstants } from '../roku/RokuConstants';
import { rokuCasting } from '../roku/rokuCasting';
import { getStore } from '../state/store';

/** Ends the subscription to the switches, which lasts as long as the host has a connection. */
let featureToggleListener: (() => void) | undefined;

function followFeatureToggles(): void {
  featureToggleListener?.();
  const onFeatureToggled = (name: string, isOn: boolean) => {
    if (name === RokuConstants.ROKU && !isOn) getStore().dispatch(rokuCasting.resetOnFeatureToggle());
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
    try {
      host.RNRoku.deviceConnected(await getStore().dispatch(rokuCasting.connectRokuDevice(deviceId)));
      followFeatureToggles();
    } catch (failure) {
      host.RNRoku.deviceConnectionFail(deviceId, String(failure));
    }
  },

  disconnectDevice() {
    getStore().dispatch(rokuCasting.disconnectRokuDevice());
    featureToggleListener?.();
    featureToggleListener = undefined;
  },

  closeRokuRemote: () => host.RNRoku.closeRokuRemote(),
  playout: (contentId, mediaType) => rokuCasting.playout(contentId, mediaType),
  showConnectDisconnect: () => host.RNRoku.showConnectDisconnect(),
};
