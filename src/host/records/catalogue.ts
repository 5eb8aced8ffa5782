/**
 * The records that the host's screens and player show. Null and absent differ: the host sees both. A field with "?" is
 * really missing where its note says so. Instants are in milliseconds, epochs in seconds.
 */

type Texts<Names extends string> = Record<Names, string | null>;
type Numbers<Names extends string> = Record<Names, number | null>;

// Groups of fields that several records share

export type ImageGroup = Texts<'posterUrl' | 'midsizeUrl' | 'backgroundUrl' | 'portraitUrl' | 'landscapeUrl'>;

/** Heights are fractions; the addresses hold "{width}" and "{height}" for whoever draws them. */
export type ChannelLogoGroup = Texts<'channelImageUrl' | 'channelImageUrlAlt'> & {
  channelLogoHeightPercentage: number;
  channelLogoPDPHeightPercentage: number;
};

export type AvailabilityRecord = {
  isAvailable: boolean;
  availabilityInfo: string | null;
  /** An instant. */
  offerEndTime: number | null;
};

/** The filtered percentage is there only where it is high enough to be shown. */
export type RatingGroup = Texts<'filteredRatingPercentage' | 'ratingIconUrl' | 'ratingPercentage'>;

/** One encoding of a programme or episode. */
export type StreamFormatRecord = {
  type: 'SD' | 'HD';
  contentId: string | null;
  isStreamable: boolean | null;
  isDownloadable: boolean | null;
  availableDevices: string[] | null;
  /** Seconds. */
  startOfCredits: number;
  audioTracks: unknown;
} & AvailabilityRecord;

/** The streams, and what the record repeats of the SD one: missing when there is none. */
type StreamGroup = { deviceAvailability: StreamFormatRecord[] } & Partial<
  Pick<StreamFormatRecord, 'isStreamable' | 'isDownloadable' | 'availableDevices'>
>;

/** Of all that a page or a rail can show. */
type CommonGroup = ImageGroup &
  ChannelLogoGroup &
  Texts<'endpoint' | 'sectionNavigation' | 'classification' | 'title' | 'genres' | 'synopsisLong' | 'channelName'> & {
    type: string;
    contentSegments: string[];
  };

/** Of what can be played, short videos too. */
type ContentGroup = CommonGroup & Texts<'contentId' | 'programmeUuid' | 'providerVariantId' | 'year'>;

/** Of programmes and episodes. */
type TitleGroup = ContentGroup &
  Texts<'providerSeriesId' | 'channelLogoStyle' | 'certificate' | 'duration'> & {
    durationMinutes: number | null;
    showPremiumBadge: boolean;
  };

/** Of programmes and episodes with all that is known of them. */
export type DetailGroup = TitleGroup &
  Texts<'accessChannel' | 'ottCertificate'> & {
    genreList: string;
    subGenreList: string;
    durationSeconds: number | null;
    hasSubtitles: boolean;
  };

type CreditGroup = RatingGroup & Texts<'cast' | 'director'> & Numbers<'rating'>;

/** What the user's lists add to a record. */
export type MyTvData = {
  /** Missing in the items of a rail on iOS, and on a home page that came before the list did. */
  isAssetInTheWatchlist?: boolean;
  /** Seconds. */
  streamPosition?: number;
  /** The watched share, from 0 to 1. */
  progress?: number;
};

// Detail pages

/** What the player is started from. */
type PlayableRecord = DetailGroup &
  AvailabilityRecord &
  StreamGroup &
  MyTvData &
  Texts<'playerTitle' | 'groupSectionNavigation' | 'synopsisMedium' | 'pdpPosterImageOrientation'> & {
    /** Seconds from the start. */
    startOfCredits: number;
    downloadable: boolean | null;
    privacyRestrictions: string[];
    recommendations: RecommendationRecord[];
  };

export type ProgrammeRecord = PlayableRecord & CreditGroup & { shortforms: ShortformRecord[] };

