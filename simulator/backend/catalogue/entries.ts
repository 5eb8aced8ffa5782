import { createHash } from 'node:crypto';
import type { NodeAttributes, StreamFormat } from '../../../src/catalogue/nodes';
import type { Entry } from './represent';
import { type Film, films, genreTexts, type Series, series } from './titles';
import { certificateFor, imagesOf, logosOf, type Texts, textFor, type View } from './view';

const HOUR = 3_600_000;

export const uuidOf = (id: string) =>
  createHash('md5')
    .update(id)
    .digest('hex')
    .replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');

type Offer = { minutes: number; leavesIn?: number /** In hours, as the other. */; comesIn?: number; stage?: string };

/** The two encodings of something that can be played. */
export function formatsOf(view: View, id: string, { minutes, leavesIn = 4400, comesIn = -1000, stage }: Offer) {
  // In whole quarters: a list that is asked for again comes unchanged, as the real service's do.
  const now = view.now - (view.now % (HOUR / 4));
  const format = (name: string): StreamFormat => ({
    contentId: `${id}-${name}`,
    availability: {
      available: comesIn <= 0,
      offerStartTs: now + comesIn * HOUR,
      offerEndTs: now + leavesIn * HOUR,
      streamable: true,
      downloadable: !stage,
      availableDevices: ['MOBILE', 'TABLET', 'TV'].map((platform) => ({ platform })),
      mediaType: 'VOD',
    },
    startOfCredits: Math.round(minutes * 0.97 * 60_000),
    audioTracks: [{ language: 'en', type: 'STEREO' }],
    ...(stage && { eventStage: stage }),
  });
  return { SD: format('sd'), HD: format('hd') };
}

const channelIn = (view: View, section: string): NodeAttributes['channel'] => {
  const name = { MOVIES: 'Lumen Cinema', KIDS: 'Pip' }[section] ?? 'Meridian';
  return { name, logo: logosOf(view, name), logoStyle: 'fill', accessChannel: section };
};

function commonAttributes(view: View, title: Film | Series): NodeAttributes {
  const synopsis = textFor(view, title.synopsis);
  const genres = title.genres.map((genre) => textFor(view, genreTexts[genre]));
  return {
    title: textFor(view, title.title),
    synopsis,
    synopsisBrief: synopsis,
    synopsisMedium: synopsis,
    synopsisLong: synopsis,
    classification: [title.section],
    sectionNavigation: title.section,
    genres,
    genreList: genres.map((genre) => ({ genre: [genre], subgenre: [] })),
    year: title.year,
    ottCertificate: certificateFor(view, title.level),
    rating: (title.score / 20).toFixed(1),
    ratingPercentage: title.score,
    contentSegments: ['D2C'],
    privacyRestrictions: [],
    images: imagesOf(view, title.id),
    channel: channelIn(view, title.section),
    subtitled: true,
  };
}

const TRAILER: Texts = ['Trailer', 'Trailer', 'Trailer'];
const CLIP: Texts = ['Behind the scenes', 'Hinter den Kulissen', 'Dietro le quinte'];

