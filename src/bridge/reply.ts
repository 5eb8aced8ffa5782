import { ErrorConstants } from '../foundation/constants/ErrorConstants';
import { host } from '../host/host';
import { currentUser } from '../identity/currentUser';
import {
  asFailure,
  createErrorMessage,
  isErrorDueToInvalidOAuthToken,
  isErrorDueToWatchlistFull,
  withoutSecrets,
} from '../identity/failures';
import { giveUpInvalidToken } from '../identity/handleAuthError';

const { SMARTLIST } = ErrorConstants;

function failureForHost(thrown: unknown, isSameUser: boolean): object | null {
  const failure = asFailure(thrown);
  if (isSameUser && isErrorDueToInvalidOAuthToken(thrown)) return giveUpInvalidToken(thrown);
  if (failure.name === SMARTLIST.ERROR) {
    return {
      errorCode: SMARTLIST.ERROR_CODE,
      description: SMARTLIST.DESCRIPTION,
      statusCode: SMARTLIST.STATUS_CODE,
      message: SMARTLIST.MESSAGE,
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
  const askedBy = currentUser();
  try {
    const result = await work();
    host.RNRequestDispatcher.receivedData(requestId, result === undefined ? {} : { result });
  } catch (thrown) {
    host.RNRequestDispatcher.receivedError(requestId, failureForHost(thrown, askedBy === currentUser()));
  }
}
