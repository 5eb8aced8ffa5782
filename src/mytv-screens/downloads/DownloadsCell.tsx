import { type ComponentProps, memo, type ReactNode } from 'react';
import {
  type ImageSourcePropType,
  TouchableHighlight,
  type TouchableHighlightProps,
  View,
  type ViewProps,
} from 'react-native';
import { getProgressFromDownloadedAsset } from '../../catalogue/adapters/ProgressUtil';
import { DownloadStateTypes } from '../../host/contract';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import { getSpokenRating } from '../../ui/AgeRatingBadge';
import { ChannelImage } from '../../ui/ChannelImage';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { ImageWithPlaceholder } from '../../ui/ImageWithPlaceholder';
import { getSpokenProgress, ProgressBar } from '../../ui/ProgressBar';
import { PackshotAgeRating } from '../cells/MyTvCellComponents';
import { DownloadsCellImageIcon } from './DownloadsCellImageIcon';
import { getStyles } from './DownloadsStyles';
import { DownloadsContent, getFullTitle } from './DownloadsContent';
import { getDownloadState, tapLabels } from './downloadStates';

type ZelCellProps = {
  isStacked?: boolean;
  imageSource?: string | null;
  /** Drawn over the picture. */
  imageChildren?: ReactNode;
  contentChildren?: ReactNode;
  onImagePress?: () => void;
  bookmarkData?: ComponentProps<typeof ProgressBar>['data'];
  placeholder?: ImageSourcePropType;
  accessibilityLabels?: { CELL?: string; PROGRESS_BAR?: string };
  onLayout?: ViewProps['onLayout'];
  /** How else the picture can be pressed, and what is said of it. */
  imageProps?: TouchableHighlightProps;
  style?: ViewProps['style'];
};

/** A picture with a place for texts: beside it, or stacked below it. */
export function ZelCell({
  isStacked = false,
  imageSource,
  imageChildren,
  contentChildren,
  onImagePress,
  bookmarkData,
  placeholder = Images.placeholder.grid.landscape,
  accessibilityLabels,
  onLayout,
  imageProps,
  style,
}: ZelCellProps) {
  const styles = getStyles(isStacked);
  return (
    <View style={[styles.cell, style]} onLayout={onLayout}>
      <View style={styles.picture}>
        <TouchableHighlight
          onPress={onImagePress}
          accessibilityRole="button"
          {...imageProps}
          {...identified(accessibilityLabels?.CELL ?? 'my_downloads_cell_thumbnail', imageProps?.accessibilityLabel)}
        >
          <ImageWithPlaceholder
            addGradient
            source={{ uri: imageSource }}
            placeholderImage={placeholder}
            style={styles.image}
          >
            {imageChildren}
          </ImageWithPlaceholder>
        </TouchableHighlight>
        <View style={styles.progress}>
          <ProgressBar data={bookmarkData} testID={accessibilityLabels?.PROGRESS_BAR} />
        </View>
      </View>
      <View style={styles.content}>{contentChildren}</View>
    </View>
  );
}

type Act = (data: DownloadRecord, index: number) => void;
type Props = {
  data: DownloadRecord;
  /** In the list; where the texts stand below the picture, in its row. */
  index: number;
  isStacked: boolean;
  deleteMode: boolean;
  deleteDownload: Act;
  pauseDownload: Act;
  resumeDownload: Act;
  retryDownload: (downloadId: string) => void;
  cancelDownload: Act;
  onPressPlay?: Act;
  onPress?: Act;
};

/** What a press on the picture does, to what, and for whom that is. */
function getSpokenText(data: DownloadRecord, deleteMode: boolean): string {
  const { tap } = getDownloadState(data);
  const action = deleteMode ? 'action.delete.download' : tap && tapLabels[tap];
  const press = action && !data.isCancelling && getLabel(action);
  return [press, getFullTitle(data), getSpokenRating(data.certificate)].filter(Boolean).join(', ');
}

/** Is drawn again only when its own download has changed. */
export const DownloadsCell = memo(function DownloadsCell({ data, index, isStacked, deleteMode, ...props }: Props) {
  const styles = getStyles(isStacked);
  const watched = { progress: getProgressFromDownloadedAsset(data), durationMinutes: data.duration };
  function onImagePress() {
    if (data.isCancelling) return;
    if (deleteMode) return props.deleteDownload(data, index);
    const { tap } = getDownloadState(data);
    if (tap === 'play') props.onPressPlay?.(data, index);
    if (tap === 'pause') props.pauseDownload(data, index);
    if (tap === 'resume') props.resumeDownload(data, index);
    if (tap === 'retry') props.retryDownload(data.downloadId);
  }
  // A finished download is deleted instead.
  const canBeCancelled = !deleteMode && !data.isCancelling && data.status !== DownloadStateTypes.COMPLETED;
  const onCancel = canBeCancelled ? () => props.cancelDownload(data, index) : undefined;
  return (
    <ZelCell
      style={data.isDeleting && { opacity: 0.4 }}
      isStacked={isStacked}
      imageSource={data.landscapeUrl}
      bookmarkData={watched}
      onImagePress={onImagePress}
      imageProps={{
        disabled: data.isDeleting || data.isCancelling,
        // Where there is nothing to cancel, a long press counts as a press.
        onLongPress: onCancel,
        'aria-disabled': data.isDeleting,
        accessibilityActions: onCancel && [{ name: 'cancel', label: getLabel('action.cancel.download') }],
        onAccessibilityAction: onCancel,
        accessibilityValue: getSpokenProgress(watched),
        accessibilityLabel: getSpokenText(data, deleteMode),
      }}
      imageChildren={
        <>
          <View style={styles.overlay}>
            <DownloadsCellImageIcon
              status={data.status}
              progress={data.progress}
              deleteMode={deleteMode}
              onPress={onImagePress}
            />
          </View>
          <ChannelImage imageSource={{ uri: data.channelImageUrlAlt }} style={styles.logo} accessible={false} />
          <PackshotAgeRating certificate={data.certificate} />
        </>
      }
      contentChildren={
        <DownloadsContent
          data={{ ...data, index }}
          isStacked={isStacked}
          deleteMode={deleteMode}
          onPress={(watchedData) => props.onPress?.({ ...data, ...watchedData }, index)}
        />
      }
    />
  );
});
