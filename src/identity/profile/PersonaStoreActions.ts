import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { logObject } from '../../foundation/logObject';
import { type Persona, personaStoreError, personaStoreHasItems, personaStoreLoading } from '../../state/personaStore';
import type { Thunk } from '../../state/store';
import { currentUser } from '../currentUser';
import { handleAuthError } from '../handleAuthError';
import * as personaStore from './personaStore';

type PersonaList = { personas?: readonly Persona[] } | null;

async function loadPersona(): Promise<Persona | undefined> {
  const { personas } = ((await personaStore.getPersonaStore()) as PersonaList) ?? {};
  if (personas?.length) return personas[0];
  return ((await personaStore.createPersona()) as PersonaList)?.personas?.[0];
}

/** Loads the user's persona, or has the service create it. Never fails. */
export const getPersona = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!isFeatureEnabled(Features.PERSONA_STORE)) return;
  const askedBy = currentUser();
  dispatch(personaStoreLoading());
  let persona: Persona | undefined;
  try {
    persona = await loadPersona();
  } catch (failure) {
    logObject(failure, 'persona');
    if (askedBy === currentUser()) handleAuthError(failure);
  }
  if (askedBy !== currentUser()) return;
  dispatch(persona?.personaId ? personaStoreHasItems(persona) : personaStoreError());
};
