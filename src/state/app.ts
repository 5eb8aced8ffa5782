import { slice } from './slice';

export const AppStateActionTypes = { APP_STATE_CHANGE: 'app_state/APP_STATE_CHANGE' } as const;

/** As the platform names them; the last one is a host's own. */
export const AppStateConstants = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
  BACKGROUND: 'background',
  RESTART_PENDING: 'restart_pending',
} as const;

export type AppState = Readonly<{ appState: string; isRebrand: boolean }>;
const initialState: AppState = { appState: AppStateConstants.ACTIVE, isRebrand: true };

export const app = slice(initialState, {
  [AppStateActionTypes.APP_STATE_CHANGE]: (_, { body }: { body: Pick<AppState, 'appState'> }) => body,
});

export const appStateChanged = (appState: string) => ({
  type: AppStateActionTypes.APP_STATE_CHANGE,
  body: { appState },
});
