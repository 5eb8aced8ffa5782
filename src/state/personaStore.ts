import { slice } from './slice';

export const PersonaStoreActionTypes = {
  PERSONA_STORE_LOADING: 'personaStore/PERSONA_STORE_LOADING',
  PERSONA_STORE_HAS_ITEMS: 'personaStore/PERSONA_STORE_HAS_ITEMS',
  PERSONA_STORE_ERROR: 'personaStore/PERSONA_STORE_ERROR',
} as const;

export type Persona = Readonly<{
  personaId?: string;
  propositionData?: Readonly<{ audioLanguage?: string; subtitleLanguage?: string }>;
}>;
export type PersonaStoreState = Readonly<{ persona: Persona; loading: boolean }>;
const initialState: PersonaStoreState = { persona: {}, loading: false };

export const personaStore = slice(initialState, {
  [PersonaStoreActionTypes.PERSONA_STORE_LOADING]: { loading: true },
  [PersonaStoreActionTypes.PERSONA_STORE_HAS_ITEMS]: (_, action: { personaStore: Persona }) => ({
    loading: false,
    persona: action.personaStore,
  }),
  [PersonaStoreActionTypes.PERSONA_STORE_ERROR]: initialState,
});

export const personaStoreLoading = () => ({ type: PersonaStoreActionTypes.PERSONA_STORE_LOADING });
export const personaStoreHasItems = (personaStore: Persona) => ({
  type: PersonaStoreActionTypes.PERSONA_STORE_HAS_ITEMS,
  personaStore,
});
export const personaStoreError = () => ({ type: PersonaStoreActionTypes.PERSONA_STORE_ERROR });
