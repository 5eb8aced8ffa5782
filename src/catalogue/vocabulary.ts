// More of the content-management service's words, for those who tell its menus, pages and rails apart.

export const MenuNavIdentifiers = { MAIN: 'main', UTILITY: 'utility' } as const;

export const GroupTemplates = {
  HIGHLIGHTS_VIEW: 'highlights',
  COLLECTIONS_VIEW: 'collections',
  KIDS_FRIENDLY_VIEW: 'kids-friendly-view',
  EXPLORER_VIEW: 'explorer-view',
  DROPDOWN_VIEW: 'drop-down-view',
  SPORTS_VIEW: 'sports-view',
} as const;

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

/** A rail that is promoted says "PROMO", in capitals, and is told by that text and not by this table. */
export const RenderHintTemplates = {
  APPS: 'APPS',
  GRID: 'GRID',
  CHANNELS: 'CHANNELS',
  HIGHLIGHT: 'HIGHLIGHT',
  EPG: 'EPG',
  PROMO: 'Promo',
} as const;
