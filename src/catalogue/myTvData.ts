import type { MyTvData, SeriesRecord } from '../host/records/catalogue';
import type { CmsNode } from './nodes';

/** An item of one of the user's lists. `expired` when its offer has ended. */
export type WatchlistItem = CmsNode & { expired?: boolean };

/** The rails of the home page that the user's lists fill, by their link identifiers. */
export type UserRail = 'WATCHLIST' | 'CONTINUE_WATCHING' | 'BYW';

/** What the catalogue asks of the user's lists and resume positions. */
export type MyTvSource = {
  getWatchlist(forceRefresh?: boolean): Promise<{ assets: WatchlistItem[] }>;
  /** `defaultProfile`: the recommendations of a user without a history. */
  getPersonalisedRecs(
    sectionNavigation: string,
    forceRefresh?: boolean,
  ): Promise<{ assets?: CmsNode[]; defaultProfile?: boolean }>;
  getKidsFavourites(): Promise<{ shows?: CmsNode[] }>;
  /** Records as the lists' own screens show them. The section matters to "BYW" only. */
  getRailItems(rail: UserRail, sectionNavigation: string): Promise<readonly object[]>;
  /** The last ones that the app has loaded, for when the lists are slow or fail. */
  getKnownRailItems(rail: UserRail, sectionNavigation: string): readonly object[];
  /** A copy that says whether the title is in the watchlist. */
  addAssetAvailabilityInMyTV<Item extends object>(record: Item): Promise<Item & MyTvData>;
  /** A copy with the resume position and the watched share; of a series, its episodes have them. */
  addStreamPositionProgressFromBookmarks<Item extends object>(record: Item): Promise<Item & MyTvData>;
};

const unwatched = { streamPosition: 0, progress: 0 };

/** Answers that the user has nothing, until start-up puts the functions of `src/mytv` here. */
export const myTvData: MyTvSource = {
  getWatchlist: async () => ({ assets: [] }),
  getPersonalisedRecs: async () => ({ assets: [], defaultProfile: true }),
  getKidsFavourites: async () => ({ shows: [] }),
  getRailItems: async () => [],
  getKnownRailItems: () => [],
  addAssetAvailabilityInMyTV: async (record) => ({ ...record, isAssetInTheWatchlist: false }),
  async addStreamPositionProgressFromBookmarks(record) {
    const { seasons } = record as Partial<SeriesRecord>;
    if (!seasons) return { ...record, ...unwatched };
    const withEpisodes = seasons.map((season) => ({
      ...season,
      episodes: season.episodes.map((episode) => ({ ...episode, ...unwatched })),
    }));
    return { ...record, seasons: withEpisodes };
  },
};

/** A title without a UUID is in no list, also when an entry lacks one too. */
export const isInWatchlist = (entries: readonly WatchlistItem[], uuid: string | null | undefined): boolean =>
  Boolean(uuid) &&
  entries.some(({ attributes }) => attributes?.programmeUuid === uuid || attributes?.seriesUuid === uuid);
