import { getChannelLogoUrl } from '../catalogue/adapters/AdapterUtils';
import { requestNode } from '../catalogue/client/HexoService';
import type { ChannelLogo, CmsNode } from '../catalogue/nodes';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { prefetchImage } from '../foundation/images';
import { orStandIn } from '../foundation/patience';
import { recordsOf } from '../foundation/arrays';
import type { StoreKitProductRecord } from '../host/contract';
import type { PassPriceRecord, BillingPassRecord, KavorUpsellRecord } from '../host/records/passes';
import { getLabel, getLabelOr, hasLabel } from '../labels/getLabel';
import type { CatalogueProductRecord } from '../state/products';
import type { CategoryPromotionRecord, PromotionItem, PromotionPassRecord } from '../state/promotions';
import { getStore } from '../state/store';
import {
  currencyMapping,
  getPriceInformationFromJuvData,
  getPriceInformationFromStoreKitData,
  isOneOff,
  writePrice,
} from './prices';

/** The offers of an answer of the content-management service. */
export function adaptPromotionList(node: CmsNode): readonly PromotionItem[] {
  return recordsOf(node.relationships?.items?.data as PromotionItem[] | undefined);
}

export const retrieveProductIds = (node: CmsNode): string[] =>
  adaptPromotionList(node).flatMap(({ attributes }) => attributes?.productId || []);

const purchaseTexts = ({ relationships }: PromotionItem) => relationships?.inapppurchase?.data?.[0]?.attributes;

export const getIAPTicketUrlForPromotion = ({ relationships }: PromotionItem): string | null =>
  relationships?.inapppurchase?.data?.[0]?.relationships?.images?.data?.[0]?.attributes?.url ?? null;

function prefetchedTicket(promotion: PromotionItem): string | null {
  const url = getIAPTicketUrlForPromotion(promotion);
  if (url) prefetchImage(url);
  return url;
}

const symbolOf = ({ attributes }: PromotionItem) => currencyMapping(attributes?.price?.[0]?.currency);

// For the app store: categories, each with its passes

type Widget = { imageUrl?: string; channelLogo?: ChannelLogo[]; title?: string; shortDescription?: string };
type WidgetList = NonNullable<PromotionItem['relationships']>['widgets'];

/** The picture and texts that the first of an offer's widgets names; nothing when there is none. */
export async function fetchWidget(widgetList: NonNullable<WidgetList>['data']): Promise<unknown> {
  const slug = widgetList?.[0]?.attributes?.slug;
  return slug ? requestNode(getHexoConfig().HEXO_WIDGET_URL + slug) : undefined;
}

const NO_PICTURE = { promoImageUrl: '', channelLogoUrl: null, widgetTitle: null, widgetDescription: null };
type Picture = Pick<CategoryPromotionRecord, keyof typeof NO_PICTURE>;

/** A channel, and what runs there. */
function adaptPicture(answer: unknown): Picture {
  const widget = [answer as Widget | null].flat()[0];
  return {
    promoImageUrl: widget?.imageUrl ?? '',
    channelLogoUrl: widget?.channelLogo ? getChannelLogoUrl('Default', widget.channelLogo) : null,
    widgetTitle: widget?.title ?? null,
    widgetDescription: widget?.shortDescription ?? null,
  };
}

/** Never fails: the sale can do without a picture. */
const fetchPicture = ({ relationships }: PromotionItem): Promise<Picture> =>
  fetchWidget(relationships?.widgets?.data)
    .then(adaptPicture)
    .catch(() => NO_PICTURE);

function adaptPass(
  promotion: PromotionItem,
  productId: string,
  price: NonNullable<ReturnType<typeof getPriceInformationFromStoreKitData>>,
): PromotionPassRecord {
  const { attributes } = promotion;
  const texts = purchaseTexts(promotion);
  return {
    ticketUrl: getIAPTicketUrlForPromotion(promotion),
    id: attributes?.businessId ?? '',
    legalText: texts?.legal ?? null,
    passName: texts?.shortTitle ?? null,
    promotionName: attributes?.buttonText ?? '',
    buttonText: texts?.buttonText ?? null,
    subtitle: texts?.promoMessage ?? null,
    category: attributes?.category ?? '',
    sectionNavigation: attributes?.sectionNavigation ?? null,
    priceData: {
      currencySymbol: symbolOf(promotion),
      duration: attributes?.price?.[0]?.duration ?? null,
      ...price,
    },
    staticId: attributes?.staticId ?? '',
    productId,
  };
}

