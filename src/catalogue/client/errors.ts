import type { ContentErrorRecord } from '../../host/records/catalogue';
import { getLabel } from '../../labels/getLabel';
import { OttError } from '../../ott';

export const ErrorTypes = {
  MalformedData: 'HEXO_ERR_MALFORMED_DATA',
  ParsingData: 'HEXO_ERR_PARSING_DATA',
  Network: 'HEXO_ERR_NETWORK',
} as const;

type Options = ConstructorParameters<typeof OttError>[1];

/** The root of the content-management client's errors. */
export class CmsError extends OttError {
  override name = 'CmsError';
}

export class MalformedDataError extends CmsError {
  override name = 'MalformedDataError';
  constructor(message?: unknown, options?: Options) {
    super(message, { cause: ErrorTypes.MalformedData, ...options });
  }
}

export class ParsingDataError extends CmsError {
  override name = 'ParsingDataError';
  constructor(message?: unknown, options?: Options) {
    super(message, { cause: ErrorTypes.ParsingData, ...options });
  }
}

export class NetworkError extends CmsError {
  override name = 'NetworkError';
  url: string | undefined;
  constructor(message?: unknown, options?: Options, url?: string) {
    super(message, { cause: ErrorTypes.Network, ...options });
    this.url = url;
  }
}

export const ERR_MSG_NO_FALLBACK_VALUE = 'Value not found in fallback';

/** Nothing is stored for an address, and no request was to be made. Its message is always the same. */
export class FallbackError extends OttError {
  override name = ERR_MSG_NO_FALLBACK_VALUE;
  constructor(_message?: unknown, options?: Options) {
    super(ERR_MSG_NO_FALLBACK_VALUE, options);
  }
}

// As rejections, for steps of a chain

export const createMalformedDataError = (errorDetail?: unknown): Promise<never> =>
  Promise.reject(new MalformedDataError(errorDetail));
export const createParsingDataError = (errorDetail?: unknown): Promise<never> =>
  Promise.reject(new ParsingDataError(errorDetail));
/** @public For clients that tell a failed connection from other failures. */
export const createNetworkError = (errorDetail?: unknown, url?: string): Promise<never> =>
  Promise.reject(new NetworkError(errorDetail, {}, url));

/** What a request that yields nothing to show is refused with: a plain record, for the host. */
export const noDataError = (): unknown => ({ message: getLabel('pdp.errorNoData') }) satisfies ContentErrorRecord;
