// The passes that the user holds, with what My Account says of them.
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import {
  getCurrentInstant,
  getDateTimeFormat,
  getDiffInDaysFromInstants,
  getDiffInHoursFromInstants,
  getDiffInMinutesFromInstants,
  getFormattedStringFromISOString,
  getWeekdayAndTimeFormat,
  TimeConstants,
} from '../foundation/time/DateUtil';
import type { PassRecord } from '../host/records/passes';
import { getLabel, hasLabel } from '../labels/getLabel';
import { Images } from '../ui/Images';
import { PassConstants } from './PassConstants';
import type { PortfolioRecord } from './PortfolioAdapter';
import { currencyMapping, writePrice } from './prices';

const { ENTITLEMENT_STATE, CANCELLATION_STATE, BILLING_TYPE, PARTNER } = PassConstants;

/** Whether a product is one of those that the configuration names so. Neither need have an identifier. */
export function isConfiguredAs(
  staticId: string | null | undefined,
  names: readonly ('KAVOR' | 'KAVOR_FT' | 'APPLE_KAVOR' | 'BT_BUNDLED_HD')[],
): boolean {
  const identifiers = getConfigValue(ConfigConstants.PRODUCT_STATIC_IDENTIFIERS) ?? {};
  return Boolean(staticId) && names.some((name) => identifiers[name] === staticId);
}

export const isUserKavorEntitled = (passList?: readonly PassRecord[] | null): boolean =>
  passList?.some(({ productStaticId }) => isConfiguredAs(productStaticId, ['KAVOR', 'APPLE_KAVOR', 'BT_BUNDLED_HD'])) ??
  false;

/** Who bills the pass, as the user knows them. */
export const getPartnerPrefixKey = (sourcePartner: string): string =>
  sourcePartner.toLowerCase() === 'itunes' ? getLabel('partner.apple') : sourcePartner;

const dateOf = (endDate: string) =>
  getFormattedStringFromISOString(endDate, getDateTimeFormat(TimeConstants.PASS_DATE));

function remainingTime(endDate: string): string {
  const now = getCurrentInstant();
  const minutes = getDiffInMinutesFromInstants(now, endDate);
  if (minutes <= 1) return getLabel('pass.one_min_left');
  if (getDiffInHoursFromInstants(now, endDate) < 1) return `${minutes} ${getLabel('pass.mins_left')}`;
  if (getDiffInDaysFromInstants(now, endDate) >= 1) {
    return `${getLabel('pass.subscription.expires_on')} ${dateOf(endDate)}`;
  }
  const time = getWeekdayAndTimeFormat(endDate, getDateTimeFormat(TimeConstants.PASS_TIME));
  return `${getLabel('pass.subscription.expires')} ${time}`;
}

const isActive = ({ entitlementState }: PortfolioRecord) =>
  entitlementState === ENTITLEMENT_STATE.ACTIVE || entitlementState === ENTITLEMENT_STATE.ACTIVATED;
const isRecurring = ({ billingType }: PortfolioRecord) => billingType === BILLING_TYPE.RECURRING;

/** An active pass says until when, also when its subscription is cancelled. */
function describeState(portfolioItem: PortfolioRecord): string {
  const { entitlementState, subscriptionState, endDate } = portfolioItem;
  if (isActive(portfolioItem)) {
    if (!endDate) return '';
    if (!isRecurring(portfolioItem)) return remainingTime(endDate);
    return `${getLabel('pass.subscription.renews_on')} ${dateOf(endDate)}`;
  }
  if (Object.hasOwn(CANCELLATION_STATE, subscriptionState)) {
    return endDate ? `${getLabel('pass.subscription.expires_on')} ${dateOf(endDate)}` : '';
  }
  return entitlementState === ENTITLEMENT_STATE.QUEUED ? getLabel('pass.subscription.queued') : '';
}

/** @public What a pass that the user holds costs, each month or once, for a page that lists them. */
export function computePriceInfo({ billingType, currency, price }: PassRecord): string {
  const isMonthly = billingType === BILLING_TYPE.RECURRING;
  const key = isMonthly ? 'plans_and_payment.price_per_month' : 'plans_and_payment.price';
  const symbol = currencyMapping(currency);
  const amount = price ?? '';
  return hasLabel(key) ? getLabel(key, { currency: symbol, amount }) : writePrice(symbol, amount, isMonthly);
}

function describePass(portfolioItem: PortfolioRecord): string {
  const { sourcePartner } = portfolioItem;
  const state = describeState(portfolioItem);
  const partner = sourcePartner
    ? `(${getLabel('pass.billing_partner_prefix')} ${getPartnerPrefixKey(sourcePartner)})`
    : '';
  return state ? `${state} ${partner}` : partner;
}

export function createPassFromPortfolio(portfolioItem: PortfolioRecord): PassRecord;
export function createPassFromPortfolio(portfolioItem?: PortfolioRecord | null): PassRecord | null;
export function createPassFromPortfolio(portfolioItem?: PortfolioRecord | null): PassRecord | null {
  if (!portfolioItem) return null;
  const { productStaticId, businessId, title, sourcePartner, billingType, saleable, price } = portfolioItem;
  return {
    productStaticId,
    businessId,
    title,
    message: describePass(portfolioItem),
    isApple: sourcePartner === PARTNER.APPLE,
    image: isConfiguredAs(productStaticId, ['KAVOR', 'APPLE_KAVOR']) ? Images.pass.kavor : Images.pass.active,
    color: null,
    dynamicShortcutItem: portfolioItem.dynamicShortcutItem ?? null,
    currency: price.currency,
    price: isRecurring(portfolioItem) ? price.recurringFull : price.nonRecurringPointOfSale,
    billingType,
    saleable,
    endsAt: isActive(portfolioItem) && isRecurring(portfolioItem) ? null : (portfolioItem.endDate ?? null),
  };
}