/** All titles with their seasons, episodes and short videos. */
export function titleEntries(view: View): Entry[] {
  const entries: Entry[] = [];
  const titles = () => entries.filter(({ type }) => type === 'ASSET/PROGRAMME' || type === 'CATALOGUE/SERIES');
  const othersThan = (id: string, section: string) =>
    titles().filter((entry) => entry.id !== id && entry.attributes?.sectionNavigation === section);

  function shortforms(title: Film | Series): Entry[] {
    const isFilm = 'cast' in title;
    const mainTitle = isFilm
      ? {
          formats: { HD: { contentId: `${title.id}-hd` } },
          programmeUuid: uuidOf(title.id),
          providerVariantId: title.id,
        }
      : { seriesUuid: uuidOf(title.id), providerSeriesId: title.id };
    return [
      { kind: 'TEASER', texts: TRAILER, seconds: 94 },
      { kind: 'CLIP', texts: CLIP, seconds: 212 },
    ].map(({ kind, texts, seconds }) => {
      const id = `${title.id}-${kind.toLowerCase()}`;
      return {
        id,
        type: `ASSET/SHORTFORM/${kind}`,
        attributes: {
          ...commonAttributes(view, title),
          title: `${textFor(view, title.title)}: ${textFor(view, texts)}`,
          durationMinutes: Math.round(seconds / 60),
          durationSeconds: seconds,
          durationMilliseconds: seconds * 1000,
          programmeUuid: uuidOf(id),
          providerVariantId: id,
          formats: formatsOf(view, id, { minutes: seconds / 60 }),
          mainTitleInfo: [mainTitle],
        },
      };
    });
  }

  const relatedTo = (title: Film | Series): Entry['related'] => ({
    recs: () => othersThan(title.id, title.section),
    shortforms: () => entries.filter(({ id }) => id === `${title.id}-teaser` || id === `${title.id}-clip`),
    t_recs: () =>
      othersThan(title.id, title.section).flatMap((other) => entries.filter(({ id }) => id === `${other.id}-teaser`)),
  });

  const filmEntry = (film: Film): Entry => ({
    id: film.id,
    type: 'ASSET/PROGRAMME',
    attributes: {
      ...commonAttributes(view, film),
      programmeUuid: uuidOf(film.id),
      providerVariantId: film.id,
      durationMinutes: film.minutes,
      durationMilliseconds: film.minutes * 60_000,
      cast: film.cast,
      director: film.director,
      formats: formatsOf(view, film.id, film),
    },
    related: relatedTo(film),
  });

  /** The series, its seasons and its episodes. */
  function seriesEntries(show: Series): Entry[] {
    const common = { ...commonAttributes(view, show), seriesUuid: uuidOf(show.id), providerSeriesId: show.id };
    const episode = (name: Texts, season: number, number: number, comesIn?: number): Entry => {
      const id = `${show.id}-s${season}e${number}`;
      return {
        id,
        type: 'ASSET/EPISODE',
        attributes: {
          ...common,
          title: textFor(view, name),
          episodeName: textFor(view, name),
          episodeNumber: number,
          seasonNumber: season,
          seriesName: common.title,
          seriesId: common.seriesUuid,
          programmeUuid: uuidOf(id),
          providerVariantId: id,
          durationMinutes: show.minutes,
          durationMilliseconds: show.minutes * 60_000,
          formats: formatsOf(view, id, { ...show, comesIn }),
        },
        related: { ...relatedTo(show), next: () => episodes.slice(episodes.findIndex((other) => other.id === id) + 1) },
      };
    };
    const bySeason = show.seasons.map((names, season) =>
      names.map((name, index) => episode(name, season + 1, index + 1)),
    );
    const episodes = bySeason.flat();
    const last = bySeason.length;
    const toCome = show.toCome ? [episode(show.toCome, last, bySeason[last - 1]!.length + 1, 48)] : [];
    const seasons = bySeason.map(
      (items, index): Entry => ({
        id: `${show.id}-s${index + 1}`,
        type: 'CATALOGUE/SEASON',
        attributes: { ...common, seasonNumber: index + 1, availableEpisodeCount: items.length },
        related: { items: () => items, next_items: () => (index + 1 === last ? toCome : []) },
      }),
    );
    const counts = { availableSeasonCount: last, availableEpisodeCount: episodes.length };
    const whole: Entry = {
      id: show.id,
      type: 'CATALOGUE/SERIES',
      attributes: {
        ...common,
        ...counts,
        formats: { SD: { availability: formatsOf(view, show.id, show).SD.availability } },
      },
      related: { ...relatedTo(show), items: () => seasons, next: () => episodes },
    };
    return [whole, ...seasons, ...episodes, ...toCome];
  }

  entries.push(...films.map(filmEntry), ...series.flatMap(seriesEntries), ...[...films, ...series].flatMap(shortforms));
  return entries;
}
