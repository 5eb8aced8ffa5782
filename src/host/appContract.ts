import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type {
  AssetRecord,
  BingeWatchingRecord,
  CategoryPage,
  ChannelRecord,
  CollectionGroupRail,
  EpisodeRecord,
  KidsRail,
  LiveEventRecord,
  LiveListingRecord,
  MyTvData,
  PlaylistRecord,
  PollingIntervalMap,
  RailItem,
  TrendingRailRecord,
  WatchLiveRecord,
  NodeRecord,
} from './records/catalogue';
import type { ModelName, Row } from './databaseTables';
import type { HostDownloads, MenuSelectionMessage } from './contract';
import type { MyTvAssetRecord, MyTvRoute, BecauseYouWatchedRail, MyTvPopover, ShortcutVariables } from './records/myTv';
import type { MenuItem, DeepLinkObject } from './records/menu';
import type { BillingPassRecord, OrderResult, PriceBasketRecord } from './records/passes';
import type { RokuDevice } from './records/devices';
import type { IpnPayload } from './records/notices';

/*
 * What the host may ask of the app: its modules, its screens and its state. contract.ts tells what the app asks of the
 * host. `AppModules` below lists the modules.
 */

// Requests: each is called with an identifier of the host's before the arguments written here. What the method gives
// comes under that identifier, once: by `RNRequestDispatcher.receivedData`, in `result`, or else by `receivedError`.

/** `endpoint` is the whole address of a node, as records and menu entries carry it. Where that is null, there is no page. */
export interface CatalogueRequests {
  /** A title's page. `type` is that of its record, such as "CATALOGUE/SERIES". */
  getContentForPdp(endpoint: string | null, isSignedIn: boolean, type?: string): NodeRecord & MyTvData;
  getContentByContentID(contentId: string, isSignedIn: boolean, fetchRecommendations?: boolean): NodeRecord & MyTvData;
  getContentByID(id: string): NodeRecord;
  /** Refused after the last episode. */
  getNextEpisodeDetail(endpoint: string | null): EpisodeRecord;
  getNextEpisodeDetailByNodeID(nodeId: string): EpisodeRecord;
  /**
   * The home page, whose address the host knows itself: no menu entry has it. With the servers of `npm start` it is
   * http://127.0.0.1:8080/adapter-talvo/v3/nodes/home. `pollingIntervalMap` tells when to ask again.
   */
  getCollectionPageRails(endpoint: string): { rails: CollectionGroupRail[]; pollingIntervalMap: PollingIntervalMap };
  getTrendingNowCollection(): { items: (TrendingRailRecord | null)[]; pollingIntervalMap: PollingIntervalMap };
  getItemsFromCategories(endpoint: string): (PlaylistRecord | null)[] | NodeRecord;
  /** A section's page: its rails without their items, or the titles themselves. */
  getCatalogCategories(endpoint: string | null): CategoryPage;
  /** The items of a rail. `options` such as { take: 20, skip: 20 }. */
  getCatalogCollections(
    endpoint: string | null,
    options?: Record<string, string | number | boolean | null>,
  ): RailItem[];
  /** What to offer when a title has ended. */
  getBingeWatchingCollection(endpoint: string | null): BingeWatchingRecord;
  /**
   * With what the player starts a trailer or another short video: `body` is the platform's own answer. For films, episodes,
   * events and channels the host asks the platform itself: the configuration's block "rzq" has the addresses, and
   * `JSOVPModule` renews the user token.
   */
  getShortformVideoPlayoutDetails(contentId: string): { body: unknown };
}

