import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { serviceLocator } from '../../foundation/requests/clientDependencies';
import { ottHeaders } from '../../foundation/requests/HeadersUtil';
import { createSignedRequest, generateSignature } from '../../foundation/requests/SignedRequestUtil';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { personaService } from '../client/personaService';
import { createZelIdTokenService } from '../sign-in/ZelIdSessionServiceUtil';

/** Makes the client anew from the configuration in force. */
export const initialise = () =>
  (serviceLocator.personaService = personaService.createInstance(
    {
      endpoints: { personaStore: getConfigValue(ConfigConstants.PERSONA_STORE_URL) },
      ...ottHeaders({ withPrefix: false }),
    },
    {
      request: createSignedRequest(generateSignature),
      zelIdTokenService: createZelIdTokenService(),
      timeouts: getConfigValue(ConfigConstants.PERSONA_STORE_TIMEOUTS),
    },
  ));

/** After a start without a connection there is no client yet. */
const client = () => serviceLocator.personaService ?? initialise();

export const getPersonaStore = async (): Promise<unknown> => client().getPersonaStore();

export const createPersona = async (): Promise<unknown> =>
  client().createPersona({
    authToken: await UserCredentialsStorage.getValue(),
    tokenType: getConfigValue(ConfigConstants.AUTH_SCHEME),
  });
