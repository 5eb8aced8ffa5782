import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { logObject } from '../../foundation/logObject';
import { getLabel } from '../../labels/getLabel';
import type { CatalogueProductRecord } from '../../state/products';
import type { PassPriceRecord, PromotionItem } from '../../state/promotions';
import { getStore } from '../../state/store';
import { fetchInAppPurchaseDataForQorTvBilling } from '../InAppPurchaseActions';
import { PassConstants } from '../PassConstants';
import { isConfiguredAs } from '../PassHelper';
import { fetchPasses } from '../PassListActions';
import { currencyMapping, getPriceInformationFromJuvData } from '../prices';
import { getKavorPromotionData, type KavorUpsellRecord } from '../PromotionsAdapter';
import { fetchIsPinRequired } from './fetchIsPinRequired';
import { getPaymentConfiguration, getPaymentManagerService } from './paymentManager';

type Id = string | null | undefined;

/** What the host's page says before an order is confirmed. */
export type PriceBasketRecord = Readonly<{
  isKavorOnlyPurchase: boolean;
  nextRenewalAmount: string;
  pointOfSaleAmount: string;
  isPinRequired: boolean;
  passName: string | null;
  /** The add-on, offered with the pass or bought on its own. */
  kavorData: KavorUpsellRecord | null;
  isTrialProduct: boolean;
  purchaseButtonText: string;
  cancelButtonText: string;
  termsText: string;
  termsLinks: Readonly<Record<string, string>>;
  staticId: string;
  productId: Id;
  priceData: PassPriceRecord | Record<string, never>;
}>;

export const findProduct = (businessId: Id): CatalogueProductRecord | undefined =>
  getStore()
    .getState()
    .products.products.find(({ business_id }) => business_id === businessId);

/** The lines of a basket. */
export const linesOf = (ids: readonly Id[]) =>
  ids.filter(Boolean).map((id) => ({ id: id!, quantity: PassConstants.DEFAULT_QORTV_QTY }));

async function priceBasket(ids: readonly Id[]) {
  const client = await getPaymentManagerService();
  const { body } = await client.authenticatedPriceBasket(getPaymentConfiguration('basket', 'priceBasket'), {
    products: linesOf(ids),
    purchaseType: PassConstants.PURCHASE_TYPE.EXISTING_CUSTOMER_PURCHASE,
  });
  return body;
}

/** They tell whether the add-on is still of use. */
async function loadPassesHeld(): Promise<void> {
  const store = getStore();
  if (store.getState().passList.passList?.length === 0) await store.dispatch(fetchPasses());
}

/** The order is made from them, and the load of a start without a connection has failed. */
async function loadOffers(): Promise<void> {
  const store = getStore();
  if (store.getState().products.products.length > 0) return;
  await store.dispatch(fetchInAppPurchaseDataForQorTvBilling(PassConstants.PASS_CATEGORY.HD));
}

type PricedBasket = Awaited<ReturnType<typeof priceBasket>>;

/** The product that the service advises to add: the add-on, unless the user has it. */
function getAdvisedKavor({ advice }: PricedBasket): string | undefined {
  const { passList } = getStore().getState().passList;
  const [first] = advice ?? [];
  const isAdvised = first?.advice_code === PassConstants.CODES.UPSELL_KAVOR_ADVICE;
  const isHeld = passList?.some(({ productStaticId }) => isConfiguredAs(productStaticId, ['KAVOR']));
  return isAdvised && !isHeld ? first.reference_ids?.[0] : undefined;
}

function getKavorData(basket: PricedBasket, productId: Id, kavorId: Id): KavorUpsellRecord | null {
  try {
    const advised = getAdvisedKavor(basket);
    if (advised) return findProduct(advised) ? getKavorPromotionData(advised, productId) : null;
    return kavorId ? getKavorPromotionData(kavorId) : null;
  } catch (error) {
    if (!productId) throw error;
    // An extra must not stand in the way of the pass.
    logObject(error, 'describe the add-on');
    return null;
  }
}

/** Prices what the user has chosen: a pass, the add-on, or both. */
export async function fetchPriceBasketForProducts(productId?: Id, kavorId?: Id): Promise<PriceBasketRecord> {
  const [basket, isPinRequired] = await Promise.all([
    priceBasket([productId, kavorId]),
    fetchIsPinRequired(),
    loadPassesHeld(),
    loadOffers(),
  ]);
  const { next_renewal_amount, point_of_sale_amount } = basket.charge_totals.total;
  const purchaseId = productId || kavorId;
  const product = findProduct(purchaseId);
  const pass = productId ? product : undefined;
  const isOneOff = product?.item_type === 'NON_RECURRING_PASS';
  const symbol = currencyMapping(basket.currency);
  const inWords = (amount: string) => `${symbol}${amount}${isOneOff ? '' : ` ${getLabel('iap.pass.per_month')}`}`;

  const trials = basket.selection?.products?.map(({ trial_product }) => Boolean(trial_product)) ?? [];
  const isFree = (trials.length > 0 && trials.every(Boolean)) || parseFloat(point_of_sale_amount) === 0;
  const promotion = (getStore().getState().promotions.promotions as readonly PromotionItem[]).find(
    ({ attributes }) => attributes?.businessId === purchaseId,
  );
  return {
    isKavorOnlyPurchase: Boolean(kavorId) && !productId,
    nextRenewalAmount: inWords(next_renewal_amount),
    pointOfSaleAmount: isFree ? getLabel('iap.confirmPurchase.totalFreeText') : inWords(point_of_sale_amount),
    passName: promotion?.attributes?.billingDescription ?? null,
    kavorData: getKavorData(basket, productId, kavorId),
    isTrialProduct: trials.some(Boolean),
    purchaseButtonText: getLabel(
      isOneOff ? 'iap.confirmPurchase.buyButtonTitle' : 'iap.confirmPurchase.subscribeButtonTitle',
    ),
    cancelButtonText: getLabel('iap.confirmPurchase.cancelButtonTitle'),
    termsText: getLabel(isOneOff ? 'iap.confirmPurchase.buyNowLegalText' : 'iap.confirmPurchase.subscribeLegalText'),
    termsLinks: getConfigValue(ConfigConstants.IAP_CONFIG)?.termsLinks ?? {},
    staticId: pass?.static_id ?? '',
    productId,
    priceData: pass ? getPriceInformationFromJuvData(pass, symbol) : {},
    isPinRequired,
  };
}
