import { addressToShow, getErrorCode, type Sanitiser, UnhandledServiceResponseError } from './errors';
import { type LoggingService, logSafely } from './loggingService';
import { type Answer, isSuccess } from './request';

/** Hands the answer back, or throws. Not a promise: some clients read the body of its result at once. */
export function defaultStatusCodeCheck<Response extends Answer>(response: Response, sanitise?: Sanitiser): Response {
  if (!isSuccess(response.status)) throw new UnhandledServiceResponseError(response, sanitise);
  return response;
}

/** Logs a failed answer without its headers and body, which may hold tokens, and hands every answer back. */
export function logDefaultServerError<Response extends Answer>(
  response: Response,
  service: string,
  logger?: Partial<LoggingService> | null,
  sanitise?: Sanitiser,
): Response {
  const { status, requestURL } = response;
  if (logger && !isSuccess(status)) {
    const entry = { name: service, code: getErrorCode(response), status, address: addressToShow(requestURL, sanitise) };
    void logSafely(logger, 'logResponseError', entry);
  }
  return response;
}

export type SanitisingRule = { match: RegExp; replacement: string };

/** Every match is replaced: an address may name two devices. */
export function sanitiseInput(rules: readonly SanitisingRule[]): Sanitiser {
  return (text) =>
    rules.reduce((sanitised, { match, replacement }) => {
      const everyMatch = match.global ? match : new RegExp(match.source, `${match.flags}g`);
      return sanitised.replace(everyMatch, replacement);
    }, text);
}
