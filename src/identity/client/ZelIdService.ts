import {
  type Answer,
  type HeaderMap,
  lazySingleton,
  logDefaultServerError,
  ottHeaderConstants,
  type RequestFailure,
  type RequestOptions,
  singletonFromFactory,
  transformJsonObjectToFormData,
  ZEL_ID_SERVICE,
} from '../../ott';
import type { SirenEntity } from './sirenUtils';
import { zelIdResponseConstants } from './zelIdConstants';
import { adaptOauthToken, checkResponseForError } from './zelIdErrors';
import {
  BRIDGE_TYPE,
  type Dependencies as RequestDependencies,
  type Market,
  marketHeaders,
  type Text,
} from './zelIdRequests';

export type ZelIdServiceConfig = Market & {
  /** Scheme and host, without a slash at the end. */
  hostname: Text;
  /** The whole address at which signing in starts. */
  signInEndpoint?: Text;
  deviceId?: Text;
  /** The part of most paths that names the service. */
  service?: string;
  resetPasswordUrl?: string;
  timeouts?: RequestOptions['timeouts'];
};

export type SessionService = {
  /** Keeps the token; without it the caller gets the service's answer. */
  set?(oauthToken: string): Promise<unknown>;
  onSignOutSuccess(result: unknown): unknown;
  onSignOutFailure(error: unknown): unknown;
};

type Dependencies = RequestDependencies & { sessionService: SessionService };

export type Form = Parameters<typeof transformJsonObjectToFormData>[0];

/** The answer to a sign-in that has succeeded. */
export type SignedIn = {
  oauth: string;
  /** Settles when the token is stored. */
  localStoreSetOauthResponse: Promise<unknown>;
};

type PartnerCall = {
  hostname?: Text;
  partner?: string;
  token?: string;
  partnerIdentifier?: string;
  email?: string;
  password?: string;
  /** In place of anything in the request. */
  options?: RequestOptions;
};

/** More than any service sends in a row, fewer than anybody waits for. */
const MAXIMUM_REDIRECTS = 10;
const { REDIRECT, SUCCESS } = zelIdResponseConstants.classNames;

const segment = encodeURIComponent;
/** The token for a new password is as good as the password. It stands in no error and no log. */
function withoutResetToken<Told extends { requestURL?: string }>(told: Told): Told {
  // Not in a copy, which would lose an error's class and message.
  if (told?.requestURL) told.requestURL = told.requestURL.replace(/(byemail)\/(.*)\/(service)/, '$1/{token}/$3');
  return told;
}

