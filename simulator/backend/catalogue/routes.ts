/*
 * Answers the catalogue's GET requests from a table that pairs a method and path with a handler.
 * The node and channel handlers make a view from the request's headers anew each time, look
 * something up for it and shape what they find, so no state passes from one request to the next.
 * The node routes differ only in their test and share the choice of what to embed and the 404; the
 * two routes for a single channel share its lookup likewise.
 */
import { Answer, type BackendRequest, drawing, type Routes } from '../router';
import { channelNode, channelOf, channels, nowAndNext, schedule } from './channels';
import { allEntries } from './pages';
import { type Entry, represent } from './represent';
import { ROOT, viewOf } from './view';

const NOT_FOUND = new Answer(404, { errorCode: 'NOT_FOUND', description: 'There is no such node.' });

/** The first node that fits, with the relations that the request asked for; its items when it asked for none. */
const nodeWhere = (fits: (entry: Entry, key: string) => boolean) => (request: BackendRequest) => {
  // A key in the path wins over the slug, of which only what follows the last slash counts:
  // "movies/quiet-orbit" looks for "quiet-orbit".
  const key = request.params.key ?? request.query.get('slug')?.replace(/^.*\//, '') ?? '';
  const found = allEntries(viewOf(request)).find((entry) => fits(entry, key));
  // The default steps in only when the parameter is absent: an empty `represent` embeds nothing.
  return found ? represent(found, request.query.get('represent') ?? '(items)') : NOT_FOUND;
};

/** By section, by classification in brackets, or by service key. */
function channelList(request: BackendRequest) {
  const { query } = request;
  // Germany's section has a name of its own.
  const section = query.get('section')?.replace(/^SPORT$/, 'SPORTS') ?? query.get('classification')?.slice(1, -1);
  // A service key outranks section and classification, and an unknown one gives an empty list, not
  // a 404.
  const found = query.has('serviceKey')
    ? [channelOf(query.get('serviceKey')!)].filter((channel) => channel !== undefined)
    : channels.filter((channel) => channel.section === section);
  return found.map((channel) => channelNode(viewOf(request), channel));
}

/**
 * `day` is empty on the route that has none, now-next.
 */
const forChannel =
  (answer: (view: ReturnType<typeof viewOf>, channel: (typeof channels)[number], day: string) => unknown) =>
  (request: BackendRequest) => {
    const channel = channelOf(request.params.serviceKey!);
    return channel ? answer(viewOf(request), channel, request.params.day ?? '') : NOT_FOUND;
  };

const NAMES = { en: 'English', de: 'Deutsch', it: 'Italiano' };

/** What the player offers: the viewer's own language first. */
function playerLanguages(request: BackendRequest) {
  const { language } = viewOf(request);
  // For "de" the order is de, en, it with ranks 0, 1, 2, as the sort is stable; subtitles move up
  // by one to leave 0 to "off".
  const languages = Object.entries(NAMES)
    .sort(([a], [b]) => Number(b === language) - Number(a === language))
    .map(([code, name], index) => ({ code, name, rank: index }));
  return {
    language: languages.map((item) => ({ ...item, defaultAudioLanguage: item.code === language })),
    subtitleLanguage: [
      {
        code: 'off',
        name: { de: 'Aus', it: 'Disattivati' }[language] ?? 'Off',
        rank: 0,
        defaultSubtitleLanguage: true,
      },
      ...languages.map((item) => ({ ...item, rank: item.rank + 1, defaultSubtitleLanguage: false })),
    ],
  };
}

const star = (colour: string) =>
  drawing(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path fill="${colour}" d="m12 2 3 7 7 .6-5.3 4.7 1.6 7.2-6.3-3.8-6.3 3.8 1.6-7.2L2 9.6 9 9z"/></svg>`,
  );

/**
 * The paths under `ROOT` have to agree with those that config.ts hands out. Group ids are
 * lower-cased before they are compared, so a node whose id has capitals can't be found that way.
 */
export const catalogue: Routes = {
  [`GET ${ROOT}/nodes`]: nodeWhere(({ id }, slug) => id === slug),
  [`GET ${ROOT}/nodes/:key`]: nodeWhere(({ id }, key) => id === key),
  [`GET ${ROOT}/nodes/group_id/:key`]: nodeWhere(({ id }, key) => id === key.toLowerCase()),
  [`GET ${ROOT}/nodes/uuid/:key`]: nodeWhere(
    ({ attributes }, uuid) => (attributes?.programmeUuid ?? attributes?.seriesUuid) === uuid,
  ),
  [`GET ${ROOT}/nodes/content_id/:key`]: nodeWhere(({ attributes }, contentId) =>
    Object.values(attributes?.formats ?? {}).some((format) => format?.contentId === contentId),
  ),
  [`GET ${ROOT}/nodes/provider_series_id/:key`]: nodeWhere(
    ({ type, attributes }, seriesId) => type === 'CATALOGUE/SERIES' && attributes?.providerSeriesId === seriesId,
  ),

  [`GET ${ROOT}/channels`]: channelList,
  [`GET ${ROOT}/now-next/:serviceKey`]: forChannel(nowAndNext),
  [`GET ${ROOT}/schedule/:serviceKey/:day`]: forChannel(schedule),

  [`GET ${ROOT}/languages/player`]: playerLanguages,

  'GET /images/rating.svg': () => star('#f2b632'),
  'GET /images/rating-low.svg': () => star('#8a94a3'),
};
