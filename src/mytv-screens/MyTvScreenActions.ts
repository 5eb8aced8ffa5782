import { isAndroid } from '../host/platform';
import { exitDeleteMode, toggleDeleteMode } from '../downloads/DownloadsActions';
import type { MyTvRoute, ShortcutVariables } from '../host/records/myTv';
import type { Thunk } from '../state/store';
import { getLocalVariablesForTrackState, trackView } from './MyTVAnalyticsHelper';
import { getStateForScreen } from './tabStates';
import { RouteIdentifier } from '../mytv/MyTvConstants';

type View = { isFirst: boolean; numberOfColumns: number; shortcut?: ShortcutVariables };

/** Lists that a shortcut of the host's opened count as clicks once, and not as page views. */
export const trackTab =
  (route: MyTvRoute, { isFirst, numberOfColumns, shortcut }: View): Thunk =>
  (_, getState) => {
    const state = getState();
    const isList = route !== RouteIdentifier.DOWNLOADS;
    const hasBadge = isFirst && isList && state.continueWatching.arrivingContentBadgeVisible;
    const { assets } = getStateForScreen(route, state);
    const variables = getLocalVariablesForTrackState(route, hasBadge, assets, numberOfColumns);
    if (!shortcut || !isList) trackView(variables, route);
    else if (isFirst) trackView(variables, route, shortcut);
  };

/** Nobody deletes downloads any longer once he has left their tab. */
export const updateDeleteMode =
  (prevRoute: MyTvRoute): Thunk =>
  (dispatch, getState) => {
    if (prevRoute !== RouteIdentifier.DOWNLOADS || !getState().downloads.delete) return;
    dispatch(isAndroid() ? exitDeleteMode() : toggleDeleteMode());
  };
