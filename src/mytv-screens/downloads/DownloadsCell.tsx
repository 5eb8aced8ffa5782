import { memo } from 'react';
import { TouchableHighlight, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { getProgressFromDownloadedAsset } from '../../catalogue/adapters/ProgressUtil';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import type { AppDispatch } from '../../state/store';
import { getSpokenRating } from '../../ui/AgeRatingBadge';
import { ChannelImage } from '../../ui/ChannelImage';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { ImageWithPlaceholder } from '../../ui/ImageWithPlaceholder';
import { getSpokenProgress, ProgressBar } from '../../ui/ProgressBar';
import { PackshotAgeRating } from '../cells/MyTvCellComponents';
import { DownloadsCellImageIcon } from './DownloadsCellImageIcon';
import { getStyles } from './DownloadsCellStyles';
import { DownloadsContent, getFullTitle } from './DownloadsContent';
import { canBeCancelled, confirmCancel, openDetails, pressPicture } from './DownloadsScreenActions';
import { getDownloadState, tapLabels } from './downloadStates';

type Props = {
  data: DownloadRecord;
  /** In the list; where the texts stand below the picture, in its row. */
  index: number;
  isStacked: boolean;
  deleteMode: boolean;
};

/** What a press on the picture does, to what, and for whom that is. */
function getSpokenText(data: DownloadRecord, deleteMode: boolean): string {
  const { tap } = getDownloadState(data);
  const action = deleteMode ? 'action.delete.download' : tap && tapLabels[tap];
  const press = action && !data.isCancelling && getLabel(action);
  return [press, getFullTitle(data), getSpokenRating(data.certificate)].filter(Boolean).join(', ');
}

/** Is drawn again only when its own download has changed. */
export const DownloadsCell = memo(function DownloadsCell({ data, index, isStacked, deleteMode }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const styles = getStyles(isStacked);
  const watched = { progress: getProgressFromDownloadedAsset(data), durationMinutes: data.duration };
  const onImagePress = () => dispatch(pressPicture(data, index));
  const onCancel = !deleteMode && canBeCancelled(data) ? () => dispatch(confirmCancel(data, index)) : undefined;
  return (
    <View style={[styles.cell, data.isDeleting && { opacity: 0.4 }]}>
      <View style={styles.picture}>
        <TouchableHighlight
          onPress={onImagePress}
          disabled={data.isDeleting || data.isCancelling}
          // Otherwise a slow press is a press.
          onLongPress={onCancel}
          accessibilityRole="button"
          aria-disabled={data.isDeleting}
          accessibilityActions={onCancel && [{ name: 'cancel', label: getLabel('action.cancel.download') }]}
          onAccessibilityAction={onCancel}
          accessibilityValue={getSpokenProgress(watched)}
          {...identified('my_downloads_cell_thumbnail', getSpokenText(data, deleteMode))}
        >
          <ImageWithPlaceholder
            addGradient
            source={{ uri: data.landscapeUrl }}
            placeholderImage={Images.placeholder.grid.landscape}
            style={styles.image}
          >
            <View style={styles.overlay}>
              <DownloadsCellImageIcon data={data} deleteMode={deleteMode} onPress={onImagePress} />
            </View>
            <ChannelImage imageSource={{ uri: data.channelImageUrlAlt }} style={styles.logo} accessible={false} />
            <PackshotAgeRating certificate={data.certificate} />
          </ImageWithPlaceholder>
        </TouchableHighlight>
        <View style={styles.progress}>
          <ProgressBar data={watched} />
        </View>
      </View>
      <DownloadsContent
        data={data}
        isStacked={isStacked}
        deleteMode={deleteMode}
        onPress={() => dispatch(openDetails(data, index))}
      />
    </View>
  );
});
