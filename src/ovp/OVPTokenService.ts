import { logObject } from '../foundation/logObject';
import {
  type Answer,
  findHeaderIgnoreCase,
  InvalidOperationError,
  isSuccess,
  type LoggingService,
  logDefaultServerError,
  ottTokenValueConstants,
  type RequestFailure,
  type RequestFunction,
  singletonFromFactory,
  UnhandledServiceResponseError,
  updateUserTokenFromResponse,
} from '../ott';
import { type Generation, makeRequestParams, type OvpServiceOptions, type TokenizedRequest } from './client';
import { KPZTokenExpiredError, KPZTokenInvalidError, KPZTokenMissingError } from './errors';
import { apiContentTypeConstants, OVPConstants } from './OVPConstants';

type TokenServiceOptions = OvpServiceOptions<{ auth: { hostname: string | null; getToken: string } }> & {
  authIssuer?: string;
};

/** How the user is signed in. Without a token nobody is. */
type AuthenticationMethod = { token?: string | null; scheme: string };
type SignIn = AuthenticationMethod['token'];

type TokenServiceDependencies = {
  request: RequestFunction;
  /** Keeps the user token and the persona that it was made for. */
  cache: {
    getValue(key: string): Promise<string | null | undefined>;
    setValue(key: string, value: string): Promise<unknown>;
    deleteValue(key: string): Promise<unknown>;
  };
  getAuthenticationMethod: () => Promise<AuthenticationMethod>;
  deviceID?: Promise<string> | string;
  personaId?: string | null;
  serialNumber?: string;
  logger?: Partial<LoggingService>;
  /** Told when the platform has sent another token along with an answer. */
  onTokenChange?: () => Promise<unknown>;
  generation?: Generation;
};

const { OVP_TOKEN_CACHE_KEY, PERSONA_ID_CACHE_KEY, KPZ_TOKEN_HEADER } = OVPConstants;

/** A refusal of the token endpoint. These fields tell start-up and sign-out when the sign-in is no longer valid. */
class UserTokenRefusedError extends UnhandledServiceResponseError {
  override name = 'UserTokenRefusedError';
  responseText = this.response.body;
  error = { statusCode: this.status };
}

function tokenErrorOf(status: number | undefined, body: unknown) {
  if (status !== 400 && status !== 401) return undefined;
  switch ((body as { errorCode?: string } | null | undefined)?.errorCode) {
    case OVPConstants.EXPIRED_KPZ_TOKEN_ERROR_CODE:
    case OVPConstants.EXPIRED_COMMERCE_KPZ_TOKEN_ERROR_CODE:
      return new KPZTokenExpiredError('The user token has expired');
    case OVPConstants.INVALID_KPZ_TOKEN_ERROR_CODE:
    case OVPConstants.INVALID_COMMERCE_KPZ_TOKEN_ERROR_CODE:
      return new KPZTokenInvalidError('The user token is invalid');
    default:
      return undefined;
  }
}

/** Passes the answer on, unless it says that the platform no longer takes the user token. */
export function throwInvalidTokenFromResponse<Response extends Pick<Answer, 'status' | 'body'>>(
  response: Response,
): Response {
  const tokenError = tokenErrorOf(response.status, response.body);
  if (tokenError) throw tokenError;
  return response;
}

/** The same for a request that has failed: its failure is thrown again when it says something else. */
export function throwInvalidTokenFromError(thrown: unknown): never {
  const failure = thrown as Partial<RequestFailure> | null | undefined;
  throw tokenErrorOf(failure?.error?.statusCode, failure?.responseText) ?? thrown;
}

export const isErrorBecauseOfInvalidToken = (error: unknown): boolean =>
  error instanceof KPZTokenExpiredError || error instanceof KPZTokenInvalidError;

type Renewal = { signIn: string; personaId: string | null | undefined; token: Promise<string> };

/** The newest request for a token while it is under way, whichever client sent it. A platform may honour no older one. */
let renewalUnderWay: Renewal | undefined;

/** Those in whose place another one came with an answer, since a token was last asked for. */
const replacedTokens = new Set<string>();

/**
 * Supplies requests with the platform's user token, for which the sign-in token is exchanged. It is used until the
 * platform refuses it or sends another one.
 */
