import { requireText } from './arguments';
import { ArgumentIsNullOrUndefinedError } from './errors';
import { buildOttHeaders, getCaseInsensitiveKey, type OttHeaderValues, ottHeaderConstants } from './headers';
import { type LoggingService, logSafely } from './loggingService';
import type { Answer, HeaderMap, RequestFunction, RequestOptions } from './request';
import { getUrlParts } from './url';

/** What a signature covers: a request, or the answer to one, which has a status. */
export type Signed = {
  client: string;
  version: string;
  method: string;
  /** With its query. */
  path: string;
  headers: HeaderMap;
  /** Seconds. */
  timestamp: number;
  status: number | null;
  payload: string | undefined;
};

type Collaborators = {
  request: RequestFunction;
  /** In milliseconds. */
  timeService: { getUnixTime(): Promise<number> };
  hmacSignatureService?: {
    getSignatureHeaderValue(descriptor: Signed): Promise<string | null | undefined>;
    /** Rejects, or resolves with an error, when the signature doesn't hold. */
    validateSignatureHeaderValue(descriptor: Signed & { signatureHeaderValue: string }): Promise<unknown>;
  };
  networkInformationService?: { isInternetConnected(): Promise<boolean> };
  loggingService?: Partial<LoggingService>;
};

const HEADER_VALUES = [
  'provider',
  'proposition',
  'territory',
  'platform',
  'device',
  'language',
  'addOttAgentHeader',
  'country',
  'parentalPinOverride',
  'userToken',
  'contentType',
  'acceptContentType',
  'pas',
  'pasAlternate',
  'customHeaders',
] as const;
const PLAIN_HEADER_VALUES = [...HEADER_VALUES, 'tokenType', 'zelIdToken'] as const;
const SIGNED_HEADER_VALUES = [...HEADER_VALUES, 'homeTerritory', 'activeTerritory'] as const;

type Call = { method?: string; url: string; timeouts?: RequestOptions['timeouts']; payload?: string };
type OttRequestOptions = Call & Pick<OttHeaderValues, (typeof PLAIN_HEADER_VALUES)[number]>;
type OttSignedRequestOptions = Call &
  Pick<OttHeaderValues, (typeof SIGNED_HEADER_VALUES)[number]> & { hmacClientName: string; hmacAlgoVersion: string };

/** Requests with the OTT headers, signed or not. Nothing is sent while the device is offline: they resolve null. */
export function ottRequestBuilder(services: Collaborators) {
  for (const name of ['request', 'timeService'] as const) {
    if (!services[name]) {
      throw new ArgumentIsNullOrUndefinedError(`The given ${name} parameter is null or undefined`);
    }
  }
  const logError = (error: unknown) => logSafely(services.loggingService, 'logError', error);

  async function isOnline(): Promise<boolean> {
    try {
      return await (services.networkInformationService?.isInternetConnected() ?? true);
    } catch (error) {
      await logError(error);
      return true;
    }
  }

  async function timestamp(): Promise<number> {
    const milliseconds = await services.timeService.getUnixTime().catch(async (error: unknown) => {
      await logError(error);
      return Date.now();
    });
    return Math.floor(milliseconds / 1000);
  }

  /** Not an async function: wrong arguments throw from the call. */
  function send({ url, method = 'GET', payload, timeouts }: Call, headers: HeaderMap): Promise<Answer | null> {
    requireText('url', url);
    requireText('method', method);
    return isOnline().then((online) =>
      online ? services.request(url, { method, headers, body: payload, timeouts }) : null,
    );
  }

  async function sendSigned(options: OttSignedRequestOptions): Promise<Answer | null> {
    const signer = services.hmacSignatureService;
    const { method = 'GET', url, payload } = options;
    let headers = buildOttHeaders(pick(options, SIGNED_HEADER_VALUES));
    const signed: Signed = {
      client: options.hmacClientName,
      version: options.hmacAlgoVersion,
      method,
      path: pathOf(url),
      headers,
      timestamp: await timestamp(),
      status: null,
      payload,
    };
    const signature = await signer?.getSignatureHeaderValue(signed);
    if (signature) headers = { ...headers, [ottHeaderConstants.SIGNATURE]: signature };

    const answer = await send(options, headers);
    const isRefusal = Boolean((answer?.body as { errorCode?: unknown } | null | undefined)?.errorCode);
    if (!signer || !answer || isRefusal) return answer;

    const header = getCaseInsensitiveKey(answer.headers, ottHeaderConstants.SIGNATURE);
    const signatureHeaderValue = header && answer.headers[header];
    const flaw = signatureHeaderValue
      ? await signer
          .validateSignatureHeaderValue({
            ...signed,
            signatureHeaderValue,
            headers: answer.headers,
            timestamp: await timestamp(),
            status: answer.status,
            payload: answer.body ? JSON.stringify(answer.body) : undefined,
          })
          .catch((error: unknown) => error || true)
      : new Error(
          `No ${ottHeaderConstants.SIGNATURE} header ${header ? 'value ' : ''}returned from the call to the API.`,
        );
    if (!flaw) return answer;
    await logError(flaw);
    return null;
  }

  return {
    ottRequest: (options: OttRequestOptions) => send(options, buildOttHeaders(pick(options, PLAIN_HEADER_VALUES))),

    ottSignedRequest: (options: OttSignedRequestOptions) => {
      requireText('hmacClientName', options.hmacClientName);
      requireText('hmacAlgoVersion', options.hmacAlgoVersion);
      return sendSigned(options);
    },
  };
}

/** @public Used when a client brings no clock of its own. */
export const timeService = () => ({ getUnixTime: () => Promise.resolve(Date.now()) });

function pick<Values extends object, Name extends keyof Values>(values: Values, names: readonly Name[]) {
  return Object.fromEntries(names.map((name) => [name, values[name]])) as Pick<Values, Name>;
}

function pathOf(url: string): string {
  const path = getUrlParts(url)?.path;
  return path ? `/${path}` : '';
}