/** A category has the texts of its first offer. */
function adaptCategory(
  promotion: PromotionItem,
  passList: readonly PromotionPassRecord[],
  picture: Picture,
): CategoryPromotionRecord {
  const { category, sectionNavigation, promotionName, ticketUrl } = passList[0]!;
  return {
    category,
    sectionNavigation,
    subtitle: promotion.relationships?.mypasses?.data?.[0]?.attributes?.availableText ?? null,
    promotionName,
    ...picture,
    passList,
    productIds: passList.map(({ productId }) => productId),
    ticketUrl,
  };
}

/**
 * Offers that the app store doesn't have are left out. Whoever gives `showAll` gets the categories without the pictures
 * that are slow, and with them once all have come.
 */
export async function adaptPromotionsByCategory(
  rawPromotionsData: CmsNode,
  productsData: Readonly<Record<string, StoreKitProductRecord>>,
  showAll?: (promotions: CategoryPromotionRecord[]) => void,
): Promise<CategoryPromotionRecord[]> {
  const categories = new Map<string, { first: PromotionItem; passes: PromotionPassRecord[] }>();
  for (const promotion of adaptPromotionList(rawPromotionsData)) {
    const productId = promotion.attributes?.productId ?? '';
    const price = getPriceInformationFromStoreKitData(productId, productsData);
    if (!price) continue;
    const pass = adaptPass(promotion, productId, price);
    const known = categories.get(pass.category);
    if (known) known.passes.push(pass);
    else categories.set(pass.category, { first: promotion, passes: [pass] });
  }
  const entries = [...categories.values()];
  const pictures = entries.map(({ first }) => fetchPicture(first));
  const adaptWith = (known: readonly Picture[]) =>
    entries.map(({ first, passes }, index) => adaptCategory(first, passes, known[index]!));
  const complete = Promise.all(pictures).then(adaptWith);
  if (!showAll) return complete;

  let isComplete = true;
  const getNone = async () => {
    isComplete = false;
    return NO_PICTURE;
  };
  const inTime = await Promise.all(pictures.map((picture) => orStandIn<Picture>(picture, getNone)));
  if (!isComplete) void complete.then(showAll);
  return adaptWith(inTime);
}

// For the service's own billing

function describeRecurrence(product: CatalogueProductRecord, { duration }: PassPriceRecord) {
  if (isOneOff(product)) return [getLabelOr('iap.pass.non_recurring_text', 'apple_pass.tagline.non_recurring')];
  // A trial of whole months has no number of days to tell.
  if (product.item_type !== 'TRIAL_SUBSCRIPTION' || !duration) {
    return [getLabelOr('iap.pass.recurring_text', 'apple_pass.tagline.ft_not_possible')];
  }
  const days = getLabelOr('iap.pass.free_trial_text_suffix', 'apple_pass.tagline.ft.postfix_v2');
  return [getLabelOr('iap.pass.free_trial_text_prefix', 'apple_pass.tagline.ft.prefix_v2'), `${duration} ${days}`];
}

function adaptBillingPass(product: CatalogueProductRecord, promotion: PromotionItem): BillingPassRecord {
  const { attributes } = promotion;
  const priceData = getPriceInformationFromJuvData(product, symbolOf(promotion));
  const recurrence = describeRecurrence(product, priceData);
  const texts = purchaseTexts(promotion);
  return {
    legalText: getLabelOr('iap.pass.terms_apply', 'apple_pass.footnote.ft_not_possible'),
    subtitle: texts?.promoMessage ?? null,
    buttonText: priceData.formattedPrice
      ? writePrice(priceData.currencySymbol, priceData.price, !isOneOff(product))
      : '',
    passName: texts?.shortTitle ?? attributes?.title ?? null,
    productType: product.item_type,
    priceData,
    promotionCategory: attributes?.category ?? null,
    sectionNavigation: attributes?.sectionNavigation ?? null,
    staticId: attributes?.staticId ?? null,
    productId: attributes?.businessId ?? null,
    ticketUrl: prefetchedTicket(promotion),
    recurringTypeText: recurrence.join(' '),
    recurringTypeBoldText: recurrence.at(-1)!,
  };
}

