import { adaptNode } from '../../catalogue/adapters/AdapterDispatcher';
import {
  constructContentIdEndpoint,
  constructEndpoint,
  constructNodeEndpoint,
  constructProviderSeriesEndpoint,
  constructSlugEndpoint,
  constructUuidEndpoint,
  filterCertificate,
  getChannelLogoImages,
  getEpisodePlayerTitle,
  getImages,
} from '../../catalogue/adapters/AdapterUtils';
import { getDurationStringFromRuntime } from '../../catalogue/adapters/DurationUtil';
import { noDataError } from '../../catalogue/client/errors';
import { requestNode } from '../../catalogue/client/HexoService';
import { getContentNodeVql } from '../../catalogue/client/VQLUtil';
import { getWatchLiveForServiceKey } from '../../catalogue/live/WatchLiveService';
import type { CmsNode } from '../../catalogue/nodes';
import { type PageContext, pageContext } from '../../catalogue/PageContext';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { getPropertyFromObject } from '../../foundation/objects';
import type { EpisodeRecord } from '../../host/records/catalogue';
import type { TitleRecord, DeepLinkObject } from '../../host/records/menu';
import { addDeeplinkData, clearDeeplinkData, type DeepLinkPlayoutData } from '../../state/deeplink';
import { keepSelection } from '../../state/menu';
import { getStore } from '../../state/store';
import {
  convertToDeepLink,
  convertToInternationalDeepLink,
  type DeepLink,
  DeepLinkTypes,
  getDeepLinkType,
  getIdentifierInDeepLink,
  getSectionNavigationFromKidsDeepLink,
  getSectionNavigationFromLiveDeepLink,
  getServiceKeyFromDeepLink,
  getUrlParameters,
  isCatalogueGroupDeepLink,
  isEntertainmentUKDeepLink,
  isEntertainmentUniversalLink,
  isInternationalLink,
  isKidsDeepLink,
  isLinearDeepLink,
  isLiveDeepLink,
  isMyAccountDeepLink,
  parseDeepLink,
  type QueryKind,
  shouldAddToWatchList,
} from './parseDeepLink';

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;
type Destination = Omit<DeepLinkObject, 'deepLink' | 'addToWatchlist' | 'shouldPlayout' | 'slug'>;

const endpoints: Readonly<Record<QueryKind, (identifier: string) => string>> = {
  CONTENT_ID: constructContentIdEndpoint,
  PROVIDER_SERIES_ID: constructProviderSeriesEndpoint,
  SLUG: constructSlugEndpoint,
  UUID: constructUuidEndpoint,
  NODE: constructNodeEndpoint,
};

/** Where the catalogue has what a link in the app's own form names; null for links to anything else. */
export function getDeepLinkEndpoint(deepLink: string | DeepLink): string | null {
  const identifier = getIdentifierInDeepLink(deepLink);
  const construct = getPropertyFromObject(endpoints, getDeepLinkType(deepLink));
  return identifier && construct ? construct(identifier) : null;
}

function getNode(link: DeepLink): Promise<CmsNode> {
  const query = isInternationalLink(link)
    ? link
    : convertToInternationalDeepLink(link, isEntertainmentUKDeepLink(link));
  const endpoint = link.identifier && getDeepLinkEndpoint(query);
  if (!endpoint) throw noDataError();
  return requestNode(endpoint, true);
}

async function getLinearChannel(link: DeepLink): Promise<Destination> {
  const [linearChannel] = await getWatchLiveForServiceKey(getServiceKeyFromDeepLink(link));
  return {
    type: DeepLinkTypes.LINEAR,
    sectionNavigation: linearChannel?.sectionNavigation ?? null,
    linearChannel,
  };
}

