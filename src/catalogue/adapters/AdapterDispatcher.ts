import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { getPropertyFromObject } from '../../foundation/objects';
import type { PlaylistRecord, NodeRecord } from '../../host/records/catalogue';
import { adaptCollections, adaptPlaylist } from './CollectionsAdapter';
import { adaptEpisode } from './EpisodeAdapter';
import { type CmsNode, getItems } from '../nodes';
import { isAutoPlay, ShortformAssets } from './nodeTypes';
import { type PageContext, pageContext } from '../PageContext';
import { adaptProgramme } from './ProgrammeAdapter';
import { adaptSeries } from './SeriesAdapter';
import { adaptShortform } from './ShortformsAdapter';

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;

type Adapter = (node: CmsNode, page?: PageContext) => NodeRecord | null;

/** An item that has no record of its own stands as null in its place. */
export const adaptLiveTile = (tile?: CmsNode | null, page = pageContext()): (NodeRecord | null)[] | null =>
  tile ? getItems(tile).map((item) => adaptNode(item, page)) : null;

export const TypeAdapterMap: Readonly<Record<string, Adapter>> = {
  [ASSET.PROGRAMME]: adaptProgramme,
  [ASSET.EPISODE]: adaptEpisode,
  [CATALOGUE.SERIES]: adaptSeries,
  [CATALOGUE.COLLECTION]: adaptCollections,
  [CATALOGUE.LIVE_TILE]: adaptLiveTile,
  ...Object.fromEntries(ShortformAssets.map((type) => [type, adaptShortform])),
};

/** Null for a node that has no record of its own, such as a season, a group or a link. */
export const adaptNode = (node: CmsNode | null | undefined, page = pageContext()): NodeRecord | null =>
  node?.type ? (getPropertyFromObject(TypeAdapterMap, node.type)?.(node, page) ?? null) : null;

/** What a group shows: its playlists, else the items of its first collection. */
export function adaptGroup(group: CmsNode, page = pageContext()): (PlaylistRecord | null)[] | NodeRecord | null {
  const collections = getItems(group).filter(({ type }) => type === CATALOGUE.COLLECTION);
  const playlists = collections.filter(isAutoPlay);
  return playlists.length
    ? playlists.map((playlist) => adaptPlaylist(playlist, page))
    : adaptNode(collections[0], page);
}

export const adaptCategoryItems = async (node: CmsNode): Promise<ReturnType<typeof adaptGroup>> =>
  node.type === CATALOGUE.GROUP ? adaptGroup(node) : adaptNode(node);
