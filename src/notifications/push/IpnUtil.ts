import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { getCurrentInstantIso8601 } from '../../foundation/time/DateUtil';
import { DeviceIdentifier } from '../../host/device';
import type { IpnButton, IpnPayload } from '../../host/records/notices';

/** What every answer echoes of the message that it answers. */
const echo = ({ notification, information, customer }: IpnPayload) => ({
  information: {
    ...information,
    ipnFormTitle: notification?.ipnFormTitle ?? null,
    ipnMessageType: notification?.ipnMessageType ?? null,
  },
  target: { customer: customer ?? null, devicePlatformModel: notification?.devicePlatformModel ?? null },
});

async function place({ notification }: IpnPayload) {
  const deviceId = await DeviceIdentifier.getDeviceID();
  return { applicationContext: notification?.applicationContext ?? null, deviceId };
}

/** Tells the push server that a message has arrived. */
export async function buildIpnDeliveryAckObject(payload: IpnPayload) {
  const receiver = await place(payload);
  const { information, target } = echo(payload);
  const activityTimestamp = getCurrentInstantIso8601();
  return {
    originatingSystem: 'LIGHTSTREAMER_DATA_ADAPTER',
    activityType: 'IPN_DELIVERY_STATUS',
    provider: getConfigValue(ConfigConstants.PROVIDER),
    proposition: getConfigValue(ConfigConstants.PROPOSITION),
    providerTerritory: getConfigValue(ConfigConstants.TERRITORY),
    activityTimestamp,
    information,
    response: { deliverySuccess: { deliverySuccessDateTime: activityTimestamp, ...receiver } },
    target,
  };
}

async function buildAnswer<Response extends object>(payload: IpnPayload, response: Response) {
  const receiver = await place(payload);
  const { information, target } = echo(payload);
  return {
    information,
    response: { delivered: { responseDateTime: getCurrentInstantIso8601(), ...receiver }, ...response },
    target,
  };
}

/** Tells the push server that a message was not shown. */
export const buildIpnDeliveryErrorObject = (
  payload: IpnPayload,
  error: Record<'errorType' | 'errorDescription', string>,
) => buildAnswer(payload, { error });

/** Tells the push server what the user chose: a button, or to leave the notice without one. */
export const buildIpnCustomerActionObject = (payload: IpnPayload, button?: IpnButton | null) =>
  buildAnswer(payload, { customerResponse: button ?? { label: 'escape', action: 'escape' } });
