import { slice } from './slice';

export const DeeplinkActionTypes = {
  ADD_DEEPLINK_DATA: 'deeplink/ADD_DEEPLINK_DATA',
  CLEAR_DEEPLINK_DATA: 'deeplink/CLEAR_DEEPLINK_DATA',
  SHOW_DEEPLINK_SCREEN: 'deeplink/SHOW_DEEPLINK_SCREEN',
} as const;

/** What the splash screen shows of the programme that a link is about to play; empty for other links. */
export type DeepLinkPlayoutData = Readonly<{
  title?: string | null;
  certificate?: string | null;
  rating?: number | null;
  year?: string | null;
  duration?: string | null;
  channelLogoHeightPercentage?: number;
  channelLogoPDPHeightPercentage?: number;
  channelImageUrl?: string | null;
  channelImageUrlAlt?: string | null;
  posterUrl?: string | null;
  midsizeUrl?: string | null;
  backgroundUrl?: string | null;
  portraitUrl?: string | null;
  landscapeUrl?: string | null;
}>;

export type DeeplinkState = Readonly<{ data: DeepLinkPlayoutData; fetchComplete: boolean }>;
const initialState: DeeplinkState = { data: {}, fetchComplete: false };

/** Whether the link's title is known; it can have nothing to show. */
export const hasArrived = ({ data }: DeeplinkState): boolean => data !== initialState.data;

export const deeplink = slice(initialState, {
  [DeeplinkActionTypes.ADD_DEEPLINK_DATA]: (_, { data }: { data: DeepLinkPlayoutData }) => ({
    data,
    fetchComplete: false,
  }),
  [DeeplinkActionTypes.CLEAR_DEEPLINK_DATA]: initialState,
  [DeeplinkActionTypes.SHOW_DEEPLINK_SCREEN]: { fetchComplete: true },
});

export const addDeeplinkData = (data: DeepLinkPlayoutData) => ({ type: DeeplinkActionTypes.ADD_DEEPLINK_DATA, data });
export const clearDeeplinkData = () => ({ type: DeeplinkActionTypes.CLEAR_DEEPLINK_DATA });
export const showDeepLinkSplashScreen = () => ({ type: DeeplinkActionTypes.SHOW_DEEPLINK_SCREEN });
