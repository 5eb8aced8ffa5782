import { AccountManagerService } from './AccountManagerService';
import { OVPConstants } from './OVPConstants';
import { OVPTokenService } from './OVPTokenService';
import { PartnersManagerService } from './PartnersManagerService';
import { PaymentsManagerService } from './PaymentsManagerService';
import { UserDetailsService } from './UserDetailsService';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { logObject } from '../foundation/logObject';
import { PATIENCE } from '../foundation/patience';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';

/** Without one, the persona that the store holds; null is no persona. */
type PersonaId = string | null;

const personaInStore = (): PersonaId =>
  ServiceLocator(ServiceTokens.REDUX).getStore().getState().personaStore.persona?.personaId ?? null;

const signedRequest = () =>
  ServiceLocator(ServiceTokens.SIGNED_REQUEST_UTIL).createSignedRequest(
    ServiceLocator(ServiceTokens.HMAC_SIGNATURE).generateSignature,
  );

const deviceType = () => ServiceLocator(ServiceTokens.DEVICE_INFO).deviceType;

const market = () => ({
  devicePlatform: getConfigValue(ConfigConstants.PLATFORM),
  provider: getConfigValue(ConfigConstants.PROVIDER),
  territory: getConfigValue(ConfigConstants.TERRITORY),
  proposition: getConfigValue(ConfigConstants.PROPOSITION),
});

/**
 * The token service keeps two values, but the host has one slot, which ignores the key. That is for the user token;
 * the persona lives as long as the service.
 */
function tokenCache(personaId: PersonaId) {
  let persona = personaId;
  const slot = ServiceLocator(ServiceTokens.OTT_TOKEN_STORAGE);
  const isPersona = (key: string) => key === OVPConstants.PERSONA_ID_CACHE_KEY;
  return {
    getValue: async (key: string) => (isPersona(key) ? persona : slot.getValue()),
    // A device that can't keep it asks for a new one each time.
    setValue: async (key: string, value: string) =>
      isPersona(key)
        ? (persona = value)
        : slot.setValue(key, value).catch((error) => logObject(error, 'keep the user token')),
    deleteValue: async (key: string) => (isPersona(key) ? (persona = null) : slot.deleteValue()),
  };
}

/** Makes the clients of the video platform, each call a new one from the values in force. */
export class OvpService {
  readonly authScheme = 'OAUTH';

  getOAuthTokenMethod = async () => ({
    token: await ServiceLocator(ServiceTokens.USER_CREDENTIAL_STORAGE).getValue(),
    scheme: this.authScheme,
  });

  createOVPTokenService = (personaId: PersonaId = personaInStore()) =>
    OVPTokenService.createInstance(
      {
        endpoints: { auth: { hostname: getConfigValue(ConfigConstants.RZQ_ENDPOINT), getToken: '/auth/tokens' } },
        deviceType: deviceType(),
        timeouts: [PATIENCE.userToken],
        ...market(),
      },
      {
        request: signedRequest(),
        cache: tokenCache(personaId),
        getAuthenticationMethod: this.getOAuthTokenMethod,
        // Only a request for a token needs it.
        get deviceID() {
          return ServiceLocator(ServiceTokens.DEVICE_INFO).getDeviceID();
        },
        personaId,
        generation: 'older',
      },
    );

  createOVPPaymentManagerService = (personaId?: PersonaId) =>
    PaymentsManagerService.createInstance(this.dependencies(personaId));

  createOVPPartnersManagerService = (personaId?: PersonaId) =>
    PartnersManagerService.createInstance(
      { endpoints: getConfigValue(ConfigConstants.PARTNERS_MANAGER_ENDPOINTS), device: deviceType(), ...market() },
      this.dependencies(personaId),
    );

  createOVPAccountManagerService = (personaId?: PersonaId) =>
    AccountManagerService.createInstance(
      {
        endpoints: getConfigValue(ConfigConstants.ACCOUNT_MANAGEMENT_ENDPOINTS),
        deviceType: deviceType(),
        ...market(),
      },
      this.dependencies(personaId),
    );

  createOVPUserDetailsService = (personaId?: PersonaId) => {
    const userDetails = getConfigValue(ConfigConstants.USER_DETAILS);
    if (!userDetails) throw new Error('The configuration has no user details');
    const { hostname, apiVersion } = userDetails;
    return UserDetailsService.createInstance(
      { endpoints: { auth: { hostname, apiVersion } }, deviceType: deviceType(), ...market() },
      this.dependencies(personaId),
    );
  };

  clearTokenAndRequestNewOne = () => this.createOVPTokenService().clearTokenAndRequestNewOne();

  private dependencies = (personaId?: PersonaId) => ({
    request: signedRequest(),
    ovpTokenService: this.createOVPTokenService(personaId),
    generation: 'older' as const,
  });
}

const theService = () => ServiceLocator(ServiceTokens.OVP) as OvpService;
export const createOVPTokenService = (personaId?: PersonaId) => theService().createOVPTokenService(personaId);
export const createOVPPaymentManagerService = (personaId?: PersonaId) =>
  theService().createOVPPaymentManagerService(personaId);
export const createOVPPartnersManagerService = (personaId?: PersonaId) =>
  theService().createOVPPartnersManagerService(personaId);
/** @public The client of the customer's commerce account. */
export const createOVPAccountManagerService = (personaId?: PersonaId) =>
  theService().createOVPAccountManagerService(personaId);
export const createOVPUserDetailsService = (personaId?: PersonaId) =>
  theService().createOVPUserDetailsService(personaId);
/** @public Has the platform make a new user token, for the persona that the app knows. */
export const clearTokenAndRequestNewOne = () => theService().clearTokenAndRequestNewOne();
