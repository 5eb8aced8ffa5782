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
import { getPackshotSize, getStyles, UnavailableOpacity } from './MyTvCellStyles';

export function WatchListCell({ data, width, isFirst, isSeen, room, spoken, onPress }: CellProps) {
  const styles = getStyles();
  const packshot = getPackshotSize(width);
  const texts = { data, numberOfLines: room?.numberOfLines };
  return (
    <CellTouchable
      style={{
        width,
        marginTop: isFirst ? 0 : 8,
        marginBottom: 8,
        opacity: data.isAvailable ? 1 : UnavailableOpacity,
      }}
      spoken={spoken}
      onPress={onPress}
    >
      <View style={[styles.row, { paddingVertical: 4 }]}>
        <Packshot data={data} isSeen={isSeen} width={packshot.width} style={packshot} />
        <View style={[styles.texts, { height: room?.height }]}>
          <ChannelLogo data={data} isSeen={isSeen} style={styles.logo} />
          <MyTvCellTitle {...texts} />
          <MyTvCellSeasonEpisode {...texts} />
          <MyTvCellAvailability {...texts} />
        </View>
      </View>
    </CellTouchable>
  );
}
