import { host } from '../../host/host';

/**
 * The video platform's user token. The host keeps one, whatever key it is stored under. Only of reading is it known to
 * give a promise.
 */
export const OttTokenStorage = {
  getValue: () => host.RNUserCredentialStorage.getOttToken(),
  setValue: async (_key: string, token: string) => host.RNUserCredentialStorage.addOttToken(token),
  removeValue: async () => host.RNUserCredentialStorage.removeOttToken(),
  deleteValue: async () => host.RNUserCredentialStorage.removeOttToken(),
};
