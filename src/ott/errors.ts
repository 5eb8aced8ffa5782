import type { Answer } from './request';

/** Hides identifiers in an address before it reaches a message or a log. */
export type Sanitiser = (text: string) => string;

type OttErrorOptions = { cause?: unknown; code?: string | null } | null;

/** The root of all errors of the service clients. */
export class OttError extends Error {
  override name = 'OttError';
  cause: unknown;
  code: string | null;

  /** The message is kept as it is given: a few errors carry a record there, or nothing. */
  constructor(message?: unknown, options?: OttErrorOptions) {
    // Not every record can be made a text.
    super(typeof message === 'string' ? message : undefined);
    this.cause = options?.cause ?? null;
    this.code = options?.code ?? null;
    // An error's own message isn't enumerable, so that a copy would lose it.
    Object.defineProperty(this, 'message', { value: message, enumerable: true, writable: true, configurable: true });
  }
}

/** The code of each wrong use of the libraries. */
export const commonErrorTypes = {
  ArgumentError: 'ARGUMENT_ERROR',
  ArgumentOutOfRange: 'ARGUMENT_OUT_OF_RANGE',
  ArgumentIsNull: 'ARGUMENT_IS_NULL',
  ArgumentIsNullOrUndefined: 'ARGUMENT_IS_NULL_OR_UNDEFINED',
  ArgumentTypeMismatch: 'ARGUMENT_TYPE_MISMATCH',
  InvalidOperation: 'INVALID_OPERATION',
} as const;

const usageError = (code: string) =>
  class extends OttError {
    fatal = false;

    constructor(message: string) {
      super(message, { code });
    }
  };

export class ArgumentError extends usageError(commonErrorTypes.ArgumentError) {}
export class ArgumentOutOfRangeError extends usageError(commonErrorTypes.ArgumentOutOfRange) {}
/** @public For arguments that may be absent, but not null. */
export class ArgumentIsNullError extends usageError(commonErrorTypes.ArgumentIsNull) {}
export class ArgumentIsNullOrUndefinedError extends usageError(commonErrorTypes.ArgumentIsNullOrUndefined) {}
export class ArgumentTypeMismatchError extends usageError(commonErrorTypes.ArgumentTypeMismatch) {}
export class InvalidOperationError extends usageError(commonErrorTypes.InvalidOperation) {}

/** What the services put into the body of a refusal. */
type ErrorBody = { errorCode?: string; description?: string } | null | undefined;

/** A service's answer that its client maps to no error of its own. */
export class UnhandledServiceResponseError extends OttError {
  override name = 'UnhandledServiceResponseError';
  status: number;
  response: Answer;
  description: string | null | undefined;

  constructor(response: Answer, sanitise?: Sanitiser | null) {
    super(getErrorMessage(response.status, response.requestURL, sanitise), { code: getErrorCode(response) });
    this.status = response.status;
    this.response = response;
    this.description = response.body ? (response.body as ErrorBody)?.description : null;
  }
}

export function getErrorCode({ body }: Pick<Answer, 'body'>): string | undefined {
  return (body as ErrorBody)?.errorCode;
}

export function getErrorMessage(status: number, url?: string | null, sanitise?: Sanitiser | null): string {
  return `Status ${status} from ${addressToShow(url, sanitise)}`;
}

/** Without a sanitiser of the client's, the query is left out: it may hold anything. */
export function addressToShow(url?: string | null, sanitise?: Sanitiser | null): string {
  return sanitise ? sanitise(url ?? '') : (url ?? '').replace(/[?#].*/, '');
}
