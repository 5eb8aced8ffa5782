import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { getProductsContextData, type TrackedPass } from '../../foundation/analytics/TrackingUtil';
import type { CatalogueProductRecord } from '../../state/products';
import { getPrice } from '../prices';

type Text = string | null | undefined;
type Variables = Record<string, string>;

const SITE = { site: 'qortv', subSection0: 'watch', subSection2: 'passes' };

function describePage(category: Text, screen?: string) {
  const { site, subSection0, subSection2 } = SITE;
  const subSection1 = category?.toLowerCase() ?? '';
  const siteSection = [site, subSection0, subSection1, subSection2].join(':');
  const pName = screen === undefined ? siteSection : `${siteSection}:${screen}`;
  return { pName, siteSection, site, subSection0, subSection1, subSection2 };
}

/** A step on the way to a pass. Without a product there is nothing to report. */
export function trackLoadState(category: Text, screen: Text, product?: TrackedPass | null, extraData?: Variables) {
  if (!product) return;
  const variables = { ...describePage(category, screen ?? ''), ...getProductsContextData(product), ...extraData };
  Analytics.trackState([], variables);
}

export function trackErrorState(type: string, classification?: Text, extraData?: Variables): void {
  Analytics.trackState([], { ...describePage(classification), errormessage: `iap|error|${type}`, ...extraData });
}

export function trackLinkClick(linkName: string, category: Text, screen: string, product?: TrackedPass | null): void {
  if (!product) return;
  Analytics.trackAction(AnalyticsConstants.TRACK_ACTIONS.LINK_CLICK, [], {
    ...describePage(category, screen),
    linkDetails: `${screen}|||${linkName}|click`,
    ...getProductsContextData(product),
  });
}

/** For a trial with the price that follows it. */
export const adaptJuvProductForTracking = (product: CatalogueProductRecord) => ({
  ...product,
  staticId: product.static_id,
  priceData: { duration: product.duration?.[0] ?? null, price: Number(getPrice(product)) || 0 },
});

/** A completed order of the service's own billing. */
export function trackPurchaseState(pass?: CatalogueProductRecord | null, kavor?: CatalogueProductRecord | null): void {
  const products = [pass, kavor].flatMap((product) => product ?? []);
  Analytics.trackState([], {
    ...describePage(kavor && !pass ? 'my_account' : 'passes'),
    purchase: '1',
    ...getProductsContextData(products.map(adaptJuvProductForTracking)),
  });
}
