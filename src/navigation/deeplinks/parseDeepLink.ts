import { addresses } from '../../foundation/addresses';
import { splitUrl } from '../../ott/url';

export const DeepLinkTypes = {
  QUERY: {
    SLUG: 'SLUG',
    CONTENT_ID: 'CONTENT_ID',
    PROVIDER_SERIES_ID: 'PROVIDER_SERIES_ID',
    UUID: 'UUID',
    NODE: 'NODE',
  },
  LIVE: 'LIVE',
  KIDS_HOME: 'KIDS/HOME',
  KIDS_DOWNLOADS: 'KIDS/DOWNLOADS',
  MY_ACCOUNT: 'MY_ACCOUNT',
  LINEAR: 'LINEAR',
  CATALOGUE_GROUP: 'CATALOGUE/GROUP',
  CATALOGUE_COLLECTION: 'CATALOGUE/COLLECTION',
  UNKNOWN: 'UNKNOWN',
} as const;

/** The scheme of the app's own links: "talvo://go/...". */
export const AppURIPrefix = 'talvo';

const { QUERY } = DeepLinkTypes;
export type QueryKind = keyof typeof QUERY;

/** The first form that a link contains gives its kind. A web link has none of them. */
const FORMS = [
  ['/query/content_id/', QUERY.CONTENT_ID],
  ['/query/provider_series_id/', QUERY.PROVIDER_SERIES_ID],
  ['/query/slug/', QUERY.SLUG],
  ['/query/uuid/', QUERY.UUID],
  ['/query/node/', QUERY.NODE],
  ['/query/service_key/', DeepLinkTypes.LINEAR],
  ['go/live/', DeepLinkTypes.LIVE],
  ['go/kids/home', DeepLinkTypes.KIDS_HOME],
  ['go/kids/downloads', DeepLinkTypes.KIDS_DOWNLOADS],
  ['go/my-account', DeepLinkTypes.MY_ACCOUNT],
] as const;
type DeepLinkKind = (typeof FORMS)[number][1] | typeof DeepLinkTypes.UNKNOWN;

type Parameters = Readonly<Partial<Record<string, string>>>;
export type DeepLink = Readonly<{
  /** As received, but for the segment "play". */
  url: string;
  kind: DeepLinkKind;
  /** All before the first "?". */
  path: string;
  /** What the link names: never more than letters, digits, "_" and "-", and the "/" of a slug. */
  identifier: string | null;
  parameters: Parameters;
  /** Whether it asks for playback. */
  play: boolean;
}>;

/** Characters. No page has a longer address, and taking apart what somebody has made endless would stall the app. */
const LONGEST_LINK = 8000;
const bounded = (link: string): string => (link.length > LONGEST_LINK ? '' : link);

function decode(text: string): string {
  try {
    return decodeURIComponent(text.replaceAll('+', ' '));
  } catch {
    return text;
  }
}

