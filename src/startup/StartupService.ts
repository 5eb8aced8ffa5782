import { AppState, type NativeEventSubscription } from 'react-native';
import { createQueue } from '../foundation/async';
import { isIOS } from '../host/platform';
import { asFailure } from '../identity/failures';
import { handleAuthError } from '../identity/handleAuthError';
import { InitialisationModule } from '../foundation/InitialisationModule';
import { inBackground } from '../foundation/logObject';
import { PATIENCE } from '../foundation/patience';
import { runSteps } from '../foundation/runSteps';
import { OVPConstants } from '../ovp/OVPConstants';
import { AppStateConstants } from '../state/app';
import { promptRefresh } from './promptRefresh';
import { finishStart, reinitialisationSteps, stepsToLaunch } from './steps';

/** How the last start failed, until the next one begins. */
let failure: { hasLaunched: boolean } | undefined;
let isAlertOpen = false;
let returns: NativeEventSubscription | undefined;

/** Android puts the new alert in the place of an open one, which it may never have shown; iOS would open it above. */
function offerRetry({ hasLaunched }: { hasLaunched: boolean }): void {
  if (isAlertOpen && isIOS()) return;
  isAlertOpen = true;
  const close = () => {
    isAlertOpen = false;
  };
  const retry = async () => {
    close();
    // A later call can have started the app behind the alert.
    if (failure) await initialise();
  };
  // After the launch the user can close it, and go on without what has failed.
  promptRefresh(retry, hasLaunched ? close : undefined);
}

/** A start that fails in the background shows its alert once the user is back. */
const offerRetryOnReturn = (state: string) =>
  void (state === AppStateConstants.ACTIVE && failure && !failure.hasLaunched && offerRetry(failure));

function onInitialisationError(thrown: unknown, hasLaunched: boolean): void {
  // What follows the launch tells it by itself: by now somebody else may have signed in.
  if (!hasLaunched) handleAuthError(thrown);
  const { code, name } = asFailure(thrown);
  if (code === OVPConstants.MISSING_MANDATORY_DATA || (name === 'KPZTokenMissingError' && !code)) return;
  failure = { hasLaunched };
  returns ??= AppState.addEventListener('change', offerRetryOnReturn);
  // Behind other apps none can open, and iOS would never show it later. A running app tries again by itself on return.
  if (AppState.currentState !== AppStateConstants.BACKGROUND) offerRetry(failure);
}

/** Only one piece of work touches the services at a time; others wait their turn. */
const takeTurn = createQueue();

type Run = { hasLaunched: boolean; end: Promise<void> };
let run: Run | undefined;

async function start(own: Run): Promise<void> {
  const isReplaced = () => run !== own;
  const goOn = () => {
    if (isReplaced()) throw new Error('A later start has taken over');
  };
  failure = undefined;
  try {
    await takeTurn(() => runSteps(stepsToLaunch, undefined, PATIENCE.step));
    own.hasLaunched = true;
    await finishStart(goOn);
  } catch (error) {
    if (!isReplaced()) onInitialisationError(error, own.hasLaunched);
  }
}

/**
 * Starts the app, or joins the run that is about to. Never fails: a failure ends in an alert that offers a retry. A run
 * that has launched gives way, since the host asks again when it has to be told to launch again.
 */
export function initialise(): Promise<void> {
  if (run && !run.hasLaunched) return run.end;
  const next: Run = { hasLaunched: false, end: Promise.resolve() };
  run = next;
  next.end = start(next).finally(() => {
    if (run === next) run = undefined;
  });
  return next.end;
}

/** A whole new run, after the one under way. */
export async function restart(): Promise<void> {
  await run?.end;
  return initialise();
}

/** Makes changed test headers count. On Android the host then draws its screens again, and these start the app. */
export async function testReinitialise(): Promise<void> {
  if (isIOS()) return void restart();
  await takeTurn(() => runSteps(reinitialisationSteps));
  inBackground(InitialisationModule.prepareForReinitialise(), 'screens drawn anew');
}
