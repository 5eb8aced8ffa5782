import type { PropsWithChildren } from 'react';
import { Image, type ImageProps, type ImageStyle, type StyleProp, View, type ViewStyle } from 'react-native';

type Props = PropsWithChildren<
  Omit<ImageProps, 'style'> & { style?: StyleProp<ViewStyle>; imageStyle?: StyleProp<ImageStyle> }
>;

/** Insets alone would leave a packaged image at its own size. */
export const filling = { position: 'absolute', width: '100%', height: '100%' } as const;

/** An image that fills a plain view, under its children. */
export function FastImageBackground({ style, imageStyle, children, ...props }: Props) {
  return (
    <View style={style}>
      <Image {...props} style={[filling, imageStyle]} />
      {children}
    </View>
  );
}
