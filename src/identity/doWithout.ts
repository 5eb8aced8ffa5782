import { logObject } from '../foundation/logObject';
import { describeFailure } from './failures';
import { handleAuthError } from './handleAuthError';

/** The next return to the app, or connection, loads what a start or a sign-in has had to do without. */
export const loading = { isUnfinished: false };

/** Something of the current user can't be loaded now: logs it, and has it loaded at the next return to the app. */
export function doWithout(failure: unknown, what: string): void {
  logObject(failure, what);
  const { status, code } = describeFailure(failure);
  // What the service itself says it doesn't have isn't missing. A gateway's page says nothing of that.
  if (status !== 404 || !code) loading.isUnfinished = true;
  handleAuthError(failure);
}
