import { prepareAdapters } from '../../test/catalogue';
import { computePriceInfo, createPassFromPortfolio, getPartnerPrefixKey } from './PassHelper';
import { adaptPortfolio, type PortfolioRecord } from './PortfolioAdapter';

beforeAll(() => prepareAdapters());
// A Wednesday
const NOW = new Date('2026-12-30T10:00:00').getTime();
beforeEach(() => void jest.useFakeTimers({ now: NOW }));
afterEach(() => void jest.useRealTimers());

const later = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();
const HOUR = 60;
const DAY = 24 * HOUR;

const held = (fields: Partial<PortfolioRecord>): PortfolioRecord => ({
  productStaticId: 'SPORTS_MONTH',
  businessId: 'pass-sports',
  title: 'Sports',
  sectionNavigation: 'SPORTS',
  name: 'SPORTS',
  entitlementState: 'ACTIVE',
  subscriptionState: 'ACTIVE',
  billingType: 'Non_Recurring',
  displayIndex: 0,
  saleable: true,
  price: { recurringFull: 33.99, nonRecurringPointOfSale: 11.98, currency: 'GBP' },
  ...fields,
});
const inState = (state: string) => ({ entitlementState: state, subscriptionState: state });

test.each<[shown: string, Partial<PortfolioRecord>]>([
  ['1 min left ', { endDate: later(1) }],
  ['1 min left ', { endDate: later(-DAY) }],
  ['40 mins left ', { endDate: later(40) }],
  ['Expires Wednesday 15:00 ', { endDate: later(5 * HOUR) }],
  ['Expires on 2 January 2027 ', { endDate: later(3 * DAY) }],
  ['Renews on 2 January 2027 ', { endDate: later(3 * DAY), billingType: 'Recurring' }],
  ['Renews on 30 December 2026 (Billed by BT)', { endDate: later(1), billingType: 'Recurring', sourcePartner: 'BT' }],
  ['Expires on 2 January 2027 ', { endDate: later(3 * DAY), billingType: 'Recurring', ...inState('USER_CANCELLED') }],
  [
    'Renews on 2 January 2027 ',
    { endDate: later(3 * DAY), billingType: 'Recurring', subscriptionState: 'AGENT_CANCELLED' },
  ],
  ['(Billed by Apple)', { sourcePartner: 'ITUNES' }],
  ['', inState('EXPIRED')],
])('a pass that says "%s"', (message, fields) => {
  expect(createPassFromPortfolio(held(fields)).message).toBe(message);
});

test('who pays in the app store is known by the exact name, and told in any case', () => {
  expect(createPassFromPortfolio(held({ sourcePartner: 'ITUNES' }))).toMatchObject({ isApple: true, price: 11.98 });
  expect(createPassFromPortfolio(held({ sourcePartner: 'iTunes', billingType: 'Recurring' }))).toMatchObject({
    isApple: false,
    price: 33.99,
  });
  expect(getPartnerPrefixKey('iTunes')).toBe('Apple');
});

test.each([
  ['Recurring', '£33.99 per month'],
  ['Non_Recurring', '£11.98'],
])('a %s pass costs %s, also while the label service has no word for it', (billingType, price) => {
  expect(computePriceInfo(createPassFromPortfolio(held({ billingType })))).toBe(price);
});

test('passes stand in the catalogue’s order; what it doesn’t know is left out', () => {
  const entitlement = (productStaticId: string, name: string) => ({
    productId: name,
    productStaticId,
    name,
    state: 'ACTIVE',
    billingType: 'Recurring',
  });
  const entitlements = [entitlement('B', 'b1'), entitlement('X', 'x'), entitlement('A', 'a'), entitlement('B', 'b2')];
  const catalogue = [{ attributes: { staticId: 'A' } }, null, { attributes: { staticId: 'B', title: 'Bee' } }];
  expect(adaptPortfolio(entitlements, catalogue)?.map(({ name, title }) => [name, title])).toEqual([
    ['a', null],
    ['b1', 'Bee'],
    ['b2', 'Bee'],
  ]);
});