/** The client of the identity service, whose answers lead from form to form. It keeps nothing between calls. */
function createZelIdService(config: ZelIdServiceConfig, { request, sessionService, logger }: Dependencies) {
  const { hostname, signInEndpoint, resetPasswordUrl, timeouts } = config;
  const service = encodeURIComponent((config.service ?? 'international').replace(/^\//, ''));

  const ottHeaders = { ...marketHeaders(config), 'X-DeviceID': config.deviceId };
  const baseHeaders = { 'Content-Type': 'application/x-www-form-urlencoded', ...ottHeaders };
  const bridgeHeaders = { ...baseHeaders, Accept: BRIDGE_TYPE, 'Content-Type': BRIDGE_TYPE };

  const log = (answer: Answer) => logDefaultServerError(answer, 'ZelId', logger);
  const formOf = (body?: Form) => body && { body: transformJsonObjectToFormData(body) };

  const under = (path: string) => `${hostname}${path}/service/${service}`;

  /** `options` may replace anything. */
  const send = (method: string, url: string, form?: Form, options?: RequestOptions) =>
    request(url, { method, headers: baseHeaders, withCredentials: true, ...formOf(form), ...options });

  /** Gives the body, or throws the error that the answer stands for. */
  const call = async (method: string, url: string, form?: Form, options?: RequestOptions) =>
    checkResponseForError(log(await send(method, url, form, { statusCodeCheck: false, ...options }))).body;

  async function handle(answer: Answer, redirects: number): Promise<unknown> {
    log(answer);
    const entity = answer.body as SirenEntity | null;
    const next = entity?.class?.[0];
    if (next === REDIRECT && redirects < MAXIMUM_REDIRECTS) {
      return follow(entity?.properties?.href ?? signInEndpoint, redirects + 1);
    }
    const { body } = checkResponseForError(answer);
    const oauth = next === SUCCESS && adaptOauthToken(entity?.properties ?? {});
    if (!oauth || !sessionService.set) return body;
    const localStoreSetOauthResponse = sessionService.set(oauth);
    // Who needs the token stored waits for this and hears of a failure; others don't care.
    localStoreSetOauthResponse.catch(() => undefined);
    return { oauth, localStoreSetOauthResponse } satisfies SignedIn;
  }

  const follow = async (endpoint: Text, redirects = 0, options?: RequestOptions): Promise<unknown> =>
    handle(await send('GET', endpoint ?? '', undefined, { statusCodeCheck: false, ...options }), redirects);

  /** For the partners' users. Gives the whole answer. */
  async function callPartner(method: string, path: string, call: PartnerCall, headers: HeaderMap, body?: object) {
    const { hostname: partnerHost = hostname, options } = call;
    return log(
      await request(`${partnerHost}${path}`, {
        method,
        headers,
        ...(body && { body: JSON.stringify(body) }),
        ...options,
      }),
    );
  }

  const client = {
    /** Gives what comes next: the token when the user is signed in, else the next form. */
    signUserIn: (endpoint: Text = signInEndpoint, requestBody?: Form, options?: RequestOptions) =>
      follow(endpoint, 0, { ...options, method: requestBody ? 'POST' : 'GET', ...formOf(requestBody) }),

    anonymousSignIn(
      endpoint: Text = `${hostname}/oauth/authorization/freetoair`,
      requestBody?: Form,
      options?: RequestOptions,
    ) {
      const headers: HeaderMap = { accept: 'application/json', ...baseHeaders, 'X-DeviceID': undefined };
      return follow(endpoint, 0, { method: 'POST', headers, ...options, ...formOf(requestBody) });
    },

    /** Its form is JSON. */
    silentSignUserIn: (endpoint: Text = signInEndpoint, requestBody?: object, options?: RequestOptions) =>
      send('POST', endpoint ?? '', undefined, {
        headers: bridgeHeaders,
        ...options,
        method: 'POST',
        body: JSON.stringify(requestBody),
      }),

    signUserOut: () => call('POST', `${hostname}/signout`),
    onSignOut: (): Promise<unknown> =>
      client.signUserOut().then(
        (result) => sessionService.onSignOutSuccess(result),
        (error) => sessionService.onSignOutFailure(error),
      ),

    createUserProfile: (body: Form) => call('POST', under('/signup'), body),
    loadSignUpFormDetails: () => call('GET', under('/signup'), undefined, { withCredentials: false, timeouts }),
    deviceSignup: (body: Form, options?: RequestOptions) => call('POST', under('/signup/device'), body, options),
    // The request function judges the status of these two, and the caller gets the answer.
    loadPartialSignUpForm: () => send('GET', under('/signup/partial'), undefined, { withCredentials: false }),
    submitPartialSignUpForm: (body: Form) => send('POST', under('/signup/partial'), body, { withCredentials: false }),
    getServiceSignUp: () => call('GET', under('/servicesignup')),
    postServiceSignUp: (body: Form) => call('POST', under('/servicesignup'), body),

    getProfile: () => call('GET', under('/modifyprofile/display'), undefined, { headers: ottHeaders }),
    getModifyUserProfile: () => call('GET', under('/modifyprofile'), undefined, { headers: ottHeaders }),
    modifyUserProfile: (body: Form) => call('POST', under('/modifyprofile'), body),
    setActivationStatus() {
      const headers = { ...baseHeaders, Accept: 'application/vnd.siren+json' };
      return call('POST', under('/modifyprofile/activationstatus'), { state: 'complete' }, { headers });
    },

    loadForgottenPasswordForm: () => call('GET', `${under('/resetpassword')}?resetPasswordUrl=${resetPasswordUrl}`),
    submitForgottenPasswordForm: (body: Form) => call('POST', under('/resetpassword'), body),
    async loadResetPasswordForm(token: string) {
      const answer = send('GET', under(`/resetpassword/byemail/${segment(token)}`), undefined, {
        statusCodeCheck: false,
      });
      const told = await answer.then(withoutResetToken, (failure: RequestFailure) => {
        throw withoutResetToken(failure) as unknown;
      });
      return checkResponseForError(log(told)).body;
    },
    submitResetPasswordForm: (body: Form) => call('POST', under('/resetpassword/byemail/reset'), body),

    async silentSignInPartner(details: PartnerCall) {
      const { partner = '', token = '' } = details;
      const path = `/sessions/partner/${segment(partner)}`;
      return (await callPartner('POST', path, details, bridgeHeaders, { token })).body;
    },
    checkPartnerPasswordSet(details: PartnerCall) {
      const { partner = '', token = '' } = details;
      const headers = { ...baseHeaders, Accept: BRIDGE_TYPE, [ottHeaderConstants.TOKEN]: token };
      return callPartner('GET', `/profiles/partner/${segment(partner)}/password`, details, headers);
    },
    async getSetPartnerPasswordToken(details: PartnerCall) {
      const { partner = '', partnerIdentifier = '', token = '', email = '' } = details;
      const path = `/oauth/partneridentifier/${segment(partner)}/token?scope=setpassword`;
      return (await callPartner('POST', path, details, bridgeHeaders, { partnerIdentifier, token, email })).body;
    },
    async setPartnerPassword(details: PartnerCall) {
      const { password = '', token = '' } = details;
      const headers = { ...bridgeHeaders, [ottHeaderConstants.TOKEN]: token };
      return (await callPartner('POST', '/passwords/jwt', details, headers, { password })).body;
    },
  };
  return client;
}

export type ZelIdClient = ReturnType<typeof createZelIdService>;

export const ZelIdService = singletonFromFactory(createZelIdService);
/** @public The client, made by whoever has registered how when it is first asked for. */
export const LazyZelIdService = lazySingleton(ZEL_ID_SERVICE, ZelIdService);
