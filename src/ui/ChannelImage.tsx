/*
 * Draws a channel's logo, whole and undistorted, from an address template filled in with the
 * wanted size. That size and the one on the screen are separate: width and height serve the
 * address alone, while the box is 14 high unless style says otherwise.
 */
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { getChannelImageDimensionsUrl } from '../foundation/images';
import { identified } from './identified';
import { ImageWithPlaceholder } from './ImageWithPlaceholder';
import { createStyles } from './styles';

type Props = {
  /** The template of the logo's address. */
  imageSource: { uri?: string | null };
  /** The size to ask for. */
  width?: number;
  height?: number;
  style?: StyleProp<ViewStyle>;
  fadeDuration?: number;
  testID?: string;
  accessibilityLabel?: string;
  /** False where the element around it says all. */
  accessible?: boolean;
};

const getStyles = createStyles(() => ({ logo: { height: 14, marginBottom: 3 } }));

/**
 * Props are compared by identity, so an imageSource or style made anew at each render has the logo
 * drawn again.
 */
export const ChannelImage = memo(function ChannelImage({
  imageSource,
  width = 0,
  height = 0,
  style,
  fadeDuration,
  testID = 'img_channel_logo',
  accessibilityLabel,
  accessible = true,
}: Props) {
  return (
    <ImageWithPlaceholder
      source={{ uri: getChannelImageDimensionsUrl(imageSource.uri, width, height) }}
      style={[getStyles().logo, style]}
      resizeMode="contain"
      fadeDuration={fadeDuration}
      accessible={accessible}
      {...identified(testID, accessibilityLabel)}
    />
  );
});
