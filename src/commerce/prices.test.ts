import type { CatalogueProductRecord } from '../state/products';
import {
  currencyMapping,
  getDayCount,
  getPriceInformationFromJuvData,
  getPriceInformationFromStoreKitData,
} from './prices';

test.each([
  ['P3D', 3],
  ['P1W', 7],
  ['P1W2D', 9],
  ['P30D', 30],
  ['P31D', 0],
  ['P5W', 4],
  ['P45D', 14],
  ['P1M', 0],
  ['P1Y2M', 0],
])('%s has %i days beside its months', (period, days) => {
  expect(getDayCount(period)).toBe(days);
});

test('a currency that the app does not know has no symbol', () => {
  expect(['EUR', 'CHF', 'toString', null].map(currencyMapping)).toEqual(['€', '', '', '']);
});

test('an introductory price is a free trial only when it is nothing', () => {
  const product = { productIdentifier: 'p', formattedPrice: '£9.99', price: 9.99, subscriptionPeriod: 'P1M' };
  const introductory = (price: number) =>
    getPriceInformationFromStoreKitData('p', {
      p: { ...product, introductoryPrice: { price, subscriptionPeriod: 'P1W', numberOfPeriods: 2 } },
    })?.introductoryPriceInfo;
  expect(introductory(0)).toEqual({ price: 0, introductoryDuration: 14, isFreeTrial: true });
  expect(introductory(0.99)).toMatchObject({ isFreeTrial: false });
  expect(getPriceInformationFromStoreKitData('p', { p: { ...product, subscriptionPeriod: undefined } })).toEqual({
    formattedPrice: '£9.99',
    price: 9.99,
    recurring: false,
  });
});

test('a subscription without a period lasts as long as the month, and of one that has it no days are told', () => {
  jest.useFakeTimers({ now: new Date('2028-02-10T12:00:00') });
  const product = { item_type: 'MONTHLY_SUBSCRIPTION', price: [{ recurring: '9.99' }] } as unknown;
  const price = (more?: object) =>
    getPriceInformationFromJuvData({ ...(product as CatalogueProductRecord), ...more }, '€');
  expect(price()).toEqual({
    currencySymbol: '€',
    durationCode: 'P1M',
    duration: 29,
    price: '9.99',
    formattedPrice: '€9.99',
    recurring: true,
  });
  expect(price({ duration: ['P4W'] })).toMatchObject({ durationCode: 'P4W', duration: 0 });
  jest.useRealTimers();
});
