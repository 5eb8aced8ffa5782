import { host } from '../host/host';
import { getPersonaIdFromUserCredentials } from '../identity/PersonaUtil';
import { createOVPTokenService } from '../ovp/OvpService';

async function renewUserToken(): Promise<string> {
  const personaId = await getPersonaIdFromUserCredentials();
  return createOVPTokenService(personaId).clearTokenAndRequestNewOne();
}

export const JSOVPModule = {
  async refreshKPZ(requestId: string): Promise<void> {
    const userToken = await renewUserToken().catch(() => null);
    host.RNOVP.kpzRefreshDidComplete(requestId, userToken);
  },
};