/** A section is named as in the menu, such as "MOVIES". */
export interface LiveRequests {
  getWatchLiveForSection(sectionNavigation: string): WatchLiveRecord[];
  getWatchLiveForClassification(classification: string): WatchLiveRecord[];
  getWatchLiveForServiceKey(serviceKey: string): WatchLiveRecord[];
  /** One channel, by the address in its record. */
  getWatchLiveChannel(nowAndNextUrl: string | null, classification: string): WatchLiveRecord[];
  getWatchLiveNowListings(sectionNavigation: string): LiveListingRecord[];
  getChannelsForSection(sectionNavigation: string): ChannelRecord[];
  /** The next 24 hours, by the address in the channel's record. Where that is null, there is no guide. */
  getTVGuideForChannel(scheduleUrl: string | null, classification: string): LiveEventRecord[];
}

export interface KidsRequests {
  getKidsRails(): KidsRail[];
  getContentForKidsDetails(endpoint: string | null, type: string | null, isSignedIn: boolean): object;
}

/** Where a link has led. `shortcutItemIndex` counts from 1. */
export type LinkedSection = {
  sectionNavigation: string;
  endpoint?: string | null;
  isWatchLive?: boolean;
  isKids?: boolean;
  featureName?: string;
  shortcutItemIndex?: number;
  selectedCategoryTitle?: string | null;
};

/** The host registers the scheme "talvo", and the web site for watching (`watchHost` in src/foundation/addresses.ts). */
export interface LinkRequests {
  /** Where a link leads, which the host then opens. With `shouldPlayout` it shows "DeeplinkSplashScreen" first. */
  handleDeepLink(url: string): DeepLinkObject;
  /** For web links that name their title in the parameter "cid". Others are refused. */
  handleUniversalLink(url: string): DeepLinkObject;
  /** Selects in the menu what a link has opened. Nothing when the menu lacks it, and for the kids section. */
  updateSelectedMenuOnDeepLink(
    section: LinkedSection,
  ): (Partial<MenuSelectionMessage> & Pick<LinkedSection, 'featureName' | 'shortcutItemIndex'>) | undefined;
}

/** `uuid`: a title's `programmeUuid`, or the `seriesUuid` of a series. */
export interface MyTvRequests {
  getContinueWatchingData(): readonly MyTvAssetRecord[];
  getMyTVCategories(): object;
  getMyTVWatchlist(): readonly MyTvAssetRecord[];
  /** `coldProfile`: the service doesn't know the user yet. */
  getPersonalisedRecs(sectionNavigation: string, forceRefresh?: boolean): AssetRecord[] | [{ coldProfile: true }];
  addToWatchlist(uuid: string): unknown;
  removeFromWatchlist(uuid: string): boolean;
}

export interface UserRequests {
  fetchParentalControl(): void;
  getFreewheelProfileId(): { freewheelProfileId: string | null };
  getBrazeProfileId(): { brazeProfileId?: string | null };
}

/**
 * Of the passes that the service itself bills. Refused with a `PurchaseDispatcherError`. Prices are texts to show. `passId` and
 * `kavorId` are the `productId` of a pass and of the add-on.
 */
export interface PurchaseRequests {
  /** Whether the app store bills the user. Then "InAppPurchaseScreen" sells, and none of the others is for him. */
  fetchAcquiredByStatus(): boolean;
  /** `classification`: a kind of content, such as "MOVIES". */
  getPassesByClassification(classification: string): readonly BillingPassRecord[];
  /** What the user has chosen: a pass, the add-on, or both. */
  fetchPriceBasketData(passId: string | null, kavorId?: string | null): PriceBasketRecord;
  /**
   * Orders what was priced. An answer with "3DSecureAuthorisationDetails" is no order yet: have the user confirm it
   * there, and call again with the outcome. After an outage the service may still be at work on the order: for a minute and
   * a half the same pass is refused with the code "ProductNotOnSaleError", so that nobody pays twice.
   */
  submitPriceBasketData(
    passId: string | null,
    kavorId: string | null,
    pin: string | null,
    threeDSResponse?: unknown,
    browserInfo?: unknown,
  ): OrderResult | { '3DSecureAuthorisationDetails': unknown };
}

export type DispatcherRequests = CatalogueRequests &
  LiveRequests &
  KidsRequests &
  LinkRequests &
  MyTvRequests &
  UserRequests;

