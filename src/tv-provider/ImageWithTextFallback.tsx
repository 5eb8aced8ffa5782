import { useState } from 'react';
import type { ImageResizeMode, ImageStyle, StyleProp, TextStyle, ViewStyle } from 'react-native';
import { FastImageBackground } from '../ui/FastImageBackground';
import { identified } from '../ui/identified';
import { createStyles } from '../ui/styles';
import { TEST_ID } from '../ui/testIds';
import { ZelText } from '../ui/ZelText';

type Props = {
  source?: string;
  fallbackText: string;
  /** Of the area, and of the image in it. */
  imageStyle?: StyleProp<ViewStyle>;
  imageContentStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
  resizeMode?: ImageResizeMode;
};

const getStyles = createStyles(() => ({
  area: { flexGrow: 1, flexShrink: 1, justifyContent: 'center' },
  hidden: { opacity: 0 },
}));

/** A logo, in whose place its owner's name stands until it has loaded. */
export function ImageWithTextFallback({
  source,
  fallbackText,
  imageStyle,
  imageContentStyle,
  textStyle,
  resizeMode = 'contain',
}: Props) {
  const styles = getStyles();
  const [hideText, setHideText] = useState(false);
  return (
    <FastImageBackground
      source={{ uri: source }}
      style={[styles.area, imageStyle]}
      imageStyle={[!hideText && styles.hidden, imageContentStyle]}
      resizeMode={resizeMode}
      fadeDuration={0}
      onLoad={() => setHideText(true)}
      onError={() => setHideText(false)}
      {...identified(TEST_ID.BACKGROUND_IMAGE)}
    >
      {!hideText && (
        <ZelText numberOfLines={3} adjustsFontSizeToFit style={textStyle}>
          {fallbackText}
        </ZelText>
      )}
    </FastImageBackground>
  );
}
