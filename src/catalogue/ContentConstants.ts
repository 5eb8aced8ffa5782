/** By their link identifiers: the rails of a page that are filled from the user's lists or with live programmes. */
export const ContentConstants = {
  LINKID_CONTINUE_WATCHING: 'CONTINUE_WATCHING',
  LINKID_WATCHLIST: 'WATCHLIST',
  LINKID_LIVE: 'LIVE',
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
