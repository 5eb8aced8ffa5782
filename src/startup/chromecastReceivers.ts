import { AppConfig } from '../foundation/AppConfig';

/**
 * The receiver applications that testers cast to, by environment, each with its name. Eight hexadecimal characters
 * identify one. Deployment settings: the values are examples.
 */
export const CHROMECAST_APP_ID_STAGE_DEVELOP = 'A1B20001';
export const CHROMECAST_APP_ID_E2E_DEVELOP = 'A1B20002';

type Receiver = { env: string; id: string };
const named = (env: string, ...ids: string[]): Receiver[] => ids.map((id) => ({ env, id }));

export function getChromecastAppIds(): Receiver[] {
  if (AppConfig.BUILD_PROPOSITION !== 'QORTV') return [];
  if (AppConfig.isProductionEnv) {
    return [
      ...named('prod', 'A1B20101', 'A1B20102', 'A1B20103', 'A1B20104', 'A1B20105', 'A1B20106', 'A1B20107', 'A1B20108'),
      ...named('prod', 'A1B20109', 'A1B2010A', 'A1B2010B', 'A1B2010C', 'A1B2010D', 'A1B2010E', 'A1B2010F'),
      ...named('prod-develop-mqsdk', 'A1B20110'),
      ...named('prod-release-candidate', 'A1B20111'),
      ...named('prod-castsdk-preview', 'A1B20112'),
    ];
  }
  if (AppConfig.isStageEnv) return named('stage', CHROMECAST_APP_ID_STAGE_DEVELOP, 'A1B20201');
  if (AppConfig.isInternalEnv) {
    return [
      ...named('e2e-live', 'A1B20301'),
      ...named('e2e-develop', CHROMECAST_APP_ID_E2E_DEVELOP),
      ...named('e2e-release-candidate', 'A1B20302'),
      ...named('e2e', 'A1B20303', 'A1B20304', 'A1B20305'),
    ];
  }
  return [];
}
