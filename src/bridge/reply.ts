import { host } from '../host/host';
import {
  asFailure,
  createErrorMessage,
  isErrorDueToInvalidOAuthToken,
  isErrorDueToWatchlistFull,
  withoutSecrets,
} from '../identity/failures';
import { getLabel } from '../labels/getLabel';

const WATCHLIST_FULL = 'Customer smartlist is full.';

function failureForHost(thrown: unknown): object | null {
  const failure = asFailure(thrown);
  if (isErrorDueToInvalidOAuthToken(thrown)) {
    return {
      ...withoutSecrets(failure),
      message: getLabel('rzq.invalid_authentication_token_message'),
      shouldShowAlert: true,
    };
  }
  if (failure.name === 'SmartListFullError') {
    return {
      errorCode: 'SMARTLIST_FULL',
      description: WATCHLIST_FULL,
      statusCode: 409,
      message: WATCHLIST_FULL,
      shouldShowAlert: false,
    };
  }
  if (isErrorDueToWatchlistFull(thrown)) {
    return {
      ...withoutSecrets(failure),
      message: failure.responseText?.description,
      errorCode: failure.responseText?.errorCode,
      statusCode: failure.error?.statusCode,
      shouldShowAlert: false,
    };
  }
  const message = createErrorMessage(thrown);
  return message && withoutSecrets(message);
}

/** Answers one request of the host, exactly once: with what the work gives, or with how it failed. */
export async function reply(requestId: string, work: () => unknown): Promise<void> {
  try {
    const result = await work();
    host.RNRequestDispatcher.receivedData(requestId, result === undefined ? {} : { result });
  } catch (thrown) {
    host.RNRequestDispatcher.receivedError(requestId, failureForHost(thrown));
  }
}
