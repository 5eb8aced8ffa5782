import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import type { AppScreens } from '../host/appContract';
import { OrientationWrapper } from '../host/device';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import type { MyTvRoute } from '../host/records/myTv';
import { setSelectedRoute } from '../mytv/MyTvActions';
import { getRoutes, refreshMyTv } from '../mytv/MyTvRoutes';
import { setArrivingContentBadge } from '../notifications/push/InAppNotificationService';
import { setArrivingContentBadgeVisibility } from '../state/continueWatching';
import { updateOrientation } from '../state/screenDimensions';
import { type AppDispatch, getStore, useAppSelector } from '../state/store';
import { Colors } from '../ui/Colors';
import { createStyles } from '../ui/styles';
import { MyTvCell } from './cells/MyTvCell';
import { getNonStackedCellHeightFromWidth } from './downloads/DownloadsStyles';
import { getNumberOfColumns, getPopoverHeight, PopoverContext } from './MyTvPopover';
import { trackTab, updateDeleteMode } from './MyTvScreenActions';
import { MyTvSelector } from './MyTvSelector';
import { PagingView } from './PagingView';
import { getStateForScreen } from './tabStates';
import { RouteIdentifier } from '../mytv/MyTvConstants';

type Props = AppScreens['MyTvScreen'];

const getStyles = createStyles((_, inPopover: boolean) => ({
  screen: { flex: 1, backgroundColor: inPopover ? Colors.TERTIARY_100 : Colors.SECONDARY_200 },
}));

const hideBadge = () => inBackground(setArrivingContentBadge(false), 'badge of My TV');

/** What the user began, keeps and takes along: over the whole screen, or in a popover of the host's. */
export function MyTvScreen({ popover, initialRoute, shouldRefresh, isOffline, extraAnalyticsVariables }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const hasReducedNavigation = isFeatureEnabled(Features.CORE_EXPERIENCE_NAVIGATION);
  const [tabs] = useState(() => getRoutes(hasReducedNavigation || isOffline));
  const [shown, setShown] = useState(() => {
    const isAsked = initialRoute === 0 || typeof initialRoute === 'string';
    const wanted = isAsked ? initialRoute : getStore().getState().myTv.selectedRoute;
    return tabs.find((route) => route === wanted) ?? tabs[0];
  });
  /** The shown tab for presses on a title: they count a little later, when `shown` may be outdated. */
  const current = useRef(shown);
  const seen = useRef(new Set<MyTvRoute>());

  function track(route: MyTvRoute) {
    const isFirst = !seen.current.has(route);
    seen.current.add(route);
    const numberOfColumns = getNumberOfColumns(popover);
    dispatch(trackTab(route, { isFirst, numberOfColumns, shortcut: extraAnalyticsVariables }));
  }

  function show(route: MyTvRoute) {
    const last = current.current;
    if (route === last) return;
    current.current = route;
    setShown(route);
    dispatch(setSelectedRoute(route));
    if (last) dispatch(updateDeleteMode(last));
    track(route);
  }

  // The host's download manager has to know that the downloads' tab is shown before that asks for them. Without a
  // network the tab may be another than the one asked for.
  const select = useEffectEvent(() => void (shown && dispatch(setSelectedRoute(shown))));
  useLayoutEffect(() => select(), []);
  const open = useEffectEvent(() => {
    if (shown && shown !== RouteIdentifier.DOWNLOADS) track(shown);
    if (shouldRefresh) inBackground(dispatch(refreshMyTv()), 'lists of My TV');
    hideBadge();
  });
  useEffect(() => {
    open();
    return () => {
      // Loading the lists may have raised the badge again.
      hideBadge();
      dispatch(setArrivingContentBadgeVisibility(false));
    };
  }, [dispatch]);

  const numberOfItems = useAppSelector((state) => getStateForScreen(shown, state).assets.length);
  const { height: screenHeight, isLandscape } = useAppSelector((state) => state.screenDimensions);
  const { fontScale } = useWindowDimensions();
  const reportedHeight = useRef(0);
  const reportPopoverHeight = useEffectEvent(() => {
    if (!popover) return;
    const isDownloads = shown === RouteIdentifier.DOWNLOADS;
    const cellHeight = isDownloads
      ? getNonStackedCellHeightFromWidth(popover.width)
      : MyTvCell.getSize('standard', popover.width, fontScale)!.height;
    const height = getPopoverHeight({ ...popover, numberOfItems, screenHeight, cellHeight, isDownloads });
    if (height !== null && height === reportedHeight.current) return;
    const reported = height ?? popover.height;
    if (!Number.isFinite(reported)) return;
    reportedHeight.current = reported;
    host.RNMyTv.adjustPopoverHeight(reported);
  });
  useEffect(() => reportPopoverHeight(), [shown, isLandscape, numberOfItems, fontScale]);

  const { top, bottom, left, right } = useSafeAreaInsets();
  const insets = {
    paddingTop: top,
    paddingLeft: left,
    paddingRight: right,
    // With the reduced navigation, the host's own bar stands there.
    paddingBottom: hasReducedNavigation ? 0 : bottom,
  };
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (popover || !isAndroid() || OrientationWrapper.isTablet()) return;
    dispatch(updateOrientation(layout.height, layout.width, layout.width > layout.height));
  };

  return (
    <PopoverContext value={popover}>
      <View style={[getStyles(Boolean(popover)).screen, insets]} onLayout={onLayout}>
        {shown && !hasReducedNavigation && (
          <MyTvSelector
            tabs={tabs}
            selected={shown}
            onSelect={(route) => {
              show(route);
              dispatch(setSelectedRoute(route));
            }}
          />
        )}
        {shown && <PagingView tabs={tabs} shown={shown} onShow={show} />}
      </View>
    </PopoverContext>
  );
}
