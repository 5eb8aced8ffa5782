import { host } from '../../host/host';

/** An empty one counts as none: what the host refuses to remove would open the last user's account to the next. */
async function remove(): Promise<void> {
  try {
    await host.RNUserCredentialStorage.removeOttToken();
  } catch {
    await host.RNUserCredentialStorage.addOttToken('');
  }
}

/** The video platform's user token. The host keeps one, whatever key it is stored under. */
export const OttTokenStorage = {
  getValue: () => host.RNUserCredentialStorage.getOttToken(),
  setValue: async (_key: string, token: string) => host.RNUserCredentialStorage.addOttToken(token),
  removeValue: remove,
  deleteValue: remove,
};
