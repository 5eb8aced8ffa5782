import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { recordsOf } from '../../foundation/arrays';
import { isRecord } from '../../foundation/objects';
import { type Persona, personaStoreError, personaStoreHasItems, personaStoreLoading } from '../../state/personaStore';
import type { Thunk } from '../../state/store';
import { rememberUser } from '../currentUser';
import { doWithout } from '../doWithout';
import * as personaStore from './personaStore';

function firstOf(answer: unknown): Persona | undefined {
  // A page of the network's own, or half an answer, doesn't say that the user has none.
  if (!isRecord(answer)) throw new Error('The answer holds no personas');
  const personas = recordsOf(answer.personas as readonly Persona[] | undefined);
  return personas.find(({ personaId }) => personaId) ?? personas[0];
}

const loadPersona = async (): Promise<Persona | undefined> =>
  firstOf(await personaStore.getPersonaStore()) ?? firstOf(await personaStore.createPersona());

/** Loads the user's persona, or has the service create it. Never fails. */
export const getPersona = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!isFeatureEnabled(Features.PERSONA_STORE)) return;
  const isSameUser = rememberUser();
  dispatch(personaStoreLoading());
  let persona: Persona | undefined;
  try {
    persona = await loadPersona();
  } catch (failure) {
    if (isSameUser()) doWithout(failure, 'persona');
  }
  if (!isSameUser()) return;
  dispatch(persona?.personaId ? personaStoreHasItems(persona) : personaStoreError());
};
