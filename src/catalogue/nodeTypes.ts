import { getConfigValue } from '../foundation/ConfigService';
import { ClassificationConstants } from '../foundation/constants/ClassificationConstants';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import type { CmsNode } from './nodes';

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;

export const ProgramTypes = { LINEAR: 'linear', VOD: 'vod', SFV: 'sfv' } as const;
export const CarouselTypes = { RAIL: 'rail', CLUSTER: 'cluster', CLUSTER_LARGE: 'cluster large' } as const;

const LinearAssets: readonly string[] = [ASSET.LINEAR, ASSET.LINEAR_EPG, ASSET.LIVE];

export const isLinkNode = (type: string): boolean => type === CATALOGUE.LINK;
export const isFullEventReplay = (type: string): boolean => type === ASSET.FER;
export const isShortform = (type: string | null | undefined): boolean => type?.includes(ASSET.SHORTFORM) ?? false;

export function getProgramType({ type }: { type: string }): (typeof ProgramTypes)[keyof typeof ProgramTypes] {
  if (LinearAssets.includes(type)) return ProgramTypes.LINEAR;
  return isShortform(type) ? ProgramTypes.SFV : ProgramTypes.VOD;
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

/** Beside short videos, which rails show. */
const SupportedNodeTypes: Readonly<Record<string, readonly string[]>> = {
  [CATALOGUE.GROUP]: [CATALOGUE.COLLECTION, CATALOGUE.LINK],
  [CATALOGUE.COLLECTION]: [
    ASSET.PROGRAMME,
    ASSET.EPISODE,
    ...LinearAssets,
    ASSET.THIRDPARTY,
    ASSET.SLE,
    ASSET.FER,
    CATALOGUE.SERIES,
    CATALOGUE.SEASON,
  ],
};

const isSupported = (childType: string, parentType: string) =>
  isShortform(childType)
    ? parentType === CATALOGUE.COLLECTION
    : (SupportedNodeTypes[parentType]?.includes(childType) ?? false);

/** Short videos go by the configuration, wherever they stand. */
export const isChildNodeTypeSupportedForNodeType = (childType: string, parentType: string): boolean =>
  isShortform(childType)
    ? Object.values(getConfigValue('supportedNodeTypes') ?? {}).includes(childType)
    : isSupported(childType, parentType);

export const isOneOrMoreChildNodeTypeSupportedForNodeType = (
  childTypes: readonly string[],
  parentType: string,
): boolean => childTypes.some((type) => isSupported(type, parentType));

// How a rail is drawn

export const isAutoPlay = ({ attributes }: CmsNode): boolean => Boolean(attributes?.renderHint?.autoplay);

/** Films stand upright. */
export const getGridItemsOrientation = ({ attributes }: Pick<CmsNode, 'attributes'>): string =>
  attributes?.renderHint?.orientation ||
  (attributes?.sectionNavigation?.toLowerCase() === 'movies' ? 'portrait' : 'landscape');
