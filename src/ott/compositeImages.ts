import { isNumberGiven, requireText } from './arguments';
import { ArgumentOutOfRangeError } from './errors';

type ImageOptions = {
  /** In pixels. Both sizes or none. */
  width?: number;
  height?: number;
  outputFormat?: string;
  /** In percent. */
  outputQuality?: number;
};

/** An image laid over the first one, with its place on it. */
type Composition = { imageUrl: string; x: number; y: number };

function getAkamaiImageCompositionUrl(
  baseImageUrl: string,
  options?: ImageOptions | null,
  compositions?: readonly Composition[] | null,
): string {
  requireText('baseImageUrl', baseImageUrl);
  const { width, height, outputFormat, outputQuality } = options ?? {};
  if (isNumberGiven('outputQuality', outputQuality) && !(outputQuality >= 1 && outputQuality <= 100)) {
    throw new ArgumentOutOfRangeError(
      'The given output quality parameter is in percents and should be >= 1 and <= 100',
    );
  }
  for (const [name, size] of Object.entries({ width, height })) {
    if (isNumberGiven(name, size) && !(size > 0)) {
      throw new ArgumentOutOfRangeError(`The given ${name} parameter should be > 0`);
    }
  }
  const query = [
    width && height && `resize=${width}:${height}`,
    outputFormat && `output-format=${outputFormat}`,
    outputQuality && `output-quality=${outputQuality}`,
    ...(Array.isArray(compositions) ? (compositions as Composition[]) : []).map(
      ({ imageUrl, x, y }) => `composite-to=${x},${y}|${encodeURIComponent(imageUrl)}`,
    ),
  ].filter(Boolean);
  return query.length === 0 ? baseImageUrl : `${baseImageUrl}?${query.join('&')}`;
}

export const CompositeImages = { getAkamaiImageCompositionUrl };
