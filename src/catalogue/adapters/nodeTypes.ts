import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { CmsNode } from '../nodes';

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;

const LinearAssets: readonly string[] = [ASSET.LINEAR, ASSET.LINEAR_EPG, ASSET.LIVE];
export const ShortformAssets: readonly string[] = [
  ASSET.SHORTFORM,
  ASSET.SHORTFORM_THEATRICAL,
  ASSET.SHORTFORM_TEASER,
  ASSET.SHORTFORM_PROMOTION,
  ASSET.SHORTFORM_CLIP,
  ASSET.SHORTFORM_FEATURETTE,
  ASSET.SHORTFORM_NARRATIVE,
  ASSET.SHORTFORM_BLOOPER,
  ASSET.SHORTFORM_PRESS,
  ASSET.SHORTFORM_PRESENTATION,
];

/** Also of a kind that the app doesn't know yet. */
export const isShortform = (type: string): boolean => type.includes(ASSET.SHORTFORM);

// What may stand under what

const SupportedNodeTypes: Readonly<Record<string, readonly string[]>> = {
  [CATALOGUE.GROUP]: [CATALOGUE.COLLECTION, CATALOGUE.LINK],
  [CATALOGUE.COLLECTION]: [
    ASSET.PROGRAMME,
    ASSET.EPISODE,
    ...LinearAssets,
    ASSET.THIRDPARTY,
    ASSET.SLE,
    ASSET.FER,
    ...ShortformAssets,
    CATALOGUE.SERIES,
    CATALOGUE.SEASON,
  ],
};

/** Short videos go by the configuration, wherever they stand. */
export const isChildNodeTypeSupportedForNodeType = (childType: string, parentType: string): boolean =>
  isShortform(childType)
    ? Object.values(getConfigValue(ConfigConstants.SUPPORTED_NODE_TYPES) ?? {}).includes(childType)
    : (SupportedNodeTypes[parentType]?.includes(childType) ?? false);

// How a rail is drawn

export const isAutoPlay = ({ attributes }: CmsNode): boolean => attributes?.renderHint?.autoplay === true;

/** Films stand upright. */
export const getGridItemsOrientation = ({ attributes }: Pick<CmsNode, 'attributes'>): string =>
  attributes?.renderHint?.orientation ||
  (String(attributes?.sectionNavigation).toLowerCase() === 'movies' ? 'portrait' : 'landscape');