export type EpisodeRecord = PlayableRecord &
  Texts<'identifier' | 'seriesEndpoint' | 'seriesName' | 'episodeName' | 'freeWheelCreativeId' | 'synopsisBrief'> &
  Numbers<'seasonNumber' | 'episodeNumber'> & {
    episodeTitle: string;
    pdpEpisodeTitle: string;
    /** An instant. This and the next are only in episodes that have a date to come on. */
    offerStartTime?: number;
    trackingAvailabilityInfo?: string;
  };

export type SeasonRecord = Texts<'endpoint' | 'title' | 'classification'> & {
  type: string;
  episodes: EpisodeRecord[];
  seasonNumber: number | null;
  nextAvailableEpisode: EpisodeRecord | null;
  contentSegments: string[];
  showPremiumBadge: boolean;
};

/** The text and the end of the offer are missing without an SD encoding. */
export type SeriesRecord = CommonGroup &
  Pick<AvailabilityRecord, 'isAvailable'> &
  Partial<AvailabilityRecord> &
  StreamGroup &
  Pick<MyTvData, 'isAssetInTheWatchlist'> &
  Texts<'seriesUuid' | 'providerSeriesId' | 'certificate' | 'synopsisMedium' | 'seasonsAsString' | 'episodesAsString'> &
  Numbers<'availableSeasonCount' | 'numberOfEpisodes'> & {
    showPremiumBadge: boolean;
    privacyRestrictions: string[];
    seasons: SeasonRecord[];
    recommendations: RecommendationRecord[];
    shortforms: ShortformRecord[];
  };

export type RecommendationRecord = DetailGroup &
  CreditGroup &
  Texts<'seriesUuid' | 'synopsis' | 'synopsisBrief' | 'seasonsAsString' | 'episodesAsString' | 'eventStage'> &
  Numbers<'availableSeasonCount'>;

/** A short video: a trailer, a clip, a teaser and the like. */
export type ShortformRecord = ContentGroup &
  RatingGroup &
  Texts<'seasonsAsString' | 'episodesAsString' | 'freeWheelCreativeId'> &
  Numbers<'durationMinutes' | 'durationSeconds' | 'durationMilliseconds' | 'runtime'> & {
    videoType: ShortformVideoType | null;
    promotedItem: unknown;
  };
export type ShortformVideoType = 'preview' | 'clip';

// What comes after playback

/** The title that a trailer belongs to; an empty record when it names none. */
export type MainTitleInfo = {
  contentId?: string | null;
  providerVariantId?: string | null;
  providerSeriesId?: string | null;
  endpoint?: string | null;
  /** Under which the watchlist knows the title. */
  uuid?: string | null;
  isAssetInTheWatchlist?: boolean;
};

export type TrailerRecord = ImageGroup &
  RatingGroup &
  Texts<'contentId' | 'programmeUuid' | 'providerVariantId' | 'title' | 'genres' | 'year'> & {
    type: string;
    videoType: ShortformVideoType | null;
    images: ImageGroup;
    mainTitleInfo: MainTitleInfo;
  };

/** The next episode, else trailers of other titles, else an empty record. */
export type BingeWatchingRecord = EpisodeRecord | { trailers?: TrailerRecord[] };

// Category pages and rails

export type CategoryPage = { createHero: boolean; categories: CategoryRecord[] };

/** The head of a rail. */
export type CategoryRecord = {
  collectionId: string | null;
  linkId: string | null;
  /** From where its items are fetched. */
  endpoint: string | null;
  identifier: string | null;
  type: string;
  title: string | null;
  promo: boolean;
  itemsCount: number | null;
  /** The orientation of the rail's items. */
  renderHint: string;
  childNodeTypes: string[];
} & ChannelLogoGroup;

/** A title as a tile of a rail. */
export type AssetRecord = TitleGroup &
  AvailabilityRecord &
  CreditGroup &
  Pick<MyTvData, 'isAssetInTheWatchlist'> &
  Texts<'identifier' | 'seriesUuid' | 'seriesEndpoint' | 'groupSectionNavigation' | 'freeWheelCreativeId'> &
  Texts<'shortDescription' | 'synopsisMedium' | 'seasonsAsString' | 'eventStage'> &
  Numbers<'availableSeasonCount' | 'seasonNumber' | 'episodeNumber'> & {
    /** Under which the watchlist knows the title. */
    uuid: string | null;
    downloadable: boolean | null;
    recommendations: RecommendationRecord[];
    /** What the rail holds; missing for a title that comes without a rail. */
    childNodeTypes?: string[];
    privacyRestrictions: string[];
  };