/** Requests as the host calls them. */
export type Asked<Requests, Given = void> = {
  [Name in keyof Requests]: Requests[Name] extends (...args: infer Arguments) => unknown
    ? (requestId: string, ...args: Arguments) => Given
    : never;
};

/** "iOS only": on Android nothing happens. */
export interface AppModules {
  JSInitialisationModule: {
    /**
     * Starts the app. Call it once the bundle has loaded; called again, it starts anew with all that was changed. Requests
     * and sign-ins can follow from `RNInitialisation.launchApp` on, and are refused before. A start that fails never gets
     * there: the app then shows an alert, from which the user tries again.
     */
    initialise(): void;
    /** For automated tests in the mock environment, before `initialise`. */
    setupLaunchEnvironment(args: readonly string[] | null, environment: Readonly<Record<string, string>> | null): void;
    /** Does nothing: the host may announce here that it draws its screens anew. */
    prepareForReinitialise(): void;
  };

  JSDispatcherModule: Asked<DispatcherRequests> & {
    /**
     * The host hears of what these select by `RNMenuCommunicator.onMenuItemSelected`. This one finds sections with submenus
     * only; `updateSelectedMenuOnDeepLink` selects any.
     */
    selectMenuItemBySectionNavigation(
      sectionNavigation: string,
      submenuAlias?: string | null,
      title?: string,
      type?: string,
      id?: string,
    ): void;
    selectFirstMenuItem(): void;
    selectKidsMenu(): void;
    fetchParentalControlWithoutRequestId(): void;
  };
  JSInAppPurchaseModule: Asked<PurchaseRequests>;

  /** Positions are in whole seconds. */
  JSUpdateCacheStreamPositionModule: {
    /**
     * Somebody has stopped watching there. Not for every few seconds of playback: each call costs three requests. A
     * position near the end takes the title out of the continue-watching list.
     */
    updateCacheStreamPosition(contentId: string, streamPosition: number | null): void;
    /** The same, where the bookmark service has the position already, as from a cast receiver: it isn't sent there. */
    updateLocalCacheStreamPosition(contentId: string, streamPosition: number | null): void;
    /** Answered by `RNUpdateCacheStreamPosition`, with 0 for what was never begun. */
    fetchStreamPosition(contentId: string): void;
    fetchStreamPositionForContentIds(contentIds: string[]): void;
  };

  /** Answered by `RNRedux`. */
  JSReduxModule: {
    performAction<Name extends keyof StateActions>(name: Name, data?: StateActions[Name]): void;
    /** Any part of the state, by a path such as "downloads.assets"; null where there is none. Better follow a selector. */
    getState(path: string): void;
    /** `onSubscribed` brings the first value, and `publish` each change. No selector takes `parameters` yet. */
    subscribe(requestId: string, selector: keyof SelectedState, parameters?: unknown): void;
    unsubscribe(subscriptionId: number): void;
  };
  /** The same under an older name. */
  SenderReduxModule: AppModules['JSReduxModule'];

  /**
   * The tables of the local database; answered by `RNRealm`. A filter such as 'contentId == "a"'; "" is for all rows. The host
   * can also open the file itself: src/foundation/storage/database/README.md tells where it is, and how.
   */
  JSRealmModule: {
    insert(requestId: string, row: Partial<Row<ModelName>> | null, table: ModelName): void;
    query(requestId: string, filter: string, table: ModelName): void;
    delete(requestId: string, filter: string, table: ModelName): void;
  };

