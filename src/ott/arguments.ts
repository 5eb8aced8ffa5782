import { ArgumentIsNullOrUndefinedError, ArgumentTypeMismatchError } from './errors';

export function requireText(name: string, value: unknown): asserts value is string {
  if (!value) {
    throw new ArgumentIsNullOrUndefinedError(`The given ${name} parameter is null, undefined or empty string`);
  }
  if (typeof value !== 'string') {
    throw new ArgumentTypeMismatchError(`The given ${name} parameter is expected to be a string`);
  }
}

/** Tells whether an optional number was given. */
export function isNumberGiven(name: string, value: unknown): value is number {
  if (value === undefined || value === null) return false;
  if (typeof value !== 'number') {
    throw new ArgumentTypeMismatchError(`The given ${name} parameter is expected to be a number`);
  }
  return true;
}
