import { ArgumentError } from './errors';
import type { Answer, RequestOptions } from './request';
import { getUrlParts } from './url';

/** Decorators stack in any order; the third argument is for the innermost function. */
type Send = (url: string, options?: RequestOptions, extra?: unknown) => Promise<unknown>;

type RawOutcome = Partial<Answer> & { error?: { statusCode?: number }; responseText?: unknown };

function isAnswer(outcome: unknown): outcome is RawOutcome {
  if (!outcome || outcome instanceof Error || Object.keys(outcome).length === 0) return false;
  const statusCode = (outcome as RawOutcome).error?.statusCode;
  return statusCode === undefined || statusCode > 0;
}

/** Resolves every HTTP answer, also one with an error status. Only a request without an answer rejects. */
export function simplifiedRequestDecorator({ request }: { request: Send }) {
  function simplify(outcome: unknown): Answer {
    if (!isAnswer(outcome)) throw outcome;
    const { error, responseText, ...answer } = outcome;
    return (error ? { ...answer, body: responseText, status: error.statusCode } : answer) as Answer;
  }
  return {
    simplifiedRequest: (url: string, options?: RequestOptions, extra?: unknown) =>
      request(url, options, extra).then(simplify, simplify),
  };
}

/** Sends a fixed token along, when one is set. */
export function jwtRequestDecorator({ request, token }: { request: Send; token?: string }) {
  const jwtRequest: Send = (url, options, extra) => {
    if (token && options?.headers) options.headers['X-Zel-Jwt'] = token;
    return request(url, options, extra);
  };
  return { jwtRequest };
}

/** Sends each request through a relay, packed into a POST. */
export function proxyRequestDecorator({
  request,
  proxyHostname,
  proxyPath,
}: {
  request: Send;
  proxyHostname: string;
  proxyPath: string;
}) {
  const proxyRequest: Send = (url, { method, headers, body } = {}, extra) => {
    const parts = getUrlParts(url);
    if (!parts) throw new ArgumentError('The given url parameter is expected to be a URL');
    const envelope = {
      hostname: parts.protocol ? `${parts.protocol}://${parts.host}` : parts.host,
      path: `/${parts.path}`,
      method,
      headers,
      payload: body ? (JSON.parse(body) as unknown) : undefined,
    };
    const options = {
      method: 'POST',
      headers: { 'Content-Type': 'application/json; charset=UTF-8' },
      body: JSON.stringify(envelope),
    };
    return request(proxyHostname + proxyPath, options, extra);
  };
  return { proxyRequest };
}
