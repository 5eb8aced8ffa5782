import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { buyer, getPurchases } from '../../simulator/appStore';
import { nativeModules } from '../../simulator/nativeModules';
import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { openShop } from '../../test/shop';
import { Root } from '../entry/Root';
import { createOVPPartnersManagerService } from '../ovp/OvpService';
import { PATIENCE } from '../foundation/patience';
import { appStateChanged } from '../state/app';
import { getStore } from '../state/store';
import { InAppPurchaseScreen } from './InAppPurchaseScreen';
import { LoadingOverlay } from './LoadingOverlay';

const device = simulateDevice();
const alert = jest.spyOn(Alert, 'alert');
const settle = () => act(() => device.settle());

const PAGE = 'qortv:watch:sports:passes:';
let shop: Awaited<ReturnType<typeof openShop>>;
beforeEach(async () => {
  alert.mockClear();
  shop = await openShop(device);
});

async function show(classification: string) {
  render(
    <Root>
      <InAppPurchaseScreen classification={classification} />
    </Root>,
  );
  await settle();
}
const dismissals = () => device.callsOf('RNInAppPurchase.dismiss').length;
const stages = () =>
  device.callsOf('RNAnalytics.trackState').map(([, variables]) => (variables as { pName: string }).pName);
const press = (index: number) => act(() => alert.mock.lastCall![2]![index]!.onPress!());

test('sells the passes of a kind of content, and closes when one is bought', async () => {
  const answers = ['cancel', 'buy'] as const;
  let purchases = 0;
  buyer.confirm = async () => answers[purchases++]!;
  await show('SPORTS');
  const titles = await screen.findAllByTestId('title');
  expect(titles.map(({ props }) => props.children as string)).toEqual(['Sports', 'Sports Day']);

  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(dismissals()).toBe(0);
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(dismissals()).toBe(1);
  expect(stages()).toEqual(expect.arrayContaining(['buy-pass', 'buy-pass-purchased'].map((name) => PAGE + name)));
});

test('stays open while the receipt of an earlier purchase is refused for good', async () => {
  buyer.confirm = async () => 'buy';
  shop.choose({ scene: ['failing'], only: 'processTransactions', failure: '409 BFW_0001' });
  await show('SPORTS');
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(dismissals()).toBe(1);
  screen.unmount();
  await show('SPORTS');
  expect(dismissals()).toBe(1);

  // Who buys again is told again, and pays once.
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(dismissals()).toBe(2);
  expect(device.callsOf('RNInAppPurchase.onReceiptValidationError')).toHaveLength(2);
  shop.choose();
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test('a pass that the user holds is shown as held, also one that he buys elsewhere meanwhile', async () => {
  await show('ENTERTAINMENT');
  expect(screen.getByText(/^Renews on .*QORTV\)$/)).toBeTruthy();
  expect(screen.queryByTestId('start_trial_button')).toBeNull();
  screen.unmount();

  await show('SPORTS');
  expect(screen.queryByTestId('held')).toBeNull();
  act(() => void getStore().dispatch(appStateChanged('background')));
  const transaction = btoa(JSON.stringify({ productIdentifier: 'qortv.sports.month.subs.01' }));
  const service = createOVPPartnersManagerService();
  await act(() => service.processTransaction({ transactions: [{ transaction }] }, 'ITUNES'));
  act(() => void getStore().dispatch(appStateChanged('active')));
  await settle();
  expect(screen.getAllByTestId('held')).toHaveLength(1);
  expect(screen.queryByText('£33.99 per month')).toBeNull();
});

test.each([
  ['the passes held', 'availableproducts'],
  ['the passes on sale', 'promotions'],
])('sells nothing while %s can’t be had', async (_, only) => {
  shop.choose({ scene: ['failing'], only });
  await show('SPORTS');
  expect(alert.mock.lastCall![0]).toBe("We couldn't load the memberships. Please try again.");
});

test('a payments service that is silent keeps nobody waiting for what he holds', async () => {
  const patience = jest.replaceProperty(PATIENCE, 'passesHeld', 300 as never);
  const { letGo } = holdAnswers('availableproducts');
  render(<InAppPurchaseScreen classification="SPORTS" />, { wrapper: Root });
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe("We couldn't load the memberships. Please try again."));
  letGo();
  patience.restore();
});

test('the screen can be closed, but not while a pass is being bought', async () => {
  let decide = (_: 'cancel') => {};
  buyer.confirm = () => new Promise((resolve) => (decide = resolve));
  await show('SPORTS');
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  fireEvent.press(screen.UNSAFE_getByType(LoadingOverlay));
  expect(screen.queryByTestId('close_button')).toBeNull();
  expect(dismissals()).toBe(0);
  decide('cancel');
  await settle();
  fireEvent.press(screen.getByTestId('close_button'));
  expect(dismissals()).toBe(1);
});

test('sells nothing to whoever is signed out', async () => {
  await nativeModules.RNUserCredentialStorage.removeOAuthToken();
  await show('SPORTS');
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(alert.mock.lastCall![0]).toBe('Sign in to see your QOR Membership');
  expect(device.callsOf('RNZelStoreKit.purchaseProduct')).toEqual([]);
  press(0);
  expect(dismissals()).toBe(1);
});

test('offers another try when the passes can’t be loaded', async () => {
  shop.choose({ scene: ['failing'], only: 'promotions' });
  await show('SPORTS');
  expect(alert.mock.lastCall![0]).toBe("We couldn't load the memberships. Please try again.");
  expect(screen.queryByTestId('close_button')).toBeNull();

  press(0);
  await settle();
  expect(alert).toHaveBeenCalledTimes(2);
  shop.choose();
  press(0);
  await settle();
  expect(screen.getAllByTestId('title')).toHaveLength(2);
  expect(alert).toHaveBeenCalledTimes(2);
});

test('closes when there is no pass for the content', async () => {
  await show('GARDENING');
  expect(alert.mock.lastCall![2]).toHaveLength(1);
  press(0);
  expect(dismissals()).toBe(1);
});
