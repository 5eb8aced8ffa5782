import { AppConfig } from '../foundation/AppConfig';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Preferences } from '../foundation/storage/Preferences';
import { host } from '../host/host';
import { isIOS } from '../host/platform';

/** The host's cast support reads the receiver application from this preference. */
const PREFERENCE = 'chromecastAppId';

/** The receivers that testers cast to: eight hexadecimal characters each. Example values, for a deployment to replace. */
export const CHROMECAST_APP_ID_STAGE_DEVELOP = 'A1B20001';
export const CHROMECAST_APP_ID_E2E_DEVELOP = 'A1B20002';

export const getChromecastAppId = () => Preferences.getStringValue(PREFERENCE);
export const setChromecastAppId = (id: string | null) => Preferences.setString(PREFERENCE, id);

type Receiver = Readonly<{ env: string; id: string }>;
const named = (env: string, ...ids: string[]): Receiver[] => ids.map((id) => ({ env, id }));

function getReceiversOfEnvironment(): Receiver[] {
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

/** @public For a tester's screen to choose from: the configured receiver, then those of the build's environment. */
export function getChromecastAppIds(): Receiver[] {
  const configured = getConfigValue(ConfigConstants.CHROMECAST_APP_ID);
  return [...(configured ? named('live', configured) : []), ...getReceiversOfEnvironment()];
}

/** A release takes the configured receiver; other builds keep what a tester chose. */
export async function initialise(): Promise<void> {
  const configured = getConfigValue(ConfigConstants.CHROMECAST_APP_ID);
  if (AppConfig.isReleaseEnv) return setChromecastAppId(configured);
  if (await getChromecastAppId().catch(() => null)) return;
  if (AppConfig.isStageEnv) setChromecastAppId(CHROMECAST_APP_ID_STAGE_DEVELOP);
  else if (AppConfig.isInternalEnv) setChromecastAppId(CHROMECAST_APP_ID_E2E_DEVELOP);
  else setChromecastAppId(configured);
}

export const notifyNativeChromecastAppIdIsReadyToUse = async () =>
  isIOS() ? host.RNInitialisation.chromecastAppIdIsReadyToUse() : undefined;
