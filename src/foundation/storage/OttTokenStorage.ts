import { host } from '../../host/host';

/** The video platform's user token. The host keeps one, whatever key it is stored under. */
export const OttTokenStorage = {
  getValue: () => host.RNUserCredentialStorage.getOttToken(),
  setValue: (_key: string, token: string) => host.RNUserCredentialStorage.addOttToken(token),
  removeValue: () => host.RNUserCredentialStorage.removeOttToken(),
  deleteValue: () => host.RNUserCredentialStorage.removeOttToken(),
};
