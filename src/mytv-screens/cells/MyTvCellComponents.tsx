import { type ReactNode, useState } from 'react';
import { type AccessibilityValue, Image, type StyleProp, TouchableHighlight, View, type ViewStyle } from 'react-native';
import { getResizedImageUrl } from '../../foundation/images';
import { OrientationWrapper } from '../../host/device';
import type { MyTvAssetRecord } from '../../host/records/myTv';
import { getAccessibilityLabel, getLabel } from '../../labels/getLabel';
import { AgeRatingBadge, getSpokenRating } from '../../ui/AgeRatingBadge';
import { ChannelImage } from '../../ui/ChannelImage';
import { Colors } from '../../ui/Colors';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { ImageWithPlaceholder } from '../../ui/ImageWithPlaceholder';
import { getSpokenProgress } from '../../ui/ProgressBar';
import { ZelText } from '../../ui/ZelText';
import { channelLogo, getStyles, UnderlayColor } from './MyTvCellStyles';

export type CellProps = {
  data: MyTvAssetRecord;
  /** The cell's own. */
  width: number;
  /** The first cell has no space above it. */
  isFirst: boolean;
  /** Pictures are fetched for cells that have been on the screen. */
  isSeen: boolean;
  /** What a screen reader says, the title first; and how much was watched. */
  spoken: { text: string; value?: AccessibilityValue };
  onPress: () => void;
  onPressPlay: () => void;
};

/** Whether something has been on the screen: from then on for good. */
export function useSeen(isViewable: boolean): boolean {
  const [isSeen, setIsSeen] = useState(isViewable);
  if (isViewable && !isSeen) setIsSeen(true);
  return isSeen || isViewable;
}

type TouchableProps = Pick<CellProps, 'spoken' | 'onPress'> &
  Partial<Pick<CellProps, 'onPressPlay'>> & { style: ViewStyle; children: ReactNode };

/** A press opens the details. A screen reader takes the cell as one element, so playing is an action of its own there. */
export const CellTouchable = ({ spoken, onPressPlay, ...props }: TouchableProps) => (
  <TouchableHighlight
    underlayColor={UnderlayColor}
    activeOpacity={0.9}
    accessibilityRole="button"
    accessibilityActions={onPressPlay && [{ name: 'play', label: getAccessibilityLabel('accessibility.play.icon') }]}
    onAccessibilityAction={onPressPlay}
    accessibilityValue={spoken.value}
    {...identified('asset_container', spoken.text)}
    {...props}
  />
);

type PackshotProps = Pick<CellProps, 'data' | 'isSeen'> & {
  /** To ask for. */
  width: number;
  style: StyleProp<ViewStyle>;
  addGradient?: boolean;
  children?: ReactNode;
};

export const Packshot = ({ data: { landscapeUrl }, isSeen, width, ...props }: PackshotProps) => (
  <ImageWithPlaceholder
    source={{ uri: isSeen && landscapeUrl ? getResizedImageUrl(landscapeUrl, width) : null }}
    placeholderImage={Images.placeholder.grid.landscape}
    testID="img_packshot"
    {...props}
  />
);

export const ChannelLogo = ({ data, isSeen, style }: Pick<CellProps, 'data' | 'isSeen'> & { style: ViewStyle }) => (
  <ChannelImage
    imageSource={{ uri: isSeen ? data.channelImageUrlAlt : null }}
    {...channelLogo}
    style={style}
    accessible={false}
  />
);

/** At the lower right of a picture. */
export const PackshotAgeRating = ({ certificate }: { certificate?: string | null }) => (
  <AgeRatingBadge
    ageRating={certificate}
    size={16}
    fontSize={9}
    opacity={0.5}
    positionStyles={{ bottom: OrientationWrapper.isTablet() ? 8 : 6, right: 8 }}
    featureSwitchable
  />
);

export const PlayIcon = ({ testID }: { testID: string }) => (
  <View style={getStyles().overlay}>
    <Image source={Images.icons.icPlay} style={getStyles().playIcon} testID={testID} />
  </View>
);

type PlayableProps = PackshotProps & { onPressPlay: () => void; disabled?: boolean; logoStyle: ViewStyle };

/** A press plays. For screen readers and keyboards it is part of its cell. */
export const PlayablePackshot = ({ onPressPlay, disabled, logoStyle, ...props }: PlayableProps) => (
  <TouchableHighlight
    onPress={onPressPlay}
    disabled={disabled}
    accessible={false}
    focusable={false}
    importantForAccessibility="no"
  >
    <Packshot addGradient {...props}>
      {props.data.isAvailable && <PlayIcon testID="playIcon" />}
      <ChannelLogo {...props} style={logoStyle} />
      <PackshotAgeRating certificate={props.data.certificate} />
    </Packshot>
  </TouchableHighlight>
);

export const MyTvCellTitle = ({ data: { seriesName, title }, style }: { data: MyTvAssetRecord; style?: object }) => (
  <ZelText style={[getStyles().title, style]} testID="txt_title">
    {seriesName || title}
  </ZelText>
);

export const MyTvCellSeasonEpisode = ({ data: { season, episode } }: { data: MyTvAssetRecord }) =>
  season && episode ? (
    <ZelText style={getStyles().line} testID="txt_season">
      {`${season} ${episode} `}
    </ZelText>
  ) : null;

type AvailabilityProps = { data: MyTvAssetRecord; isContinueWatching?: boolean };

function getAvailability({ data, isContinueWatching = false }: AvailabilityProps) {
  if (isContinueWatching && data.isNewArrival) return getLabel('mytv.continue_watching.new_episode');
  return data.isAvailable ? data.availabilityInfo : getLabel('mytv.not_available');
}

export function getSpoken({ data, isContinueWatching }: AvailabilityProps): CellProps['spoken'] {
  const { seriesName, title, season, episode, channelName, certificate } = data;
  const number = season && episode && `${season} ${episode}`;
  // The watchlist shows neither rating nor progress.
  const rating = isContinueWatching && getSpokenRating(certificate);
  const texts = [seriesName || title, number, getAvailability({ data, isContinueWatching }), channelName, rating];
  return { text: texts.filter(Boolean).join(', '), value: isContinueWatching ? getSpokenProgress(data) : undefined };
}

export function MyTvCellAvailability({ data, isContinueWatching }: AvailabilityProps) {
  const text = getAvailability({ data, isContinueWatching });
  if (!text) return null;
  const isNews = isContinueWatching && data.isNewArrival;
  const colour = (isNews || data.isAvailable) && { color: Colors.PRIMARY_300 };
  return (
    <ZelText style={[getStyles().line, colour]} testID="txt_available">
      {text}
    </ZelText>
  );
}
