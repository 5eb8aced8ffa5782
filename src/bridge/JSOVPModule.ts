import { logObject } from '../foundation/logObject';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { renewUserToken } from '../identity/renewUserToken';

export const JSOVPModule: AppModule<'JSOVPModule'> = {
  async refreshKPZ(requestId) {
    const userToken = await renewUserToken().catch((error) => {
      logObject(error, 'refreshKPZ');
      return null;
    });
    host.RNOVP.kpzRefreshDidComplete(requestId, userToken);
  },
};
