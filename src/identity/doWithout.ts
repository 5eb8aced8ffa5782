import { logObject } from '../foundation/logObject';
import { handleAuthError } from './handleAuthError';

/** The next return to the app, or connection, loads what a start or a sign-in has had to do without. */
export const loading = { isUnfinished: false };

/** Something of the current user can't be loaded now: logs it, and has it loaded at the next return to the app. */
export function doWithout(failure: unknown, what: string): void {
  logObject(failure, what);
  loading.isUnfinished = true;
  handleAuthError(failure);
}
