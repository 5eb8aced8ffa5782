import { KAVOR_ID } from '../commerce/PassConstants';
import type { CatalogueProductRecord } from '../state/products';
import type { CategoryPromotionRecord } from '../state/promotions';
import { addKavorAboveLastPurchase, findAvailableQorTvKavorProduct } from './KavorHelperUtil';

/** One of its passes isn't sold by the app store. */
const sells = (category: string, productId: string) =>
  ({ category, passList: [{}, { productId }] }) as unknown as CategoryPromotionRecord;
const promos = [sells('E', 'e1'), sells('K', KAVOR_ID), sells('C', 'c1'), sells('S', 's1')];

test.each<[purchases: string[] | undefined, shown: string, scrollToIndex: number]>([
  [undefined, 'ECS', 0],
  [[], 'ECS', 0],
  [['c1'], 'EK*CS', 1],
  [['s1', 'e1'], 'K*ECS', 0],
  [['e1', 'unknown'], 'ECS', -1],
  [['c1', KAVOR_ID], 'ECS', 1],
  [[KAVOR_ID, 's1'], 'ECS', 2],
  [[KAVOR_ID], 'ECS', -1],
  [['e1', KAVOR_ID, KAVOR_ID], 'ECS', -1],
])('after %j the list is %s', (purchasedProducts, shown, scrollToIndex) => {
  const placed = addKavorAboveLastPurchase({ promos, purchasedProducts, kavorId: KAVOR_ID });
  const names = placed.promotions.map(({ category, isKavor }) => category + (isKavor ? '*' : ''));
  expect([names.join(''), placed.scrollToIndex]).toEqual([shown, scrollToIndex]);
});

test('a list without the add-on stays the very same', () => {
  const others = promos.slice(2);
  const placed = addKavorAboveLastPurchase({ promos: others, purchasedProducts: ['c1'], kavorId: KAVOR_ID });
  expect(placed.promotions).toBe(others);
  expect(placed.scrollToIndex).toBe(-1);
});

test('without a configuration no product is the add-on', () => {
  expect(findAvailableQorTvKavorProduct([{ available: true } as CatalogueProductRecord])).toBeUndefined();
});
