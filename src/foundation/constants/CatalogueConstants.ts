/** The words of the content-management service, letter case included. */
export const HexoConstants = {
  NodeTypes: {
    ASSET: {
      PROGRAMME: 'ASSET/PROGRAMME',
      EPISODE: 'ASSET/EPISODE',
      LINEAR: 'ASSET/LINEAR',
      LINEAR_EPG: 'ASSET/LINEAR/EPG',
      LINEAR_SLOT: 'ASSET/LINEAR_SLOT',
      THIRDPARTY: 'ASSET/THIRDPARTY',
      LIVE: 'WATCH_LIVE',
      SLE: 'ASSET/SLE',
      FER: 'ASSET/FER',
      SHORTFORM: 'ASSET/SHORTFORM',
      SHORTFORM_THEATRICAL: 'ASSET/SHORTFORM/THEATRICAL',
      SHORTFORM_TEASER: 'ASSET/SHORTFORM/TEASER',
      SHORTFORM_PROMOTION: 'ASSET/SHORTFORM/PROMOTION',
      SHORTFORM_CLIP: 'ASSET/SHORTFORM/CLIP',
      SHORTFORM_FEATURETTE: 'ASSET/SHORTFORM/FEATURETTE',
      SHORTFORM_NARRATIVE: 'ASSET/SHORTFORM/NARRATIVE',
      SHORTFORM_BLOOPER: 'ASSET/SHORTFORM/BLOOPER',
      SHORTFORM_PRESS: 'ASSET/SHORTFORM/PRESS',
      SHORTFORM_PRESENTATION: 'ASSET/SHORTFORM/PRESENTATION',
      BFF_CHANNEL_LINEAR: 'BFF_REFDATA/linear_channel',
      BFF_CHANNEL_VOD: 'BFF_REFDATA/vod_playlist_channel',
    },
    CATALOGUE: {
      SERIES: 'CATALOGUE/SERIES',
      SEASON: 'CATALOGUE/SEASON',
      GROUP: 'CATALOGUE/GROUP',
      LINK: 'CATALOGUE/LINK',
      COLLECTION: 'CATALOGUE/COLLECTION',
      LIVE_TILE: 'CATALOGUE/LIVE_TILE',
      COLLECTION_BANNER: 'CATALOGUE/COLLECTION/BANNER',
      BANNER: 'CATALOGUE/BANNER',
    },
    PLAYLIST: 'PLAYLIST',
    TRENDING: 'TRENDING',
    JUMBOTRON_IMAGE_TILE: 'JUMBOTRON_IMAGE_TILE',
    SECONDARY_NAVIGATION: 'SECONDARY_NAVIGATION',
  },
  MenuAliases: {
    MOVIES: {
      HIGHLIGHTS: 'Highlights',
      ALL_MOVIES: 'All Movies',
      COLLECTIONS: 'Collections',
      WATCH_LIVE: 'Watch Live',
    },
    ENTERTAINMENT: {
      HIGHLIGHTS: 'Highlights',
      ALL_TV_SHOWS: 'All TV Shows',
      CHANNELS: 'Channels',
      WATCH_LIVE: 'Watch Live',
    },
    SPORTS: {
      WATCH_LIVE: 'Watch Live',
    },
    KIDS: 'Kids',
  },
  SectionNavigationTypes: {
    MOVIES: 'MOVIES',
    ENTERTAINMENT: 'ENTERTAINMENT',
    SPORTS: 'SPORTS',
    KIDS: 'KIDS',
    INFANTIL: 'INFANTIL',
  },
  TopLevelMenuAliases: {
    KIDS: 'kids',
  },
  LinkId: {
    LIVE: 'LIVE',
  },
  MediaTypes: {
    CUTV: 'CUTV',
  },
  Kids: {
    FAVOURITES_ID: 'kids_favourites',
    COLLECTION_ID: 'kids_now_next_later',
  },
  PersonalisedRecommendationIDs: ['personalised_ents_recs', 'personalised_movies_recs'],
  ChannelLogoTemplateKeys: {
    KEY: '{key}',
    WIDTH: '{width}',
    HEIGHT: '{height}',
  },
  ChannelLogoTypeKeys: {
    DEFAULT: 'Default',
    DARK: 'Dark',
    LIGHT: 'Light',
  },
} as const;

const OFFER_ATTRIBUTES = [
  'offerStartTime',
  'offerEndTime',
  'isAvailable',
  'isDownloadable',
  'availabilityInfo',
  'availableDevices',
  'isStreamable',
] as const;

/** @public The stream formats of a record, in its order, and what it repeats at its top level of its SD stream. */
export const FormatConstants = {
  HD: 'HD',
  SD: 'SD',
  FORMAT_CONSTANTS: ['SD', 'HD'],
  FORMAT_ATTRIBUTES_ASSET: ['contentId', 'startOfCredits', ...OFFER_ATTRIBUTES],
  FORMAT_ATTRIBUTES_SERIES: OFFER_ATTRIBUTES,
} as const;

/** @public The keys of a node's formats. */
export const AssetConstants = { FORMATS: { HD: 'HD', SD: 'SD', UNKNOWN: 'UNKNOWN' } } as const;

/** @public The names of the service's content queries, for clients that ask by name. */
export const QuibQueryConfigConstants = {
  DEFAULT_CONTENT: 'defaultContent',
  PROGRAMME: 'programme',
  SERIES: 'series',
  SERIES_WITH_NEXT_EPISODE: 'seriesWithNextEpisode',
  COLLECTION_GROUP: 'collectionGroup',
  ITEMS_FROM_CATEGORIES: 'itemsFromCategories',
  CATALOG_CATEGORIES: 'catalogCategories',
  KIDS_RAILS: 'kidsRails',
  NEXT_EPISODE_DETAIL: 'nextEpisodeDetail',
  BINGE_WATCHING_COLLECTION: 'bingeWatchingCollection',
  TRENDING_NOW: 'trendingNow',
  DEEPLINK: 'deeplink',
  SERIES_v2: 'seriesV2',
  SERIES_WITH_NEXT_EPISODE_v2: 'seriesWithNextEpisodeV2',
  PROGRAMME_v2: 'programmeV2',
  SLE: 'sle',
} as const;
