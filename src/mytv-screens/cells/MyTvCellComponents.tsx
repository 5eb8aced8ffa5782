import { type ReactNode, useState } from 'react';
import {
  type AccessibilityValue,
  Image,
  type StyleProp,
  type TextStyle,
  TouchableHighlight,
  View,
  type ViewStyle,
} from 'react-native';
import { getResizedImageUrl } from '../../foundation/images';
import { OrientationWrapper } from '../../host/device';
import type { MyTvAssetRecord } from '../../host/records/myTv';
import { getAccessibilityLabel, getLabel } from '../../labels/getLabel';
import { AgeRatingBadge, getSpokenRating } from '../../ui/AgeRatingBadge';
import { ChannelImage } from '../../ui/ChannelImage';
import { Colors } from '../../ui/Colors';
import { LARGEST_TEXT_SCALE } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { ImageWithPlaceholder } from '../../ui/ImageWithPlaceholder';
import { getSpokenProgress } from '../../ui/ProgressBar';
import { ZelText } from '../../ui/ZelText';
import { getStyles, Metrics, theme, UnderlayColor } from './MyTvCellStyles';
import { AccessibilityLabels } from '../../mytv/MyTvConstants';

export type CellProps = {
  data: MyTvAssetRecord;
  /** The cell's own. */
  width: number;
  /** The first cell has no space above it. */
  isFirst: boolean;
  /** Pictures are fetched for cells that have been on the screen. */
  isSeen: boolean;
  /** For the texts beside a picture, where all cells have one height. */
  room?: { height: number; numberOfLines: number };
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
    {...identified(AccessibilityLabels.Cell.CONTAINER, spoken.text)}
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
    testID={AccessibilityLabels.Cell.PACKSHOT}
    {...props}
  />
);

export const ChannelLogo = ({ data, isSeen, style }: Pick<CellProps, 'data' | 'isSeen'> & { style: ViewStyle }) => (
  <ChannelImage
    imageSource={{ uri: isSeen ? data.channelImageUrlAlt : null }}
    width={Metrics.ChannelImageWidth}
    height={Metrics.ChannelImageHeight}
    style={style}
    accessible={false}
  />
);

/** At the lower right of a picture. */
export const PackshotAgeRating = ({ certificate }: { certificate?: string | null }) => (
  <AgeRatingBadge
    ageRating={certificate}
    size={Metrics.ageRatingBadgeSize}
    fontSize={Metrics.ageRatingBadgeFontSize}
    opacity={Metrics.ageRatingBadgeOpacity}
    positionStyles={{ bottom: OrientationWrapper.isTablet() ? 8 : 6, right: 8 }}
    featureSwitchable
  />
);

export const PlayIcon = ({ testID }: { testID: string }) => (
  <Image source={Images.icons.icPlay} style={getStyles().playIcon} testID={testID} />
);

/** For fingers only: the element around it says what it does, and offers it to screen readers and keyboards. */
const forFingers = { accessible: false, focusable: false, importantForAccessibility: 'no' } as const;

export const MyTvCellPlayButton = ({ onPress, style }: { onPress: () => void; style?: StyleProp<ViewStyle> }) => (
  <TouchableHighlight
    style={style}
    underlayColor={theme.$playButtonUnderlay}
    activeOpacity={0.8}
    onPress={() => onPress()}
    {...forFingers}
  >
    <PlayIcon testID={AccessibilityLabels.Cell.PLAY_ICON} />
  </TouchableHighlight>
);

type PlayableProps = PackshotProps & { onPressPlay: () => void; disabled?: boolean; logoStyle: ViewStyle };

/** A press plays. For screen readers and keyboards it is part of its cell. */
export const PlayablePackshot = ({ onPressPlay, disabled, logoStyle, ...props }: PlayableProps) => (
  <TouchableHighlight onPress={onPressPlay} disabled={disabled} {...forFingers}>
    <Packshot addGradient {...props}>
      {props.data.isAvailable && (
        <View style={getStyles().overlay}>
          <MyTvCellPlayButton onPress={onPressPlay} />
        </View>
      )}
      <ChannelLogo {...props} style={logoStyle} />
      <PackshotAgeRating certificate={props.data.certificate} />
    </Packshot>
  </TouchableHighlight>
);

type TextsProps = {
  data?: MyTvAssetRecord | null;
  isContinueWatching?: boolean;
  /** Of all texts together. */
  numberOfLines?: number;
};

const getNumber = ({ data }: TextsProps) => data?.season && data.episode && `${data.season} ${data.episode}`;

function getAvailability({ data, isContinueWatching = false }: TextsProps) {
  if (!data) return null;
  if (isContinueWatching && data.isNewArrival) return getLabel('mytv.continue_watching.new_episode');
  return data.isAvailable ? data.availabilityInfo : getLabel('mytv.not_available');
}

/** Takes the lines that the other texts leave. */
export function MyTvCellTitle({ style, numberOfLines, ...texts }: TextsProps & { style?: StyleProp<TextStyle> }) {
  const others = [getNumber(texts), getAvailability(texts)].filter(Boolean).length;
  return (
    <ZelText
      style={[getStyles().title, style]}
      numberOfLines={numberOfLines && Math.max(numberOfLines - others, 1)}
      testID={AccessibilityLabels.Cell.TITLE}
    >
      {texts.data?.seriesName || texts.data?.title}
    </ZelText>
  );
}

/** Large texts shrink for it, at most to their usual size. */
const inOneLine = { numberOfLines: 1, adjustsFontSizeToFit: true, minimumFontScale: 1 / LARGEST_TEXT_SCALE };

export function MyTvCellSeasonEpisode(texts: TextsProps) {
  const number = getNumber(texts);
  return number ? (
    <ZelText
      style={getStyles().line}
      {...(texts.numberOfLines && inOneLine)}
      testID={AccessibilityLabels.Cell.SEASON_AND_EP_NUMBER}
    >
      {`${number} `}
    </ZelText>
  ) : null;
}

export function MyTvCellAvailability(texts: TextsProps) {
  const text = getAvailability(texts);
  if (!text) return null;
  const isNews = texts.isContinueWatching && texts.data?.isNewArrival;
  const colour = (isNews || texts.data?.isAvailable) && { color: Colors.PRIMARY_300 };
  return (
    <ZelText
      style={[getStyles().line, colour]}
      {...(texts.numberOfLines && inOneLine)}
      testID={AccessibilityLabels.Cell.AVAILABILITY}
    >
      {text}
    </ZelText>
  );
}

export function getSpoken(data: MyTvAssetRecord, isContinueWatching: boolean): CellProps['spoken'] {
  const { seriesName, title, channelName, certificate } = data;
  // The watchlist shows neither rating nor progress.
  const rating = isContinueWatching && getSpokenRating(certificate);
  const availability = getAvailability({ data, isContinueWatching });
  const texts = [seriesName || title, getNumber({ data }), availability, channelName, rating];
  return { text: texts.filter(Boolean).join(', '), value: isContinueWatching ? getSpokenProgress(data) : undefined };
}
