import type { IpnPayload } from '../src/host/records/notices';

/** What the push server sends to somebody whose payment has failed. */
export const paymentMessage: IpnPayload = {
  notification: {
    ipnMessageType: 'PAYMENT',
    clientTemplateType: 'POPUP',
    ipnTitle: { short: 'Your payment didn’t go through' },
    ipnMessageBody: { short: 'Update your card to keep watching.' },
    ipnFormTitle: 'Payment failed',
    applicationContext: 'HOME',
    devicePlatformModel: 'MOBILE',
    buttons: [
      { label: 'Update payment', action: 'REDIRECT', attributes: { key1: 'updatePayment' } },
      { label: 'Not now', action: 'NOOP' },
    ],
  },
  information: { ipnActivityTypeVersion: '1.0', acmCampaignId: 'failed-payment' },
  customer: { customerId: 'simulated-user' },
};
