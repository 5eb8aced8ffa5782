import { Image, PixelRatio } from 'react-native';
import { HexoConstants } from './constants/CatalogueConstants';
import { inBackground } from './logObject';

/** The address of an image in the size in which it is drawn. Sizes in layout units. */
export function getResizedImageUrl(imageUrl: string, imageWidth: number, imageHeight?: number): string {
  const size = PixelRatio.getPixelSizeForLayoutSize(imageHeight ? Math.max(imageWidth, imageHeight) : imageWidth);
  return imageUrl.includes('?') ? imageUrl.replace(/\/?\?/, `/${size}?`) : `${imageUrl}/${size}`;
}

/** Fills the sizes, in layout units, into the address of a channel's logo. */
export function getChannelImageDimensionsUrl(
  imageUrl: string | null | undefined,
  width: number,
  height: number,
): string {
  const { WIDTH, HEIGHT } = HexoConstants.ChannelLogoTemplateKeys;
  return (imageUrl ?? '')
    .replace(WIDTH, String(PixelRatio.getPixelSizeForLayoutSize(width)))
    .replace(HEIGHT, String(PixelRatio.getPixelSizeForLayoutSize(height)));
}

/** Loads an image before it is shown. Nothing depends on it. */
export const prefetchImage = (url: string): void =>
  inBackground((async () => Image.prefetch(url))(), 'prefetch an image');
