import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { ClassificationConstants } from '../../foundation/constants/ClassificationConstants';
import { getPropertyFromObject } from '../../foundation/objects';
import type { CmsNode } from '../nodes';

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;

export const LinearAssets: readonly string[] = [ASSET.LINEAR, ASSET.LINEAR_EPG, ASSET.LIVE];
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

/** @public A full replay of a past event. */
export const isFullEventReplay = (type: string): boolean => type === ASSET.FER;

/** @public A child of a page that the user's lists, live programmes or another page stand behind. */
export const isLinkNode = (type: string): boolean => type === CATALOGUE.LINK;

/** How analytics names what is watched: short-form videos are "sfv". */
export const ProgramTypes = { LINEAR: 'linear', VOD: 'vod', SFV: 'sfv' } as const;

/** @public For analytics. Takes nodes and records alike. */
export function getProgramType({ type }: { type: string }): (typeof ProgramTypes)[keyof typeof ProgramTypes] {
  if (LinearAssets.includes(type)) return ProgramTypes.LINEAR;
  return ShortformAssets.includes(type) ? ProgramTypes.SFV : ProgramTypes.VOD;
}

type Classified = { classification?: string | null; seasonNumber?: number | null; episodeNumber?: number | null };

/** @public By a record's classification, not by its type: films. */
export const isMovie = ({ classification }: Classified): boolean => classification === ClassificationConstants.MOVIES;
/** @public By its classification: all entertainment counts, single programmes too. */
export const isSeries = ({ classification }: Classified): boolean =>
  classification === ClassificationConstants.ENTERTAINMENT;
/** @public Of the titles that somebody has begun: whether an episode can be named. */
export const isSeriesCW = (record: Classified): boolean =>
  isSeries(record) && Boolean(record.seasonNumber && record.episodeNumber);

// What may stand under what

export const SupportedNodeTypes: Readonly<Record<string, readonly string[]>> = {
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
    : (getPropertyFromObject(SupportedNodeTypes, parentType)?.includes(childType) ?? false);

/** @public Whether a rail or page that holds these types has anything to show. */
export const isOneOrMoreChildNodeTypeSupportedForNodeType = (
  childTypes: readonly string[],
  parentType: string,
): boolean => getPropertyFromObject(SupportedNodeTypes, parentType)?.some((type) => childTypes.includes(type)) ?? false;

// How a rail is drawn

/** @public The forms of rails, as analytics names them. */
export const CarouselTypes = { RAIL: 'rail', CLUSTER: 'cluster', CLUSTER_LARGE: 'cluster large' } as const;

export const isAutoPlay = ({ attributes }: CmsNode): boolean => attributes?.renderHint?.autoplay === true;

/** Films stand upright. */
export const getGridItemsOrientation = ({ attributes }: Pick<CmsNode, 'attributes'>): string =>
  attributes?.renderHint?.orientation ||
  (String(attributes?.sectionNavigation).toLowerCase() === 'movies' ? 'portrait' : 'landscape');
