import { View } from 'react-native';
import { BadgeView } from '../../ui/BadgeView';
import { isProgressShown, ProgressBar } from '../../ui/ProgressBar';
import {
  type CellProps,
  CellTouchable,
  MyTvCellAvailability,
  MyTvCellSeasonEpisode,
  MyTvCellTitle,
  PlayablePackshot,
} from './MyTvCellComponents';
import { getPackshotSize, getStyles, UnavailableOpacity } from './MyTvCellStyles';
import { AccessibilityLabels } from '../../mytv/MyTvConstants';

export function ContinueWatchingCell({ data, width, isFirst, isSeen, room, spoken, onPress, onPressPlay }: CellProps) {
  const styles = getStyles();
  const packshot = getPackshotSize(width);
  const texts = { data, numberOfLines: room?.numberOfLines, isContinueWatching: true };
  /** Of the texts. The picture is dimmed twice as much: it needn't be read. */
  const opacity = data.isAvailable ? 1 : UnavailableOpacity;
  return (
    <CellTouchable
      style={{
        width,
        marginTop: isFirst ? 0 : 6,
        // The progress bar takes this place.
        marginBottom: isProgressShown(data) ? 0 : 6,
      }}
      spoken={spoken}
      onPress={onPress}
      onPressPlay={onPressPlay}
    >
      <View style={[styles.row, { paddingTop: 6, paddingBottom: 6 }]}>
        <View style={{ width: packshot.width, opacity: opacity ** 2 }}>
          <PlayablePackshot
            data={data}
            isSeen={isSeen}
            width={packshot.width}
            style={packshot}
            logoStyle={styles.logoOnPackshot}
            onPressPlay={onPressPlay}
          />
          <ProgressBar data={data} testID={AccessibilityLabels.Cell.PROGRESS_BAR} />
          {data.isNewArrival && <BadgeView style={styles.newArrival} />}
        </View>
        <View style={[styles.texts, { opacity, height: room?.height }]}>
          <MyTvCellTitle {...texts} />
          <MyTvCellSeasonEpisode {...texts} />
          <MyTvCellAvailability {...texts} />
        </View>
      </View>
    </CellTouchable>
  );
}
