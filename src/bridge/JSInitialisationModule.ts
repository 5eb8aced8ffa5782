import type { AppModule } from '../host/appContract';
import { setLaunchEnvironment } from '../startup/launchEnvironment';
import { initialise } from '../startup/StartupService';

export const JSInitialisationModule: AppModule<'JSInitialisationModule'> = {
  initialise: () => void initialise(),
  setupLaunchEnvironment: setLaunchEnvironment,
  /** The host announces that it will load its screens anew; the screens' wrappers start what they need. */
  prepareForReinitialise: () => undefined,
};
