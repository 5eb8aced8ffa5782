import { listOf } from '../../foundation/arrays';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import type { CategoryPage, CategoryRecord } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import { constructEndpoint, getChannelLogoImages } from './AdapterUtils';
import { type CmsNode, getItems } from '../nodes';
import { getGridItemsOrientation, isChildNodeTypeSupportedForNodeType } from './nodeTypes';

const PERSONALISED: readonly (string | null)[] = HexoConstants.PersonalisedRecommendationIDs;

/** The head of a rail. */
export function adaptCategory(node: CmsNode, isHero = false): CategoryRecord {
  const attributes = node.attributes ?? {};
  return {
    collectionId: attributes.collectionId ?? null,
    linkId: attributes.linkId ?? null,
    endpoint: constructEndpoint(node),
    identifier: node.id ?? null,
    type: node.type,
    title: attributes.title ?? null,
    promo: isHero || attributes.renderHint?.template === 'PROMO',
    itemsCount: attributes.itemsCount ?? null,
    renderHint: getGridItemsOrientation(node),
    childNodeTypes: listOf(attributes.childNodeTypes),
    ...getChannelLogoImages(node),
  };
}

/** Without the personal recommendations, where these are switched off or the user has opted out of them. */
export async function filterCatalogueLinks<Rail extends Pick<CategoryRecord, 'collectionId'>>(
  rails: Rail[],
): Promise<Rail[]> {
  const hasOptedOut = await AsyncStorageWrapper.getItem<boolean>(STORAGE_KEY.PERSONALISED_RECS_OPT_OUT);
  return isFeatureEnabled(Features.PERSONALISED_RECOMMENDATION) && hasOptedOut !== true
    ? rails
    : rails.filter(({ collectionId }) => !PERSONALISED.includes(collectionId));
}

/** The heads of a group's rails; null when it has none that the app can show. Takes the group with its links. */
export async function adaptCategories(group: CmsNode): Promise<CategoryPage | null> {
  const linkIds = getConfigValue(ConfigConstants.COLLECTIONS_LINK_ID_FILTER) ?? [];
  const createHero = group.attributes?.herobanner === 'true';
  const rails = getItems(group).filter(({ type, attributes }) => {
    const linkId = attributes?.linkId;
    return isChildNodeTypeSupportedForNodeType(type, group.type) && (!linkId || linkIds.includes(linkId));
  });
  if (!rails.length) return null;
  const categories = adaptEach(rails, (rail, index) => adaptCategory(rail, createHero && index === 0));
  return { createHero, categories: await filterCatalogueLinks(categories) };
}
