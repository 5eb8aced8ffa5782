import { getPropertyFromObject } from '../foundation/objects';
import type { StoreKitProductRecord } from '../host/contract';
import type { PassPriceRecord } from '../host/records/passes';
import { getLabel, getLabelOr } from '../labels/getLabel';
import type { CatalogueProductRecord } from '../state/products';
import { PassConstants } from './PassConstants';

const { DURATION_CODES, PASS_TYPE, PRODUCT_TYPE } = PassConstants;

const SYMBOLS: Partial<Record<string, string>> = { GBP: '£', EUR: '€', USD: '$' };
export const currencyMapping = (currency?: string | null): string =>
  getPropertyFromObject(SYMBOLS, currency ?? '') ?? '';

type Amount = number | string;

/** How often a price of the app store is paid, as its button says it. */
export const getPricePeriod = (isRecurring: boolean): string =>
  isRecurring ? getLabel('apple_pass.button.per_month') : '';

/** What a button says that buys in the app store, which writes its prices itself. */
export const writeStorePrice = (formattedPrice = '', isRecurring: boolean): string =>
  `${formattedPrice} ${getPricePeriod(isRecurring)}`;

/** A price of the service's own billing, as people read it. */
export const writePrice = (currencySymbol: string, amount: Amount, isMonthly = false): string =>
  `${currencySymbol}${amount}${isMonthly ? ` ${getLabelOr('iap.pass.per_month', 'apple_pass.button.per_month')}` : ''}`;

export const isOneOff = ({ item_type }: CatalogueProductRecord) => item_type === 'NON_RECURRING_PASS';

/** What a product costs, each month or once: a trial the price that follows it. */
export const getPrice = (product: CatalogueProductRecord): Amount | undefined =>
  product.price?.[0]?.[isOneOff(product) ? 'non-recurring' : 'recurring'];

/** What is charged with the order. */
export const getAmountDue = ({ item_type, price }: CatalogueProductRecord): number =>
  Number(price?.[0]?.[item_type === 'MONTHLY_SUBSCRIPTION' ? 'recurring' : 'non-recurring']) || 0;

/** @public The periods for which passes are sold, as ISO 8601 durations. */
export const DURATIONS = { MONTH: 'P1M', DAY: 'P1D', WEEK: 'P1W' } as const;

/**
 * The days of an ISO 8601 duration. Weeks are days; months and years count nothing, nor do the whole months, of about
 * 30.44 days, that the days make up.
 */
export function getDayCount(period: string): number {
  const count = (unit: string) => Number(new RegExp(`(\\d+)${unit}`).exec(period)?.[1] ?? 0);
  const days = count('D') + 7 * count('W');
  const months = Math.floor((days * 4800) / 146097);
  return days - Math.ceil((months * 146097) / 4800);
}

export const adaptIntroductoryPriceInfo = ({
  price,
  subscriptionPeriod,
  numberOfPeriods,
}: NonNullable<StoreKitProductRecord['introductoryPrice']>) => ({
  price,
  introductoryDuration: getDayCount(subscriptionPeriod) * numberOfPeriods,
  isFreeTrial: price === 0,
});

/** What the app store adds to an offer's price; nothing for what it doesn't sell. */
export function getPriceInformationFromStoreKitData(
  productId: string,
  productsData: Readonly<Record<string, StoreKitProductRecord>>,
) {
  const product = getPropertyFromObject(productsData, productId);
  if (!product) return undefined;
  const { formattedPrice, price, subscriptionPeriod, introductoryPrice } = product;
  return {
    formattedPrice,
    price,
    recurring: Boolean(subscriptionPeriod),
    ...(introductoryPrice && { introductoryPriceInfo: adaptIntroductoryPriceInfo(introductoryPrice) }),
  };
}

function daysOfThisMonth(): number {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth() + 1, 0).getDate();
}

type Period = { durationCode?: string; duration: number };

/** In days: of a trial always, of other products only when the service names no period of its own. */
function getPeriod(product: CatalogueProductRecord): Period {
  const { item_type, static_id, duration } = product;
  const durationCode = duration?.[0];
  if (durationCode)
    return { durationCode, duration: item_type === 'TRIAL_SUBSCRIPTION' ? getDayCount(durationCode) : 0 };
  if (item_type === 'MONTHLY_SUBSCRIPTION') {
    return { durationCode: DURATION_CODES.MONTHLY, duration: daysOfThisMonth() };
  }
  const isDayPass = isOneOff(product) && static_id === PASS_TYPE.SPORTS_DAILY;
  return isDayPass ? { durationCode: DURATION_CODES.DAILY, duration: 1 } : { duration: 0 };
}

/**
 * The price of a product of the service's own billing: of a trial the one that follows it. Of a product of an unknown type
 * only the period is told.
 */
export function getPriceInformationFromJuvData(
  product: CatalogueProductRecord,
  currencySymbol: string,
): PassPriceRecord {
  const period = { currencySymbol, ...getPeriod(product) };
  if (!Object.hasOwn(PRODUCT_TYPE, product.item_type)) return period as PassPriceRecord;
  const price = getPrice(product) ?? '';
  return {
    ...period,
    price,
    formattedPrice: writePrice(currencySymbol, price),
    ...(product.item_type !== 'TRIAL_SUBSCRIPTION' && { recurring: !isOneOff(product) }),
  };
}
