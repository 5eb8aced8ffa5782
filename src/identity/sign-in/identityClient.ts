import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { ottHeaders } from '../../foundation/requests/HeadersUtil';
import { getRequest } from '../../foundation/requests/RequestWrapperService';
import type { RequestOptions } from '../../ott';
import { ZelIdService } from '../client/ZelIdService';
import { getZelIdSessionService } from './ZelIdSessionServiceUtil';

/**
 * A client for one call: it stores the token of a sign-in under this user. `service` names whose forms it asks for, this
 * app's own unless told otherwise.
 */
export const createIdentityClient = (
  userIdentifier?: string,
  options?: RequestOptions,
  service = getConfigValue(ConfigConstants.PROPOSITION)?.toLowerCase(),
) =>
  ZelIdService.createInstance(
    {
      ...ottHeaders({ withPrefix: false }),
      signInEndpoint: getConfigValue(ConfigConstants.ZEL_ID_AUTH_CODE_URL),
      hostname: getConfigValue(ConfigConstants.ZEL_ID_HOSTNAME),
      service,
    },
    { request: getRequest(options), sessionService: getZelIdSessionService(userIdentifier) },
  );
