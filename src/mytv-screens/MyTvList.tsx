import { useCallback, useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { Animated, FlatList, useAnimatedValue, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { isConnected } from '../foundation/NetworkUtil';
import { OrientationWrapper } from '../host/device';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import type { MyTvAssetRecord } from '../host/records/myTv';
import { getLabel } from '../labels/getLabel';
import { type AppDispatch, useAppSelector } from '../state/store';
import { createStyles } from '../ui/styles';
import { MyTvCell } from './cells/MyTvCell';
import { openFullScreen, playAsset, presentPdp } from './MyTvListActions';
import { MyTvOffline, type TabNavigation } from './MyTvOffline';
import { MyTvPlaceholder } from './MyTvPlaceholder';
import { getNumberOfColumns, getPopoverHiddenItemCount, usePopover } from './MyTvPopover';
import { TabSpinner } from './TabSpinner';
import { useStayingRow, useViewableIndices } from './placeInList';
import { getStateForScreen, type ListRoute } from './tabStates';
import { ViewAllButton } from './ViewAllButton';

/** Rows that are drawn at once; in the popover of a tablet, which shows no more, all of them. */
const INITIAL_NUM_TO_RENDER_MOBILE = 10;
const INITIAL_NUM_TO_RENDER_TABLET = 15;
const MAX_TO_RENDER_POPUP = 11;

const getStyles = createStyles(() => ({
  list: { flex: 1 },
  padding: { paddingVertical: 24 },
}));

/** Each item keeps its own wherever it moves, so that it isn't drawn from nothing there. A list may hold one twice. */
function getKeys(assets: readonly MyTvAssetRecord[]): string[] {
  const counts = new Map<string, number>();
  return assets.map(({ identifier }) => {
    const count = (counts.get(identifier) ?? 0) + 1;
    counts.set(identifier, count);
    return `${identifier}_${count}`;
  });
}

/** Continue watching, or the watchlist. */
export function MyTvList({ route, navigation }: { route: ListRoute; navigation: TabNavigation }) {
  const dispatch = useDispatch<AppDispatch>();
  const popover = usePopover();
  const { loading, assets, error } = useAppSelector((state) => getStateForScreen(route, state));
  const { width: screenWidth, height: screenHeight, isLandscape } = useAppSelector((state) => state.screenDimensions);
  const isCurrentScreen = useAppSelector((state) => state.myTv.selectedRoute === route);
  const [viewableIndices, onViewableItemsChanged] = useViewableIndices();
  const { left, right } = useSafeAreaInsets();
  const styles = getStyles();
  const columns = getNumberOfColumns(popover);
  const keys = useMemo(() => getKeys(assets), [assets]);
  const isWide = columns > 1;
  const width = popover?.width || screenWidth - left - right;
  const { fontScale } = useWindowDimensions();
  const firstRow = Math.floor((viewableIndices[0] ?? 0) / columns);
  const list = useStayingRow<FlatList<MyTvAssetRecord>>(width / columns, firstRow, Math.ceil(assets.length / columns));

  const onPress = useCallback(
    (data: MyTvAssetRecord, index: number) => dispatch(presentPdp(route, data, index)),
    [dispatch, route],
  );
  const onPressPlay = useCallback(
    (data: MyTvAssetRecord, index: number) => dispatch(playAsset(route, data, index)),
    [dispatch, route],
  );

  const opacity = useAnimatedValue(1);
  const appear = () => {
    host.RNOnLayout.onReactNativeLayout();
    if (isAndroid()) Animated.timing(opacity, { toValue: 1, duration: 500, useNativeDriver: true }).start();
    else opacity.setValue(1);
  };
  const onLayout = () => {
    if (!popover) appear();
  };
  const turn = useEffectEvent(() => {
    if (popover || !isCurrentScreen || !isAndroid()) return;
    opacity.setValue(0);
    appear();
  });
  const drawnLandscape = useRef(isLandscape);
  useEffect(() => {
    if (drawnLandscape.current !== isLandscape) turn();
    drawnLandscape.current = isLandscape;
  }, [isLandscape]);
  useEffect(() => () => opacity.stopAnimation(), [opacity]);

  if (assets.length === 0) {
    if (loading) return <TabSpinner onLayout={onLayout} />;
    const isOffline = !popover && (!isConnected() || Boolean(error));
    return isOffline ? (
      <MyTvOffline isShown={isCurrentScreen} navigation={navigation} />
    ) : (
      <MyTvPlaceholder routeKey={route} />
    );
  }

  const numberOfHiddenItems =
    popover &&
    getPopoverHiddenItemCount({
      ...popover,
      numberOfItems: assets.length,
      screenHeight,
      cellHeight: MyTvCell.getSize('standard', width, fontScale)!.height,
    });
  const numberOfShownItems = numberOfHiddenItems ? assets.length - numberOfHiddenItems : MAX_TO_RENDER_POPUP;
  return (
    <View style={[styles.list, popover && styles.padding]}>
      <Animated.View style={[!popover && styles.list, { opacity }]}>
        <FlatList
          ref={list}
          // The list may be shorter by then.
          onScrollToIndexFailed={() => undefined}
          data={popover ? assets.slice(0, numberOfShownItems) : assets}
          numColumns={columns}
          initialNumToRender={
            popover && OrientationWrapper.isTablet() ? INITIAL_NUM_TO_RENDER_TABLET : INITIAL_NUM_TO_RENDER_MOBILE
          }
          scrollEnabled={!popover}
          showsVerticalScrollIndicator={!popover}
          contentContainerStyle={!popover && styles.padding}
          // When an item goes, the tiles after it move up, and the rows stay.
          keyExtractor={(_, index) => (isWide ? `${index}` : keys[index]!)}
          extraData={viewableIndices}
          onViewableItemsChanged={onViewableItemsChanged}
          onLayout={onLayout}
          renderItem={({ item, index }) => (
            <MyTvCell
              route={route}
              data={item}
              index={index}
              type={isWide ? 'wide' : 'standard'}
              screenWidth={width}
              numberOfColumns={columns}
              isViewable={viewableIndices.includes(index)}
              onPress={onPress}
              onPressPlay={onPressPlay}
            />
          )}
        />
      </Animated.View>
      {popover && Boolean(numberOfHiddenItems) && (
        <ViewAllButton
          width={popover.width}
          onPressViewAll={() => dispatch(openFullScreen())}
          label={getLabel('mytv.view_all')}
        />
      )}
    </View>
  );
}