const findPromotion = (promotions: readonly PromotionItem[], businessId?: string | null) =>
  businessId ? promotions.find(({ attributes }) => attributes?.businessId === businessId) : undefined;

export function adaptPassesForACategory(
  node: CmsNode,
  products: readonly CatalogueProductRecord[],
  category: string,
): BillingPassRecord[] {
  const promotions = adaptPromotionList(node);
  return recordsOf(products).flatMap((product) => {
    const promotion = findPromotion(promotions, product.business_id);
    return promotion?.attributes?.category === category ? adaptBillingPass(product, promotion) : [];
  });
}

/** What the service itself sells, and the texts that go with it. */
export type Offers = Readonly<{
  products: readonly CatalogueProductRecord[];
  promotions: readonly PromotionItem[];
}>;

export function getKnownOffers(): Offers {
  const { products, promotions } = getStore().getState();
  return { products: products.products, promotions: promotions.promotions as readonly PromotionItem[] };
}

/** Null when the offers hold neither product; fails when they hold only a part. */
export function getKavorPromotionData(
  kavorId: string,
  passId?: string | null,
  { products, promotions } = getKnownOffers(),
): KavorUpsellRecord | null {
  const kavor = findPromotion(promotions, kavorId);
  const pass = findPromotion(promotions, passId);
  if (!kavor && !pass) return null;
  const product = products.find(({ business_id }) => business_id === kavorId);
  const amount = kavor?.attributes?.price?.[0]?.recurringFull;
  if (!kavor || !product || amount === undefined) throw new Error('The offers tell only a part of the add-on');

  const {
    termsLinks = {},
    kavorHeadlineBoldText = [],
    kavorRecurringTypeBoldText = [],
  } = getConfigValue(ConfigConstants.IAP_CONFIG) ?? {};
  const isTrial = kavor.attributes?.itemType === 'TRIAL_SUBSCRIPTION';
  const monthlyPrice = writePrice(symbolOf(kavor), amount, true);
  return {
    productId: kavorId,
    staticId: product.static_id,
    priceData: getPriceInformationFromJuvData(product, symbolOf(kavor)),
    kavorTicketUrl: prefetchedTicket(kavor),
    headerText: getLabel('kavor.details.title'),
    passInfoText: [
      getLabelOr('iap.kavor.interstitial.body1', 'kavor.details.body1'),
      getLabelOr('iap.kavor.interstitial.body2', 'kavor.details.body2'),
      getLabelOr('iap.kavor.interstitial.body3', 'kavor.details.body3'),
    ].join('\n'),
    recurringTypeText:
      isTrial && hasLabel('iap.kavor.interstitial.recurringTrialText')
        ? getLabel('iap.kavor.interstitial.recurringTrialText', { PRICE: amount })
        : monthlyPrice,
    recurringTypeBoldText: kavorRecurringTypeBoldText,
    termsText: getLabelOr('iap.kavor.interstitial.termsText', 'apple_pass.footnote.ft_not_possible'),
    termsLinks,
    ...(pass
      ? {
          ticketUrl: prefetchedTicket(pass),
          headlineText: getLabelOr('iap.kavor.interstitial.headlineTitle', 'kavor.details.title_v2'),
          headlineBoldText: kavorHeadlineBoldText,
          purchaseText: getLabelOr('iap.kavor.interstitial.addToOrderButtonTitle', 'myaccount.about.kavor.title'),
          cancelText: getLabelOr('iap.kavor.interstitial.continueWithoutButtonTitle', 'rate_app.rate.no_thanks'),
        }
      : {
          purchaseText: hasLabel('iap.kavor.interstitial.priceButtonTitle')
            ? getLabel('iap.kavor.interstitial.priceButtonTitle', { PRICE: writePrice(symbolOf(kavor), amount) })
            : monthlyPrice,
          cancelText: getLabelOr('iap.kavor.interstitial.noThanksButtonTitle', 'rate_app.rate.no_thanks'),
        }),
  };
}
