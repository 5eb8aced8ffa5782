import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { asFailure } from '../identity/failures';
import { handleAuthError } from '../identity/handleAuthError';
import { logObject } from '../foundation/logObject';
import { runSteps } from '../foundation/steps';
import { promptRefresh } from './promptRefresh';
import { reinitialisationSteps, startupSteps } from './steps';

function onInitialisationError(thrown: unknown): void {
  handleAuthError(thrown);
  logObject(thrown, 'start-up');
  const { code, name } = asFailure(thrown);
  const isSilent = code === 'OVP_00001' || (name === 'KPZTokenMissingError' && !code);
  if (!isSilent) promptRefresh(restart);
}

let underWay: Promise<void> | undefined;

/** Only one piece of work touches the services at a time; others wait their turn. */
async function takeTurn(work: () => Promise<void>): Promise<void> {
  while (underWay) await underWay.catch(() => undefined);
  underWay = work().finally(() => {
    underWay = undefined;
  });
  await underWay;
}

let run: Promise<void> | undefined;

/** Starts the app, or joins the run under way. Never fails: a failure ends in an alert that offers a retry. */
export const initialise = (): Promise<void> =>
  (run ??= takeTurn(() => runSteps(startupSteps).catch(onInitialisationError)).finally(() => {
    run = undefined;
  }));

/** A whole new run, after the one under way. */
export async function restart(): Promise<void> {
  await run;
  return initialise();
}

/** Makes changed test headers count. On Android the host then draws its screens again, and these start the app. */
export async function testReinitialise(): Promise<void> {
  if (isIOS()) return void restart();
  await takeTurn(() => runSteps(reinitialisationSteps));
  void host.RNInitialisation.prepareForReinitialise();
}
