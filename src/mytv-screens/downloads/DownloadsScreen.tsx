import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { View, VirtualizedList } from 'react-native';
import { useDispatch } from 'react-redux';
import { bindActionCreators } from 'redux';
import { deleteNonKidsDownloads, fetchAllDownloads } from '../../downloads/DownloadsActions';
import { inBackground } from '../../foundation/logObject';
import { OrientationWrapper } from '../../host/device';
import { DownloadStateTypes, type DownloadStatus, type HostEvents } from '../../host/contract';
import { eventsOf } from '../../host/events';
import { host } from '../../host/host';
import { isAndroid } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import { type DownloadRecord, updateDownload } from '../../state/downloads';
import { unlessSame } from '../../state/slice';
import { type AppDispatch, getStore, useAppSelector } from '../../state/store';
import { createStyles } from '../../ui/styles';
import { openFullScreen } from '../MyTvListActions';
import { MyTvPlaceholder } from '../MyTvPlaceholder';
import {
  getNumberOfColumns,
  getPopoverHiddenItemCount,
  NUMBER_OF_COLUMNS_FULL_SCREEN,
  usePopover,
} from '../MyTvPopover';
import { useStayingRow, useViewableIndices } from '../placeInList';
import { TabSpinner } from '../TabSpinner';
import { ViewAllButton } from '../ViewAllButton';
import { DownloadsCell } from './DownloadsCell';
import { cellActions, noteMove, onPressAnalytics, startDeleteMode, stopDeleteMode } from './DownloadsScreenActions';
import {
  getContainerPaddingBottom,
  getFlatListContentContainerStyle,
  getMarginTop,
  getNonStackedCellHeightFromWidth,
  INSET,
  ROW_SPACE,
} from './DownloadsStyles';
import { DownloadsToolbar } from './DownloadsToolbar';

/** @public How many tiles stand side by side. */
export const NUM_OF_COLUMNS = NUMBER_OF_COLUMNS_FULL_SCREEN;

const getStyles = createStyles(() => ({
  screen: { flex: 1, paddingHorizontal: INSET },
  // With the 25 above the list and the 12 above its button, the padding that popovers reckon with.
  popover: { paddingBottom: 11 },
  content: { paddingHorizontal: INSET },
  popoverList: { flexGrow: 0 },
  row: { flexDirection: 'row', marginBottom: ROW_SPACE },
  single: { flex: 1 },
  tile: { width: `${100 / NUM_OF_COLUMNS}%`, paddingHorizontal: INSET },
}));

type Row = readonly DownloadRecord[];

/** The newest first. */
const sortByStart = (downloads: Row): DownloadRecord[] =>
  [...downloads].sort((one, other) => (other.startTime ?? 0) - (one.startTime ?? 0));

const knownRows = new WeakMap<DownloadRecord, Row>();

/** Side by side. A row of the same downloads as before is the very same one, so that no list draws it anew. */
function getRows(downloads: Row, columns: number): Row[] {
  return Array.from({ length: Math.ceil(downloads.length / columns) }, (_, index) => {
    const first = downloads[index * columns]!;
    const row = unlessSame(knownRows.get(first) ?? [], downloads.slice(index * columns, (index + 1) * columns));
    knownRows.set(first, row);
    return row;
  });
}

/** Keeps the downloads in step with the host while they are shown. Gives whether the host has told them since. */
function useHostDownloads(): boolean {
  const dispatch = useDispatch<AppDispatch>();
  const [isUpToDate, setIsUpToDate] = useState(false);
  useEffect(() => {
    const getDownloads = () => getStore().getState().downloads.assets;
    const fetch = (refresh: boolean) =>
      inBackground(
        dispatch(fetchAllDownloads(refresh)).then(() => setIsUpToDate(true)),
        'downloads',
      );
    /** What the host reports without listing it, with the status: some it never lists, so it is asked once for each. */
    const lookedFor = new Map<string, DownloadStatus>();
    const update = (download: HostEvents['RNDownloads']['downloadUpdate']) => {
      const { downloadId, status } = download;
      if (getDownloads().some((known) => known.downloadId === downloadId)) {
        lookedFor.delete(downloadId);
        dispatch(updateDownload(download));
      } else if (lookedFor.get(downloadId) !== status) {
        lookedFor.set(downloadId, status);
        fetch(true);
      }
    };
    const events = eventsOf('RNDownloads');
    const listeners = [
      events.addListener('downloadUpdate', (download) => download && update(download)),
      events.addListener(
        'downloadError',
        (download) => download && update({ ...download, status: DownloadStateTypes.FAILED, progress: 0 }),
      ),
    ];
    fetch(getDownloads().length > 0);
    return () => {
      dispatch(stopDeleteMode());
      listeners.forEach((listener) => listener.remove());
    };
  }, [dispatch]);
  return isUpToDate;
}

