import { isIOS } from '../host/platform';
import { asFailure } from '../identity/failures';
import { handleAuthError } from '../identity/handleAuthError';
import { InitialisationModule } from '../foundation/InitialisationModule';
import { inBackground, logObject } from '../foundation/logObject';
import { withOnePatience } from '../foundation/patience';
import { runSteps } from '../foundation/steps';
import { promptRefresh } from './promptRefresh';
import { reinitialisationSteps, stepsAfterLaunch, stepsToLaunch } from './steps';

let hasFailed = false;
let isAlertOpen = false;

/** One alert at a time: the host may have called once more before anybody could close the first. */
function offerRetry(hasLaunched: boolean): void {
  if (isAlertOpen) return;
  isAlertOpen = true;
  const close = () => {
    isAlertOpen = false;
  };
  const retry = async () => {
    close();
    // A later call can have started the app behind the alert.
    if (hasFailed) await initialise();
  };
  // Whoever has the app on the screen may go on without what failed.
  promptRefresh(retry, hasLaunched ? close : undefined);
}

function onInitialisationError(thrown: unknown, hasLaunched: boolean): void {
  hasFailed = true;
  handleAuthError(thrown);
  logObject(thrown, 'start-up');
  const { code, name } = asFailure(thrown);
  const isSilent = code === 'OVP_00001' || (name === 'KPZTokenMissingError' && !code);
  if (!isSilent) offerRetry(hasLaunched);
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

async function start(): Promise<void> {
  let hasLaunched = false;
  try {
    await withOnePatience(() => runSteps(stepsToLaunch));
    hasLaunched = true;
    await runSteps(stepsAfterLaunch);
    hasFailed = false;
  } catch (error) {
    onInitialisationError(error, hasLaunched);
  }
}

let run: Promise<void> | undefined;

/** Starts the app, or joins the run under way. Never fails: a failure ends in an alert that offers a retry. */
export const initialise = (): Promise<void> =>
  (run ??= takeTurn(start).finally(() => {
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
  await takeTurn(() => withOnePatience(() => runSteps(reinitialisationSteps)));
  inBackground(InitialisationModule.prepareForReinitialise(), 'screens drawn anew');
}
