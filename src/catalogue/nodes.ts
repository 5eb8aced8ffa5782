import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { isRecord } from '../foundation/objects';
import { createMalformedDataError, createParsingDataError } from './client/errors';

/** A field that the service may leave out or send as null. */
type Sent<Fields> = { [Name in keyof Fields]?: Fields[Name] | null };

/** A node of the content-management service. */
export type CmsNode = {
  /** One of the texts of `HexoConstants.NodeTypes`. */
  type: string;
} & Sent<{
  id: string;
  attributes: NodeAttributes;
  relationships: Relationships;
  /** Some nodes have their formats here. */
  formats: Formats;
  childTypes: { items?: { nodeTypes?: string[] } };
}>;

/** Related nodes, as far as the request asked for them. */
export type Relationships = Sent<{
  /** A group's collections and links, a collection's assets, a series' seasons, a season's episodes. */
  items: Related;
  recs: Related;
  shortforms: Related;
  /** The episode after this one. */
  next: Related;
  /** What a series or season has still to come. */
  next_items: Related;
  /** Trailers of other titles. */
  t_recs: Related;
}>;
type Related = { data?: CmsNode[] | null };

/** Which ones are there depends on the node's type. */
export type NodeAttributes = Sent<{
  programmeUuid: string;
  seriesUuid: string;
  seriesId: string;
  providerSeriesId: string;
  providerVariantId: string;
  serviceKey: string | number;
  collectionId: string;
  linkId: string;
  eventId: string;

  title: string;
  seriesName: string;
  episodeName: string;
  synopsis: string;
  synopsisBrief: string;
  synopsisMedium: string;
  synopsisLong: string;
  shortDescription: string;

  /** The first entry counts. */
  classification: string[];
  genres: string[];
  genreList: { genre?: string[]; subgenre?: string[] }[];
  sectionNavigation: string;
  groupSectionNavigation: string;
  contentSegments: string[];
  privacyRestrictions: string[];
  ottCertificate: string;
  rating: string | number;
  ratingPercentage: string | number;

  seasonNumber: number;
  episodeNumber: number;
  availableSeasonCount: number;
  availableEpisodeCount: number;
  itemsCount: number;
  childNodeTypes: string[];

  durationMinutes: number;
  durationSeconds: number;
  durationMilliseconds: number;
  runtime: number;
  /** An epoch. */
  startTimeEpoch: string | number;
  year: string | number;

  deviceAvailability: DeviceAvailability;
  formats: Formats;

  // Of the preferred format, once `elevateVideoQualityData` has raised them
  contentId: string;
  downloadable: boolean;
  /** Milliseconds from the start. */
  startOfCredits: number;
  eventStage: string;

  images: { type: string; url: string }[];
  channel: Sent<{
    name: string;
    logo: ChannelLogo[];
    logoStyle: string;
    /** Percent of the picture's height. */
    logoHeightPercentage: number;
    logoPdpHeightPercentage: number;
    accessChannel: string;
  }>;
  /** Of live nodes; others have theirs in `channel`. */
  logo: ChannelLogo[];
  channelName: string;
  logoStyle: string;
  renderHint: Sent<{ template: string; orientation: string; autoplay: boolean }>;
  /** "true" or nothing. */
  herobanner: string;
  promotedItem: unknown;
  mainTitleInfo: MainTitleEntry[];

  cast: string[];
  director: string[];
  subtitled: boolean | string;
  closedCaptioned: boolean | string;
  hasSubtitles: boolean;
  hasAudioDescription: boolean;

  nowAndNextApi: string;
  /** Holds the place of a date, "YYYYMMDD". */
  scheduleApi: string;
  linkedServiceKeys: Sent<{
    serviceKey: string | number;
    formatType: string;
    channelName: string;
    logo: ChannelLogo[];
  }>[];

  freeWheelCreativeId: string;

  // Of the kids page's rails
  type: string;
  imageUrl: string;
}>;

type FormatName = 'SD' | 'HD' | 'UNKNOWN';
type Formats = Partial<Record<FormatName, StreamFormat>>;

/** What the user's device may do with an item. Times are instants, in milliseconds. */
export type DeviceAvailability = Sent<{
  available: boolean;
  offerStartTs: number;
  offerEndTs: number;
  streamable: boolean;
  downloadable: boolean;
  availableDevices: { platform: string }[];
  mediaType: string;
}>;

