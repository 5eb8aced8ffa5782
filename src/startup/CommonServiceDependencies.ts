import { AsyncStorageWrapper } from '../foundation/storage/AsyncStorageWrapper';
import { serviceLocator } from '../foundation/requests/clientDependencies';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { HmacSignatureService } from '../foundation/requests/HmacSignatureService';
import { isConnected } from '../foundation/NetworkUtil';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { generateSignature } from '../foundation/requests/SignedRequestUtil';
import { getEpochTime } from '../foundation/time/TimeService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { loggingService as createLoggingService, ottRequestBuilder, request, simplifiedRequestDecorator } from '../ott';
import { userTokenCacheAdapter } from './userTokenCacheAdapter';

/** For callers that expect a promise. A getter that throws still does so at the call. */
export const asyncify =
  <Result>(syncFunction: () => Result) =>
  (): Promise<Awaited<Result>> =>
    Promise.resolve(syncFunction());

/** Gives the client libraries what they use of the app. */
export function initialise(): void {
  const decorator = simplifiedRequestDecorator({ request });
  const loggingService = createLoggingService();
  const timeService = { getUnixTime: asyncify(() => getEpochTime() * 1000) };
  const hmacSignatureService = new HmacSignatureService({ generateSignature, validationTolleranceInSeconds: 600 });
  const networkInformationService = { isInternetConnected: asyncify(isConnected) };
  Object.assign(serviceLocator, {
    simplifiedRequestDecorator: decorator,
    loggingService,
    timeService,
    hmacSignatureService,
    asyncCache: {
      getValue: AsyncStorageWrapper.getItem,
      setValue: AsyncStorageWrapper.setItem,
      removeValue: AsyncStorageWrapper.removeItem,
    },
    userTokenCache: userTokenCacheAdapter({ timeService, userTokenCache: OttTokenStorage }),
    oauthTokenCache: UserCredentialsStorage,
    networkInformationService,
    configService: { getConfigValue },
    ottRequestBuilder: ottRequestBuilder({
      request: decorator.simplifiedRequest,
      timeService,
      hmacSignatureService,
      networkInformationService,
      loggingService,
    }),
  } satisfies Partial<typeof serviceLocator>);
}
