import { DownloadStateTypes, ModeTypes, DownloadUiStateTypes } from '../../host/contract';
import { isIOS } from '../../host/platform';
import type { DownloadRecord } from '../../state/downloads';
import { PlayIcon } from '../cells/MyTvCellComponents';
import { DownloadProgressView } from './DownloadProgressView';
import { getStyles } from './DownloadsStyles';
import { getDownloadState } from './downloadStates';

type Props = Pick<DownloadRecord, 'status' | 'progress'> & { deleteMode?: boolean; onPress: () => void };

function getProgressProps({ status, progress, deleteMode }: Props) {
  if (deleteMode) return { state: DownloadUiStateTypes.DEFAULT, progress: 0, mode: ModeTypes.DELETE };
  const { state, controlType } = getDownloadState({
    status: status === DownloadStateTypes.QUEUED && isIOS() ? DownloadStateTypes.DOWNLOADING : status,
  });
  return { state, progress, mode: ModeTypes.DOWNLOAD, controlType };
}

/** How far the download is, or what a tap does. */
export function DownloadsCellImageIcon(props: Props) {
  if (props.status === DownloadStateTypes.COMPLETED && !props.deleteMode)
    return <PlayIcon testID="my_downloads_cell_playIcon" />;
  return (
    <DownloadProgressView
      {...getProgressProps(props)}
      color={null}
      style={getStyles(false).progressView}
      onChange={props.onPress}
      // The picture around it says what a press does.
      accessible={false}
      importantForAccessibility="no-hide-descendants"
    />
  );
}
