import { HexoConstants } from '../foundation/constants/CatalogueConstants';

// The words of the content-management service for its pages, letter case included

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;

/** @public What a node's `type` can be. The app itself goes by `HexoConstants`, which has more of them. */
export const NodeTypes = {
  MENU: { GROUP: 'MENU/GROUP', ITEM: 'MENU/ITEM', SUB_MENU: 'MENU/SUB_MENU', LINK: 'MENU/LINK' },
  CATALOGUE: {
    GROUP: CATALOGUE.GROUP,
    COLLECTION: CATALOGUE.COLLECTION,
    LINK: CATALOGUE.LINK,
    SEASON: CATALOGUE.SEASON,
    SERIES: CATALOGUE.SERIES,
  },
  ASSET: {
    MOVIE: 'ASSET/MOVIE',
    EPISODE: ASSET.EPISODE,
    LINEAR: ASSET.LINEAR,
    PROGRAMME: ASSET.PROGRAMME,
    SHORTFORM: {
      THEATRICAL: ASSET.SHORTFORM_THEATRICAL,
      TEASER: ASSET.SHORTFORM_TEASER,
      PROMOTION: ASSET.SHORTFORM_PROMOTION,
      CLIP: ASSET.SHORTFORM_CLIP,
      FEATURETTE: ASSET.SHORTFORM_FEATURETTE,
      NARRATIVE: ASSET.SHORTFORM_NARRATIVE,
      BLOOPER: ASSET.SHORTFORM_BLOOPER,
      PRESS: ASSET.SHORTFORM_PRESS,
      PRESENTATION: ASSET.SHORTFORM_PRESENTATION,
    },
  },
  REFDATA: { LINEAR_CHANNEL: 'REFDATA/linear_channel' },
} as const;

/** @public The identifiers of the service's two menus. */
export const MenuNavIdentifiers = { MAIN: 'main', UTILITY: 'utility' } as const;

/** @public The layouts that a group can ask for its page. */
export const GroupTemplates = {
  HIGHLIGHTS_VIEW: 'highlights',
  COLLECTIONS_VIEW: 'collections',
  KIDS_FRIENDLY_VIEW: 'kids-friendly-view',
  EXPLORER_VIEW: 'explorer-view',
  DROPDOWN_VIEW: 'drop-down-view',
  SPORTS_VIEW: 'sports-view',
} as const;

/** What a link on a page stands for. */
export const LinkIdentifiers = {
  ADVERT: 'ADVERT',
  APPS: 'APPS',
  CONTINUE_WATCHING: 'CONTINUE_WATCHING',
  FAVOURITES: 'FAVOURITES',
  HIGHLIGHT: 'HIGHLIGHT',
  LIVE: 'LIVE',
  LIVE_EPG: 'LIVE_EPG',
  PERSONALISATION: 'PERSONALISATION',
  UTILITY_FOOTER: 'MENU_ITEM',
  WATCHLIST: 'WATCHLIST',
} as const;

/** @public The forms that a node can ask its rail to be drawn in. */
export const RenderHintTemplates = {
  APPS: 'APPS',
  GRID: 'GRID',
  CHANNELS: 'CHANNELS',
  HIGHLIGHT: 'HIGHLIGHT',
  EPG: 'EPG',
  PROMO: 'Promo',
} as const;

/** By their link identifiers: the rails of a page that are filled from the user's lists or with live programmes. */
export const ContentConstants = {
  LINKID_CONTINUE_WATCHING: LinkIdentifiers.CONTINUE_WATCHING,
  LINKID_WATCHLIST: LinkIdentifiers.WATCHLIST,
  LINKID_LIVE: LinkIdentifiers.LIVE,
  LINKID_BYW: 'BYW',
  EVENT_STAGES: {
    UPCOMING: 'UPCOMING',
    LIVE: 'LIVE',
    CONCLUDED: 'CONCLUDED',
    CANCELLED: 'CANCELLED',
    DELAYED: 'DELAYED',
    POSTPONED: 'POSTPONED',
    REPLAY: 'REPLAY',
    EXPIRED: 'EXPIRED',
  },
} as const;
