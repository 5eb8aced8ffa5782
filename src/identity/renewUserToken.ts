import { createOVPTokenService } from '../ovp/OvpService';
import { getPersonaIdFromUserCredentials } from './profile/PersonaUtil';

/** Drops the video platform's token and gets a new one, which tells what the user may watch now. */
export async function renewUserToken(): Promise<string> {
  const personaId = await getPersonaIdFromUserCredentials();
  return createOVPTokenService(personaId).clearTokenAndRequestNewOne();
}
