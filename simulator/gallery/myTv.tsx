import type { ComponentProps, ComponentType } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { MyTvScreen } from '../../src/mytv-screens/MyTvScreen';
import { ContentLeavingNotificationView } from '../../src/notifications/reminders/leaving-soon/ContentLeavingNotificationView';
import type { DownloadRecord } from '../../src/state/downloads';
import type { RootState } from '../../src/state/store';
import { OrientationWrapper } from '../../src/host/device';
import type { MyTvAssetRecord, LeavingSoonAsset } from '../../src/host/records/myTv';
import { AwayFromEdges, Sample, Samples } from './Samples';
import { WithState } from './WithState';

const LONG = 'Die unglaubliche Reise der kleinen Leuchtturmwärterin';
const picture = (name: string) => `${location.origin}/images/${name}/landscape`;
const logo = `${location.origin}/images/logo/QOR Drama-dark/{width}/{height}`;

const item = (identifier: string, title: string, fields: Partial<MyTvAssetRecord> = {}) =>
  ({
    identifier,
    title,
    contentId: identifier,
    landscapeUrl: picture(identifier),
    channelImageUrlAlt: logo,
    channelName: 'QOR Drama',
    certificate: '12',
    durationMinutes: 50,
    isAvailable: true,
    ...fields,
  }) as MyTvAssetRecord;

const episode = { season: 'Season 2', episode: 'Ep 5' };
const items = [
  item('salt-and-cedar', 'Salt and Cedar', { progress: 0.4, availabilityInfo: '3 days left' }),
  item('harbour', 'Harbour Lights', { ...episode, isNewArrival: true }),
  item('eleven-minutes-late', 'Eleven Minutes Late', { isAvailable: false, progress: 0.8 }),
  item('lighthouse', LONG, { ...episode, progress: 0.95, certificate: '--' }),
  item('no-picture', 'No Picture', { landscapeUrl: null, channelImageUrlAlt: null }),
  ...['quay', 'tide', 'anchor', 'mist', 'gull'].map((name) => item(name, `The ${name}`, episode)),
];

const download = (downloadId: string, fields: Partial<DownloadRecord>): DownloadRecord => ({
  downloadId,
  title: 'Salt and Cedar',
  classification: 'ENTERTAINMENT',
  availabilityInfo: 'Expires in 29 days',
  landscapeUrl: picture(downloadId),
  channelImageUrlAlt: logo,
  certificate: '12',
  duration: 95,
  fileSize: '640 MB',
  ...fields,
});
const series = { seriesName: 'Harbour Lights', season: 2, episode: 5 };
const downloads = [
  download('completed', { status: 'COMPLETED', streamPosition: 2400 }),
  download('downloading', { status: 'DOWNLOADING', progress: 40, ...series }),
  download('queued', { status: 'QUEUED', progress: 12, ...series, episode: undefined }),
  download('paused', { status: 'PAUSED', progress: 77 }),
  download('failed', { status: 'FAILED', progress: 3 }),
  download('cancelling', { status: 'DOWNLOADING', isCancelling: true, progress: 0 }),
  download('deleting', { status: 'COMPLETED', isDeleting: true, title: LONG }),
];

type FrameProps = ComponentProps<typeof MyTvScreen> & { state?: (state: RootState) => Partial<RootState> };

/** My TV in a frame of its own: a phone's, or a tablet's. */
function Frame({ state, popover, ...properties }: FrameProps) {
  const margins = 32;
  const room = useWindowDimensions().width - margins;
  const width = popover?.width ?? Math.min(room, OrientationWrapper.isTablet() ? 720 : 358);
  const height = popover?.height ?? 640;
  return (
    <View style={{ width, height }}>
      <AwayFromEdges>
        <WithState
          change={(now) => ({
            screenDimensions: { ...now.screenDimensions, width, height, isLandscape: false },
            ...state?.(now),
          })}
        >
          <MyTvScreen initialRoute={0} popover={popover} {...properties} />
        </WithState>
      </AwayFromEdges>
    </View>
  );
}

const withLists =
  (assets: MyTvAssetRecord[], loading = false) =>
  ({ continueWatching, myTv }: RootState) => ({
    continueWatching: { ...continueWatching, assets, loading, error: null },
    myTv: { ...myTv, watchlist: { assets, loading, error: null } },
  });
const withDownloads =
  (assets: DownloadRecord[], deleteMode = false) =>
  (state: RootState) => ({
    downloads: { ...state.downloads, assets, loading: false, delete: deleteMode, kidsAssetsAvailable: true },
  });

const POPOVER = { width: 375, height: 500, marginTop: 70, marginBottom: 20 };

const MyTv = () => (
  <Samples>
    <View style={styles.row}>
      <Sample name="Continue watching">
        <Frame state={withLists(items)} />
      </Sample>
      <Sample name="Watchlist">
        <Frame initialRoute="mytv.watch_list" state={withLists(items)} />
      </Sample>
      <Sample name="Loading">
        <Frame state={withLists([], true)} />
      </Sample>
      <Sample name="Nothing yet">
        <Frame state={withLists([])} />
      </Sample>
      <Sample name="Nothing yet on the watchlist">
        <Frame initialRoute="mytv.watch_list" state={withLists([])} />
      </Sample>
      <Sample name="Could not be fetched">
        <Frame
          state={({ continueWatching }) => ({ continueWatching: { ...continueWatching, assets: [], error: 'Failed' } })}
        />
      </Sample>
      <Sample name="In a popover">
        <Frame popover={POPOVER} state={withLists(items)} />
      </Sample>
      <Sample name="In a popover, empty">
        <Frame popover={POPOVER} state={withLists([])} />
      </Sample>
    </View>
  </Samples>
);

const Downloads = () => (
  <Samples>
    <View style={styles.row}>
      <Sample name="In every state">
        <Frame initialRoute="mytv.downloads" state={withDownloads(downloads)} />
      </Sample>
      <Sample name="Being deleted">
        <Frame initialRoute="mytv.downloads" state={withDownloads(downloads, true)} />
      </Sample>
      <Sample name="None">
        <Frame initialRoute="mytv.downloads" state={withDownloads([])} />
      </Sample>
      <Sample name="In a popover">
        <Frame popover={POPOVER} initialRoute="mytv.downloads" state={withDownloads(downloads)} />
      </Sample>
    </View>
  </Samples>
);

const asset = {
  contentId: 'harbour',
  backgroundUrl: picture('harbour'),
  leavingSoonText: 'Leaving in 2 days',
  seriesName: 'Harbour Lights',
  seasonNumber: 3,
  title: LONG,
  certificate: '12',
  offerEndTime: Date.now() + 48 * 3_600_000,
} as LeavingSoonAsset;

const LeavingSoon = () => (
  <View style={styles.banner}>
    <WithState change={() => ({ leavingSoon: { asset } })}>
      <ContentLeavingNotificationView />
    </WithState>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  banner: { flex: 1, justifyContent: 'flex-end', backgroundColor: '#345' },
});

export const myTv: Record<string, ComponentType> = { 'My TV': MyTv, Downloads, 'Leaving soon': LeavingSoon };
