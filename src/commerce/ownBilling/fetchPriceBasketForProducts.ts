import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { logObject } from '../../foundation/logObject';
import { shallowPromiseError } from '../../foundation/async';
import type { KavorUpsellRecord, PassRecord, PriceBasketRecord } from '../../host/records/passes';
import { rememberUser } from '../../identity/currentUser';
import { getLabel, getLabelOr, hasLabel } from '../../labels/getLabel';
import { basketPriced } from '../../state/pricedBaskets';
import { getStore } from '../../state/store';
import { loadHeldPasses } from '../heldPasses';
import { PassConstants } from '../PassConstants';
import { isConfiguredAs } from '../PassHelper';
import { currencyMapping, getPriceInformationFromJuvData, isOneOff, writePrice } from '../prices';
import { getKavorPromotionData, getKnownOffers, type Offers } from '../PromotionsAdapter';
import { createNotOnSaleError, type Id, idsOf, keyOf, linesOf, loadAllOffers } from './basket';
import { fetchIsPinRequired } from './fetchIsPinRequired';
import { getPaymentConfiguration, getPaymentManagerService } from './paymentManager';

async function priceBasket(ids: readonly string[]) {
  const client = await getPaymentManagerService();
  const { body } = await client.authenticatedPriceBasket(getPaymentConfiguration('basket', 'priceBasket'), {
    products: linesOf(ids),
    purchaseType: PassConstants.PURCHASE_TYPE.EXISTING_CUSTOMER_PURCHASE,
  });
  return body;
}

/** The passes held tell whether to offer the add-on. The price can do without them. */
async function getHeldPasses(): Promise<readonly PassRecord[] | null | undefined> {
  const { passList } = getStore().getState().passList;
  if (passList?.length !== 0) return passList;
  return shallowPromiseError(loadHeldPasses)();
}

/** Also what is no longer known: it may have been listed before the last start. */
async function getOffers(ids: readonly string[]): Promise<Offers> {
  const known = getKnownOffers();
  const isKnown = ids.every(
    (id) =>
      known.products.some(({ business_id }) => business_id === id) &&
      known.promotions.some(({ attributes }) => attributes?.businessId === id),
  );
  return isKnown ? known : loadAllOffers();
}

type PricedBasket = Awaited<ReturnType<typeof priceBasket>>;

/** The product that the service advises to add: the add-on, unless the user has it, or may have it. */
function getAdvisedKavor({ advice }: PricedBasket, held?: readonly PassRecord[] | null): string | undefined {
  const [first] = advice ?? [];
  const isAdvised = first?.advice_code === PassConstants.CODES.UPSELL_KAVOR_ADVICE;
  const isMissing = held?.every(({ productStaticId }) => !isConfiguredAs(productStaticId, ['KAVOR']));
  return isAdvised && isMissing ? first.reference_ids?.[0] : undefined;
}

function getKavorData(
  advised: string | undefined,
  offers: Offers,
  productId: Id,
  kavorId: Id,
): KavorUpsellRecord | null {
  try {
    if (!advised) return kavorId ? getKavorPromotionData(kavorId, null, offers) : null;
    const isOnSale = offers.products.some(({ business_id }) => business_id === advised);
    return isOnSale ? getKavorPromotionData(advised, productId, offers) : null;
  } catch (error) {
    if (!productId) throw error;
    // An extra must not stand in the way of the pass.
    logObject(error, 'describe the add-on');
    return null;
  }
}

/** Prices what the user has chosen: a pass, the add-on, or both. */
export async function fetchPriceBasketForProducts(productId?: Id, kavorId?: Id): Promise<PriceBasketRecord> {
  const ids = idsOf(productId, kavorId);
  const isSameUser = rememberUser();
  const [basket, offers, isPinRequired, heldPasses] = await Promise.all([
    priceBasket(ids),
    getOffers(ids),
    fetchIsPinRequired(),
    getHeldPasses(),
  ]);
  const lines = ids.flatMap((id) => offers.products.find(({ business_id }) => business_id === id) ?? []);
  if (!ids.length || lines.length < ids.length) throw createNotOnSaleError();
  const { next_renewal_amount, point_of_sale_amount } = basket.charge_totals.total;
  const symbol = currencyMapping(basket.currency);
  // A day pass with the add-on renews, and yet its amount due now is no monthly one.
  const renews = !lines.every(isOneOff);

  const trials = basket.selection?.products?.map(({ trial_product }) => Boolean(trial_product)) ?? [];
  const isFree = (trials.length > 0 && trials.every(Boolean)) || parseFloat(point_of_sale_amount) === 0;
  // Nobody could confirm it, nor the service take it for an order.
  if (!isFree && !Number(point_of_sale_amount)) throw new Error('The service names no price');
  const pass = productId ? lines[0] : undefined;
  const promotion = offers.promotions.find(({ attributes }) => attributes?.businessId === ids[0]);
  const kavorData = getKavorData(getAdvisedKavor(basket, heldPasses), offers, productId, kavorId);
  if (isSameUser()) {
    const amount = isFree ? 0 : Number(point_of_sale_amount);
    getStore().dispatch(basketPriced(keyOf(ids), amount.toFixed(2)));
  }
  return {
    isKavorOnlyPurchase: Boolean(kavorId) && !productId,
    nextRenewalAmount: writePrice(symbol, next_renewal_amount, renews),
    pointOfSaleAmount:
      isFree && hasLabel('iap.confirmPurchase.totalFreeText')
        ? getLabel('iap.confirmPurchase.totalFreeText')
        : writePrice(symbol, isFree ? '0.00' : point_of_sale_amount, !isFree && !lines.some(isOneOff)),
    passName: promotion?.attributes?.billingDescription ?? null,
    kavorData,
    isTrialProduct: trials.some(Boolean),
    purchaseButtonText: renews
      ? getLabelOr('iap.confirmPurchase.subscribeButtonTitle', 'apple_pass.tagline.ft_not_possible')
      : getLabelOr('iap.confirmPurchase.buyButtonTitle', 'apple_pass.tagline.non_recurring'),
    cancelButtonText: getLabelOr('iap.confirmPurchase.cancelButtonTitle', 'alert.cancel'),
    termsText: getLabelOr(
      renews ? 'iap.confirmPurchase.subscribeLegalText' : 'iap.confirmPurchase.buyNowLegalText',
      'apple_pass.footnote.ft_not_possible',
    ),
    termsLinks: getConfigValue(ConfigConstants.IAP_CONFIG)?.termsLinks ?? {},
    staticId: pass?.static_id ?? '',
    productId,
    priceData: pass ? getPriceInformationFromJuvData(pass, symbol) : {},
    isPinRequired,
  };
}
