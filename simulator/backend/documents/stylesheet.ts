/**
 * Fixed data that sets how content looks by its classification, how live grids are laid out by
 * section, and which colours badges and navigation have. Sports start from the landscape preset
 * and add their own settings for live pictures and the calendar, while the other classifications
 * share the portrait one.
 */
const event = { pdpPosterImageOrientation: 'landscape', searchImageOrientation: 'landscape' };
/**
 * Entertainment, kids and movies all refer to this one object, so a change here reaches all three.
 */
const title = { pdpPosterImageOrientation: 'portrait', searchImageOrientation: 'portrait' };

/** "stylesheet.json": how content of each kind is presented. */
export const stylesheet = {
  classifications: {
    ENTERTAINMENT: title,
    KIDS: title,
    MOVIES: title,
    SPORTS: {
      ...event,
      shouldShowAddToCalendar: true,
      watchLivePosterImageAspectRatio: '16-9',
      watchLiveBackgroundImageAspectRatio: '16-9',
    },
  },
  sectionNavigations: {
    ENTERTAINMENT: { watchLiveGridLayout: 'GRID' },
    MOVIES: { watchLiveGridLayout: 'GRID' },
    SPORTS: { watchLiveGridLayout: 'LIST' },
  },
  ageRatingBadgeColors: {
    U: '#2e8b3d',
    G: '#2e8b3d',
    PG: '#c98a00',
    12: '#d9661f',
    '12A': '#d9661f',
    15: '#c4467a',
    '15A': '#c4467a',
    16: '#c4467a',
    18: '#b3261e',
  },
  secondaryNavigation: { dominantColor: '#101c2e', secondaryColor: '#ffffff', unfocusColor: '#8a94a3' },
};
