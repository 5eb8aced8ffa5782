import { Analytics } from '../foundation/analytics/Analytics';
import { isAndroid } from '../host/platform';
import { exitDeleteMode, toggleDeleteMode } from '../downloads/DownloadsActions';
import type { MyTvRoute, ShortcutVariables } from '../host/records/myTv';
import type { Thunk } from '../state/store';
import { getLocalVariablesForTrackState, getSections, trackShortcut } from './MyTVAnalyticsHelper';
import { getTabAssets } from './tabStates';

type View = { isFirst: boolean; numberOfColumns: number; shortcut?: ShortcutVariables };

/** Lists that a shortcut of the host's opened count as clicks once, and not as page views. */
export const trackTab =
  (route: MyTvRoute, { isFirst, numberOfColumns, shortcut }: View): Thunk =>
  (_, getState) => {
    const state = getState();
    const isList = route !== 'mytv.downloads';
    const hasBadge = isFirst && isList && state.continueWatching.arrivingContentBadgeVisible;
    const variables = getLocalVariablesForTrackState(route, hasBadge, getTabAssets(route, state), numberOfColumns);
    if (!shortcut || !isList) Analytics.trackState(getSections(route), variables);
    else if (isFirst) trackShortcut(variables, shortcut);
  };

export const leaveTab =
  (route: MyTvRoute): Thunk =>
  (dispatch, getState) => {
    if (route !== 'mytv.downloads' || !getState().downloads.delete) return;
    dispatch(isAndroid() ? exitDeleteMode() : toggleDeleteMode());
  };
