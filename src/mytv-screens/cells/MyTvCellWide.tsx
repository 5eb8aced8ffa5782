import { View } from 'react-native';
import type { MyTvRoute } from '../../host/records/myTv';
import { BadgeView } from '../../ui/BadgeView';
import { ProgressBar } from '../../ui/ProgressBar';
import {
  type CellProps,
  CellTouchable,
  ChannelLogo,
  MyTvCellAvailability,
  MyTvCellSeasonEpisode,
  MyTvCellTitle,
  Packshot,
  PlayablePackshot,
} from './MyTvCellComponents';
import { getStyles, Metrics, UnavailableOpacity } from './MyTvCellStyles';
import { AccessibilityLabels, RouteIdentifier } from '../../mytv/MyTvConstants';

/** What a popover would reckon with if tiles stood there. */
export const getCellHeight = (popoverWidth: number): number =>
  ((popoverWidth - Metrics.ContainerPaddingVertical) * Metrics.ImageWidthRatio) / Metrics.ImageAspectRatio +
  Metrics.ContentContainerHeight +
  2 * Metrics.ContainerPaddingVertical;

/** A tile: three stand side by side on a tablet's full screen. */
export function MyTvCellWide({
  route,
  data,
  width,
  isSeen,
  spoken,
  onPress,
  onPressPlay,
}: CellProps & { route: MyTvRoute }) {
  const styles = getStyles();
  const packshot = { data, isSeen, width, style: styles.tilePackshot };
  return (
    <CellTouchable
      style={{ width, opacity: data.isAvailable ? 1 : UnavailableOpacity }}
      spoken={spoken}
      onPress={onPress}
      onPressPlay={route === RouteIdentifier.CONTINUE_WATCHING && data.isAvailable ? onPressPlay : undefined}
    >
      <View style={styles.tile}>
        {route === RouteIdentifier.WATCHLIST ? (
          <>
            <Packshot addGradient {...packshot} />
            <View style={styles.tileTexts}>
              <ChannelLogo data={data} isSeen={isSeen} style={styles.logo} />
              <MyTvCellTitle data={data} style={styles.tileTitle} />
              <MyTvCellSeasonEpisode data={data} />
              <MyTvCellAvailability data={data} />
            </View>
          </>
        ) : (
          <>
            <PlayablePackshot
              {...packshot}
              logoStyle={styles.logoOnTile}
              onPressPlay={onPressPlay}
              // A press opens the details then, as everywhere on the tile.
              disabled={!data.isAvailable}
            />
            <View style={styles.tileProgress}>
              <ProgressBar data={data} testID={AccessibilityLabels.Cell.PROGRESS_BAR} />
            </View>
            <View style={styles.tileTexts}>
              <MyTvCellTitle data={data} style={styles.tileTitle} />
              <View style={styles.tileLine}>
                <MyTvCellSeasonEpisode data={data} />
                <MyTvCellAvailability data={data} isContinueWatching />
              </View>
            </View>
            {data.isNewArrival && <BadgeView style={styles.tileNewArrival} />}
          </>
        )}
      </View>
    </CellTouchable>
  );
}
MyTvCellWide.getSize = (width: number) => ({ height: getCellHeight(width) });
