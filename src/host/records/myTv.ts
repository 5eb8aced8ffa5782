import type { AssetRecord, AvailabilityRecord, DetailGroup, EpisodeRecord, RatingGroup } from './catalogue';

/** A programme, series or episode of one of the user's lists. */
export type MyTvAssetRecord = Readonly<
  Omit<DetailGroup, 'accessChannel' | 'genreList' | 'subGenreList' | 'duration' | 'durationSeconds' | 'programmeUuid'> &
    RatingGroup &
    Pick<AvailabilityRecord, 'isAvailable' | 'availabilityInfo'> &
    Pick<EpisodeRecord, 'playerTitle' | 'synopsisBrief' | 'groupSectionNavigation' | 'startOfCredits'> &
    Pick<EpisodeRecord, 'deviceAvailability' | 'privacyRestrictions'> &
    Partial<Pick<EpisodeRecord, 'programmeUuid' | 'offerEndTime' | 'seriesEndpoint' | 'freeWheelCreativeId'>> &
    Partial<Pick<EpisodeRecord, 'seriesName' | 'seasonNumber' | 'episodeNumber' | 'episodeName'>> &
    Partial<Pick<EpisodeRecord, 'episodeTitle' | 'pdpEpisodeTitle'>> &
    Partial<Pick<AssetRecord, 'seriesUuid' | 'seasonsAsString'>> & {
      identifier: string;
      uuid: string | null;
      cast: string | null;
      availableSeasonCount: number | null;
      /** An instant. */
      offerStartTime: number | null;
      /** Seconds. */
      streamPosition: number | null;
      /** The watched share, from 0 to 1. */
      progress: number | null;
      /** "Season 2" and "Ep 5" */
      season?: string | null;
      episode?: string | null;
      /** Set on episodes of the continue-watching list. */
      isNewArrival?: boolean;
    }
>;

export type MyTvRoute = 'mytv.watch_list' | 'mytv.continue_watching' | 'mytv.downloads';

export type BecauseYouWatchedRail = Readonly<{ title: string; assets: readonly MyTvAssetRecord[] }>;

/** An episode whose offer ends soon, with its reminder and the text to show. Times are instants. */
export type LeavingSoonAsset = Readonly<
  EpisodeRecord & {
    contentId: string;
    offerEndTime: number;
    reminderTime: number;
    dismissed: boolean;
    leavingSoonText: string;
  }
>;

/** What the host passes when it shows My TV over a screen of its own, in layout units. */
export type MyTvPopover = Readonly<{
  width: number;
  /** To report while the selected tab is empty. */
  height: number;
  /** What the host keeps free of the screen's height. */
  marginTop: number;
  marginBottom: number;
}>;

/** What the host says of the shortcut on its home screen that opened My TV. */
export type ShortcutVariables = Readonly<{ playOrigin?: string; featuresTracking?: string; linkDetails?: string }>;
