import { open, type StepGroup } from '../foundation/steps';

/**
 * All that is kept of the signed-in user, in the order in which a sign-out wipes it. Whoever stores something of the user
 * adds a row, above the tokens: these go last, so that a wipe that failed can be tried again.
 */
export const userTraces: readonly StepGroup[] = [
  open('resume positions in memory', 'mytv'),
  open('tokens', 'identity'),
];
