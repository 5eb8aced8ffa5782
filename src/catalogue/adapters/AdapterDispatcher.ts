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

type Adapter = (node: CmsNode, page: PageContext) => NodeRecord | null;

/** An item that has no record of its own stands as null in its place. */
export const adaptLiveTile = (tile: CmsNode, page: PageContext): (NodeRecord | null)[] =>
  getItems(tile).map((item) => adaptNode(item, page));

/** Short videos of the known kinds have theirs too. */
const TypeAdapterMap: Readonly<Record<string, Adapter>> = {
  [ASSET.PROGRAMME]: adaptProgramme,
  [ASSET.EPISODE]: adaptEpisode,
  [CATALOGUE.SERIES]: adaptSeries,
  [CATALOGUE.COLLECTION]: adaptCollections,
  [CATALOGUE.LIVE_TILE]: adaptLiveTile,
};

/** Null for a node that has no record of its own, such as a season, a group or a link. */
export function adaptNode(node: CmsNode | null | undefined, page: PageContext): NodeRecord | null {
  if (!node?.type) return null;
  const adapt = ShortformAssets.includes(node.type) ? adaptShortform : getPropertyFromObject(TypeAdapterMap, node.type);
  return adapt?.(node, page) ?? null;
}

/** What a group shows: its playlists, else the items of its first collection. */
export function adaptGroup(group: CmsNode, page: PageContext): (PlaylistRecord | null)[] | NodeRecord | null {
  const collections = getItems(group).filter(({ type }) => type === CATALOGUE.COLLECTION);
  const playlists = collections.filter(isAutoPlay);
  return playlists.length
    ? playlists.map((playlist) => adaptPlaylist(playlist, page))
    : adaptNode(collections[0], page);
}

export const adaptCategoryItems = async (node: CmsNode): Promise<ReturnType<typeof adaptGroup>> =>
  node.type === CATALOGUE.GROUP ? adaptGroup(node, pageContext()) : adaptNode(node, pageContext());
