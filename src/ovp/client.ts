import {
  type Answer,
  anonymously,
  buildOttHeaders,
  defaultStatusCodeCheck,
  type HeaderMap,
  InvalidOperationError,
  type LoggingService,
  logDefaultServerError,
  type OttHeaderValues,
  prefixHeaders,
  type RequestFunction,
  type RequestOptions,
  sanitiseInput,
  singletonFromFactory,
  UnhandledServiceResponseError,
  updateUserTokenFromResponse,
} from '../ott';
import { type OvpErrorMapEntry, throwOvpErrors } from './errors';
import { mediaTypeOf } from './OVPConstants';

/** The platform's clients exist in two generations, both in use. They differ in a few details only. */
export type Generation = 'newer' | 'older';

type Text = string | null | undefined;
/** `hostname` and, for most, `path`; some services have further addresses. */
export type Endpoint = Readonly<Record<string, Text>>;

/** What most clients are made from. */
export type OvpServiceOptions<Endpoints = unknown> = {
  /** Null when the configuration has none: the first request fails then. */
  endpoints: Endpoints | null;
  territory?: Text;
  deviceType?: Text;
  devicePlatform?: Text;
  proposition?: Text;
  provider?: Text;
  timeouts?: RequestOptions['timeouts'];
};

/** The first argument is the token of the user in whose name the request is sent. */
export type TokenizedRequest<Args extends unknown[]> = (userToken: string, ...args: Args) => Promise<Answer>;
export type Tokenizer = {
  /** Gives the same request without its first argument. */
  tokenize: <Args extends unknown[]>(send: TokenizedRequest<Args>) => (...args: Args) => Promise<Answer>;
  storeToken(userToken: string): Promise<unknown>;
  /** A service that has this finds a renewed token by itself, and first sees whether the user is still the same. */
  updateOVPTokenFromHeaders?: unknown;
};

/** Sends with the user's token. One that came with the answer is stored. */
export const withUserToken = <Args extends unknown[]>(service: Tokenizer, send: TokenizedRequest<Args>) =>
  service.tokenize(async (userToken, ...args: Args) => {
    const answer = await send(userToken, ...args);
    return service.updateOVPTokenFromHeaders ? answer : updateUserTokenFromResponse(service, userToken)(answer);
  });

export type OvpServiceDependencies = {
  request: RequestFunction;
  ovpTokenService: Tokenizer;
  logger?: Partial<LoggingService> | null;
  generation?: Generation;
};

type OttValues = Omit<OttHeaderValues, 'customHeaders' | 'addOttAgentHeader'>;

/** What an operation can have beside its request. The last four treat the answer, in this order. */
type Details = {
  /** False: open to everybody, and so sent without the user's token. */
  token?: false;
  body?: object;
  /** In place of the client's own. */
  ottValues?: OttValues;
  /** The name of the endpoint's address to use, when it is not `hostname`. */
  address?: string;
  /** Logs and messages show the second text in place of all that follows the first in the address. */
  hide?: readonly [after: string, shown: string];
  /** Who judges a failing status. The caller gets the answer as it is, or what the judge makes of it, without the steps below. */
  checkedBy?: 'request' | 'caller' | ((answer: Answer) => unknown);
  errors?: readonly OvpErrorMapEntry[];
  /** Throws. */
  check?: (answer: Answer) => unknown;
  /** What the caller gets; without it, the body. */
  result?: (answer: Answer) => unknown;
};
export type Operation = Details & { base: string; request: string; mediaType: string };

/** A service's operations, each from the arguments of its call. */
export type Operations = Record<string, (...args: never[]) => Operation>;

/**
 * Describes operations that live under the same path, unless another one is configured. `request` is the method and
 * the rest of the path; `media` is a media type, or the platform's word for one.
 */
export const operationsUnder =
  (base = '') =>
  <More extends Details>(request: string, media: string, more?: More) => {
    const mediaType = media === '' || media.includes('/') ? media : mediaTypeOf(media);
    return { base, request, mediaType, ...more } as Operation & More;
  };

/** For operations after which a wrong answer does harm: a text is a page of some network's own, or was cut short. */
export function refuseText(answer: Answer): void {
  if (typeof answer.body === 'string') throw new UnhandledServiceResponseError(answer);
}

export type ResultOf<Row> = Row extends { result: (answer: Answer) => infer Result }
  ? Result
  : Row extends { checkedBy: string }
    ? Answer
    : unknown;

type Client<Rows extends Operations> = {
  [Name in keyof Rows]: (...args: Parameters<Rows[Name]>) => Promise<ResultOf<ReturnType<Rows[Name]>>>;
};

type Media = { contentType: string; accepts: string; ottHeaders: OttValues };

export function createHeaders({ contentType, accepts, ottHeaders }: Media, generation?: Generation): HeaderMap {
  const media = { Accept: accepts, ...(contentType && { 'Content-Type': contentType }) };
  if (generation !== 'older') return { ...buildOttHeaders(ottHeaders), ...media };
  const { parentalPinOverride: pinOverride, ...values } = ottHeaders;
  return { ...media, ...prefixHeaders({ ...values, pinOverride }) };
}

type Timeouts = RequestOptions['timeouts'];

