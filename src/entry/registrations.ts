import { host } from '../host/host';

/**
 * All that the host can ask for by name, in the order of registration. A unit loads when the host first asks for
 * it, so loading the app costs the same however many there are.
 */
export const screens = {};

export const callableModules = {
  JSInitialisationModule: () => ({ initialise: () => host.RNInitialisation.launchApp(true) }),
};
