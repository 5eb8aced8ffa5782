import { TouchableHighlight, View } from 'react-native';
import { getDurationStringFromRuntime } from '../../catalogue/adapters/DurationUtil';
import { pageContext } from '../../catalogue/PageContext';
import { replacePlaceholders } from '../../foundation/texts';
import { isIOS } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import { ZelText } from '../../ui/ZelText';
import { UnderlayColor } from '../cells/MyTvCellStyles';
import { getStyles } from './DownloadsCellStyles';
import { getDownloadState } from './downloadStates';

type Props = { data: DownloadRecord; isStacked: boolean; deleteMode: boolean; onPress: () => void };

function getStatusText(data: DownloadRecord): string {
  if (data.isCancelling) return getLabel('downloads.status.cancelling');
  const { label } = getDownloadState(data);
  return label ? getLabel(label) : '';
}

function getPercentage({ status, progress, isCancelling }: DownloadRecord): string {
  const isHidden = !progress || progress < 0 || isCancelling || status === 'COMPLETED';
  return isHidden || (status === 'QUEUED' && isIOS()) ? '' : `${progress}%`;
}

function getEpisodeText({ season, episode }: DownloadRecord): string | null {
  const isNumbered = typeof season === 'number' && typeof episode === 'number';
  return isNumbered ? replacePlaceholders(getLabel('downloads.subtitle'), { SEASON: season, EPISODE: episode }) : null;
}

/** With the number of an episode. */
export const getFullTitle = (data: DownloadRecord) =>
  [data.seriesName || data.title, data.seriesName && getEpisodeText(data)].filter(Boolean).join(' ');

export function DownloadsContent({ data, isStacked, deleteMode, onPress }: Props) {
  const styles = getStyles(isStacked);
  const { title, seriesName, duration, fileSize, availabilityInfo, status } = data;
  const episode = seriesName ? getEpisodeText(data) : null;
  return (
    <TouchableHighlight
      style={styles.content}
      underlayColor={UnderlayColor}
      activeOpacity={0.9}
      disabled={deleteMode}
      onPress={onPress}
      accessibilityRole="button"
    >
      <View>
        <ZelText style={styles.title} testID="my_downloads_cell_title">
          {isStacked ? getFullTitle(data) : seriesName || title}
        </ZelText>
        {!isStacked && episode && (
          <ZelText style={styles.title} testID="my_downloads_cell_season_episode_text">
            {episode}
          </ZelText>
        )}
        {Boolean(duration || fileSize) && (
          <ZelText style={styles.size} testID="my_downloads_cell_duration_size">
            {`${getDurationStringFromRuntime(duration, pageContext()) ?? ''} ${fileSize ?? ''}`}
          </ZelText>
        )}
        {status === 'COMPLETED' && Boolean(availabilityInfo) && (
          <ZelText style={styles.status} testID="my_downloads_cell_availability_info">
            {availabilityInfo}
          </ZelText>
        )}
        <ZelText style={styles.status} testID="my_downloads_cell_availability_info">
          {`${getStatusText(data)} ${getPercentage(data)}`}
        </ZelText>
      </View>
    </TouchableHighlight>
  );
}
