import { parseJson } from './jsonText';

export type HeaderMap = Record<string, string | number | boolean | null | undefined>;

export type RequestOptions = {
  method?: string;
  headers?: HeaderMap;
  body?: string;
  /** In milliseconds: for the connection, and for the whole request. */
  timeouts?: readonly number[] | null;
  /** False: resolve for every HTTP status, the caller checks it. */
  statusCodeCheck?: boolean;
  /** Send the service's cookies, and keep those that it sets. */
  withCredentials?: boolean;
};

export type Answer = {
  status: number;
  /** Names in lower case. */
  headers: Record<string, string>;
  /** Parsed when it is JSON, else the text; null when there is none. */
  body: unknown;
  requestURL: string;
};

export const isSuccess = (status: number) => status >= 200 && status < 300;

/** Rejects with a `RequestException`. */
export type RequestFunction = (url: string, options?: RequestOptions) => Promise<Answer>;

export type RequestFailure = {
  /** The HTTP status, 0 when no answer came. */
  error: { statusCode: number };
  /** The parsed body of the answer. */
  responseText?: unknown;
  requestURL: string;
};

/** Milliseconds. What is only read can be asked for again, or has a copy; an order must not be given up early. */
export const TIME_LIMITS = { reading: 10_000, writing: 30_000 };

/** What a failed request rejects with: data alone, since it may cross to the host, where an `Error` loses its message. */
export class RequestException {
  constructor(failure: RequestFailure) {
    Object.assign(this, failure);
  }
}

/** Answers and failures of requests that named no user. They reach the caller as they are, so it isn't noted in them. */
const ofNobody = new WeakSet<object>();

function note<Outcome>(outcome: Outcome): Outcome {
  if (typeof outcome === 'object' && outcome) ofNobody.add(outcome);
  return outcome;
}

/** For a request that names no user: a refusal says nothing of a sign-in. */
export const anonymously = <Response>(sending: Promise<Response>): Promise<Response> =>
  sending.then(note, (failure) => {
    throw note(failure) as unknown;
  });

export const isAnonymous = (outcome: unknown): boolean => ofNobody.has(outcome as object);

export const request: RequestFunction = async (url, options = {}) => {
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), wholeTimeout(options));
  let answer: Answer;
  try {
    const response = await fetch(url, {
      method: options.method ?? 'GET',
      headers: headersToSend(options.headers),
      body: options.body,
      credentials: options.withCredentials ? 'include' : 'omit',
      signal: controller.signal,
    });
    const headers: Record<string, string> = {};
    response.headers.forEach((value, name) => {
      headers[name.toLowerCase()] = value;
    });
    answer = { status: response.status, headers, body: parseJson(await response.text()), requestURL: url };
  } catch {
    throw failure({ error: { statusCode: 0 }, requestURL: url });
  } finally {
    clearTimeout(timer);
  }
  if (options.statusCodeCheck !== false && !isSuccess(answer.status)) {
    throw failure({ error: { statusCode: answer.status }, responseText: answer.body, requestURL: url });
  }
  return answer;
};

/**
 * The headers as they go out, which is also what a signature has to cover: those without a value are left out, and
 * names that differ only in case are one header, whose last value counts.
 */
export function headersToSend(headers: HeaderMap = {}): Record<string, string> {
  const sent = new Map<string, [name: string, value: string]>();
  for (const [name, value] of Object.entries(headers)) {
    if (value === null || value === undefined) continue;
    const key = name.toLowerCase();
    const earlier = sent.get(key);
    // Cache directives add up: a forced refresh and "no-store" are both meant.
    const joined = key === 'cache-control' && earlier ? `${earlier[1]}, ${value}` : String(value);
    sent.set(key, [name, joined]);
  }
  return Object.fromEntries(sent.values());
}

/** `fetch` doesn't tell when the connection stands, so only the limit for the whole request can be kept. */
function wholeTimeout({ timeouts, method = 'GET' }: RequestOptions): number {
  // Many of these lists come from the configuration document as they are.
  const last: unknown = Array.isArray(timeouts) ? timeouts.at(-1) : timeouts;
  if (typeof last === 'number' && last > 0) return last;
  return method === 'GET' ? TIME_LIMITS.reading : TIME_LIMITS.writing;
}

const failure = (record: RequestFailure): unknown => new RequestException(record);
