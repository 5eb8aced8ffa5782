import type { HostScreen } from '../host/contract';
import type { MyTvRoute } from '../host/records/myTv';
import { getLabel } from '../labels/getLabel';

/** The tabs of My TV. A route is also the label key of its title. */
export const RouteIdentifier = {
  WATCHLIST: 'mytv.watch_list',
  CONTINUE_WATCHING: 'mytv.continue_watching',
  DOWNLOADS: 'mytv.downloads',
} as const satisfies Record<string, MyTvRoute>;

/** Getters, since the labels come with the start. */
export const MyTvCategoryLabel: Readonly<Record<MyTvRoute, string>> = {
  get 'mytv.watch_list'() {
    return getLabel(RouteIdentifier.WATCHLIST);
  },
  get 'mytv.continue_watching'() {
    return getLabel(RouteIdentifier.CONTINUE_WATCHING);
  },
  get 'mytv.downloads'() {
    return getLabel(RouteIdentifier.DOWNLOADS);
  },
};

/** Screens that My TV asks the host for. */
export const DeepLinkRoutes = { KIDS_DOWNLOADS: 'kidsDownloads' } as const satisfies Record<string, HostScreen>;

/** @public The name of the downloads' screen for whoever navigates by names. */
export const RouteNames = { DOWNLOADS: 'DOWNLOADS' } as const;

/** By these UI tests find the elements of the screens. */
export const AccessibilityLabels = {
  Cell: {
    CONTAINER: 'asset_container',
    TITLE: 'txt_title',
    SEASON_AND_EP_NUMBER: 'txt_season',
    PACKSHOT: 'img_packshot',
    CHANNEL_LOGO: 'img_channel_logo',
    PROGRESS_BAR: 'my_tv_progress_bar',
    AVAILABILITY: 'txt_available',
    PLAY_ICON: 'playIcon',
    MORE_LINK: 'more_link',
  },
  Selector: { Tab: { TITLE_UNSELECTED: 'tabTitle_unselected', TITLE_SELECTED: 'tabTitle_selected' } },
  Placeholder: { TITLE: 'placeholder_title', SUB_TITLE: 'placeholder_subTitle' },
} as const;
