import type { FallbackStore } from '../../foundation/storage/AsyncStorageWrapper';
import { inBackground, logObject } from '../../foundation/logObject';
import {
  anonymously,
  buildOttHeaders,
  defaultStatusCodeCheck,
  type HeaderMap,
  type LoggingService,
  logDefaultServerError,
  type RequestFunction,
  type RequestOptions,
  type SanitisingRule,
  sanitiseInput,
  singletonFromFactory,
} from '../../ott';
import { FallbackError, ParsingDataError } from './errors';
import { autoCleanser, type CmsNode } from '../nodes';

type Parameters = Readonly<Record<string, string | number | boolean | null | undefined>>;

type NodeRequest = {
  url: string;
  id?: string;
  params?: Parameters;
  /** The node as the service sent it, with all its relations and unusable children. */
  shouldReturnFullData?: boolean;
  /** False for a caller that keeps its own copy, since it can tell which answers are of use. */
  isCopied?: boolean;
};

type Configuration = Partial<
  Record<'device' | 'language' | 'platform' | 'proposition' | 'territory', string | null>
> & { timeouts?: RequestOptions['timeouts'] };

type Dependencies = {
  /** Without a whole one, nothing is kept. */
  fallbackStore?: FallbackStore;
  request: RequestFunction;
  logger?: Partial<LoggingService>;
};

/** What addresses lose before they are logged or reported. */
export const cmsSanitiseInputs: readonly SanitisingRule[] = [
  { match: /[a-fA-F0-9]{8}-[a-fA-F0-9]{4}-[a-fA-F0-9]{4}-[a-fA-F0-9]{4}-[a-fA-F0-9]{12}/, replacement: '{uuid}' },
  // Only from where the digits begin: looking from each of them takes the square of their number.
  { match: /(?<![0-9,])([0-9,]{1,})(?!\/.|\w)/, replacement: '{serviceKey}' },
  { match: /(slug=)([^&]*)/, replacement: '$1{slug}' },
];

const STORE_OPERATIONS = ['getValue', 'setValue', 'removeValue', 'shouldUseFallbackWithoutRequest'] as const;

export const isValidFallbackStore = (store?: Partial<FallbackStore> | null): store is FallbackStore =>
  STORE_OPERATIONS.every((operation) => typeof store?.[operation] === 'function');

/** Parameters without a value are left out, 0 and false among them. */
export function getEndpoint(url: string, id?: string, params: Parameters = {}): string {
  const query = Object.entries(params)
    .filter(([, value]) => value)
    .map(([name, value]) => `${name}=${encodeURIComponent(value!)}`)
    .join('&');
  return `${url}${id ? `/${encodeURIComponent(id)}` : ''}${query && `?${query}`}`;
}

const logCopy = (error: unknown) => logObject(error, 'copy of a page');

/**
 * The client of the content-management service. It keeps each good answer under its address, and gives it again when
 * the service can't.
 */
export const ottCmsService = singletonFromFactory(({ fallbackStore, request, logger }: Dependencies) => {
  const store = isValidFallbackStore(fallbackStore) ? fallbackStore : null;
  const sanitise = sanitiseInput(cmsSanitiseInputs);

  async function requestBody(endpoint: string, { timeouts, ...values }: Configuration, extraHeaders?: HeaderMap) {
    const { device, territory, language, platform, proposition } = values;
    const headers = { ...buildOttHeaders({ device, territory, language, platform, proposition }), ...extraHeaders };
    const response = await anonymously(request(endpoint, { headers, timeouts, statusCodeCheck: false }));
    const { body } = defaultStatusCodeCheck(logDefaultServerError(response, 'HEXO', logger, sanitise), sanitise);
    // The login page of a hotel's network answers 200 too, and must not take the place of a good copy.
    if (typeof body !== 'object' || !body) throw new ParsingDataError('The answer is not a node');
    return body;
  }

  /** The stored answer, else the failure. A title that was taken down is not shown again. */
  async function storedBody(endpoint: string, failure: unknown): Promise<unknown> {
    if ((failure as { status?: number } | null)?.status === 404) await store?.removeValue(endpoint).catch(logCopy);
    else {
      const copy = await store?.getValue(endpoint).catch(logCopy);
      if (copy) return copy;
    }
    throw failure;
  }

  async function getBody(endpoint: string, ...values: [Configuration, HeaderMap?]): Promise<unknown> {
    if (await store?.shouldUseFallbackWithoutRequest()) return storedBody(endpoint, new FallbackError());
    try {
      const body = await requestBody(endpoint, ...values);
      if (store) inBackground(store.setValue(endpoint, body), 'copy of a page');
      return body;
    } catch (failure) {
      return storedBody(endpoint, failure);
    }
  }

  async function getNode(
    { url, id, params, shouldReturnFullData = false, isCopied = true }: NodeRequest,
    configuration: Configuration = {},
    extraHeaders?: HeaderMap,
  ): Promise<CmsNode> {
    const endpoint = getEndpoint(url, id, params);
    const body = await (isCopied ? getBody : requestBody)(endpoint, configuration, extraHeaders);
    return shouldReturnFullData ? (body as CmsNode) : autoCleanser(body as CmsNode);
  }

  return {
    getNode,

    /** In the order of the identifiers; a node that can't be had leaves its place empty. */
    getBatchOfNodes: (
      { ids, ...nodeRequest }: Omit<NodeRequest, 'id' | 'shouldReturnFullData'> & { ids: readonly string[] },
      configuration?: Configuration,
    ): Promise<(CmsNode | undefined)[]> =>
      Promise.all(ids.map((id) => getNode({ ...nodeRequest, id }, configuration).catch(() => undefined))),
  };
});
