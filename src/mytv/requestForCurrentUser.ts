import { createSignedRequest, generateSignature } from '../foundation/requests/SignedRequestUtil';
import { rememberUser } from '../identity/currentUser';
import type { RequestFunction } from '../ott';
import { KPZTokenMissingError } from '../ovp/errors';

/**
 * A signed request function for what is done for the user of this moment. It refuses once the user has changed: what was
 * begun for one user must not go out with the token of the next, nor may an answer reach the next.
 */
export function requestForCurrentUser(): RequestFunction {
  const isSameUser = rememberUser();
  const check = () => {
    if (!isSameUser()) throw new KPZTokenMissingError('The user has changed meanwhile');
  };
  const send = createSignedRequest(generateSignature);
  return async (url, options) => {
    check();
    try {
      return await send(url, options);
    } finally {
      check();
    }
  };
}
