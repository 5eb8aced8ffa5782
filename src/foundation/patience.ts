import { AppState, type NativeEventSubscription } from 'react-native';
import { HOST_PATIENCE } from '../host/host';
import { asyncTimeoutWrapper, shallowPromiseError } from './async';
import { logObject } from './logObject';

/**
 * How long the app waits, in milliseconds. What the configuration names ("…Timeouts") wins; a request with neither has
 * the limits of `ott/request.ts`.
 */
export const PATIENCE = {
  /** For all servers together, where something can stand in for their answers. */
  standIn: 3000,
  host: HOST_PATIENCE,
  /** For each step up to the launch: longer than a request may take. */
  step: 30_000,
  /** For the app store to name its prices, or to show its sheet. */
  appStore: 20_000,
  /**
   * For the passes held, which take two answers, one after the other. The add-on is offered only once they are known: the
   * user may have it already.
   */
  passesHeld: 15_000,
  /** Before a pass is bought by itself. No longer than a request may take: then, who bills the user is only a guess. */
  chosenPass: 10_000,
  /** A token can be asked for again, and all else waits for it. */
  userToken: 10_000,
  /** The service gets so long to end its session before the device forgets it. */
  endOfSession: 5000,
  persona: 30_000,
  trailer: 10_000,
  /** Somebody looks at an empty picture meanwhile. */
  captcha: 3000,
  /** For a live channel that doesn't say what it shows, once the last of the others has said it. */
  channel: 3000,
} as const;

/** How long something is waited for that something else can stand in for. Several pieces of work can share one. */
export type Patience = Readonly<{ isOver: Promise<void>; end: () => void }>;

export function startPatience(): Patience {
  let end!: () => void;
  const isOver = new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, PATIENCE.standIn);
    end = () => {
      clearTimeout(timer);
      resolve();
    };
  });
  return { isOver, end };
}

/**
 * The answer, or what stands in for it when it fails or takes too long. Without a stand-in the answer is waited for.
 * What comes late is not lost: the work behind `answer` goes on, and can store it for the next time.
 */
export async function orStandIn<Result>(
  answer: Promise<Result>,
  getStandIn: () => Promise<Result | null | undefined>,
  shared?: Patience,
): Promise<Result> {
  const patience = shared ?? startPatience();
  const isThere = await Promise.race([answer.then(() => true).catch(() => false), patience.isOver]);
  if (!shared) patience.end();
  return isThere ? answer : ((await shallowPromiseError(getStandIn)()) ?? answer);
}

/** Waits for what the rest can do without. False when it fails or takes too long. */
export const comesInTime = (answer: Promise<unknown>, shared?: Patience): Promise<boolean> =>
  orStandIn(
    answer.then(() => true),
    async () => false,
    shared,
  );

/** The work's result; nothing when it fails, or when the host is silent. Never fails. */
export async function giveHostTime<Result>(work: () => Promise<Result>, what: string): Promise<Result | undefined> {
  try {
    return await asyncTimeoutWrapper(work, PATIENCE.host)();
  } catch (error) {
    logObject(error, what);
    return undefined;
  }
}

/**
 * The work's result. It fails when there is none after so many milliseconds with the app in front of the user: what the
 * system asks him takes its own time, and a device that sleeps does nothing.
 */
export async function inActiveTime<Result>(
  work: () => Result | Promise<Result>,
  milliseconds: number,
): Promise<Result> {
  const result = work();
  if (typeof (result as PromiseLike<Result> | undefined)?.then !== 'function') return result;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let following: NativeEventSubscription | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    const fail = () => reject(Object.assign(new Error(), { name: 'No result in time' }));
    const follow = (state: string) => {
      clearTimeout(timer);
      if (state !== 'background' && state !== 'inactive') timer = setTimeout(fail, milliseconds);
    };
    following = AppState.addEventListener('change', follow);
    follow(AppState.currentState);
  });
  try {
    return await Promise.race([result, tooLate]);
  } finally {
    clearTimeout(timer);
    following?.remove();
  }
}