/** A collection whose items the host plays one after another. */
export type PlaylistRecord = Pick<ImageGroup, 'backgroundUrl' | 'landscapeUrl' | 'portraitUrl' | 'posterUrl'> & {
  type: 'PLAYLIST';
  identifier: string | null;
  title: string | null;
  sectionNavigation: string | null;
  items: RailItem[];
};

/** Null stands for a playlist without items: leave it out. */
export type RailItem = AssetRecord | LinearEventRecord | ShortformRecord | PlaylistRecord | null;

export type TrendingRailRecord = {
  type: 'TRENDING';
  identifier: string | null;
  contentId: string | null;
  title: string | null;
  sectionNavigation: string | null;
  items: RailItem[];
};

/** A rail of the home page: its head, the node's own attributes and its items. */
export type CollectionGroupRail = Partial<CategoryRecord> & {
  /** "LIVE", "CONTINUE_WATCHING", "WATCHLIST" or "BYW": the rail shows what is on, or a list of the user's. */
  attributes: { linkId?: string | null; [name: string]: unknown };
  /** Each is a `RailItem`, what is on a `LiveListingRecord`, and the user's own a `MyTvAssetRecord`. */
  data: readonly unknown[];
};

/** How soon the host is to ask again, in milliseconds; -1 is never. */
export type PollingIntervalMap = { 'RAIL/LIVE': number; 'ASSET/SLE': number };

/** With what a request is refused whose node has nothing to show. */
export type ContentErrorRecord = { message: string };

// Live

/** A live event as an item of a rail. One that is on air also has the fields of `LivePlayout`. */
export type LinearEventRecord = ChannelLogoGroup &
  ImageGroup &
  Partial<LivePlayout> &
  Texts<'endpoint' | 'identifier' | 'serviceKey' | 'sectionNavigation' | 'groupSectionNavigation' | 'classification'> &
  Texts<'title' | 'synopsis' | 'channelName' | 'channelLogoStyle' | 'ottCertificate' | 'sportsAddToCalendarUrl'> &
  Numbers<'startTimeEpoch' | 'durationSeconds'> & {
    type: string;
    dateTime: string;
    synopsisAvailability: string;
    listAvailability: string;
    hasSubtitles: boolean;
    isNow: boolean;
    isAvailable: boolean | null;
    shouldShowAddToCalendar: boolean;
    privacyRestrictions: string[];
    contentSegments: string[];
    showPremiumBadge: boolean;
  };

/** With what the host starts live playback. Times are epochs. */
type LivePlayout = {
  durationInSeconds: number | null;
  eventId: string | null;
  hasAudioDescription: boolean | null;
  startTimeString: string;
  startTimeInSeconds: number;
  endTimeInSeconds: number;
  endTimeString: string;
  timeInfoString: string;
  timeProgressedString: string;
  progress: number;
  date: string;
  status: string;
  isPlayable: boolean;
};

export type LinkedChannel = {
  serviceKey: string | null;
  channelName: string | null;
  channelImageUrl: string | null;
  channelImageUrlAlt: string | null;
};

export type ChannelRecord = ChannelLogoGroup & {
  serviceKey: string | null;
  nowAndNextUrl: string | null;
  scheduleUrl: string | null;
  channelName: string | null;
  channelLogoStyle: string | null;
  classification: string | null;
  sectionNavigation: string | null;
  contentSegments: string[];
  /** Missing for a channel without an HD sibling. */
  linkedHDChannel?: LinkedChannel;
  /** These two only in a section's list of channels. */
  promo?: true;
  renderHint?: string;
};

