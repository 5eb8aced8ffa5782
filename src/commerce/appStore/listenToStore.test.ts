import { getPurchases } from '../../../simulator/appStore';
import { simulateDevice } from '../../../test/device';
import { openShop } from '../../../test/shop';
import { finishEarlierPurchases } from './listenToStore';
import { purchaseProduct } from './purchaseProduct';

const device = simulateDevice();

test('what was paid for before the app was closed is handed over at the next start, without any screen', async () => {
  await openShop(device);
  purchaseProduct({ productId: 'qortv.kids.month.subs.01', passName: 'Kids' });
  await device.settle();
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);

  finishEarlierPurchases();
  await device.settle();
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
  expect(device.callsOf('RNInAppPurchase.onPurchaseSuccess')).toEqual([[{ passName: 'Kids' }]]);
});
