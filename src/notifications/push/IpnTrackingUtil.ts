import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../../foundation/analytics/TrackingUtil';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { DeviceIdentifier } from '../../host/device';
import type { IpnButton, IpnPayload } from '../../host/records/notices';

const { SECTION_TYPES, TRACK_ACTIONS, INTERACTION_TYPE, SCREEN_NAME } = AnalyticsConstants;

function track(localVariables: Record<string, string>): void {
  const sections = [{ sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: 'ipn' }];
  Analytics.trackAction(TRACK_ACTIONS.LINK_CLICK, sections, localVariables);
}

/** A missing value is written as "null". */
const join = (fields: readonly (string | null | undefined)[]) => fields.map((field) => String(field ?? null)).join('|');

async function describe({ information, notification }: IpnPayload): Promise<string> {
  return join([
    information?.ipnActivityTypeVersion,
    getConfigValue(ConfigConstants.PROVIDER),
    getConfigValue(ConfigConstants.PROPOSITION),
    getConfigValue(ConfigConstants.TERRITORY),
    information?.acmCampaignId,
    notification?.ipnFormTitle,
    notification?.devicePlatformModel,
    notification?.applicationContext,
    await DeviceIdentifier.getDeviceID().catch(() => null),
  ]);
}

export async function trackIPNShown(payload: IpnPayload): Promise<void> {
  track({ inProductNotification: `${await describe(payload)}||||` });
}

/** Without a button the notice was left by the system's own way. */
export async function trackIPNInteraction(payload: IpnPayload, button?: IpnButton): Promise<void> {
  const { key1, key2, key3 } = button?.attributes ?? {};
  track({
    inProductNotification: `${await describe(payload)}|${join([button?.action, key1, key2, key3])}`,
    linkDetails: buildLinkDetails('IPN', SCREEN_NAME.HOME, '', join([button?.label]), INTERACTION_TYPE.CLICK),
  });
}
