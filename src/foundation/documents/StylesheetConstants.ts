/** Keys of the stylesheet document. */
export const StylesheetConstants = {
  CLASSIFICATIONS: 'classifications',
  SHOW_ADD_TO_CALENDAR: 'shouldShowAddToCalendar',
  PDP_POSTER_IMAGE_ORIENTATION: 'pdpPosterImageOrientation',
  SEARCH_IMAGE_ORIENTATION: 'searchImageOrientation',
  SECTION_NAVIGATIONS: 'sectionNavigations',
  WATCH_LIVE_LAYOUT: 'watchLiveGridLayout',
  WATCH_LIVE_POSTER_ASPECT_RATIO: 'watchLivePosterImageAspectRatio',
  WATCH_LIVE_BACKGROUND_ASPECT_RATIO: 'watchLiveBackgroundImageAspectRatio',
  AGE_RATING_BADGE_BACKGROUND_COLORS: 'ageRatingBadgeColors',
  SECONDARY_NAVIGATION: 'secondaryNavigation',
  SECONDARY_NAV_DOMINANT_COLOR: 'dominantColor',
  SECONDARY_NAV_SECONDARY_COLOR: 'secondaryColor',
  SECONDARY_NAV_UNFOCUS_COLOR: 'unfocusColor',
} as const;

export const AspectRatioConstants = { DEFAULT_ASPECT_RATIO: '16-9' } as const;

export const CertificateConstants = { Certificates: { UNRATED: 'UNRATED' } } as const;
