import { getConfigValue } from '../../foundation/documents/ConfigService';
import { ClassificationConstants } from '../../foundation/constants/ClassificationConstants';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { CmsNode } from '../nodes';

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;

export const ProgramTypes = { LINEAR: 'linear', VOD: 'vod', SFV: 'sfv' } as const;
export const CarouselTypes = { RAIL: 'rail', CLUSTER: 'cluster', CLUSTER_LARGE: 'cluster large' } as const;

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

export const isLinkNode = (type: string): boolean => type === CATALOGUE.LINK;
export const isFullEventReplay = (type: string): boolean => type === ASSET.FER;
/** Also of a kind that the app doesn't know yet. */
export const isShortform = (type: string): boolean => type.includes(ASSET.SHORTFORM);

export function getProgramType({ type }: { type: string }): (typeof ProgramTypes)[keyof typeof ProgramTypes] {
  if (LinearAssets.includes(type)) return ProgramTypes.LINEAR;
  return ShortformAssets.includes(type) ? ProgramTypes.SFV : ProgramTypes.VOD;
}

// By record

type Classified = { classification?: string | null };

export const isMovie = ({ classification }: Classified): boolean => classification === ClassificationConstants.MOVIES;
export const isSeries = ({ classification }: Classified): boolean =>
  classification === ClassificationConstants.ENTERTAINMENT;
/** An episode among the titles that the user has begun. */
export const isSeriesCW = (
  record: Classified & { seasonNumber?: number | null; episodeNumber?: number | null },
): boolean => isSeries(record) && Boolean(record.seasonNumber && record.episodeNumber);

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
    ? Object.values(getConfigValue('supportedNodeTypes') ?? {}).includes(childType)
    : (SupportedNodeTypes[parentType]?.includes(childType) ?? false);

export const isOneOrMoreChildNodeTypeSupportedForNodeType = (
  childTypes: readonly string[],
  parentType: string,
): boolean => childTypes.some((type) => SupportedNodeTypes[parentType]?.includes(type));

// How a rail is drawn

export const isAutoPlay = ({ attributes }: CmsNode): boolean => attributes?.renderHint?.autoplay === true;

/** Films stand upright. */
export const getGridItemsOrientation = ({ attributes }: Pick<CmsNode, 'attributes'>): string =>
  attributes?.renderHint?.orientation ||
  (String(attributes?.sectionNavigation).toLowerCase() === 'movies' ? 'portrait' : 'landscape');
