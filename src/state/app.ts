import { slice } from './slice';

export const AppStateActionTypes = { APP_STATE_CHANGE: 'app_state/APP_STATE_CHANGE' } as const;

export type AppState = Readonly<{ appState: string; isRebrand: boolean }>;
const initialState: AppState = { appState: 'active', isRebrand: true };

export const app = slice(initialState, {
  [AppStateActionTypes.APP_STATE_CHANGE]: (_, { body }: { body: Pick<AppState, 'appState'> }) => body,
});

export const appStateChanged = (appState: string) => ({
  type: AppStateActionTypes.APP_STATE_CHANGE,
  body: { appState },
});
