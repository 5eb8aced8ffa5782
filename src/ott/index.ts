// Each name by itself: with "export *" a device would load every file here at the first import.
export { defaultStatusCodeCheck, logDefaultServerError, type SanitisingRule, sanitiseInput } from './answers';
export { type CacheManagerOptions, type CacheStore, cacheManager, clearResponseCache } from './cacheManager';
export { CompositeImages } from './compositeImages';
export { Browser, Cookies } from './cookies';
export { jwtRequestDecorator, proxyRequestDecorator, simplifiedRequestDecorator } from './decorators';
export {
  ArgumentError,
  ArgumentIsNullError,
  ArgumentIsNullOrUndefinedError,
  ArgumentOutOfRangeError,
  ArgumentTypeMismatchError,
  getErrorCode,
  getErrorMessage,
  InvalidOperationError,
  isSuccess,
  OttError,
  type Sanitiser,
  UnhandledServiceResponseError,
} from './errors';
export { transformJsonObjectToFormData } from './formData';
export {
  buildOttHeaders,
  findHeaderIgnoreCase,
  getCaseInsensitiveKey,
  getZelOTTAgentHeader,
  type OttHeaderValues,
  ottHeaderConstants,
  ottTokenValueConstants,
  prefixHeaders,
  resetScenarioHeaders,
  setScenarioHeaders,
  updateUserTokenFromResponse,
} from './headers';
export { inMemoryCache } from './inMemoryCache';
export { AbstractFactoryService, lazySingleton } from './lazySingleton';
export { type LoggingService, loggingService } from './loggingService';
export { mergePPT } from './mergePPT';
export { OttTimeService, type TimeRecord, type TimeServiceConfig } from './OttTimeService';
export { ottRequestBuilder, type Signed, timeService } from './ottRequestBuilder';
export {
  type Answer,
  failAnonymously,
  type HeaderMap,
  headersToSend,
  type RequestFailure,
  type RequestFunction,
  type RequestOptions,
  request,
} from './request';
export {
  ACTIVATION_SERVICE,
  BOOKMARK_SERVICE,
  BT_PARTNERS_SERVICE,
  COMPANION_SERVICE,
  CREDIT_SERVICE,
  PARENTAL_CONTROL_SERVICE,
  PARENTAL_PIN_SERVICE,
  PAYMENTS_SERVICE,
  PLAYBACK_SERVICE,
  RATINGS_SERVICE,
  SEARCH_SERVICE,
  ZEL_ID_SERVICE,
  ZOV_SERVICE,
} from './serviceIdentifiers';
export { type SingletonAccessor, singleton, singletonFromFactory } from './singleton';
export { getUrlParts, splitUrl, Url, type UrlParts } from './url';