  JSSignOutModule: {
    /** Answered by `RNSettingCommunicator.onSignOutSuccess`, or `RNSignOutHandler.signOutFailedWithError`. */
    signOut(): void;
  };
  /**
   * For a host with a sign-in screen of its own; each step is answered by the methods of `RNSignIn` with its name. The
   * service's feature switch "nativeSignIn" has to be on: without it, `signInWithUser` takes all steps at once, and its answer
   * has neither the token nor `captchaInstanceUrl`.
   */
  JSSignInModule: {
    /**
     * Once more with the last four, where the answer's `status` asked for a captcha: `captchaCheckEndPoint`, `captchaSessionId`
     * and `captchaId` of its `payload`, and what the user has read.
     */
    signInWithUser(
      userIdentifier: string,
      password: string,
      captchaEndPoint?: string | null,
      captchaSessionId?: string | number,
      captchaId?: string,
      captcha?: string,
    ): void;
    /** Another picture for the same question. `captchaInstanceUrl` is in the answer beside its `payload`. */
    refreshCaptchaForUser(
      userIdentifier: string,
      password: string,
      captchaEndPoint: string,
      captchaSessionId: string | number,
      captchaInstanceUrl: string,
    ): void;
    /**
     * These four follow a success, in this order. `oauth` is in its answer. Then call `JSInitialisationModule.initialise` once
     * more: it loads the user's lists, the passes on sale for him, and what he has paid for and not received.
     */
    handleProfile(oauth: string, userIdentifier?: string): void;
    getAndUpdateUserDetails(): void;
    initialiseSegmentationIdWithToken(oauth: string): void;
    fetchParentalControlSettings(): void;
    /** Answered by `RNSignIn.onSignOutComplete`, and not at all when it fails: `JSSignOutModule` tells of that too. */
    signOut(): void;
  };

  JSDeepLinkModule: {
    /** As the request of that name, but answered by `RNDeepLink`. */
    handleDeepLink(url: string): void;
  };
  JSMenuCommunicator: {
    navigateToHomepage(origin?: string): void;
    /** Of sections with submenus. */
    navigateToSection(sectionNavigation: string): void;
    openMenuForKidsSection(): void;
  };
  JSMyTvModule: {
    /** Loads the user's lists anew. */
    refresh(): void;
  };

  JSParentalPinModule: {
    /**
     * Whether a title needs the PIN at this hour. `endTimeInEpoch`, in seconds, is when a programme ends; `forceRefresh`
     * asks for the server's time first. Answered by `RNParentalPin`.
     */
    isWatershed(requiredRating: string, forceRefresh?: boolean, endTimeInEpoch?: number | null): void;
    pinMatchesCachedPin(pin: string | null): void;
  };
  JSPlayerModule: {
    /** iOS only. Answered by `RNPlayer.contentIsInBookmarks`. */
    isContentInBookmarks(contentId: string): void;
  };
  JSInAppNotificationModule: {
    /** Messages for a page of the host's, such as "HOME", in place of those for the last one. */
    subscribe(context?: string): void;
    unsubscribe(): void;
  };

  /** Casting to boxes of the home network, on iPhones only; answered by `RNRoku`. */
  JSRokuModule: {
    connectDevice(deviceId: string): void;
    disconnectDevice(): void;
    /** `mediaType`: as the box's own app calls it, such as "movie". */
    playout(contentId: string, mediaType: string): void;
    /** These only come back as the method of `RNRoku` with the same name. */
    updateDevices(devices: readonly RokuDevice[]): void;
    deviceConnectionDropped(device: RokuDevice): void;
    closeRokuRemote(): void;
    showConnectDisconnect(): void;
  };

  JSSizeClass: {
    /** iOS only needs it: at the launch, and whenever the window changes. Only a phone held sideways isn't tall. */
    receiveSizeClass(sizeClass: { isWidthWide: boolean; isHeightTall: boolean } | null): void;
  };
  JSDimensionsModule: {
    /** In layout units, where the app gets less than the window. */
    updateScreenSize(height: number, width: number): void;
  };
  JSConfigModule: {
    /** Answered by `RNConfig`. */
    getAllConfigValues(requestId: string): void;
  };
  JSOVPModule: {
    /** A new token of the video platform for the host's own requests. Answered by `RNOVP`. */
    refreshKPZ(requestId: string): void;
  };
  JSTimeServiceModule: {
    /** The server's time. Answered by `RNTimeService`. */
    getTimestamp(): void;
  };
  /** A reserved name, without methods. */
  JSChromecastModule: object;
}

