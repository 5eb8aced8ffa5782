import { ErrorConstants } from '../foundation/constants/ErrorConstants';
import { logObject } from '../foundation/logObject';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import type { Asked } from '../host/appContract';
import { host } from '../host/host';
import { rememberUser } from '../identity/currentUser';
import {
  asFailure,
  createErrorMessage,
  describeFailure,
  isErrorDueToInvalidOAuthToken,
  isErrorDueToWatchlistFull,
  refusalOf,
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
    return { ...refusalOf(thrown), message: failure.responseText?.description, shouldShowAlert: false };
  }
  const message = createErrorMessage(thrown);
  // The catalogue's refusals are errors, which hold the answer.
  const { status, description } = describeFailure(thrown);
  return message || status !== undefined ? refusalOf(thrown, message ?? { message: description }) : null;
}

type Explain = (failure: unknown, isSameUser: boolean) => object | null;

/**
 * Answers one request of the host, exactly once: with what the work gives, or with how it failed. `isReading`: what was read
 * for a user who has left or signed in meanwhile is no answer for the next, and is read anew.
 */
export async function reply(
  requestId: string,
  work: () => unknown,
  explain: Explain = failureForHost,
  isReading = false,
): Promise<void> {
  const isSameUser = rememberUser();
  try {
    const result = await work();
    if (isSameUser() || !isReading) {
      return host.RNRequestDispatcher.receivedData(requestId, result === undefined ? {} : { result });
    }
  } catch (thrown) {
    if (isSameUser() || !isReading) {
      return host.RNRequestDispatcher.receivedError(requestId, explain(thrown, isSameUser()));
    }
  }
  return reply(requestId, work, explain, isReading);
}

/** What each request gives. */
export type Answers<Requests> = {
  [Name in keyof Requests]: Requests[Name] extends (...args: infer Arguments) => infer Answer
    ? (...args: Arguments) => Answer | Promise<Answer>
    : never;
};
/** What the host gets for a failure, where a request has more to say than others. */
type Refusals<Requests> = {
  [Name in keyof Requests]?: Requests[Name] extends (...args: infer Arguments) => unknown
    ? (failure: unknown, ...args: Arguments) => object
    : never;
};
type Call<Result> = (...args: unknown[]) => Result;

/** For the log, where a failure doesn't tell what the host has done wrong. */
function nameFailure(failure: unknown): unknown {
  if (!ServiceLocator.has(ServiceTokens.HEXO_CONFIG)) return { name: 'asked before the start' };
  if (typeof failure === 'string') return { name: failure };
  if (failure instanceof Error) return failure;
  const { name, error, cause } = asFailure(failure);
  return cause ?? (name || error ? failure : { name: 'nothing found' });
}

/** The methods that the host calls: with a request identifier before the arguments. All but `changing` only read. */
export function answering<Requests>(
  answers: Answers<Requests>,
  changing: readonly (keyof Requests)[] = [],
  refusals: Refusals<Requests> = {},
): Asked<Requests, Promise<void>> {
  const methods = Object.entries(answers as Record<string, Call<unknown>>).map(([name, answer]) => {
    const refuse = (refusals as Record<string, Call<object>>)[name];
    const isReading = !changing.includes(name as keyof Requests);
    // The host often gets no reason: it stands in the log.
    const work = async (args: unknown[]) => {
      try {
        return await answer(...args);
      } catch (failure) {
        logObject(nameFailure(failure), name);
        throw failure;
      }
    };
    const method = (requestId: string, ...args: unknown[]) =>
      reply(requestId, () => work(args), refuse && ((failure) => refuse(failure, ...args)), isReading);
    return [name, method] as const;
  });
  return Object.fromEntries(methods) as Asked<Requests, Promise<void>>;
}