function createTokenService(options: TokenServiceOptions, dependencies: TokenServiceDependencies) {
  const { request, cache, getAuthenticationMethod, logger, onTokenChange, generation } = dependencies;

  async function storeToken(userToken: string): Promise<string> {
    await cache.setValue(OVP_TOKEN_CACHE_KEY, userToken);
    return userToken;
  }

  async function checkThatStillSignedIn(signIn: SignIn): Promise<void> {
    const { token } = await getAuthenticationMethod();
    if (token !== signIn) throw new KPZTokenMissingError('The user has signed out meanwhile');
  }

  /** The user can also change while the token is being written. Then it goes. */
  async function storeTokenOf(signIn: SignIn, userToken: string): Promise<void> {
    await checkThatStillSignedIn(signIn);
    await storeToken(userToken);
    try {
      await checkThatStillSignedIn(signIn);
    } catch (error) {
      if ((await cache.getValue(OVP_TOKEN_CACHE_KEY)) === userToken) await cache.deleteValue(OVP_TOKEN_CACHE_KEY);
      throw error;
    }
  }

  /** What a token is asked for with. */
  async function getCredentials() {
    const [cachedPersonaId, { token, scheme }] = await Promise.all([
      cache.getValue(PERSONA_ID_CACHE_KEY),
      getAuthenticationMethod(),
    ]);
    if (!token) throw new KPZTokenMissingError('Nobody is signed in');
    // Otherwise the sign-in token would go to whatever the address becomes.
    if (!options.endpoints?.auth.hostname) throw new InvalidOperationError('OVPTokenService has no address');
    return { token, scheme, personaId: cachedPersonaId || dependencies.personaId };
  }
  type Credentials = Awaited<ReturnType<typeof getCredentials>>;

  async function requestToken(credentials: Credentials): Promise<string> {
    const answer = await sendTokenRequest(credentials, await dependencies.deviceID);
    logDefaultServerError(answer, 'OVP - OVPTokenService', logger);
    const userToken = (answer.body as { userToken?: unknown } | null)?.userToken;
    if (!isSuccess(answer.status) || typeof userToken !== 'string' || !userToken) {
      throw new UserTokenRefusedError(answer);
    }
    return userToken;
  }

  /** Whoever doesn't know the persona yet must not replace its token by one for nobody. */
  const findRenewal = ({ token, personaId }: Credentials): Renewal | undefined =>
    renewalUnderWay?.signIn === token && (!personaId || renewalUnderWay.personaId === personaId)
      ? renewalUnderWay
      : undefined;

  function startRenewal(asked: Credentials): Promise<string> {
    const credentials = { ...asked, personaId: asked.personaId || findRenewal(asked)?.personaId };
    const isNewest = () => renewalUnderWay === renewal;
    replacedTokens.clear();
    async function renew(): Promise<string> {
      try {
        await cache.deleteValue(OVP_TOKEN_CACHE_KEY);
        const userToken = await requestToken(credentials);
        // A newer one stores its own.
        if (isNewest()) await storeTokenOf(credentials.token, userToken);
        else await checkThatStillSignedIn(credentials.token);
        return userToken;
      } finally {
        if (isNewest()) renewalUnderWay = undefined;
      }
    }
    const renewal: Renewal = { signIn: credentials.token, personaId: credentials.personaId, token: renew() };
    renewalUnderWay = renewal;
    return renewal.token;
  }

  /** The token in use, unless it is one that was refused. All who need a new one wait for the same. */
  async function getToken(refusedTokens: readonly (string | undefined)[] = []): Promise<string> {
    const credentials = await getCredentials();
    const renewal = findRenewal(credentials);
    if (renewal) return renewal.token;
    const userToken = await cache.getValue(OVP_TOKEN_CACHE_KEY);
    return userToken && !refusedTokens.includes(userToken)
      ? userToken
      : (findRenewal(credentials)?.token ?? startRenewal(credentials));
  }

  function sendTokenRequest(method: Credentials, deviceId?: string) {
    const { endpoints, territory, proposition, provider, deviceType, devicePlatform, authIssuer, timeouts } = options;
    const isOlder = generation === 'older';
    const isHttpOnly = !isOlder && method.token === ottTokenValueConstants.HTTP_ONLY_SESSION;
    const authToken = isHttpOnly ? undefined : method.token;
    const agent = [proposition, deviceType, devicePlatform].join('.').toLowerCase();
    const ottValues = { agent, proposition, provider, territory, platform: devicePlatform, device: deviceType };
    const body = {
      auth: {
        authScheme: method.scheme,
        // A field keeps the place where it is named first.
        ...(isOlder && { authToken }),
        authIssuer,
        provider,
        providerTerritory: territory,
        proposition,
        authToken,
        personaId: method.personaId || undefined,
      },
      device: {
        type: deviceType,
        platform: devicePlatform,
        id: deviceId || undefined,
        serialNumber: isOlder ? undefined : dependencies.serialNumber,
      },
    };
    return request(`${endpoints?.auth.hostname}${endpoints?.auth.getToken}`, {
      ...makeRequestParams('POST', apiContentTypeConstants.GET_KPZ_TOKEN, ottValues, timeouts, body, generation),
      statusCodeCheck: false,
      ...(isHttpOnly && { withCredentials: true }),
    });
  }

  /** Each call asks for a token of its own, also while another is under way. */
  const clearTokenAndRequestNewOne = async (): Promise<string> => startRenewal(await getCredentials());

  async function getOVPTokenFromCacheOrRequestANewOne(newPersonaId?: string): Promise<string> {
    const cachedPersonaId = await cache.getValue(PERSONA_ID_CACHE_KEY);
    const personaId = newPersonaId || cachedPersonaId || dependencies.personaId;
    if (personaId && personaId !== cachedPersonaId) {
      await cache.setValue(PERSONA_ID_CACHE_KEY, personaId);
      return clearTokenAndRequestNewOne();
    }
    return (await cache.getValue(OVP_TOKEN_CACHE_KEY)) || getToken();
  }

  /**
   * Keeps a token that came with an answer: of several the last, which can be that of an order. Not when another one was
   * asked for since, or the token in use is gone: the user may have changed.
   */
  async function keepRenewedToken(answer: Answer, sentToken: string, signIn: SignIn): Promise<void> {
    const renewal = {
      async storeToken(userToken: string) {
        const inUse = await cache.getValue(OVP_TOKEN_CACHE_KEY);
        if (!inUse || (inUse !== sentToken && !replacedTokens.has(sentToken))) return;
        replacedTokens.add(sentToken);
        await storeTokenOf(signIn, userToken);
        await onTokenChange?.();
      },
    };
    await updateUserTokenFromResponse(renewal, sentToken)(answer);
  }

  async function sendWith(userToken: string, signIn: SignIn, send: () => Promise<Answer>): Promise<Answer> {
    const answer = await send();
    // It can be that to an order, and reaches its caller whatever becomes of the token.
    await keepRenewedToken(answer, userToken, signIn).catch((error) => logObject(error, 'keep the renewed user token'));
    return answer;
  }

  return {
    getOVPTokenFromCacheOrRequestANewOne,
    /** The same request without its first argument, the token. When that is refused, it is sent once more with a new one. */
    tokenize:
      <Args extends unknown[]>(send: TokenizedRequest<Args>) =>
      async (...args: Args): Promise<Answer> => {
        const { token: signIn } = await getAuthenticationMethod();
        // A refusal here is about the sign-in, for which a new user token is no remedy.
        const userToken = await getOVPTokenFromCacheOrRequestANewOne();
        const refusedTokens: (string | undefined)[] = [userToken];
        const attemptWith = (token: string) =>
          sendWith(token, signIn, () => send(token, ...args))
            .catch(throwInvalidTokenFromError)
            .then((answer) => {
              refusedTokens.push(findHeaderIgnoreCase(answer.headers, KPZ_TOKEN_HEADER));
              return throwInvalidTokenFromResponse(answer);
            });
        try {
          return await attemptWith(userToken);
        } catch (error) {
          if (!isErrorBecauseOfInvalidToken(error)) throw error;
        }
        // One user's order or PIN must not be sent again for the next.
        await checkThatStillSignedIn(signIn);
        return attemptWith(await getToken(refusedTokens));
      },
    /** @public One attempt: a refusal of the token is the caller's to treat. */
    async wrapInOVPTokenCall<Args extends unknown[]>(send: TokenizedRequest<Args>, ...args: Args): Promise<Answer> {
      const { token: signIn } = await getAuthenticationMethod();
      const userToken = await getOVPTokenFromCacheOrRequestANewOne();
      return sendWith(userToken, signIn, () => send(userToken, ...args));
    },
    /** @public For callers that send by themselves: keeps the token that came with the answer to the one they sent. */
    async updateOVPTokenFromHeaders([sentToken, answer]: readonly [
      sentToken: string,
      answer: Answer,
    ]): Promise<Answer> {
      await keepRenewedToken(answer, sentToken, (await getAuthenticationMethod()).token);
      return answer;
    },
    clearTokenAndRequestNewOne,
    async onSignOut(): Promise<void> {
      await cache.deleteValue(OVP_TOKEN_CACHE_KEY);
      await cache.deleteValue(PERSONA_ID_CACHE_KEY);
    },
    storeToken,
  };
}

export const OVPTokenService = singletonFromFactory(createTokenService);
