/** The words of the content-management service, letter case included. */
export const HexoConstants = {
  NodeTypes: {
    ASSET: {
      PROGRAMME: 'ASSET/PROGRAMME',
      EPISODE: 'ASSET/EPISODE',
      LINEAR: 'ASSET/LINEAR',
      LINEAR_EPG: 'ASSET/LINEAR/EPG',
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
    },
    CATALOGUE: {
      SERIES: 'CATALOGUE/SERIES',
      SEASON: 'CATALOGUE/SEASON',
      GROUP: 'CATALOGUE/GROUP',
      LINK: 'CATALOGUE/LINK',
      COLLECTION: 'CATALOGUE/COLLECTION',
      LIVE_TILE: 'CATALOGUE/LIVE_TILE',
    },
    PLAYLIST: 'PLAYLIST',
    TRENDING: 'TRENDING',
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
