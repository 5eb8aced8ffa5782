// Part of the identity service's client for others to use: the app itself has no guests.
import { buildOttHeaders, ottHeaderConstants, singletonFromFactory } from '../../ott';
import {
  BRIDGE_TYPE,
  type CallConfig,
  type Dependencies,
  type Market,
  sendZelIdRequest,
  type Text,
  tokenHeader,
} from './zelIdRequests';

/** The persona of somebody who watches without an account. */
export const PublicPersonaService = singletonFromFactory(
  ({ endpoint, ...market }: Market & { endpoint: Text }, dependencies: Dependencies) => ({
    getAnonymousPersona: (token: string, { isOauth = true, options }: CallConfig = {}) =>
      sendZelIdRequest(dependencies, `${endpoint}/freetoair`, {
        headers: {
          ...buildOttHeaders({ ...market, contentType: BRIDGE_TYPE, acceptContentType: BRIDGE_TYPE }),
          ...tokenHeader(ottHeaderConstants.TOKEN, token, isOauth),
        },
        ...options,
      }),
  }),
);