/** A live event: what the service sent of it, and what the app adds. A field whose source is missing is missing too. */
export type LiveEventRecord = {
  eventId?: string;
  title?: string | null;
  seriesName?: string | null;
  synopsis?: string | null;
  hasSubtitles?: boolean;
  startTimeEpoch?: number;
  durationInSeconds?: number;
  programmeImageUrlTemplate?: string;
  parentalRatingCode?: string | null;

  isNow?: boolean;
  serviceKey?: string | null;
  classification?: string | null;
  channelImageUrl?: string | null;
  channelImageUrlAlt?: string | null;
  channelLogoHeightPercentage?: number;
  channelLogoImageUrlTemplate?: string;
  channelLogoStyle?: string | null;
  shouldShowAddToCalendar?: boolean;
  sportsAddToCalendarUrl?: string | null;
  dateTime?: string;
  dayLabel?: string;
  durationString?: string | null;
  type?: string;
  certificate?: string | null;
  synopsisAvailability?: string;
  backgroundUrl?: string;
  posterUrl?: string;
  expectsChannelTitle?: boolean;
} & Partial<Omit<LivePlayout, 'durationInSeconds' | 'eventId'>> &
  Partial<Pick<AssetRecord, 'contentSegments' | 'showPremiumBadge'>>;

/** A channel with what it shows now and next. */
export type WatchLiveRecord = Partial<
  Omit<ChannelRecord, 'scheduleUrl' | 'channelLogoPDPHeightPercentage' | 'promo' | 'renderHint'>
> & {
  now?: LiveEventRecord;
  next?: LiveEventRecord;
  expectsChannelTitle?: boolean;
  channelLogoImageUrlTemplate?: string;
};

export type LiveListingRecord = LiveEventRecord & {
  next?: LiveEventRecord;
  nowAndNextUrl?: string | null;
  channelName?: string | null;
  sectionNavigation: string;
};

/** A live event as a tile of a sports rail. */
export type LiveRailTile = Pick<
  LiveEventRecord,
  | 'title'
  | 'serviceKey'
  | 'durationInSeconds'
  | 'classification'
  | 'channelImageUrl'
  | 'channelImageUrlAlt'
  | 'channelLogoHeightPercentage'
  | 'channelLogoStyle'
  | 'backgroundUrl'
  | 'type'
  | 'isNow'
> & {
  synopsis: null;
  endpoint: null;
  ottCertificate: null;
  identifier?: string | null;
  dateTime: string;
  startTime: number;
  shouldShowAddToCalendar: boolean;
  sportsAddToCalendarUrl: string | null;
  synopsisAvailability: string;
  listAvailability: string;
  isAvailable: true;
  sectionNavigation: 'SPORTS';
  channelLogoPDPHeightPercentage: number;
  channelName?: string | null;
};

// Kids

/** A title in a kids rail; what it lacks is missing. */
export type KidsItem = Partial<
  Pick<
    AssetRecord,
    | 'identifier'
    | 'posterUrl'
    | 'landscapeUrl'
    | 'backgroundUrl'
    | 'endpoint'
    | 'seriesEndpoint'
    | 'type'
    | 'title'
    | 'seasonNumber'
    | 'episodeNumber'
    | 'channelImageUrl'
    | 'channelImageUrlAlt'
    | 'channelLogoHeightPercentage'
    | 'channelLogoPDPHeightPercentage'
    | 'channelName'
    | 'classification'
    | 'providerSeriesId'
  >
>;

export type KidsRail = {
  identifier: string | null;
  catalogueType: string | null;
  attributeType: string | null;
  title: string | null;
  categoryImageTitle: string | null;
  categoryId: string | null;
  categoryImageUrl: string | null;
  sectionNavigation: string | null;
  collections: (KidsItem | null)[] | null;
};

// The player's languages

export type LanguageListRecord = {
  orderedLanguageCodeList: string[];
  defaultLanguageCode: string;
  languageLabels: Record<string, string>;
};
export type SubtitleLanguageListRecord = LanguageListRecord & { isSubtitleEnabled: boolean };

/** What a node becomes, by its type; of a rail or a live tile, the list of its items. */
export type NodeRecord =
  ProgrammeRecord | SeriesRecord | EpisodeRecord | ShortformRecord | RailItem[] | (NodeRecord | null)[];
