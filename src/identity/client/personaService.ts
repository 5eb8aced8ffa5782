/*
 * Reads and writes personas over HTTP in the name of the signed-in user. The public methods of
 * `PersonaService` choose the verb and payload, its private `send` builds the address, and
 * `makeZelIdTokenizedRequest` lets the token service supply the token before it sets the headers
 * and sends. The status is judged at the very end, once the token service has passed the answer
 * on.
 */
import { PATIENCE } from '../../foundation/patience';
import {
  type Answer,
  buildOttHeaders,
  defaultStatusCodeCheck,
  InvalidOperationError,
  type RequestFunction,
  type RequestOptions,
  singleton,
} from '../../ott';

type Text = string | null | undefined;

type PersonaConfig = {
  endpoints: { personaStore: { hostname: string; path: string } | null };
  territory: Text;
  device: Text;
  platform: Text;
  proposition: Text;
  provider: Text;
};
type ZelIdTokenService = {
  authScheme: string;
  /**
   * Takes a request that needs a token and gives one that needs no argument; the token may be
   * null.
   */
  tokenize<Result>(request: (token: string | null) => Promise<Result>): () => Promise<Result>;
};
type PersonaDependencies = {
  request: RequestFunction;
  zelIdTokenService: ZelIdTokenService;
  timeouts?: RequestOptions['timeouts'];
};

const MEDIA_TYPE = 'application/vnd.persona.v1+json';

/** Some tokens are kept as they stood in an address. */
function decoded(token: string | null): string | null {
  try {
    // `%2B` becomes `+`. A malformed escape, such as a lone `%`, makes this throw, and the token
    // is then used as it stands. Null passes through.
    return token && decodeURIComponent(token);
  } catch {
    return token;
  }
}

/** Sends a request in the name of the signed-in user, and gives the answer's body. */
export async function makeZelIdTokenizedRequest({
  config: { ottHeaders, request, timeouts, zelIdTokenService },
  method,
  url,
  payload,
}: {
  /**
   * Just the members used here, so that the service can pass itself and another caller a plain
   * object.
   */
  config: Pick<PersonaService, 'ottHeaders' | 'request' | 'timeouts' | 'zelIdTokenService'>;
  method: string;
  url: string;
  payload?: object;
}): Promise<unknown> {
  const send = zelIdTokenService.tokenize(async (token): Promise<Answer> => {
    // As on a phone that is still locked. A refusal would sign its user out.
    if (!token) throw new InvalidOperationError('The persona service is asked for signed-in users only');
    const headers = buildOttHeaders({
      ...ottHeaders,
      customHeaders: { 'cache-control': 'no-cache' },
      addOttAgentHeader: true,
      zelIdToken: decoded(token),
      tokenType: zelIdTokenService.authScheme,
      contentType: MEDIA_TYPE,
      acceptContentType: MEDIA_TYPE,
    });
    // Without a payload this is undefined, and spreading it below adds no body.
    const body = payload && { body: JSON.stringify(payload) };
    // With the check off, an answer of any status returns through `tokenize` first;
    // `defaultStatusCodeCheck` judges it afterwards.
    return request(url, { method, headers, timeouts, statusCodeCheck: false, ...body });
  });
  return defaultStatusCodeCheck(await send()).body;
}

/** The client of the service that keeps one persona for each user. */
class PersonaService {
  readonly request: RequestFunction;
  readonly zelIdTokenService: ZelIdTokenService;
  readonly ottHeaders: Omit<PersonaConfig, 'endpoints'>;
  readonly endpoints: PersonaConfig['endpoints'];
  readonly timeouts: RequestOptions['timeouts'];

  constructor({ endpoints, ...ottHeaders }: PersonaConfig, dependencies: PersonaDependencies) {
    this.request = dependencies.request;
    this.zelIdTokenService = dependencies.zelIdTokenService;
    // Given timeouts replace the whole list; the two are not merged.
    this.timeouts = dependencies.timeouts ?? [20_000, PATIENCE.persona];
    this.ottHeaders = ottHeaders;
    this.endpoints = endpoints;
  }

  /**
   * These are arrow functions in fields, so they keep their `this` when passed around on their
   * own.
   */
  getPersonaStore = () => this.send('GET');
  getPersona = (personaId: string) => this.send('GET', personaId);
  createPersona = (payload: object) => this.send('POST', undefined, payload);
  updatePersona = (personaId: string, payload: object) => this.send('PUT', personaId, payload);

  private send(method: string, personaId?: string, payload?: object): Promise<unknown> {
    const { hostname = '', path = '' } = this.endpoints.personaStore ?? {};
    // Without an id the address is that of the store itself. Encoding keeps an id in one path
    // segment: `a/b` becomes `a%2Fb`.
    const url = hostname + path + (personaId === undefined ? '' : `/${encodeURIComponent(personaId)}`);
    return makeZelIdTokenizedRequest({ config: this, method, url, payload });
  }
}

export const personaService = singleton(PersonaService);