export type StreamFormat = Sent<{
  contentId: string;
  availability: DeviceAvailability;
  /** Milliseconds from the start. */
  startOfCredits: number;
  audioTracks: unknown;
  eventStage: string;
}>;

/** `template` is an address with places for the key and for the size in pixels. */
export type ChannelLogo = Sent<{ type: string; template: string; key: string }>;

/** The title that a trailer belongs to. */
export type MainTitleEntry = Sent<{
  formats: Partial<Record<FormatName, { contentId?: string }>>;
  providerVariantId: string;
  programmeUuid: string;
  seriesUuid: string;
  providerSeriesId: string;
  linkedEpisodes: Sent<{ contentId: string; providerVariantId: string }>[];
}>;

/** The format that the app would rather play: a title's record carries its data. */
export function getPreferredFormat({ attributes }: CmsNode): StreamFormat | null {
  const { SD, UNKNOWN, HD } = attributes?.formats ?? {};
  return SD ?? UNKNOWN ?? HD ?? null;
}

/**
 * A copy that has its preferred format's data among its attributes. Whoever adapts whole pages looks into the format
 * instead: that costs no copy of each title.
 */
export function elevateVideoQualityData<Node extends CmsNode>(node: Node): Node {
  const {
    contentId = null,
    availability = null,
    startOfCredits = null,
    eventStage = null,
  } = getPreferredFormat(node) ?? {};
  const downloadable = availability?.downloadable ?? null;
  return {
    ...node,
    attributes: {
      ...node.attributes,
      contentId,
      deviceAvailability: availability,
      downloadable,
      startOfCredits,
      eventStage,
    },
  };
}

const isNode = (child: CmsNode | null): boolean => typeof child?.type === 'string';

/** Leaves out what is no node: it would cost the whole page. */
export function getRelated(node: CmsNode, relation: keyof Relationships): CmsNode[] {
  const nodes = node.relationships?.[relation]?.data;
  return Array.isArray(nodes) ? nodes.filter(isNode) : [];
}

export const getItems = (node: CmsNode): CmsNode[] => getRelated(node, 'items');

// What the client's answers lose on their way out

const { GROUP, COLLECTION } = HexoConstants.NodeTypes.CATALOGUE;

export const nodeHasItemDataAsArray = ({ relationships }: CmsNode): boolean =>
  Array.isArray(relationships?.items?.data);

export const isValidCatalogueCollectionNode = (child: CmsNode | null): boolean => child?.type === COLLECTION;
export const isValidCollectionAsset = (child: CmsNode | null): boolean => isNode(child) && isRecord(child?.attributes);

/** Also without any child left: that is a page with nothing on it. Not without a list of children. */
export const isValidCatalogueGroupNode = ({ attributes }: CmsNode, children?: readonly CmsNode[]): boolean =>
  children !== undefined && isRecord(attributes);
/** @public The same holds for a rail with its titles. */
export const isValidCatalogueCollectionWithSubitemsNode = isValidCatalogueGroupNode;

async function keepItems(
  node: CmsNode,
  isValidChild: (child: CmsNode | null) => boolean,
  kind: string,
  describe?: (node: CmsNode) => string,
): Promise<CmsNode> {
  try {
    const data = nodeHasItemDataAsArray(node) ? node.relationships!.items!.data!.filter(isValidChild) : undefined;
    if (isValidCatalogueGroupNode(node, data)) return { ...node, relationships: { items: { data } } };
  } catch (error) {
    return createParsingDataError(`error parsing catalogue ${kind}: ${String(error)}`);
  }
  return createMalformedDataError(`invalid catalogue ${kind} node${describe?.(node) ?? ''}`);
}

export const catalogueGroupNodeCleanser = (node: CmsNode): Promise<CmsNode> =>
  keepItems(node, isValidCatalogueCollectionNode, 'group', ({ id }) => `: ${JSON.stringify({ id })}`);

export const catalogueCollectionNodeCleanser = (node: CmsNode): Promise<CmsNode> =>
  keepItems(node, isValidCollectionAsset, 'collection');

export const passThroughCleanser = async (node: CmsNode): Promise<CmsNode> => node;

/** Groups keep their usable rails, rails their usable titles, and neither any other relation. All else passes. */
export function autoCleanser(node: CmsNode): Promise<CmsNode> {
  if (node?.type === GROUP) return catalogueGroupNodeCleanser(node);
  return (node?.type === COLLECTION ? catalogueCollectionNodeCleanser : passThroughCleanser)(node);
}