/** A module as the app has it: the host hears nothing of what a method gives. */
export type AppModule<Name extends keyof AppModules> = {
  [Method in keyof AppModules[Name]]: AppModules[Name][Method] extends (...args: infer Arguments) => void
    ? (...args: Arguments) => unknown
    : never;
};

/** The app's screens, by the names that the host shows them under, with their properties. */
export interface AppScreens {
  /** The first of all, from before `initialise` on. On iOS it turns into the sign-in once the start has ended. */
  StartupAnimation: object;
  /** Signing in and up. */
  StartupStack: {
    /** Android only: the host's own name of the screen to open after a sign-in. It isn't opened for somebody who joins. */
    destination?: string;
    /** Come back with `destination` in `RNViewHelper.startActivity`: where from, and for which section. */
    origin?: string | null;
    section?: unknown;
  };
  /** The drawer, over the host's own content. */
  MenuScreen: {
    /** iOS only: a link is waiting, and will load the menu and select in it. */
    queuedDeeplink?: boolean;
  };
  MyTvScreen: {
    /** Pass true whenever somebody opens it: the lists aren't loaded anew by themselves. */
    shouldRefresh?: boolean;
    /** Only downloads are shown. */
    isOffline?: boolean;
    /** 0 is for the first tab. With anything else the last one stays selected. */
    initialRoute?: MyTvRoute | 0 | null;
    /** On tablets, over a page of the host's. */
    popover?: MyTvPopover;
    /** The shortcut on the home screen has opened it. */
    extraAnalyticsVariables?: ShortcutVariables;
  };
  /** Sells the passes that the app store bills, of one kind of content, such as "MOVIES". */
  InAppPurchaseScreen: { classification?: string };
  /** After a link with `shouldPlayout`. `RNDeeplinkSplashCommunicator` tells when to play. */
  DeeplinkSplashScreen: object;
  /** The message itself: the app asks for the screen by `RNViewHelper.startActivity`. */
  InProductNotificationModal: IpnPayload;
  /** A banner over the host's own content, after `RNLeavingContent.notificationAvailableToShow`. */
  ContentLeavingNotificationView: object;
  /** Before the system asks whether to allow notifications. */
  PushOnboardingScreen: object;
  /** Part of the drawer. It can also stand alone, and then takes React Native's styles. */
  MvpdLinkContainer: {
    testID?: string;
    containerStyle?: StyleProp<ViewStyle>;
    iconStyle?: StyleProp<ViewStyle>;
    labelStyle?: StyleProp<TextStyle>;
  };
  /** For testers. */
  DebugSettingsScreen: object;
}

/** What the host may do to the app's state, by name, with the data that it takes. */
export interface StateActions {
  /** One feature switch by its path, such as "downloads.kids". It counts from the next start on, in builds for testers with real servers. */
  toggleFeature: { feature: string; bool: boolean };
  /** The host's own button has turned the downloads' delete mode on or off. */
  toggleDelete: undefined;
  /** The whole list has changed. Changes of one download are events. */
  updateDownloads: HostDownloads;
  removeDownloadByContentId: { contentId: string };
  fetchParentalControlSettings: undefined;
  /** Brings the progress of live programmes up to date. */
  fetchLiveAssets: undefined;
  /** Ends all subscriptions, not only those of the home page. */
  unsubscribeFromHomePage: undefined;
}

/** The parts of the app's state that the host can follow. */
export interface SelectedState {
  selectContinueWatchingAssets: readonly MyTvAssetRecord[];
  selectWatchListAssets: readonly MyTvAssetRecord[];
  becauseYouWatchedAssets: readonly BecauseYouWatchedRail[];
  /** Null before the menu has loaded. */
  selectMenuItemList: readonly MenuItem[] | null;
}
