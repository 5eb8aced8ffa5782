import { requestNode } from '../catalogue/client/HexoService';
import { getPromotionsVqlFromBusinessIds } from '../catalogue/client/VQLUtil';
import { recordsOf } from '../foundation/arrays';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import type { PassRecord } from '../host/records/passes';
import { getPaymentConfiguration, getPaymentManagerService } from './ownBilling/paymentManager';
import { PassConstants } from './PassConstants';
import { createPassFromPortfolio } from './PassHelper';
import { adaptDynamicShortcutItem, adaptPortfolio, type PassNode } from './PortfolioAdapter';

async function getEntitlements() {
  const client = await getPaymentManagerService();
  const configuration = getPaymentConfiguration('entitlements', 'getEntitlements', null);
  const payload = { purchaseType: PassConstants.PURCHASE_TYPE.EXISTING_CUSTOMER_PURCHASE };
  const { body } = await client.getAvailableProducts(configuration, payload);
  return recordsOf(body.currentEntitlements);
}

/** What the content-management service tells of passes. */
async function getPassNodes(businessIds: readonly string[]): Promise<readonly PassNode[] | undefined | null> {
  const { query } = getConfigValue(ConfigConstants.PASSES)!;
  const expression = getPromotionsVqlFromBusinessIds(businessIds);
  const node = await requestNode(`${getHexoConfig().HEXO_QUERY_URL}/${query}?represent=${expression}`);
  return node.relationships?.items?.data;
}

/** The passes that the user holds; null when the catalogue's answer holds no list. */
export async function getPasses(): Promise<PassRecord[] | null> {
  const entitlements = await getEntitlements();
  // Whoever holds none can buy one also while the content service is down.
  if (entitlements.length === 0) return [];
  const nodes = await getPassNodes(entitlements.map(({ productId }) => productId));
  if (!nodes) return null;
  const portfolios = adaptDynamicShortcutItem(adaptPortfolio(entitlements, nodes));
  if (!portfolios) throw new Error('The catalogue sends no list of passes');
  return portfolios.map((portfolioItem) => createPassFromPortfolio(portfolioItem));
}
