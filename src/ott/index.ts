// Each name by itself: with "export *" a device would load every file here at the first import.
export { defaultStatusCodeCheck, logDefaultServerError, type SanitisingRule, sanitiseInput } from './answers';
export { type CacheItem, type CacheStore, cacheManager, clearResponseCache } from './cacheManager';
export { Cookies } from './cookies';
export { simplifiedRequestDecorator } from './decorators';
export {
  ArgumentError,
  InvalidOperationError,
  OttError,
  UnhandledServiceResponseError,
} from './errors';
export { transformJsonObjectToFormData } from './formData';
export {
  buildOttHeaders,
  findHeaderIgnoreCase,
  type OttHeaderValues,
  ottHeaderConstants,
  ottTokenValueConstants,
  prefixHeaders,
  updateUserTokenFromResponse,
} from './headers';
export { inMemoryCache } from './inMemoryCache';
export { lazySingleton } from './lazySingleton';
export { type LoggingService, loggingService } from './loggingService';
export { mergePPT } from './mergePPT';
export { OttTimeService, TIME_ENDPOINT, type TimeRecord, type TimeServiceConfig } from './OttTimeService';
export { ottRequestBuilder, type Signed } from './ottRequestBuilder';
export {
  type Answer,
  anonymously,
  type HeaderMap,
  headersToSend,
  isAnonymous,
  isSuccess,
  type RequestFailure,
  type RequestFunction,
  type RequestOptions,
  request,
  TIME_LIMITS,
} from './request';
export { ZEL_ID_SERVICE } from './serviceConstants';
export { singleton, singletonFromFactory } from './singleton';
export { splitUrl } from './url';

// What the app itself doesn't use of the libraries; other clients of the services do.

/** @public What the response cache is made with, and what a request through it gives. */
export type { CacheManagerOptions, ExecuteRequestResult } from './cacheManager';
/** @public Addresses of pictures in a size, a format and a quality. */
export { CompositeImages } from './compositeImages';
/** @public For clients that keep their cookies in a window. */
export { Browser } from './cookies';
/** @public For requests with a fixed token, and for those that go through a relay. */
export { jwtRequestDecorator, proxyRequestDecorator } from './decorators';
/** @public The wrong uses of the libraries, and what an answer tells of a refusal. */
export {
  ArgumentIsNullError,
  ArgumentIsNullOrUndefinedError,
  ArgumentOutOfRangeError,
  ArgumentTypeMismatchError,
  commonErrorTypes,
  getErrorCode,
  getErrorMessage,
} from './errors';
/** @public Single headers, and the scenario that tests ask the back ends for. */
export { getCaseInsensitiveKey, getZelOTTAgentHeader, resetScenarioHeaders, setScenarioHeaders } from './headers';
/** @public Where the factories of services are registered that are made when first asked for. */
export { AbstractFactoryService } from './lazySingleton';
/** @public The device's clock, for clients without a better one. */
export { timeService } from './ottRequestBuilder';
/** @public What a failed request rejects with. */
export { RequestException } from './request';
/** @public The keys of `AbstractFactoryService`, and the codes of refusals. */
export {
  ACTIVATION_SERVICE,
  BOOKMARK_SERVICE,
  BT_PARTNERS_SERVICE,
  COMPANION_SERVICE,
  CREDIT_SERVICE,
  ottErrorConstants,
  PARENTAL_CONTROL_SERVICE,
  PARENTAL_PIN_SERVICE,
  PAYMENTS_SERVICE,
  PLAYBACK_SERVICE,
  RATINGS_SERVICE,
  SEARCH_SERVICE,
  ZOV_SERVICE,
} from './serviceConstants';
/** @public The parts of an address. */
export { getUrlParts, Url } from './url';
