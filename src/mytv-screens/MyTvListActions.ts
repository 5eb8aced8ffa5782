import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { inBackground } from '../foundation/logObject';
import type { MyTvAssetRecord, MyTvRoute } from '../host/records/myTv';
import { markContinueWatchingAssetAsRead } from '../mytv/ContinueWatchingActions';
import type { Thunk } from '../state/store';
import { openOnce } from '../ui/openOnce';
import { ViewHelper } from '../ui/ViewHelper';
import { trackClick } from './MyTVAnalyticsHelper';
import { RouteIdentifier } from '../mytv/MyTvConstants';

/** What the host is given comes first; it still sees a new arrival as new. */
const press =
  (open: (data: MyTvAssetRecord) => void, actionName: string) =>
  (route: MyTvRoute, data: MyTvAssetRecord, index: number): Thunk =>
  (dispatch) =>
    openOnce(() => {
      open(data);
      if (route === RouteIdentifier.CONTINUE_WATCHING && data.isNewArrival)
        inBackground(dispatch(markContinueWatchingAssetAsRead(data)), 'mark an episode as seen');
      trackClick(actionName, route, data, index + 1);
    });

export const presentPdp = press(
  (data) => (isIOS() ? host.RNMyTv.presentPdp(data) : ViewHelper.startScreen('pdp', 'MyTvScreen', data)),
  'mytvContinueWatchingDetailsClick',
);
export const playAsset = press((data) => host.RNPlayer.play(data), 'mytvContinueWatchingPlayClick');

/** The host shows My TV over the whole screen, with the same tab. */
export const openFullScreen = (): Thunk => (_, getState) => host.RNMyTv.openFullScreen(getState().myTv.selectedRoute);
