import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { inBackground } from '../../foundation/logObject';
import { isRecord } from '../../foundation/objects';
import { isConnected } from '../../foundation/NetworkUtil';
import { createSignedRequest, generateSignature } from '../../foundation/requests/SignedRequestUtil';
import { ServiceLocator, ServiceTokens } from '../../foundation/ServiceLocator';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import type { ParentalControlSettings } from '../../host/contract';
import { createOVPTokenService } from '../../ovp/OvpService';
import { ParentalControlService } from '../../ovp/ParentalControlService';
import { rememberUser } from '../currentUser';
import { doWithout } from '../doWithout';
import { getPersonaIdFromUserCredentials } from '../profile/PersonaUtil';

export const createParentalControlService = (personaId: string | null) =>
  ParentalControlService.createInstance(
    {
      endpoints: { auth: getConfigValue(ConfigConstants.OVP_PARENTAL_CONTROL_PATH) ?? {} },
      territory: getConfigValue(ConfigConstants.TERRITORY),
      deviceType: ServiceLocator(ServiceTokens.DEVICE_INFO).deviceType,
      devicePlatform: getConfigValue(ConfigConstants.PLATFORM),
      proposition: getConfigValue(ConfigConstants.PROPOSITION),
      provider: getConfigValue(ConfigConstants.PROVIDER),
    },
    { request: createSignedRequest(generateSignature), ovpTokenService: createOVPTokenService(personaId) },
  );

/** From the platform, else as they were last time. */
export async function getParentalControlSettings(): Promise<ParentalControlSettings | null> {
  const isSameUser = rememberUser();
  try {
    const personaId = await getPersonaIdFromUserCredentials();
    if (!(await UserCredentialsStorage.isSignedIn())) return UserCredentialsStorage.getParentalControlSettings();
    if (!isConnected()) throw new Error('Offline');
    const answer: unknown = await createParentalControlService(personaId).getParentalControls();
    // The login page of a hotel's network must not take the place of the PIN.
    if (!isRecord(answer)) throw new Error('The answer holds no settings');
    const settings = { rating: answer.rating, hashedPIN: answer.hashedPin } as ParentalControlSettings;
    if (!isSameUser()) return null;
    inBackground(UserCredentialsStorage.updateParentalControlSettings(settings), 'parental control');
    return settings;
  } catch (failure) {
    if (isSameUser()) doWithout(failure, 'parental control');
    return UserCredentialsStorage.getParentalControlSettings();
  }
}
