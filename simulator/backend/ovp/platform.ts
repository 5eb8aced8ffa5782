import { randomUUID } from 'node:crypto';
import { sign } from '../../nativeModules';
import { addressOf, hasSignedUp } from '../identity/accounts';
import { Answer, type BackendRequest, type Routes } from '../router';

/** Whoever is signed in, with the business identifiers of the passes that they hold. */
export type User = { passes: string[]; boughtInAppStore: string[] /** The same on all devices. */; account: string };
type Token = { user: User; uses: number };

const users = new Map<string, User>();
const tokens = new Map<string, Token>();

const refuse = (status: number, errorCode: string, description: string) =>
  new Answer(status, { errorCode, description });

function issueToken(user: User): string {
  const userToken = `simulated-${randomUUID()}`;
  tokens.set(userToken, { user, uses: 0 });
  return userToken;
}

/** Exchanges a sign-in token for a user token. */
export function exchangeToken({ body, scene, device }: BackendRequest) {
  const { authToken } = (body as { auth: { authToken?: string } }).auth;
  if (!authToken) return refuse(400, 'OVP_00001', 'The sign-in token is missing.');
  if (scene.has('sign-in-expired')) return refuse(401, 'OVP_00200', 'The sign-in token is invalid.');
  const key = `${device}/${authToken}`;
  // The user of the scene "signed-in" is another one on each device.
  const account = authToken.startsWith('token-') ? authToken : key;
  const user = users.get(key) ?? {
    passes: hasSignedUp(addressOf(authToken)) ? [] : ['pass-entertainment'],
    boughtInAppStore: [],
    account,
  };
  users.set(key, user);
  return { userToken: issueToken(user) };
}

/** Answers only who has a valid user token. Commerce has codes of its own for the others. */
export const forUsers =
  (answer: (request: BackendRequest, user: User) => unknown): Routes[string] =>
  (request) => {
    const { headers, path, scene } = request;
    const isCommerce = path.includes('/commerce/');
    const token = tokens.get(headers['x-zelott-usertoken'] ?? '');
    if (!token || scene.has('tokens-refused')) {
      return refuse(401, isCommerce ? 'COM_00002' : 'OVP_00007', 'The user token is invalid.');
    }
    if (token.uses++ > 0 && scene.has('tokens-expire')) {
      return refuse(401, isCommerce ? 'COM_00003' : 'OVP_00006', 'The user token has expired.');
    }
    const given = answer(request, token.user);
    if (!scene.has('tokens-renewed')) return given;
    const { status, body, headers: others } = given instanceof Answer ? given : new Answer(200, given);
    return new Answer(status, body, { ...others, 'X-ZelOTT-UserToken': issueToken(token.user) });
  };

/** Answers only requests that carry the host's signature over what has arrived. */
export const signed =
  (answer: Routes[string]): Routes[string] =>
  (request) => {
    const { method, path, search, headers, body } = request;
    const parts = Object.fromEntries(
      [...(headers['x-zel-signature'] ?? '').matchAll(/(\w+)="([^"]*)"/g)].map(([, name, value]) => [name, value]),
    ) as Record<'client' | 'signature' | 'timestamp' | 'version', string>;
    const signature = sign({
      status: '',
      method,
      path: method === 'GET' ? path + search : path,
      headers: Object.keys(headers)
        .filter((name) => name.startsWith('x-zelott'))
        .sort()
        .map((name) => `${name}: ${headers[name]}\n`)
        .join(''),
      payload: body && (method === 'POST' || method === 'PUT') ? JSON.stringify(body) : '',
      ...parts,
    });
    return parts.signature === signature ? answer(request) : refuse(403, 'OVP_00306', 'The signature is wrong.');
  };

/** Answers only who asks for the operation's own media type. */
export const asking =
  (mediaType: string, answer: Routes[string]): Routes[string] =>
  (request) =>
    request.headers.accept === mediaType ? answer(request) : refuse(406, 'OVP_00000', `This is ${mediaType}.`);