/** Of the last query, where there are several. */
export function getUrlParameters(received: string): Parameters {
  const url = bounded(received);
  const query = url.includes('?') ? url.slice(url.lastIndexOf('?') + 1).replace(/#.*/s, '') : '';
  const parameters = query.split('&').map((parameter) => {
    const [name = '', ...value] = parameter.split('=');
    return [decode(name), decode(value.join('='))] as const;
  });
  return Object.fromEntries(parameters.filter(([name]) => name));
}

const getIdentifier = (kind: DeepLinkKind, path: string): string | null =>
  kind === QUERY.SLUG
    ? (/slug(\/[\w/-]*[\w-])/.exec(path)?.[1] ?? null)
    : (/[\w-]+/.exec(path.slice(path.lastIndexOf('/') + 1))?.[0] ?? null);

/** Anybody may have written the link: whoever needs a part of it takes it from here. */
export function parseDeepLink(received: string): DeepLink {
  const link = bounded(received);
  const [whole = ''] = link.split('?', 1);
  const path = whole.replace(/\/play(?=\/|$)/, '');
  const kind = FORMS.find(([form]) => path.includes(form))?.[1] ?? DeepLinkTypes.UNKNOWN;
  return {
    url: path + link.slice(whole.length),
    kind,
    path,
    identifier: getIdentifier(kind, path),
    parameters: getUrlParameters(link),
    play: path !== whole,
  };
}

/** As received, or taken apart already. */
type Link = string | DeepLink;
const parse = (link: Link): DeepLink => (typeof link === 'string' ? parseDeepLink(link) : link);

export const getDeepLinkType = (link: Link): DeepLinkKind => parse(link).kind;
/** What the link names: never more than letters, digits, "_" and "-", and the "/" of a slug. */
export const getIdentifierInDeepLink = (link: Link): string | null => parse(link).identifier;

export function shouldAddToWatchList(link: Link): boolean {
  const { addToWatchlist, addwl } = parse(link).parameters;
  return addToWatchlist === 'true' || addwl === 'true';
}

/** @public Whether the link asks for playback, by a segment "play": a title's name may begin with the word. */
export const isPlayLink = (link: Link): boolean => parse(link).play;

export const isLinearDeepLink = (link: Link): boolean => getDeepLinkType(link) === DeepLinkTypes.LINEAR;
export const isMyAccountDeepLink = (link: Link): boolean => getDeepLinkType(link) === DeepLinkTypes.MY_ACCOUNT;
export const isKidsDownloadsDeepLink = (link: Link): boolean => getDeepLinkType(link) === DeepLinkTypes.KIDS_DOWNLOADS;
export const isKidsDeepLink = (link: Link): boolean =>
  getDeepLinkType(link) === DeepLinkTypes.KIDS_HOME || isKidsDownloadsDeepLink(link);
/** Whether the link has the app's own form already. */
export const isInternationalLink = (link: Link): boolean => getDeepLinkType(link) !== DeepLinkTypes.UNKNOWN;

/** The pages for entertainment on the web name series. */
export const isEntertainmentUKDeepLink = (link: Link): boolean => /\/(watch-)?entertainment\//.test(parse(link).path);
export const isEntertainmentUniversalLink = (url: string): boolean => url.includes('QorTVEntRedirect');
export const isCatalogueGroupDeepLink = (nodeType: string): boolean => nodeType === DeepLinkTypes.CATALOGUE_GROUP;

/** Live sections have pages on the web, on the host for watching. The last word of their path names them. */
function getWebSection(url: string): string | undefined {
  const { host, path = '' } = splitUrl(url) ?? {};
  return host === addresses.watchHost && /^\/\w/.test(path) ? path.slice(path.lastIndexOf('/') + 1) : undefined;
}

/** A web page counts only where its path is one word, and nothing follows it. */
export function isLiveDeepLink(link: Link): boolean {
  const { path, url } = parse(link);
  return (
    /go\/live\/\w|go\/\w+\/live/.test(path) || (/^\w+:\/\/[^/]+\/\w+$/.test(url) && getWebSection(url) !== undefined)
  );
}

/** Null for a link to anything else. */
export function getSectionNavigationFromLiveDeepLink(link: Link): string | null {
  const { path, url } = parse(link);
  const section =
    getWebSection(url) ??
    /go\/(?!live\/)(\w+)\/live/.exec(path)?.[1] ??
    (isLiveDeepLink(link) ? path.slice(path.lastIndexOf('/') + 1) : '');
  return section.toUpperCase() || null;
}

/** None for a link with a query. */
export const getSectionNavigationFromKidsDeepLink = (link: Link): string | null =>
  /go\/kids\/\w+$/.test(parse(link).url) ? 'KIDS' : null;

export const getServiceKeyFromDeepLink = (link: Link): string | null =>
  isLinearDeepLink(link) ? parse(link).identifier : null;

const queryLink = (isEntertainment: boolean, identifier: string): string =>
  `${AppURIPrefix}://go/query/${isEntertainment ? 'provider_series_id' : 'content_id'}/${identifier}`;

/** A web link in the app's own form: its last word is an identifier. */
export function convertToInternationalDeepLink(link: Link, isEntertainment: boolean): string {
  const { identifier, parameters } = parse(link);
  return `${queryLink(isEntertainment, String(identifier))}?addToWatchlist=${parameters.addwl === 'true'}`;
}

/** A universal link in the app's own form. It always asks for the title to be added to the watchlist. */
export function convertToDeepLink({ cid = '', DCMP }: Parameters, isEntertainment: boolean): string {
  const campaign = DCMP ? `&DCMP=${encodeURIComponent(DCMP)}` : '';
  return `${queryLink(isEntertainment, encodeURIComponent(cid))}?addToWatchlist=true${campaign}`;
}
