import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { inBackground, logObject } from '../../foundation/logObject';
import { OttTokenStorage } from '../../foundation/storage/OttTokenStorage';
import { Preferences } from '../../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { createOVPTokenService } from '../../ovp/OvpService';
import { getStore } from '../../state/store';
import { rememberUser } from '../currentUser';
import { getPersona } from './PersonaStoreActions';

/** The persona for which the video platform's tokens are made; null without that feature, and when none can be read. */
export const getPersonaIdFromUserCredentials = async (): Promise<string | null> =>
  isFeatureEnabled(Features.PERSONA_STORE) ? UserCredentialsStorage.getPersonaId().catch(() => null) : null;

const { Language, SubtitleLanguage } = Preferences.Keys;

function keepLanguage(key: typeof Language | typeof SubtitleLanguage, language?: string): void {
  if (language) Preferences.setString(key, language);
  else inBackground(Preferences.removeValue(key), 'language');
}

/** The user token made without the persona, or for another one, would choose content for nobody, or for the wrong age. */
async function keepPersonaId(personaId: string, isSameUser: () => boolean): Promise<void> {
  if (personaId === (await getPersonaIdFromUserCredentials()) || !isSameUser()) return;
  // In this order: an app that is closed in between finds the change again.
  await OttTokenStorage.deleteValue();
  if (!isSameUser()) return;
  await UserCredentialsStorage.addPersonaId(personaId).catch((error) => logObject(error, 'persona'));
  // It takes the place of one that is still being asked for, too.
  inBackground(createOVPTokenService(personaId).clearTokenAndRequestNewOne(), 'user token of the persona');
}

/** Loads the persona, and keeps its identifier and its languages for the host. Gives the identifier in force. */
export async function fetchPersonaStore(): Promise<string | null> {
  const isSameUser = rememberUser();
  await getStore().dispatch(getPersona());
  if (isSameUser()) {
    const { personaId, propositionData } = getStore().getState().personaStore.persona;
    const { audioLanguage, subtitleLanguage } = propositionData ?? {};
    keepLanguage(Language, audioLanguage);
    keepLanguage(SubtitleLanguage, subtitleLanguage === 'off' ? undefined : subtitleLanguage);
    // Without an answer the one of the last time still holds.
    if (personaId) await keepPersonaId(personaId, isSameUser);
  }
  return getPersonaIdFromUserCredentials();
}
