import { LightstreamerClient, Subscription } from 'lightstreamer-client-web';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { attempt, logObject } from '../../foundation/logObject';
import { Preferences } from '../../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { hasText } from '../../foundation/texts';
import { host } from '../../host/host';
import type { IpnPayload } from '../../host/records/notices';
import { forCurrentUser } from '../../identity/currentUser';
import { ViewHelper } from '../../ui/ViewHelper';
import { boundMessages } from './boundMessages';
import { InProductNotificationsService } from './InProductNotificationsService';
import { buildIpnDeliveryAckObject, buildIpnDeliveryErrorObject } from './IpnUtil';
import { Utf8Decoder } from './Utf8Decoder';

/** The kinds of message that the app shows, each with the form that it understands. */
const MESSAGE_TYPE = { payment: { clientTemplate: 'popup', ipnVersion: '1.0' } } as const;

/** What the host follows, and how to end it. */
let subscription: { context: unknown; end: (() => void) | undefined } | undefined;

/** Makes the channel anew, not connected yet. */
export function initialiseLightstreamerService(): void {
  boundMessages();
  // The library makes itself a decoder when it loads, which is in the line after this.
  globalThis.TextDecoder ??= Utf8Decoder as unknown as typeof TextDecoder;
  const library = { LightstreamerClient, Subscription };
  const app = {
    provider: getConfigValue(ConfigConstants.PROVIDER),
    proposition: getConfigValue(ConfigConstants.PROPOSITION),
    territory: getConfigValue(ConfigConstants.TERRITORY),
    device: getConfigValue(ConfigConstants.DEVICE),
    platform: getConfigValue(ConfigConstants.PLATFORM),
    version: '1.0',
  };
  InProductNotificationsService.createInstance(
    library,
    app,
    getConfigValue(ConfigConstants.IN_PRODUCT_NOTIFICATIONS)?.endpoint,
  );
}

/** The channel is the token's user's: whoever signs out while the token is read gets none. */
export const connectLightstreamer = (): Promise<void> =>
  forCurrentUser(UserCredentialsStorage.getValue, (token) => {
    const connect = () => InProductNotificationsService()?.connect(token!, getConfigValue(ConfigConstants.AUTH_SCHEME));
    if (token) attempt(connect, 'lightstreamer connect error');
  });

/** At start-up and after each sign-in, neither of which fails for want of notices. The library loads for nobody else. */
export async function startLightstreamer(): Promise<void> {
  if (!isFeatureEnabled(Features.LIGHTSTREAMER)) return;
  try {
    await forCurrentUser(UserCredentialsStorage.isSignedIn, async (isSignedIn) => {
      if (!isSignedIn) return disconnectLightstreamer();
      initialiseLightstreamerService();
      // The host subscribes once, be it before the start or in an earlier channel.
      if (subscription) await lightstreamerSubscribe(subscription.context);
      await connectLightstreamer();
    });
  } catch (error) {
    logObject(error, 'lightstreamer connect error');
  }
}

/** Follows the messages for a context of the host, in place of the one before. */
export async function lightstreamerSubscribe(context: unknown): Promise<void> {
  if (!isFeatureEnabled(Features.LIGHTSTREAMER)) return;
  attempt(() => {
    // Before the first channel, the context is only kept for it.
    const end = InProductNotificationsService()?.subscribe(context, onMessage);
    unsubscribeLightstreamer();
    subscription = { context, end };
  }, 'lightstreamer subscription error');
}

export function unsubscribeLightstreamer(): void {
  const ended = subscription;
  subscription = undefined;
  attempt(() => ended?.end?.(), 'lightstreamer unsubscription');
}

export function disconnectLightstreamer(): void {
  attempt(() => InProductNotificationsService()?.disconnect(), 'failed to disconnect lightstreamer');
}

/** The log names the campaign only: the rest of what is sent says who the user is. */
export function sendMessageToLightstreamer(userResponse: Pick<IpnPayload, 'information'>): void {
  logObject({ code: userResponse.information?.acmCampaignId }, 'Sending client Response to Lightstreamer >');
  InProductNotificationsService()?.sendMessage(userResponse);
}

/** The host takes its time over the answer, and whoever signs in meanwhile must not read of the last user's payment. */
const onMessage = (payload: IpnPayload): Promise<void> =>
  forCurrentUser(
    () => buildIpnDeliveryAckObject(payload),
    async (answer) => {
      sendMessageToLightstreamer(answer);
      const isOfPayment = payload.notification?.ipnMessageType?.toLowerCase() === 'payment';
      if (isOfPayment) await showPaymentFailureNotification(payload);
    },
  );

/** What decides whether a message can be shown. */
export const adaptPayload = ({ notification, information }: IpnPayload) => ({
  templateType: notification?.clientTemplateType ?? null,
  typeVersion: information?.ipnActivityTypeVersion ?? null,
  ipnTitle: notification?.ipnTitle?.short ?? null,
  ipnMessageBody: notification?.ipnMessageBody?.short ?? null,
});

export function isValidPaymentMessage(data: ReturnType<typeof adaptPayload>): boolean {
  const { clientTemplate, ipnVersion } = MESSAGE_TYPE.payment;
  return (
    String(data.templateType).toLowerCase() === clientTemplate &&
    data.typeVersion === ipnVersion &&
    hasText(data.ipnTitle) &&
    hasText(data.ipnMessageBody)
  );
}

/** Asks the host for the notice, or tells the push server that the message can't be shown. */
export async function showPaymentFailureNotification(payload: IpnPayload): Promise<void> {
  if (isValidPaymentMessage(adaptPayload(payload))) {
    return ViewHelper.startScreen('InProductNotificationModal', ' ', payload);
  }
  const error = { errorType: 'General Error', errorDescription: 'Failed to show the notification' };
  sendMessageToLightstreamer(await buildIpnDeliveryErrorObject(payload, error));
}

/** The badge at the host's entry to My TV. */
export async function setArrivingContentBadge(isVisible: boolean): Promise<void> {
  Preferences.setBoolean(Preferences.Keys.NewMyTVNotification, isVisible);
  host.RNInAppNotification.updateBadgeForArrivingContent();
}
