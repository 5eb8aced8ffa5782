import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';

/** The persona for which the video platform's tokens are made; null without that feature. */
export const getPersonaIdFromUserCredentials = async (): Promise<string | null> =>
  isFeatureEnabled(Features.PERSONA_STORE) ? UserCredentialsStorage.getPersonaId() : null;
