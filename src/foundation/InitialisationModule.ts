import type { Configuration } from './documents/ConfigService';
import { host } from '../host/host';
import { isIOS } from '../host/platform';

const nothing = () => Promise.resolve<unknown>(undefined);

/** What start-up hands to the host. On Android only the last two reach it. */
export const InitialisationModule = {
  saveConfiguration: (configuration: Configuration) =>
    isIOS() ? host.RNInitialisation.saveConfiguration(configuration) : nothing(),
  saveLabels: (labels: Readonly<Record<string, string>>) =>
    isIOS() ? host.RNInitialisation.saveLabels(labels) : nothing(),
  appTrackingPermission: () => (isIOS() ? host.RNInitialisation.appTrackingPermission() : nothing()),
  hideSpinner: () => (isIOS() ? host.RNInitialisation.hideSpinner() : nothing()),
  prepareForReinitialise: () => host.RNInitialisation.prepareForReinitialise(),
  openDebugSettings: () => host.RNInitialisation.openDebugSettings(),
};
