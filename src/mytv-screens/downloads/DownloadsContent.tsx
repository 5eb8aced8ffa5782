import { TouchableHighlight, useWindowDimensions, View } from 'react-native';
import { getDurationStringFromRuntime } from '../../catalogue/adapters/DurationUtil';
import { pageContext } from '../../catalogue/PageContext';
import { replacePlaceholders } from '../../foundation/texts';
import { isIOS } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import { ZelText } from '../../ui/ZelText';
import { UnderlayColor } from '../cells/MyTvCellStyles';
import { usePopover } from '../MyTvPopover';
import { getPopoverRoom, getStyles } from './DownloadsCellStyles';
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

/** What stands below the title, each in a line of its own. */
function getDetails(data: DownloadRecord, isStacked: boolean, styles: ReturnType<typeof getStyles>) {
  const { seriesName, duration, fileSize, status, availabilityInfo } = data;
  const details = [
    {
      testID: 'my_downloads_cell_season_episode_text',
      style: styles.title,
      text: !isStacked && seriesName && getEpisodeText(data),
    },
    {
      testID: 'my_downloads_cell_duration_size',
      style: styles.size,
      text: `${getDurationStringFromRuntime(duration, pageContext()) ?? ''} ${fileSize ?? ''}`,
    },
    {
      testID: 'my_downloads_cell_availability_info',
      style: styles.status,
      text: status === 'COMPLETED' && availabilityInfo,
    },
    {
      testID: 'my_downloads_cell_availability_info',
      style: styles.status,
      text: `${getStatusText(data)} ${getPercentage(data)}`,
    },
  ];
  return details.filter(({ text }) => text && text.trim());
}

export function DownloadsContent({ data, isStacked, deleteMode, onPress }: Props) {
  const styles = getStyles(isStacked);
  const details = getDetails(data, isStacked, styles);
  const popover = usePopover();
  const { fontScale } = useWindowDimensions();
  const room = popover && getPopoverRoom(popover.width, fontScale);
  const limits = room && { maxFontSizeMultiplier: room.maxFontSizeMultiplier };
  return (
    <TouchableHighlight
      style={[styles.content, popover && styles.hanging]}
      underlayColor={UnderlayColor}
      activeOpacity={0.9}
      disabled={deleteMode || data.isDeleting}
      onPress={onPress}
      accessibilityRole="button"
    >
      <View>
        <ZelText
          style={styles.title}
          testID="my_downloads_cell_title"
          numberOfLines={room && Math.max(room.lines - details.length, 1)}
          {...limits}
        >
          {isStacked ? getFullTitle(data) : data.seriesName || data.title}
        </ZelText>
        {details.map(({ text, ...detail }, index) => (
          <ZelText key={index} {...detail} {...(limits && { ...limits, numberOfLines: 1, adjustsFontSizeToFit: true })}>
            {text}
          </ZelText>
        ))}
      </View>
    </TouchableHighlight>
  );
}
