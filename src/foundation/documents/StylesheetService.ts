import type { Patience } from '../patience';
import { ConfigurationService, type DocumentOptions } from './ConfigurationService';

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
    this.document = new ConfigurationService(options, 'stylesheet.json');
  }

  getStylesheet = (territory: string, patience?: Patience) => this.document.getConfig(territory, patience);
}
