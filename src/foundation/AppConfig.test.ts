import { configureHost } from '../../simulator/nativeModules';
import { AppConfig } from './AppConfig';

test('follows the host at each use', () => {
  configureHost({ environment: 'internal', build: 'debug', territory: 'IE' });
  expect(AppConfig).toMatchObject({
    isInternalEnv: true,
    isDebugEnv: true,
    DEFAULT_SERVER: { GB: 'E2E', IE: 'E2E' },
    VALID_SERVERS: { GB: ['E2E'], IE: ['E2E', 'DEV'] },
  });
  const islands = AppConfig.getStageEndpointForLabel();

  configureHost({ environment: 'production', build: 'release', territory: 'IT' });
  expect(AppConfig).toMatchObject({
    isInternalEnv: false,
    isReleaseEnv: true,
    DEFAULT_SERVER: { IT: 'PROD' },
    VALID_SERVERS: { IE: ['PROD'], IT: ['PROD'] },
  });
  expect(AppConfig.getStageEndpointForLabel()).toMatch(/^https:.*\/adapter-talvo\/v3\/labels$/);
  expect(AppConfig.getStageEndpointForLabel()).not.toBe(islands);
});
