/**
 * Builds the configuration document for one app build. Provider, proposition, platform and
 * territory go into it as given, while `origin` becomes the start of the service addresses, so one
 * value moves them together. What differs between markets comes from `MARKETS`, directly or
 * through a few values worked out before the document is put together. view.ts reads the same
 * table for a viewer's language and certificates, so a change to a row reaches the catalogue's
 * answers as well as this document. Each call makes a new object, but its timeouts all refer to
 * the one `TIMEOUTS` array.
 */
export type Build = { origin: string; provider: string; proposition: string; platform: string; territory: string };

/** By territory, where markets differ. */
export const MARKETS: Record<string, { audio: string; website: string; ratings: string[] }> = {
  GB: { audio: 'en', website: 'gb', ratings: ['U', 'PG', '12', '15', '18'] },
  IE: { audio: 'en', website: 'ie', ratings: ['G', 'PG', '12A', '15A', '16', '18'] },
  DE: { audio: 'de', website: 'de', ratings: ['0', '6', '12', '16', '18'] },
  IT: { audio: 'it', website: 'it', ratings: ['T', '6+', '12+', '14+', '18+'] },
};

/** Of the connection, and of the whole request. */
const TIMEOUTS = [9000, 10000];

/** "config.json": where the services are and how the app behaves. Every service is this mock back end. */
export function config({ origin, provider, proposition, platform, territory }: Build) {
  // A territory without a row gets the British values, yet the document still names the territory
  // that was asked for: "FR" gives audio "en", website "gb" and the ratings from "U" to "18", with
  // `territory: 'FR'`. The `GB` row must therefore stay, as without it this line would throw for
  // every unknown territory. view.ts falls back in the same way for certificates, and to "en" for
  // the language, so that both sides agree on such a viewer.
  const { audio, website, ratings } = MARKETS[territory] ?? MARKETS.GB!;
  // Relies on `ratings` running from the youngest audience to the oldest. For GB this is "15" and
  // "18", for IT "14+" and "18+". The daytime window of `watershedTimings` lists both, and the one
  // from 2000, which runs past midnight to 0559, only the last. The same order numbers
  // `parentalAgeRatings`: in DE "0" becomes 0 and "16" becomes 3. IE has six ratings instead of
  // five, so its "18" is number 5 where the British one is 4; don't take a rating's number to mean
  // the same in every market.
  const adultRatings = ratings.slice(-2);
  // Made from the market's `website` and not from the territory, so an unknown territory leads to
  // the pages under `/website/gb`. The password, help, calendar, terms and account links all hang
  // from it. `forgottenPasswordLink` also stands in the list of allowed addresses, and the two
  // have to change together. `origin` must come without a slash at its end, since each address
  // adds its own.
  const site = `${origin}/website/${website}`;
  // German writes a full stop after the day's number, so `${day} MMM` becomes "D. MMM" there and
  // "D MMM" elsewhere. The choice goes by the audio language, not the territory. The clock is
  // chosen apart from this: under `watchLive`, `h_mm_a` holds "h:mma" for English and "HH:mm" for
  // the rest, whatever its key suggests. Italian thus has the 24-hour clock but no full stop.
  const day = audio === 'de' ? 'D.' : 'D';
  // An address under `hexo` is made of root, version and path: `/adapter-talvo`, `/v3` and
  // `/nodes/uuid` together give a route of the catalogue, so the first two must spell `ROOT` in
  // view.ts. `nowAndNextUrl` repeats them in full and has to follow any change. The filters are
  // written in the syntax that represent.ts reads: "(items(items[take=20]))" embeds a node's
  // items, each with its first 20 items. The reminders count in minutes: 10,080 is seven days,
  // 2880 two days and 1440 one.
  return {
    provider,
    proposition,
    territory,
    platform,
    device: 'MOBILE',
    language: { default: audio },
    minimumVersion: '30.0.0',

    hexo: {
      root: `${origin}/adapter-talvo`,
      version: '/v3',
      menu: { path: '/menu' },
      node: { path: '/nodes', timeout: TIMEOUTS },
      nodeByUuid: { path: '/nodes/uuid' },
      nodeByContentId: { path: '/nodes/content_id' },
      nodeBySlug: { path: '/nodes?slug=' },
      providerSeriesId: { path: '/nodes/provider_series_id' },
      providerVariantId: { path: '/nodes/provider_variant_id' },
      nodesEntity: { path: '/nodes/entity' },
      multipleNodesBySingleUuid: { path: '/nodes/uuids' },
      query: { path: '/query' },
      channels: { path: '/channels', params: { represent: '(now,next)' } },
      sle: { path: '/sle' },
      sleBinge: { path: '/sle/binge' },
      widget: { path: '/widgets' },
      label: { path: '/labels' },
      language: { path: '/languages' },
      audioSubtitle: { path: '/languages/player' },
      deeplinks: {
        channels: { path: '/deeplinks/channels' },
        vods: { path: '/deeplinks/vods' },
        series: { path: '/deeplinks/series' },
        trailers: { path: '/deeplinks/trailers' },
      },
      chromecastSplashPage: {
        splashImages: { path: '/pages/cast-splash' },
        kidsSplashImages: { path: '/pages/cast-splash-kids' },
      },
      dataPrivacy: { path: '/pages/data-privacy' },
      termsOfUse: { path: '/pages/terms-of-use' },
      welcomeScreenVideo: { path: '/pages/welcome-video' },
      deviceManagmentdeviceImage: { path: '/pages/device-images' },
      immersiveAndroidLandscape: { path: '/pages/immersive-android-landscape' },
      immersiveAndroidPortrait: { path: '/pages/immersive-android-portrait' },
      immersiveIosLandscape: { path: '/pages/immersive-ios-landscape' },
      immersiveIosPortrait: { path: '/pages/immersive-ios-portrait' },
      immersiveLandscape: { path: '/pages/immersive-landscape' },
      immersivePortrait: { path: '/pages/immersive-portrait' },
      itunesProductMapping: { path: '/products/itunes' },
      googleBillingProductMapping: { path: '/products/google' },
      amazonBillingProductMapping: { path: '/products/amazon' },
      productStaticMapping: { path: '/products/static' },
      upsellPage: { path: '/pages/upsell' },
      upsellBackgroundImages: { path: '/pages/upsell-backgrounds' },
      upsellBackgroundFallbackImage: { path: '/pages/upsell-background' },
      planPickerFreeImgs: { path: '/pages/plan-picker-free' },
      planPickerPremiumImgs: { path: '/pages/plan-picker-premium' },
    },

    dateTimeFormat: {
      watchLive: {
        date: `ddd ${day} MMM, HH:mm`,
        time: { h_mm_a: audio === 'en' ? 'h:mma' : 'HH:mm', HH_mm_ss: 'HH:mm:ss' },
      },
      assetThumbnail: { date: `${day} MMM` },
      year: 'YYYY',
      month: 'MM',
      day: 'DD',
      time: 'HH:mm',
      weekday: 'dddd',
      weekday_name_time: 'ddd HH:mm',
      linear: { date_long: `ddd ${day} MMM HH:mm` },
      pass: { time: 'HH:mm', date: `${day} MMMM YYYY` },
      devices: { time: 'HH:mm', date: `${day} MMMM YYYY` },
      month_day: `${day} MMM`,
    },

    // Signatures and tokens
    hmacClientName: 'qortv-mobile',
    hmacAlgoVersion: '1.0',
    authScheme: 'ZelID',
    kpzTokenTimeouts: TIMEOUTS,

    // The video platform
    rzqEndpointHost: `${origin}/ovp`,
    akamaiHostname: `${origin}/ovp`,
    rzq: {
      host: `${origin}/ovp`,
      paths: {
        authenticate: 'auth/tokens',
        playEvent: 'video/playouts/event',
        playLive: 'video/playouts/live',
        playVod: 'video/playouts/vod',
        trailers: 'video/playouts/shortform',
      },
      trailerCapabilities: [
        { transport: 'HLS', vcodec: 'H264', acodec: 'AAC', container: 'ISOBMFF' },
        { transport: 'DASH', vcodec: 'H264', acodec: 'AAC', container: 'ISOBMFF' },
      ],
      thirdParties: ['FREEWHEEL', 'YOSPACE'],
    },
    userDetails: { hostname: `${origin}/ovp`, apiVersion: 'v1' },
    ovpParentalControl: { hostname: `${origin}/ovp`, path: '/auth' },
    ovpAccountManagerEndpoints: { accountManagement: { hostname: `${origin}/ovp`, path: '/commerce/account-manager' } },
    ovpPartnersManagerEndpoints: {
      partnersManager: { hostname: `${origin}/ovp`, path: '/partners/purchases-gateway' },
    },
    ovpPaymentManagerEndpoints: {
      entitlements: { hostname: `${origin}/ovp`, getEntitlements: '/commerce/bridge' },
      basket: {
        hostname: `${origin}/ovp`,
        priceBasket: '/commerce/bridge',
        purchaseBasket: '/commerce/bridge',
      },
      pin: { hostname: `${origin}/ovp`, getPinRequired: '/commerce/bridge' },
    },

    // Identity and profile
    zelIdHostname: `${origin}/identity`,
    zelIdAuthCodeUrl: `${origin}/identity/signin/start`,
    publicProfileEndpoint: `${origin}/identity`,
    personaStoreUrl: { hostname: `${origin}/persona`, path: '/personas' },
    personaStoreTimeouts: TIMEOUTS,
    segmentationUrl: `${origin}/segmentation/segment`,
    forgottenPasswordLink: `${site}/forgotten-password`,
    forgottenPasswordAllowedUrls: [`${site}/forgotten-password`],

    // My TV
    watchlistUrl: `${origin}/mytv/watchlist`,
    watchlistTimeouts: TIMEOUTS,
    getContinueWatchingListUrl: `${origin}/mytv/continue-watching`,
    getContinueWatchingListTimeouts: TIMEOUTS,
    getPersonalisedRecsUrl: `${origin}/mytv/recommendations`,
    getPersonalisedRecsTimeouts: TIMEOUTS,
    getKidsFavouritesUrl: `${origin}/mytv/kids-favourites`,
    getKidsFavouritesTimeouts: TIMEOUTS,
    personalisationEndpoints: {
      becauseYouWatched: {
        becauseYouWatchedUrl: `${origin}/mytv/because-you-watched`,
        becauseYouWatchedTimeouts: TIMEOUTS,
        maxRails: 3,
        maxItems: 20,
      },
    },
    bookmarkUrl: `${origin}/bookmarks`,

    // Catalogue
    menuSectionNavigationFilter: {
      entertainment: 'ENTERTAINMENT',
      movies: 'MOVIES',
      sports: 'SPORTS',
      kidsExperience: 'KIDS',
      trending: 'TRENDING',
    },
    homepageFilter: '(items(items[take=20]))',
    trendingNowFilter: '(items(items[take=10]))',
    collectionsLinkIdFilter: ['LIVE', 'Highlights', 'Collections'],
    supportedNodeTypes: { clip: 'ASSET/SHORTFORM/CLIP', teaser: 'ASSET/SHORTFORM/TEASER' },
    shortformVideoTypes: { preview: ['ASSET/SHORTFORM/TEASER'], clip: ['ASSET/SHORTFORM/CLIP'] },
    minExpirationDisplayTimeInMinutes: 1,
    minRatingPercentageValue: 60,
    ratingIconUrl: `${origin}/images/rating.svg`,
    lowRatingIconUrl: `${origin}/images/rating-low.svg`,
    sportsAddToCalendarUrl: `${site}/calendar`,
    myAccountHelp: `${site}/help`,
    findOutMoreUrl: `${site}/about`,

    // Player and casting
    playerLanguageDefaults: { audio, subtitle: 'off' },
    playerLanguageCodeMapping: { eng: 'en', deu: 'de', ita: 'it' },
    parentalAgeRatings: Object.fromEntries(ratings.map((rating, index) => [rating, index])),
    pinTimeout: 3_600_000,
    watershedTimings: [
      { startTime: '0600', endTime: '1959', ratings: adultRatings },
      { startTime: '2000', endTime: '0559', ratings: adultRatings.slice(-1) },
    ],
    nowAndNextUrl: `${origin}/adapter-talvo/v3/now-next`,
    conviva: { customerKey: 'simulator', gatewayUrl: `${origin}/conviva` },
    chromecastReleaseApplicationID: '0A1B2C3D',
    immersiveVideoTimeouts: { startBufferingTimeout: 3000, startPlayingTimeout: 5000 },
    deeplinkSplashTimeout: 4000,

    // Passes
    passes: { query: 'passes' },
    kestrumUrl: {
      host: `${origin}/commerce`,
      getAccount: '/account',
      createAccount: '/account/create',
      acquiredBy: '/account/acquired-by',
    },
    classificationMapping: {
      ENTERTAINMENT: { category: 'ENTERTAINMENT' },
      MOVIES: { category: 'MOVIES' },
      SPORTS: { category: 'SPORTS' },
      KIDS: { category: 'KIDS' },
      HD: { category: 'HD' },
    },
    promotionsParams: {
      partners: { apple: 'ITUNES', qortv: 'QORTV', bt: 'BT' },
      productTypes: {
        apple: ['TRIAL_SUBSCRIPTION', 'MONTHLY_SUBSCRIPTION', 'NON_RECURRING_PASS'],
        qortv: ['TRIAL_SUBSCRIPTION', 'MONTHLY_SUBSCRIPTION', 'NON_RECURRING_PASS'],
        bt: ['MONTHLY_SUBSCRIPTION'],
      },
    },
    productStaticIdentifiers: {
      KAVOR: 'KAVOR_MONTH',
      KAVOR_FT: 'KAVOR_MONTH_FREE_TRIAL',
      APPLE_KAVOR: 'KAVOR_MONTH_APPLE',
      BT_BUNDLED_HD: 'KAVOR_BUNDLED',
    },
    iap: {
      termsLinks: { terms: `${site}/terms`, privacy: `${site}/privacy` },
      kavorHeadlineBoldText: ['Kavor'],
      kavorRecurringTypeBoldText: ['Kavor'],
    },

    // Notifications
    inAppNotifications: {
      minutesRemainingForFirstReminder: 10_080,
      minutesRemainingForSecondReminder: 2880,
      minutesRemainingForLastReminder: 1440,
      minutesBetweenNotifications: 1440,
    },
    inProductNotifications: {
      endpoint: `${origin}/push`,
      actions: { updatePayment: `${site}/payment`, manageAccount: `${site}/account` },
    },

    // The living room
    roku: { deviceModelMap: { '9000SIM': 'Simulated Box' } },
    rokuAppId: '20201',
    devRokuAppId: 'dev',
    QorKetAppId: '20202',
    mvpd: {
      loginRedirectUrl: 'talvo://mvpd',
      service: {
        appId: 'qortv-simulator',
        endpoints: { distributors: `${origin}/mvpd/distributors`, session: `${origin}/mvpd/session` },
        distributors: { northwave: { position: 1 }, tallowcable: { position: 2 }, brackenview: {} },
      },
    },
  };
}