/** The tab of what the user takes along. */
export function DownloadsScreen() {
  const isUpToDate = useHostDownloads();
  const dispatch = useDispatch<AppDispatch>();
  const popover = usePopover();
  const { assets, loading, delete: deleteMode, kidsAssetsAvailable } = useAppSelector((state) => state.downloads);
  const { width: screenWidth, height: screenHeight } = useAppSelector((state) => state.screenDimensions);
  const newestFirst = useMemo(() => sortByStart(assets), [assets]);
  const lastLength = useRef(0);
  useEffect(() => {
    if (assets.length < lastLength.current) noteMove();
    lastLength.current = assets.length;
  }, [assets.length]);
  const styles = getStyles();
  const onLayout = () => {
    if (!popover || OrientationWrapper.isTablet()) host.RNOnLayout.onReactNativeLayout();
  };

  const columns = getNumberOfColumns(popover);
  const isStacked = columns > 1;
  const [viewableIndices, onViewableItemsChanged] = useViewableIndices();
  const numberOfRows = Math.ceil(assets.length / columns);
  const list = useStayingRow<VirtualizedList<Row>>(screenWidth, viewableIndices[0] ?? 0, numberOfRows);
  const actions = useMemo(() => bindActionCreators(cellActions, dispatch), [dispatch]);
  const drawRow = useCallback(
    ({ item: row, index }: { item: Row; index: number }) => (
      <View style={styles.row}>
        {row.map((download, column) => (
          <View key={download.downloadId} style={isStacked ? styles.tile : styles.single}>
            <DownloadsCell
              data={download}
              index={isStacked ? column : index}
              isStacked={isStacked}
              deleteMode={deleteMode}
              {...actions}
            />
          </View>
        ))}
      </View>
    ),
    [styles, isStacked, deleteMode, actions],
  );

  // That there are none is only known once the host has said so.
  if (loading || (assets.length === 0 && !isUpToDate)) return <TabSpinner onLayout={onLayout} />;
  if (assets.length === 0) return <MyTvPlaceholder routeKey="mytv.downloads" />;

  const numberOfHiddenItems =
    popover &&
    getPopoverHiddenItemCount({
      ...popover,
      numberOfItems: assets.length,
      screenHeight,
      cellHeight: getNonStackedCellHeightFromWidth(popover.width),
    });
  return (
    <View style={[styles.screen, getMarginTop(popover), getContainerPaddingBottom(), popover && styles.popover]}>
      {!popover && (
        <DownloadsToolbar
          deleteMode={deleteMode}
          toggleDeleteMode={() => dispatch(startDeleteMode())}
          hasKids={kidsAssetsAvailable}
          isUpToDate={isUpToDate}
          onPressAnalytics={onPressAnalytics}
          deleteAllDownloads={() => inBackground(dispatch(deleteNonKidsDownloads()), 'delete all downloads')}
        />
      )}
      <VirtualizedList<Row>
        ref={list}
        // The list may be shorter by then.
        onScrollToIndexFailed={() => undefined}
        onViewableItemsChanged={onViewableItemsChanged}
        data={getRows(newestFirst.slice(0, assets.length - (numberOfHiddenItems ?? 0)), columns)}
        getItem={(rows: Row[], index) => rows[index]!}
        getItemCount={(rows: Row[]) => rows.length}
        removeClippedSubviews={isAndroid()}
        scrollEnabled={!popover}
        style={popover && styles.popoverList}
        contentContainerStyle={[styles.content, getFlatListContentContainerStyle()]}
        // When a download goes, the tiles after it move up, and the rows stay.
        keyExtractor={([download], index) => (isStacked ? `${index}` : download!.downloadId)}
        onLayout={onLayout}
        renderItem={drawRow}
      />
      {popover && (
        <ViewAllButton
          width={popover.width - 2 * INSET}
          onPressViewAll={() => dispatch(openFullScreen())}
          label={getLabel('mytv.downloads.view_all')}
        />
      )}
    </View>
  );
}
