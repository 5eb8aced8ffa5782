import type { Patience } from '../patience';
import { type ConfigurationService, type DocumentOptions, remoteDocument } from './ConfigurationService';

/** @public The keys of the stylesheet document, also of what only the host reads. */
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

/** Of a live event's pictures, where the document names none. */
export const AspectRatioConstants = { DEFAULT_ASPECT_RATIO: '16-9' } as const;

/** How content is presented, by its classification, its section and its age rating. */
export type Stylesheet = {
  classifications?: Record<string, ClassificationStyle>;
  sectionNavigations?: Record<string, { watchLiveGridLayout?: string }>;
  ageRatingBadgeColors?: Record<string, string>;
};

type ClassificationStyle = {
  shouldShowAddToCalendar?: boolean;
  pdpPosterImageOrientation?: string;
  watchLivePosterImageAspectRatio?: string;
  watchLiveBackgroundImageAspectRatio?: string;
};

export class StylesheetService {
  private readonly document: ConfigurationService<Stylesheet>;

  constructor(options: DocumentOptions) {
    this.document = remoteDocument(options, 'stylesheet.json');
  }

  getStylesheet = (territory: string, patience?: Patience) => this.document.getConfig(territory, patience);
}
