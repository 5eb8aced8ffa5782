import type { Answer } from '../ott';
import { ConfigConstants } from './ConfigConstants';
import { getConfigValue } from './ConfigService';
import { ServiceLocator, ServiceTokens } from './ServiceLocator';

/** Keeps requests supplied with the video platform's user token. */
export type OvpTokenService = {
  /** The same request, which is given the token as its first argument and is sent once more when that has expired. */
  tokenize<Args extends unknown[]>(
    request: (userToken: string, ...args: Args) => Promise<Answer>,
  ): (...args: Args) => Promise<Answer>;
  storeToken(userToken: string): Promise<string>;
  clearTokenAndRequestNewOne(): Promise<string>;
};

const notThereYet = <Client>(name: string): { createInstance(...madeFrom: object[]): Client } => ({
  createInstance() {
    throw new Error(`${name} is not there yet`);
  },
});

// TO FILL from '../ovp/...': the clients with their own types. `notThereYet` goes with the last of them.
export const ovpClients = {
  OVPTokenService: notThereYet<OvpTokenService>('OVPTokenService'),
  PaymentsManagerService: notThereYet<unknown>('PaymentsManagerService'),
  PartnersManagerService: notThereYet<unknown>('PartnersManagerService'),
  AccountManagerService: notThereYet<unknown>('AccountManagerService'),
  UserDetailsService: notThereYet<unknown>('UserDetailsService'),
};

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
 * the persona is known here and needs no keeping.
 */
function tokenCache(personaId: PersonaId) {
  const slot = ServiceLocator(ServiceTokens.OTT_TOKEN_STORAGE);
  const isPersona = (key: string) => key === 'personaId';
  return {
    getValue: async (key: string) => (isPersona(key) ? personaId : slot.getValue()),
    setValue: async (key: string, value: string) => (isPersona(key) ? undefined : slot.setValue(key, value)),
    deleteValue: async (key: string) => (isPersona(key) ? undefined : slot.deleteValue()),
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
    ovpClients.OVPTokenService.createInstance(
      {
        endpoints: { auth: { hostname: getConfigValue(ConfigConstants.RZQ_ENDPOINT), getToken: '/auth/tokens' } },
        authScheme: this.authScheme,
        deviceType: deviceType(),
        ...market(),
      },
      {
        request: signedRequest(),
        cache: tokenCache(personaId),
        getAuthenticationMethod: this.getOAuthTokenMethod,
        deviceID: ServiceLocator(ServiceTokens.DEVICE_INFO).getDeviceID(),
        personaId,
      },
    );

  createOVPPaymentManagerService = (personaId?: PersonaId) =>
    ovpClients.PaymentsManagerService.createInstance(this.dependencies(personaId));

  createOVPPartnersManagerService = (personaId?: PersonaId) =>
    ovpClients.PartnersManagerService.createInstance(
      { endpoints: getConfigValue(ConfigConstants.PARTNERS_MANAGER_ENDPOINTS), device: deviceType(), ...market() },
      this.dependencies(personaId),
    );

  createOVPAccountManagerService = (personaId?: PersonaId) =>
    ovpClients.AccountManagerService.createInstance(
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
    return ovpClients.UserDetailsService.createInstance(
      { endpoints: { auth: { hostname, apiVersion } }, deviceType: deviceType(), ...market() },
      this.dependencies(personaId),
    );
  };

  clearTokenAndRequestNewOne = () => this.createOVPTokenService().clearTokenAndRequestNewOne();

  private dependencies = (personaId?: PersonaId) => ({
    request: signedRequest(),
    ovpTokenService: this.createOVPTokenService(personaId),
  });
}

const theService = () => ServiceLocator(ServiceTokens.OVP);
export const createOVPTokenService = (personaId?: PersonaId) => theService().createOVPTokenService(personaId);
export const createOVPPaymentManagerService = (personaId?: PersonaId) =>
  theService().createOVPPaymentManagerService(personaId);
export const createOVPPartnersManagerService = (personaId?: PersonaId) =>
  theService().createOVPPartnersManagerService(personaId);
export const createOVPAccountManagerService = (personaId?: PersonaId) =>
  theService().createOVPAccountManagerService(personaId);
export const createOVPUserDetailsService = (personaId?: PersonaId) =>
  theService().createOVPUserDetailsService(personaId);
export const clearTokenAndRequestNewOne = () => theService().clearTokenAndRequestNewOne();
