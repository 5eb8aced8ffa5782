import { AppConfig } from '../foundation/AppConfig';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Preferences } from '../foundation/storage/Preferences';
import { host } from '../host/host';
import { isIOS } from '../host/platform';

/** The host's cast support reads the receiver application from this preference. */
const PREFERENCE = 'chromecastAppId';

/** What testers cast to, by environment: example values, for a deployment to replace. */
export const CHROMECAST_APP_ID_STAGE_DEVELOP = 'A1B20001';
export const CHROMECAST_APP_ID_E2E_DEVELOP = 'A1B20002';

export const getChromecastAppId = () => Preferences.getStringValue(PREFERENCE);
export const setChromecastAppId = (id: string | null) => Preferences.setString(PREFERENCE, id);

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
