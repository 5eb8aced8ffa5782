import { request, type RequestFunction, type RequestOptions } from '../../ott';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import { TestHeadersUtil } from './TestHeadersUtil';

/** The fields that have a value. Time-outs from a configuration without them are null. */
const given = <Fields extends object>(fields?: Fields): Partial<Fields> =>
  Object.fromEntries(Object.entries(fields ?? {}).filter(([, value]) => value != null)) as Partial<Fields>;

export class RequestWrapperService {
  requestWrapper: RequestFunction = (url, options = {}) =>
    request(url, { ...options, headers: { ...options.headers, ...TestHeadersUtil.getHeadersToSend() } });

  /** A request function whose requests are GET unless the call names another method. */
  buildGet = (defaults?: RequestOptions): RequestFunction => this.build('GET', defaults);
  buildPost = (defaults?: RequestOptions): RequestFunction => this.build('POST', defaults);

  private build =
    (method: string, defaults?: RequestOptions): RequestFunction =>
    (url, options) =>
      this.requestWrapper(url, {
        method,
        ...given(defaults),
        ...given(options),
        headers: { ...defaults?.headers, ...given(options?.headers) },
      });
}

/** @public For callers that tell a failed request from other failures. */
export { RequestException } from '../../ott';

/** The defaults are part of every request that is made with the function. */
export const getRequest = (defaults?: RequestOptions): RequestFunction =>
  ServiceLocator(ServiceTokens.REQUEST).buildGet(defaults);

export const postRequest = (defaults?: RequestOptions): RequestFunction =>
  ServiceLocator(ServiceTokens.REQUEST).buildPost(defaults);

export const requestWrapper: RequestFunction = (url, options) =>
  ServiceLocator(ServiceTokens.REQUEST).requestWrapper(url, options);