export const makeRequestParams = (
  method: string,
  contentType: string,
  ottHeaders: OttValues,
  timeouts?: Timeouts,
  payload?: object | null,
  generation?: Generation,
): RequestOptions => ({
  method,
  headers: createHeaders({ contentType, accepts: contentType, ottHeaders }, generation),
  timeouts,
  ...(payload && { body: JSON.stringify(payload) }),
});

export const extractBody = ({ body }: Pick<Answer, 'body'>): unknown => body;

// What follows is for clients beside these, whose requests are not told by a table.
type AddressAndOptions = readonly [url: string, options: RequestOptions];

/** @public A request in the name of the user. */
export const makeTokenizedRequest = (
  contentType: string,
  method: string,
  url: string,
  standardOTTHeaders: OttValues,
  userToken: string,
  timeouts?: Timeouts,
  payload?: object | null,
): AddressAndOptions => [
  url,
  makeRequestParams(method, contentType, { ...standardOTTHeaders, userToken }, timeouts, payload),
];

/** @public A request that is open to everybody. */
export const makeUnauthenticatedRequest = (
  contentType: string,
  method: string,
  url: string,
  standardOTTHeaders: OttValues,
  timeouts?: Timeouts,
  payload?: object | null,
): AddressAndOptions => [url, makeRequestParams(method, contentType, standardOTTHeaders, timeouts, payload)];

/** @public An operation that is sent with the user's token, renewed where it has to be. It takes the creator's last arguments. */
export const tokenizeRequest = <Args extends unknown[]>(
  request: RequestFunction,
  ovpTokenService: Tokenizer,
  ottHeaders: OttValues,
  requestParamsCreator: (
    endpoint: string,
    ottHeaders: OttValues,
    userToken: string,
    timeouts: Timeouts,
    path: string | undefined,
    ...args: Args
  ) => AddressAndOptions,
  endpoint: string,
  path?: string,
  timeouts?: Timeouts,
) =>
  withUserToken(ovpTokenService, (userToken, ...args: Args) =>
    request(...requestParamsCreator(endpoint, ottHeaders, userToken, timeouts, path, ...args)),
  );

/** @public The same for everybody, with the payload as its one argument. */
export const unauthenticatedRequest =
  <Payload>(
    request: RequestFunction,
    ottHeaders: OttValues,
    requestParamsCreator: (
      endpoint: string,
      ottHeaders: OttValues,
      timeouts: Timeouts,
      path: string | undefined,
      payload: Payload,
    ) => AddressAndOptions,
    endpoint: string,
    path?: string,
    timeouts?: Timeouts,
  ) =>
  (payload: Payload): Promise<Answer> =>
    request(...requestParamsCreator(endpoint, ottHeaders, timeouts, path, payload));

type Settings = { endpoint: Endpoint | null | undefined; ottValues: OttValues; timeouts?: Timeouts };

export async function perform(
  service: string,
  operation: Operation,
  { endpoint, ottValues, timeouts }: Settings,
  { request, ovpTokenService, logger, generation }: OvpServiceDependencies,
): Promise<unknown> {
  const { base, mediaType, body, address = 'hostname', hide, checkedBy } = operation;
  const [method, ...path] = operation.request.split(' ');
  const host = endpoint?.[address] ?? null;
  if (host === null) throw new InvalidOperationError(`${service} has no address`);

  const send = (userToken?: string) =>
    request(host + (base && (endpoint?.path || base)) + path.join(' '), {
      ...makeRequestParams(
        method!,
        mediaType,
        { ...(operation.ottValues ?? ottValues), userToken },
        timeouts,
        body,
        generation,
      ),
      ...(checkedBy !== 'request' && { statusCodeCheck: false }),
    });
  const answer = await (operation.token === false ? anonymously(send()) : withUserToken(ovpTokenService, send)());
  if (checkedBy) return typeof checkedBy === 'function' ? checkedBy(answer) : answer;

  const sanitise = hide && sanitiseInput([{ match: new RegExp(`(${hide[0]}).*`), replacement: `$1{${hide[1]}}` }]);
  logDefaultServerError(answer, `OVP - ${service}`, logger, sanitise);
  throwOvpErrors(operation.errors ?? [])(answer);
  await operation.check?.(answer);
  defaultStatusCodeCheck(answer, sanitise);
  return (operation.result ?? extractBody)(answer);
}

/** A client of one endpoint. */
export function createClient<Rows extends Operations>(
  service: string,
  operations: Rows,
  endpoint: Endpoint | null | undefined,
  options: Omit<OvpServiceOptions, 'endpoints'>,
  dependencies: OvpServiceDependencies,
): Client<Rows> {
  const { territory, deviceType: device, devicePlatform: platform, proposition, provider, timeouts } = options;
  const settings = { endpoint, timeouts, ottValues: { territory, device, platform, proposition, provider } };
  const client = Object.entries(operations).map(([name, describe]) => [
    name,
    (...args: never[]) => perform(service, describe(...args), settings, dependencies),
  ]);
  return Object.fromEntries(client) as Client<Rows>;
}

/** A service of one endpoint whose operations depend on nothing but their arguments. */
export const serviceOf = <Name extends string, Rows extends Operations>(
  service: string,
  endpoint: Name,
  operations: Rows,
) =>
  singletonFromFactory(
    ({ endpoints, ...options }: OvpServiceOptions<Record<Name, Endpoint>>, dependencies: OvpServiceDependencies) =>
      createClient(service, operations, endpoints?.[endpoint], options, dependencies),
  );
