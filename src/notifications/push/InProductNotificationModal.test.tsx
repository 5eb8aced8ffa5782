import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Modal } from 'react-native';
import { paymentMessage } from '../../../simulator/paymentMessage';
import { simulateDevice } from '../../../test/device';
import { initialise } from '../../startup/StartupService';
import { disconnectLightstreamer } from './InAppNotificationService';
import { InProductNotificationModal } from './InProductNotificationModal';

const device = simulateDevice();
const close = () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
const press = (label: string) => () => fireEvent.press(screen.getByText(label));

/** The pages that the host was asked to open. */
const pages = () =>
  device.callsOf('RNViewHelper.startWebView').map(([address]) => String(address).split('/website/')[1]);

const MESSAGE = '1.0|QOR|QORTV|GB|failed-payment|Payment failed|MOBILE|HOME|simulated-device|';

test.each<[string, () => void, string[], string, string]>([
  [
    'leads to a web page',
    press('Update payment'),
    ['gb/payment?IRCT=IPN_failed-payment'],
    'REDIRECT|updatePayment|null|null',
    'Update payment',
  ],
  ['closes', press('Not now'), [], 'NOOP|null|null|null', 'Not now'],
  ['closes with the back key', close, [], 'null|null|null|null', 'null'],
])('%s, once, also without the channel', async (_, leave, opened, button, label) => {
  await initialise();
  disconnectLightstreamer();
  render(<InProductNotificationModal {...paymentMessage} />);
  leave();
  leave();
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toEqual([[true]]));
  expect(pages()).toEqual(opened);
  await waitFor(() => expect(device.callsOf('RNAnalytics.trackAction')).toHaveLength(2));
  expect(device.callsOf('RNAnalytics.trackAction').map(([, , values]) => values)).toEqual([
    { inProductNotification: `${MESSAGE}|||` },
    { inProductNotification: MESSAGE + button, linkDetails: `IPN|home||${label}|click` },
  ]);
});

test('outside Great Britain the page is asked for as it is configured', async () => {
  device.choose({ territory: 'DE' });
  await initialise();
  render(<InProductNotificationModal {...paymentMessage} />);
  press('Update payment')();
  expect(pages()).toEqual(['de/payment']);
});

test('leaves out what is no button, stays for one that it does not know, and closes when one leads nowhere', async () => {
  await initialise();
  const buttons = [
    null as never,
    { label: { de: 'Los' } as never, action: 'NOOP' },
    { label: 'Dance', action: 'DANCE' },
    { label: 'Go', action: 'redirect', attributes: { key1: 'nowhere' } },
  ];
  render(<InProductNotificationModal {...paymentMessage} notification={{ ...paymentMessage.notification, buttons }} />);
  press('Dance')();
  press('Go')();
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toHaveLength(1));
  expect(pages()).toEqual([]);
});

test('without a button that leads out, a tap anywhere does', async () => {
  await initialise();
  const { buttons: _, ...notification } = paymentMessage.notification!;
  render(<InProductNotificationModal {...paymentMessage} notification={notification} />);
  fireEvent.press(screen.getByText(notification.ipnMessageBody!.short!));
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toHaveLength(1));
});

test('closes also when its campaign is no text that an address can hold', async () => {
  await initialise();
  const information = { ...paymentMessage.information, acmCampaignId: '\ud800' };
  render(<InProductNotificationModal {...paymentMessage} information={information} />);
  press('Update payment')();
  await waitFor(() => expect(device.callsOf('RNViewHelper.finishWithFlag')).toHaveLength(1));
});
