import type { LightstreamerClient, Subscription } from 'lightstreamer-client-web';
import { inBackground, logObject } from '../../foundation/logObject';
import type { IpnPayload } from '../../host/records/notices';

/** The push client's library. It is handed in, so that it loads only for who uses the channel. */
type PushLibrary = { LightstreamerClient: typeof LightstreamerClient; Subscription: typeof Subscription };
type Audience = Record<'provider' | 'proposition' | 'territory' | 'device' | 'platform' | 'version', string | null>;
type OnMessage = (payload: IpnPayload) => Promise<void>;

function createChannel({ LightstreamerClient, Subscription }: PushLibrary, audience: Audience, endpoint?: string) {
  const client = new LightstreamerClient(undefined, 'IPN');
  let isOver = false;
  client.addListener({ onServerError: (code) => logObject({ code }, 'lightstreamer connect error') });

  return {
    /** Goes on by itself when the network fails. A channel that was disconnected stays so. */
    connect(token: string, authScheme: string | null): void {
      if (isOver) return;
      const { connectionDetails } = client;
      connectionDetails.setServerAddress(endpoint!);
      connectionDetails.setUser(authScheme!);
      connectionDetails.setPassword(token);
      client.connect();
    },

    /** Also before the channel is connected. Gives the function that ends the subscription. */
    subscribe(context: unknown, onMessage: OnMessage): () => void {
      const item = encodeURIComponent(JSON.stringify({ ...audience, context }));
      const subscription = new Subscription('DISTINCT', [item], ['payload']);
      const receive = async (text: string | null) => onMessage(JSON.parse(text!) as IpnPayload);
      subscription.addListener({
        onItemUpdate: (update) => inBackground(receive(update.getValue('payload')), 'notice'),
        onSubscriptionError: (code) => logObject({ code }, 'lightstreamer subscription error'),
      });
      client.subscribe(subscription);
      return () => client.unsubscribe(subscription);
    },

    sendMessage: (record: object): void => client.sendMessage(JSON.stringify(record)),

    disconnect(): void {
      isOver = true;
      client.disconnect();
    },
  };
}

let current: ReturnType<typeof createChannel> | undefined;

/** Gives the current channel to the push server, if there is one yet. */
export const InProductNotificationsService = Object.assign(() => current, {
  createInstance(...settings: Parameters<typeof createChannel>): void {
    current?.disconnect();
    current = createChannel(...settings);
  },
});