/** The collection whose slug follows a collection page's "?". */
async function getCategory({ path, url }: DeepLink) {
  if (!/\/(collections|kollektionen|collezione)\//.test(path)) return undefined;
  const slug = /^[\w/-]*[\w-](?![\w/=-])/.exec(url.slice(path.length + 1))?.[0];
  if (!slug) return undefined;
  const { id, attributes } = await requestNode(constructSlugEndpoint(`/${slug}`), true);
  return { selectedCategoryTitle: attributes?.title, selectedCategoryId: id, slugLocation: `/${slug}` };
}

/** What the splash screen shows of a title that is about to play. */
function buildPlayoutObject(node: CmsNode, page: PageContext): DeepLinkPlayoutData {
  const { type, attributes } = node;
  const common = {
    title: attributes?.title,
    certificate: filterCertificate(node),
    ...getChannelLogoImages(node),
    ...getImages(node),
  };
  if (type === ASSET.EPISODE) return { ...common, title: getEpisodePlayerTitle(node, page) };
  if (type !== ASSET.PROGRAMME) return {};
  const rating = Number.parseFloat(String(attributes?.rating));
  return {
    ...common,
    rating: Number.isNaN(rating) ? null : rating,
    year: attributes?.year == null ? null : String(attributes.year),
    duration: getDurationStringFromRuntime(attributes?.durationMinutes, page),
  };
}

function adapt(node: CmsNode, page: PageContext): TitleRecord {
  const record = adaptNode(node, page);
  if (!record || Array.isArray(record)) throw noDataError();
  return record;
}

/** An episode opens its series. */
async function getSeriesOf({ attributes }: CmsNode, page: PageContext): Promise<TitleRecord> {
  if (!attributes?.providerSeriesId) throw noDataError();
  const endpoint = constructProviderSeriesEndpoint(attributes.providerSeriesId);
  return adapt(await requestNode(endpoint + getContentNodeVql(CATALOGUE.SERIES), true), page);
}

type Show = (data: DeepLinkPlayoutData) => void;

async function getContent(link: DeepLink, node: CmsNode, show: Show): Promise<Destination> {
  const page = pageContext();
  const record = adapt(node, page);
  if (link.play) show(buildPlayoutObject(node, page));
  const episode = record.type === ASSET.EPISODE ? (record as EpisodeRecord) : undefined;
  const asset = episode ? await getSeriesOf(node, page) : record;
  const { DCMP } = link.parameters;
  return {
    type: asset.type,
    title: asset.title,
    endpoint: asset.endpoint,
    sectionNavigation: record.sectionNavigation,
    ...(episode && { episodeInfo: { episodeNumber: episode.episodeNumber, seasonNumber: episode.seasonNumber } }),
    asset,
    ...(DCMP && { DCMP, action: shouldAddToWatchList(link) ? 'add-to-watchlist' : null }),
  };
}

async function findDestination(received: string, show: Show): Promise<DeepLinkObject> {
  const link = parseDeepLink(received);
  const { url, kind, path, identifier, parameters, play } = link;
  const leadTo = (destination: Destination, deepLink = url, shouldPlayout = false): DeepLinkObject => ({
    deepLink,
    ...destination,
    addToWatchlist: shouldAddToWatchList(deepLink),
    shouldPlayout,
    slug: identifier,
  });

  if (isLinearDeepLink(link)) return leadTo(await getLinearChannel(link));
  if (isLiveDeepLink(link)) {
    const { DCMP } = parameters;
    const sectionNavigation = getSectionNavigationFromLiveDeepLink(link);
    return leadTo({ type: DeepLinkTypes.LIVE, sectionNavigation, ...(DCMP && { DCMP, action: null }) });
  }
  if (isMyAccountDeepLink(link)) return leadTo({ type: kind });
  if (isKidsDeepLink(link)) {
    return leadTo({ type: kind, sectionNavigation: getSectionNavigationFromKidsDeepLink(link) });
  }

  const category = await getCategory(link);
  const node = await getNode(link);
  if (!isCatalogueGroupDeepLink(node.type)) return leadTo(await getContent(link, node, show), received, play);
  const isCollection = category && isFeatureEnabled(Features.CORE_EXPERIENCE_NAVIGATION);
  const group = {
    type: isCollection ? DeepLinkTypes.CATALOGUE_COLLECTION : DeepLinkTypes.CATALOGUE_GROUP,
    sectionNavigation: node.attributes?.sectionNavigation,
    endpoint: constructEndpoint(node),
    ...category,
    slugLocation: isCollection ? category.slugLocation : identifier,
  };
  return leadTo(group, category ? path : url);
}

/** What the splash screen shows of the last link that led somewhere, and of those after it. The newest counts. */
let opened: { data: DeepLinkPlayoutData }[] = [];

/** Finds what a link names. Only a link to a title can ask for playback, and its splash screen is made ready then. */
export async function handleDeepLink(received: string): Promise<DeepLinkObject> {
  const store = getStore();
  const before = opened.at(-1);
  if (before) before.data = store.getState().deeplink.data;
  // An earlier link's splash screen may have been left before its title was there.
  store.dispatch(clearDeeplinkData());
  const own = { data: store.getState().deeplink.data };
  opened.push(own);
  const show = (data: DeepLinkPlayoutData) => {
    own.data = data;
    if (own === opened.at(-1)) store.dispatch(addDeeplinkData(data));
  };
  try {
    const destination = await findDestination(received, show);
    store.dispatch(keepSelection());
    // An older link than the last that led somewhere is no longer among them.
    opened = opened.slice(Math.max(opened.indexOf(own), 0));
    return destination;
  } catch (error) {
    opened = opened.filter((link) => link !== own);
    const newest = opened.at(-1);
    if (newest) store.dispatch(addDeeplinkData(newest.data));
    throw error;
  }
}

/** A universal link names its title in the parameter "cid". */
export async function handleUniversalLink(url: string): Promise<DeepLinkObject> {
  const parameters = getUrlParameters(url);
  // The host takes the refusal as a text.
  // eslint-disable-next-line @typescript-eslint/only-throw-error
  if (!parameters.cid) throw 'CID PARAMETERS MISSING';
  return handleDeepLink(convertToDeepLink(parameters, isEntertainmentUniversalLink(url)));
}
