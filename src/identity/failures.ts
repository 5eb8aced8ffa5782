import { ErrorConstants } from '../foundation/constants/ErrorConstants';
import { isRecord } from '../foundation/objects';
import type { Refusal } from '../host/contract';
import { isAnonymous } from '../ott';
import { OVPConstants } from '../ovp/OVPConstants';

/**
 * How the app tells failed service calls apart. A failure is whatever a client rejected with: a plain record of a
 * failed request (`error`, `responseText`), or a client library's error (`name`, `code`, sometimes the raw `response`).
 */
type Body = Readonly<{
  message?: string;
  description?: string;
  errorCode?: string;
  code?: string;
  body?: Readonly<{ errorCode?: string; description?: string }>;
  warnings?: readonly Readonly<{ warningCode: string }>[];
}>;
type RawAnswer = Readonly<{ status?: number; body?: unknown; requestURL?: string }>;

export type Failure = Readonly<{
  name?: string;
  message?: string;
  code?: string | number;
  error?: Readonly<{ statusCode?: number }>;
  responseText?: Body;
  response?: RawAnswer;
  requestURL?: string;
  cause?: unknown;
}>;

/** Any value that was thrown, as a record whose fields may all be missing. */
export const asFailure = (thrown: unknown): Failure => (typeof thrown === 'object' && thrown !== null ? thrown : {});

/**
 * An error that stands for one refusal of the service keeps the answer in `cause`, one for all other refusals in
 * `response`; a failed request is a record of its own.
 */
function answerOf(thrown: unknown): RawAnswer | null | undefined {
  const { response, cause } = asFailure(thrown);
  return response ?? (cause as RawAnswer | null | undefined);
}

/** Of the request that failed; nothing when none went out. */
export const requestURLOf = (thrown: unknown): string | undefined =>
  answerOf(thrown)?.requestURL ?? asFailure(thrown).requestURL;

/** The facts of a failure, whoever reports it. */
export function describeFailure(thrown: unknown) {
  const { name, code, error, responseText } = asFailure(thrown);
  const answer = answerOf(thrown);
  const body = answer ? (answer.body as Body | undefined) : responseText;
  return {
    name,
    code: code || body?.errorCode || undefined,
    status: answer?.status ?? error?.statusCode,
    description: body?.description,
    warnings: body?.warnings ?? [],
  };
}

export function isErrorDueToInvalidOAuthToken(thrown: unknown): boolean {
  const { responseText, error, response } = asFailure(thrown);
  if (isAnonymous(thrown) || isAnonymous(response)) return false;
  const code = responseText?.errorCode;
  return (
    responseText?.body?.errorCode === OVPConstants.INVALID_AUTH_TOKEN_ERROR_CODE ||
    code === OVPConstants.INVALID_AUTH_TOKEN_ERROR_CODE ||
    code === OVPConstants.INVALID_KPZ_TOKEN_ERROR_CODE ||
    (error?.statusCode === 400 &&
      (code === OVPConstants.MISSING_MANDATORY_DATA || code === OVPConstants.EXPIRED_KPZ_TOKEN_ERROR_CODE)) ||
    response?.status === 401
  );
}

export function isErrorDueToWatchlistFull(thrown: unknown): boolean {
  const { responseText, name } = asFailure(thrown);
  return responseText?.code === 'WATCHLIST_FULL' || name === ErrorConstants.SMARTLIST.ERROR;
}

export function isAccountMissingError(thrown: unknown): boolean {
  const { responseText, error } = asFailure(thrown);
  return error?.statusCode === 404 && responseText?.errorCode === OVPConstants.ACCOUNT_NOT_FOUND;
}

/** The failure with the server's own message in it; null where there is nothing to tell. */
export function createErrorMessage(thrown: unknown): object | null {
  const failure = asFailure(thrown);
  const { responseText, error } = failure;
  if (!responseText && !error && !failure.name) return null;
  const message = responseText?.message || responseText?.body?.description;
  if (message) return { ...failure, message };
  if (responseText?.description && responseText.errorCode) {
    return { ...error, message: responseText.description, errorCode: responseText.errorCode };
  }
  return error ?? null;
}

const SHOWN = [
  'name',
  'message',
  'code',
  'status',
  'statusCode',
  'errorCode',
  'description',
  'responseText',
  'error',
  'errorDetail',
];

/** What of a failure may leave the script side: never headers, nor the raw answer, which can hold a token. */
export function withoutSecrets(failure: object): Record<string, unknown> {
  const shown: Record<string, unknown> = {};
  for (const field of SHOWN) {
    const value = (failure as Record<string, unknown>)[field];
    // A few errors carry the whole answer as their message.
    if (value !== undefined && (field !== 'message' || typeof value === 'string')) shown[field] = value;
  }
  return shown;
}

/** A refused request as the host gets it. Whoever failed, status and code have the same names. */
export function refusalOf(thrown: unknown, shown: object = asFailure(thrown)): Refusal {
  const { status, code } = describeFailure(thrown);
  return {
    ...withoutSecrets(shown),
    ...(status !== undefined && { statusCode: status }),
    ...(code && { errorCode: String(code) }),
  };
}

/** A failure as the host gets it: a record for the user, or the next form, as it is; of an error only what is no secret. */
export function plainFailure(thrown: unknown): object | null {
  if (!isRecord(thrown)) return null;
  const isError = thrown instanceof Error || 'error' in thrown;
  return isError ? withoutSecrets(thrown) : { ...thrown };
}
