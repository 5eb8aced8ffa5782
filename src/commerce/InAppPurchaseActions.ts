import { requestNode } from '../catalogue/client/HexoService';
import { getPromotionsVql } from '../catalogue/client/VQLUtil';
import type { CmsNode } from '../catalogue/nodes';
import { recordsOf } from '../foundation/arrays';
import { asyncTimeoutWrapper } from '../foundation/async';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { type ConfigDocument, getConfigValue } from '../foundation/documents/ConfigService';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { getChannelImageDimensionsUrl, prefetchImage } from '../foundation/images';
import { getPropertyFromObject } from '../foundation/objects';
import { PATIENCE } from '../foundation/patience';
import { host } from '../host/host';
import type { BillingPassRecord } from '../host/records/passes';
import { rememberUser } from '../identity/currentUser';
import {
  type CatalogueProductRecord,
  fetchProductsError,
  fetchProductsLoading,
  fetchProductsSuccess,
} from '../state/products';
import {
  type CategoryPromotionRecord,
  fetchPromotionsError,
  fetchPromotionsLoading,
  fetchPromotionsSuccess,
} from '../state/promotions';
import type { Thunk } from '../state/store';
import {
  fetchStoreKitProductsError,
  fetchStoreKitProductsLoading,
  fetchStoreKitProductsSuccess,
} from '../state/storeKit';
import { adaptProducts } from './appStore/StoreKitAdapter';
import { getPaymentConfiguration, getPaymentManagerService } from './ownBilling/paymentManager';
import { getCategoryOf } from './getCategoryOf';
import { PassConstants } from './PassConstants';
import {
  adaptPassesForACategory,
  adaptPromotionList,
  adaptPromotionsByCategory,
  retrieveProductIds,
} from './PromotionsAdapter';

const { PARTNER, PASS_CATEGORY, PRODUCT_TYPE, PURCHASE_TYPE } = PassConstants;

type OfferFilter = { partners?: string[]; itemTypes: string[] };

/** Which offers to ask for, by who sells them. */
const FILTERS: Record<string, (parameters: NonNullable<ConfigDocument['promotionsParams']>) => OfferFilter> = {
  [PARTNER.APPLE]: ({ partners, productTypes }) => ({ partners: [partners.apple], itemTypes: productTypes.apple }),
  [PARTNER.QOR_TV]: ({ productTypes }) => ({ itemTypes: productTypes.qortv }),
  [PARTNER.BT]: ({ partners, productTypes }) => ({
    partners: [partners.qortv, partners.bt],
    itemTypes: productTypes.bt,
  }),
};

/** Nothing for a seller that the configuration doesn't know. */
export function getPromotionsVQLParameter(
  partnerType?: string | null,
): (OfferFilter & { saleable: boolean }) | undefined {
  const parameters = getConfigValue(ConfigConstants.PROMOTIONS_PARAMETERS);
  const filter = getPropertyFromObject(FILTERS, partnerType ?? '');
  return parameters && filter ? { ...filter(parameters), saleable: true } : undefined;
}

/** The offers of a seller as the content-management service sends them, and their identifiers in the app store. */
export async function getPromotionsData(partnerType?: string | null) {
  const parameter = getPromotionsVQLParameter(partnerType);
  if (!parameter) throw new Error('It is not known which offers to ask for');
  const promotions = await requestNode(getHexoConfig().HEXO_QUERY_URL + getPromotionsVql(parameter));
  return { promotions, promotionProductIds: retrieveProductIds(promotions) };
}

// The app store

const imagesOf = ({ promoImageUrl, ticketUrl, channelLogoUrl, passList }: CategoryPromotionRecord) => [
  promoImageUrl,
  ticketUrl,
  channelLogoUrl?.includes('{width}/{height}') ? getChannelImageDimensionsUrl(channelLogoUrl, 0, 0) : channelLogoUrl,
  ...passList.map((pass) => pass.ticketUrl),
];

/** Loads the pictures of the app store's offers before they are shown. */
export function preloadPromotionAssets(promotions?: readonly CategoryPromotionRecord[] | null): void {
  const urls = new Set(promotions?.flatMap(imagesOf));
  for (const url of urls) if (url) prefetchImage(url);
}

/** By their identifiers. Fails when the app store has nothing to say. */
export async function getProductsDataFromStoreKit(productIds: readonly string[]) {
  const fetchProducts = () => host.RNZelStoreKit.fetchProducts(productIds);
  const products = await asyncTimeoutWrapper(fetchProducts, PATIENCE.appStore)();
  if (!products) throw new Error('No StoreKit Products');
  return adaptProducts(products);
}

/** Whether the service's own offers came while the app store was being asked: both shops keep theirs in one place. */
let ownOffersCame = false;

