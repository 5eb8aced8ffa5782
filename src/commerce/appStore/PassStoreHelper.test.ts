import type * as Storage from '../../../simulator/storage';
import type * as Services from '../../../test/services';
import type * as DeviceRecord from '../../identity/deviceRecord';
import type * as Store from '../../state/store';
import type * as StoreKit from '../../state/storeKit';
import type * as PassStoreHelper from './PassStoreHelper';

const disk = new Map<string, string>();
/** How many more texts the device stores before the app is closed. */
let writes: number;

/** The app as it is opened again, with somebody signed in. */
async function open(user: string): Promise<typeof PassStoreHelper> {
  writes = Infinity;
  let modules!: typeof PassStoreHelper & typeof DeviceRecord & typeof Store & typeof StoreKit;
  jest.isolateModules(() => {
    jest.requireActual('../../../test/setup');
    jest.requireActual<typeof Storage>('../../../simulator/storage').keepIn({
      getItem: (key) => disk.get(key) ?? null,
      setItem: (key, text) => void (writes-- > 0 && disk.set(key, text)),
      removeItem: (key) => void (writes-- > 0 && disk.delete(key)),
      keys: () => [...disk.keys()],
      clear: () => disk.clear(),
    });
    jest.requireActual<typeof Services>('../../../test/services').registerServices();
    modules = {
      ...jest.requireActual<typeof DeviceRecord>('../../identity/deviceRecord'),
      ...jest.requireActual<typeof Store>('../../state/store'),
      ...jest.requireActual<typeof StoreKit>('../../state/storeKit'),
      ...jest.requireActual<typeof PassStoreHelper>('./PassStoreHelper'),
    };
  });
  await modules.changeDeviceRecord(() => ({ owner: [user] }));
  const day = { productIdentifier: 'day', formattedPrice: '£1', price: 1 };
  modules.getStore().dispatch(modules.fetchStoreKitProductsSuccess({ day }));
  return modules;
}

const sale = (productIdentifier: string, transactionIdentifier: string) => ({
  productIdentifier,
  transactionIdentifier,
  receipt: '',
});
const hoursAgo = (hours: number) => Date.now() - hours * 3_600_000;

beforeEach(() => disk.clear());

test.each([0, 1, 2])('a pass stays its buyer’s when the app is closed after %d steps', async (steps) => {
  const first = await open('ada');
  await first.addRequest('day');
  const second = await open('ben');
  writes = steps;
  await second.findBuyer(sale('day', '1'), ['ben']);
  const third = await open('ben');
  const buyer = (await third.unfinished.read('1')) ?? (await third.findBuyer(sale('day', '1'), ['ben']));
  expect(buyer).toEqual(['ada']);
});

test('a subscription is renewed for its last buyer, also when the app was closed right after he had paid', async () => {
  const first = await open('ada');
  await first.findBuyer(sale('month', '1'), ['ada']);
  const second = await open('ben');
  await second.addRequest('month');
  await second.findBuyer(sale('month', '2'), ['ben']);
  const clock = jest.spyOn(Date, 'now').mockReturnValue(hoursAgo(-700));
  const third = await open('ada');
  expect(await third.findBuyer(sale('month', '3'), ['ada'])).toEqual(['ben']);
  clock.mockRestore();
});

test('a device without room knows in this run who has asked for a pass', async () => {
  const { addRequest, findBuyer } = await open('ada');
  writes = 0;
  await addRequest('day');
  expect(await findBuyer(sale('day', '1'), ['ben'])).toEqual(['ada']);
});

test('a request that was made while the clock was ahead doesn’t count for ever', async () => {
  const { addRequest, findBuyer } = await open('ada');
  const clock = jest.spyOn(Date, 'now').mockReturnValue(hoursAgo(-10_000));
  await addRequest('day');
  clock.mockRestore();
  expect(await findBuyer(sale('day', '1'), ['ben'])).toEqual(['ben']);
});
