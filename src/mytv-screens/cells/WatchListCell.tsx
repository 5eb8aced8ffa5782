import { View } from 'react-native';
import {
  type CellProps,
  CellTouchable,
  ChannelLogo,
  MyTvCellAvailability,
  MyTvCellSeasonEpisode,
  MyTvCellTitle,
  Packshot,
} from './MyTvCellComponents';
import { getPackshotSize, getStyles, UNAVAILABLE_OPACITY } from './MyTvCellStyles';

export function WatchListCell({ data, width, isFirst, isSeen, spoken, onPress }: CellProps) {
  const styles = getStyles();
  const packshot = getPackshotSize(width);
  return (
    <CellTouchable
      style={{
        width,
        marginTop: isFirst ? 0 : 8,
        marginBottom: 8,
        opacity: data.isAvailable ? 1 : UNAVAILABLE_OPACITY,
      }}
      spoken={spoken}
      onPress={onPress}
    >
      <View style={[styles.row, { paddingVertical: 4 }]}>
        <Packshot data={data} isSeen={isSeen} width={packshot.width} style={packshot} />
        <View style={styles.texts}>
          <ChannelLogo data={data} isSeen={isSeen} style={styles.logo} />
          <MyTvCellTitle data={data} />
          <MyTvCellSeasonEpisode data={data} />
          <MyTvCellAvailability data={data} />
        </View>
      </View>
    </CellTouchable>
  );
}
