import { slice } from './slice';

export const StartupServiceStatusActionTypes = {
  STARTUP_SERVICE_START: 'startupServiceStatus/STARTUP_SERVICE_START',
  STARTUP_SERVICE_FINISH: 'startupServiceStatus/STARTUP_SERVICE_FINISH',
  NATIVE_INITIALISATION_START: 'startupServiceStatus/NATIVE_INITIALISATION_START',
  NATIVE_INITIALISATION_FINISH: 'startupServiceStatus/NATIVE_INITIALISATION_FINISH',
} as const;

export type StartupServiceStatusState = Readonly<{
  initialised: boolean;
  initialising: boolean;
  nativeInitialised: boolean;
}>;
const initialState: StartupServiceStatusState = {
  initialised: false,
  initialising: false,
  nativeInitialised: false,
};

export const startupServiceStatus = slice(initialState, {
  [StartupServiceStatusActionTypes.STARTUP_SERVICE_START]: { initialised: false, initialising: true },
  [StartupServiceStatusActionTypes.STARTUP_SERVICE_FINISH]: { initialised: true, initialising: false },
  [StartupServiceStatusActionTypes.NATIVE_INITIALISATION_START]: { nativeInitialised: false },
  [StartupServiceStatusActionTypes.NATIVE_INITIALISATION_FINISH]: { nativeInitialised: true },
});

export const startupServiceStart = () => ({ type: StartupServiceStatusActionTypes.STARTUP_SERVICE_START });
export const startupServiceFinish = () => ({ type: StartupServiceStatusActionTypes.STARTUP_SERVICE_FINISH });
export const nativeInitialisationStart = () => ({ type: StartupServiceStatusActionTypes.NATIVE_INITIALISATION_START });
export const nativeInitialisationFinish = () => ({
  type: StartupServiceStatusActionTypes.NATIVE_INITIALISATION_FINISH,
});