const loadAppStorePasses = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  try {
    const offers = await getPromotionsData(PARTNER.APPLE);
    const products = await getProductsDataFromStoreKit(offers.promotionProductIds);
    const promotions = await adaptPromotionsByCategory(offers.promotions, products, (complete) => {
      const shown = getState().promotions;
      if (shown.promotions !== promotions || shown.loading) return;
      dispatch(fetchPromotionsSuccess(complete));
      preloadPromotionAssets(complete);
    });
    // Whoever has signed in meanwhile, and is billed by the service, buys from its offers.
    if (!ownOffersCame) dispatch(fetchPromotionsSuccess(promotions));
    dispatch(fetchStoreKitProductsSuccess(products));
    preloadPromotionAssets(promotions);
  } catch (error) {
    dispatch(fetchStoreKitProductsError());
    if (!ownOffersCame) dispatch(fetchPromotionsError(error));
  }
};

let underWay: Promise<void> | undefined;

/** Loads the passes on sale through the app store, or joins a load under way. Never fails: the slices tell. */
export const fetchInAppPurchaseDataForAppleBilling = (): Thunk<Promise<void>> => (dispatch) => {
  ownOffersCame = false;
  // A sign-out meanwhile has set the slices back.
  dispatch(fetchPromotionsLoading());
  dispatch(fetchStoreKitProductsLoading());
  return (underWay ??= dispatch(loadAppStorePasses()).finally(() => {
    underWay = undefined;
  }));
};

// The service's own billing

/** A category with a trial that the user can still have sells that, any other its subscriptions. */
export function filterProductsForTrialSubscription(products: readonly CatalogueProductRecord[], category: string) {
  const available = recordsOf(products).filter((product) => product.available);
  const { TRIAL_SUBSCRIPTION, MONTHLY_SUBSCRIPTION, NON_RECURRING_PASS } = PRODUCT_TYPE;
  const hasTrial = available.some(
    (product) => product.category === category && product.item_type === TRIAL_SUBSCRIPTION,
  );
  const subscription = hasTrial ? TRIAL_SUBSCRIPTION : MONTHLY_SUBSCRIPTION;
  return available.filter(({ item_type }) => item_type === subscription || item_type === NON_RECURRING_PASS);
}

/**
 * What the service sells in a category, and in others if need be, with what the user holds. The add-on is always asked
 * for too: it is offered with every pass.
 */
export async function getProductsDataFromJuv(category: string, ...others: string[]) {
  const client = await getPaymentManagerService();
  const { body } = await client.getAvailableProducts(getPaymentConfiguration('entitlements', 'getEntitlements'), {
    purchaseType: PURCHASE_TYPE.EXISTING_CUSTOMER_PURCHASE,
    showPricing: true,
    options: {
      resources: false,
      filters: { content_categories: [...new Set([category, ...others, PASS_CATEGORY.HD])] },
    },
  });
  const products: readonly CatalogueProductRecord[] = recordsOf(body.catalogue?.products);
  return {
    products,
    filteredProducts: filterProductsForTrialSubscription(products, category),
    partnerType: products[0]?.partner ?? PARTNER.QOR_TV,
    entitlements: recordsOf(body.currentEntitlements),
  };
}

/** What the service itself sells, and the offers that describe it. */
type OwnOffers = Awaited<ReturnType<typeof getProductsDataFromJuv>> & { promotions: CmsNode };

let newest = 0;

/**
 * Of two loads the slices keep what was asked for last, also when it comes first: an order is made from them. What they
 * hold of other categories stays.
 */
export const loadOwnOffers =
  (...categories: [string, ...string[]]): Thunk<Promise<OwnOffers>> =>
  async (dispatch, getState) => {
    const isSameUser = rememberUser();
    const number = ++newest;
    dispatch(fetchProductsLoading());
    try {
      if (!categories.every(Boolean)) throw new Error('The configuration has no such classification');
      const catalogue = await getProductsDataFromJuv(...categories);
      const { products, partnerType } = catalogue;
      const { promotions } = await getPromotionsData(partnerType);
      if (!isSameUser()) throw new Error('The user has changed meanwhile');
      if (number === newest) {
        const isReplaced = ({ category }: CatalogueProductRecord) =>
          category === PASS_CATEGORY.HD || categories.includes(category);
        const others = getState().products.products.filter((product) => !isReplaced(product));
        dispatch(fetchProductsSuccess([...products, ...others]));
        dispatch(fetchPromotionsSuccess(adaptPromotionList(promotions)));
        ownOffersCame = true;
      }
      return { ...catalogue, promotions };
    } catch (error) {
      // Also when the user has gone, or they would seem to load for ever.
      if (number === newest && getState().products.loading) dispatch(fetchProductsError(error));
      throw error;
    }
  };

/** Loads the passes that the service itself sells for a kind of content, such as "MOVIES". */
export const fetchInAppPurchaseDataForQorTvBilling =
  (classification: string): Thunk<Promise<BillingPassRecord[]>> =>
  async (dispatch) => {
    const category = getCategoryOf(classification) ?? '';
    const { filteredProducts, promotions } = await dispatch(loadOwnOffers(category));
    return adaptPassesForACategory(promotions, filteredProducts, category);
  };
