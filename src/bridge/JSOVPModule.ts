import { host } from '../host/host';
import { renewUserToken } from '../identity/renewUserToken';

export const JSOVPModule = {
  async refreshKPZ(requestId: string): Promise<void> {
    const userToken = await renewUserToken().catch(() => null);
    host.RNOVP.kpzRefreshDidComplete(requestId, userToken);
  },
};
