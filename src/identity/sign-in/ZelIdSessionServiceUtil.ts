import { ServiceLocator, ServiceTokens } from '../../foundation/ServiceLocator';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import type { SessionService } from '../client/ZelIdService';
import { rememberUser } from '../currentUser';
import { failWith, UI_NOTIFIABLE_ERRORS } from './SignInServiceConstants';

/** Keeps the sign-in token that the identity service gives, under the identifier of its user. */
export function getZelIdSessionService(userIdentifier?: string): SessionService {
  const isSameUser = rememberUser();
  return {
    async set(token) {
      // Whoever has signed out meanwhile stays signed out.
      if (!userIdentifier || !isSameUser()) failWith(UI_NOTIFIABLE_ERRORS.OAUTH_STORE_MISSING);
      return UserCredentialsStorage.setValue(userIdentifier, token);
    },
    onSignOutSuccess: () => Promise.resolve(),
    onSignOutFailure: () => Promise.resolve(),
  };
}

/** Supplies requests with the sign-in token of the moment. */
export const createZelIdTokenService = () => ({
  authScheme: ServiceLocator(ServiceTokens.OVP).authScheme,
  tokenize:
    <Args extends unknown[], Result>(request: (token: string | null, ...args: Args) => Promise<Result>) =>
    async (...args: Args): Promise<Result> =>
      request(await UserCredentialsStorage.getValue(), ...args),
});
