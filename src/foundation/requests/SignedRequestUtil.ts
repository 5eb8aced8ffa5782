import type { SigningInput } from '../../host/contract';
import { host } from '../../host/host';
import { type HeaderMap, headersToSend, type RequestFunction, splitUrl } from '../../ott';
import { ConfigConstants } from '../documents/ConfigConstants';
import { getConfigValue } from '../documents/ConfigService';
import { getCurrentEpoch } from '../time/DateUtil';
import { requestWrapper } from './RequestWrapperService';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import { TestHeadersUtil } from './TestHeadersUtil';

export type GenerateSignature = (input: SigningInput) => Promise<string>;

/** Asks the host, which holds the key. */
export const generateSignature: GenerateSignature = (input) => host.RNSignature.generateSignature(input);

/** The part of the address that is signed: with its query in a GET request only. */
function signedPath(url: string, method?: string): string {
  const { path = '', query = '' } = splitUrl(url) ?? {};
  return method === 'GET' && query ? `${path}?${query}` : path;
}

/** A line for each of the OTT headers that go out, in the order of their names. */
export function signedHeaders(headers?: HeaderMap): string {
  return Object.entries(headersToSend(headers))
    .map(([name, value]) => [name.toUpperCase(), value] as const)
    .filter(([name]) => name.startsWith('X-ZELOTT'))
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, value]) => `${name.toLowerCase()}: ${value}\n`)
    .join('');
}

export const signatureHeader = ({ client, timestamp, version }: SigningInput, signature: string): string =>
  `ZelOTT client="${client}",signature="${signature}",timestamp="${timestamp}",version="${version}"`;

function signedPayload(method: string | undefined, body: unknown): string {
  if (!body || (method !== 'POST' && method !== 'PUT')) return '';
  return typeof body === 'string' ? body : JSON.stringify(body);
}

export class SignedRequestUtil {
  private readonly options: { signedRequestStatusGetter: () => string };

  constructor(options: { signedRequestStatusGetter: () => string }) {
    this.options = options;
  }

  /** A request function that signs what it sends. */
  createSignedRequest =
    (generateSignature: GenerateSignature, request: RequestFunction = requestWrapper): RequestFunction =>
    async (url, options = {}) => {
      const { method, body } = options;
      const headers = (options.headers ??= {});
      const input: SigningInput = {
        status: this.options.signedRequestStatusGetter(),
        method,
        path: signedPath(url, method),
        headers: signedHeaders({ ...headers, ...TestHeadersUtil.getHeadersToSend() }),
        payload: signedPayload(method, body),
        version: getConfigValue(ConfigConstants.HMAC_ALGO_VERSION),
        timestamp: String(getCurrentEpoch()),
        client: getConfigValue(ConfigConstants.HMAC_CLIENT_NAME),
      };
      const signature = await generateSignature(input);
      // In the caller's own record: sent again without a signature, the request must not be answered from a cache either.
      headers['Cache-control'] = 'no-store';
      return request(url, {
        ...options,
        headers: { ...headers, 'x-zel-signature': signatureHeader(input, signature) },
      });
    };
}

export const createSignedRequest: SignedRequestUtil['createSignedRequest'] = (...args) =>
  ServiceLocator(ServiceTokens.SIGNED_REQUEST_UTIL).createSignedRequest(...args);
