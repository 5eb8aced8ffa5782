import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { buyer } from '../../simulator/appStore';
import { simulateDevice } from '../../test/device';
import { openShop } from '../../test/shop';
import { Root } from '../entry/Root';
import { InAppPurchaseScreen } from './InAppPurchaseScreen';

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

  // Who buys again is told again.
  fireEvent.press(screen.getByText('£11.98 '));
  await settle();
  expect(dismissals()).toBe(2);
  expect(device.callsOf('RNInAppPurchase.onReceiptValidationError')).toHaveLength(2);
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
