import { TouchableHighlight, useWindowDimensions, View } from 'react-native';
import { getDurationStringFromRuntime } from '../../catalogue/adapters/DurationUtil';
import { getProgressFromDownloadedAsset } from '../../catalogue/adapters/ProgressUtil';
import { pageContext } from '../../catalogue/PageContext';
import { replacePlaceholders } from '../../foundation/texts';
import { DownloadStateTypes } from '../../host/contract';
import { isIOS } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import { ZelText } from '../../ui/ZelText';
import { UnderlayColor } from '../cells/MyTvCellStyles';
import { usePopover } from '../MyTvPopover';
import { getPopoverRoom, getStyles } from './DownloadsStyles';
import { getDownloadState } from './downloadStates';

/** With its place in the list. */
type Data = Partial<DownloadRecord> & { index?: number };
type Props = {
  data?: Data;
  isStacked: boolean;
  deleteMode?: boolean;
  /** Gets the watched share in place of the downloaded one. */
  onPress?: (data: Data, index?: number) => void;
};

function getStatusText(data: Data): string {
  if (data.isCancelling) return getLabel('downloads.status.cancelling');
  const { label } = getDownloadState(data);
  return label ? getLabel(label) : '';
}

function getPercentage({ status, progress, isCancelling }: Data): string {
  const isHidden = !progress || progress < 0 || isCancelling || status === DownloadStateTypes.COMPLETED;
  return isHidden || (status === DownloadStateTypes.QUEUED && isIOS()) ? '' : `${progress}%`;
}

function getEpisodeText({ season, episode }: Data): string | null {
  const isNumbered = typeof season === 'number' && typeof episode === 'number';
  return isNumbered ? replacePlaceholders(getLabel('downloads.subtitle'), { SEASON: season, EPISODE: episode }) : null;
}

/** With the number of an episode. */
export const getFullTitle = (data: Data) =>
  [data.seriesName || data.title, data.seriesName && getEpisodeText(data)].filter(Boolean).join(' ');

/** What stands below the title, each in a line of its own. */
function getDetails(data: Data, styles: ReturnType<typeof getStyles>) {
  const { duration, fileSize, status, availabilityInfo } = data;
  const details = [
    {
      testID: 'my_downloads_cell_duration_size',
      style: styles.size,
      text: `${getDurationStringFromRuntime(duration, pageContext()) ?? ''} ${fileSize ?? ''}`,
    },
    {
      testID: 'my_downloads_cell_availability_info',
      style: styles.status,
      text: status === DownloadStateTypes.COMPLETED && availabilityInfo,
    },
    {
      testID: 'my_downloads_cell_availability_info',
      style: styles.status,
      text: `${getStatusText(data)} ${getPercentage(data)}`,
    },
  ];
  return details.filter(({ text }) => text && text.trim());
}

/** Keeps texts to the room that a popover has for them. */
type Limits = { maxFontSizeMultiplier?: number };
const inOneLine = { numberOfLines: 1, adjustsFontSizeToFit: true };

type TitleProps = { data?: Data; isTextStacked: boolean; numberOfLines?: number; limits?: Limits };

/** The number of an episode stands in a line of its own, or after the title of its series. */
export function DownloadsSeriesTitle({ data = {}, isTextStacked, numberOfLines, limits }: TitleProps) {
  const { title } = getStyles(!isTextStacked);
  const number = isTextStacked && getEpisodeText(data);
  return (
    <>
      <ZelText style={title} testID="my_downloads_cell_title" numberOfLines={numberOfLines} {...limits}>
        {isTextStacked ? data.seriesName : getFullTitle(data)}
      </ZelText>
      {number && (
        <ZelText
          style={title}
          testID="my_downloads_cell_season_episode_text"
          {...(limits && { ...limits, ...inOneLine })}
        >
          {number}
        </ZelText>
      )}
    </>
  );
}

export function DownloadsContent({ data = {}, isStacked, deleteMode, onPress }: Props) {
  const styles = getStyles(isStacked);
  const details = getDetails(data, styles);
  const popover = usePopover();
  const { fontScale } = useWindowDimensions();
  const room = popover && getPopoverRoom(popover.width, fontScale);
  const limits = room && { maxFontSizeMultiplier: room.maxFontSizeMultiplier };
  const others = details.length + (data.seriesName && getEpisodeText(data) ? 1 : 0);
  const title = { numberOfLines: room && Math.max(room.lines - others, 1), limits };
  return (
    <TouchableHighlight
      style={[styles.texts, popover && styles.hanging]}
      underlayColor={UnderlayColor}
      activeOpacity={0.9}
      disabled={deleteMode || data.isDeleting}
      onPress={() => onPress?.({ ...data, progress: getProgressFromDownloadedAsset(data) }, data.index)}
      accessibilityRole="button"
    >
      <View>
        {data.seriesName ? (
          <DownloadsSeriesTitle data={data} isTextStacked={!isStacked} {...title} />
        ) : (
          <ZelText
            style={styles.title}
            testID="my_downloads_cell_title"
            numberOfLines={title.numberOfLines}
            {...limits}
          >
            {data.title}
          </ZelText>
        )}
        {details.map(({ text, ...detail }, index) => (
          <ZelText key={index} {...detail} {...(limits && { ...limits, ...inOneLine })}>
            {text}
          </ZelText>
        ))}
      </View>
    </TouchableHighlight>
  );
}
