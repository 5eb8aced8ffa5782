// All that tests in Node use, as one module, so that they share its state.
export { SLOW_ANSWER_MS } from './backend/router';
export { startBackend } from './backend/server';
export { clearCookies } from './cookies';
export { buyer, getPurchases } from './appStore';
export { hideExpectedFailures } from './expectedFailures';
export { deliverEvents } from './hostEvents';
export { createAsyncStorage, default as asyncStorage } from './libraries/async-storage';
export * as netInfo from './libraries/netinfo';
export { loadSqlite, open } from './libraries/op-sqlite';
export { configureHost, nativeModules, onHostCall } from './nativeModules';
export { simulatedFetch } from './network';
export { paymentMessage } from './paymentMessage';
export { randomFrom } from './random';
export { defaults, screenSize } from './settings';
export { clearStorage } from './storage';
export { copyDevice, restoreDevice } from './deviceCopy';
export { keepDownload } from './downloads';
export { tvBox } from './tvBox';
