import { View, type ViewProps } from 'react-native';

/** As parts of the width and the height. */
export type Point = Readonly<{ x: number; y: number }>;
type Props = ViewProps & {
  colors: readonly string[];
  /** Where the first and the last colour stand. */
  start?: Point;
  end?: Point;
};

/** Colours along a line, downwards unless told otherwise. A slanting one has the slope that it has in a square. */
export function Gradient({ colors, start = { x: 0, y: 0 }, end = { x: 0, y: 1 }, style, ...props }: Props) {
  const angle = Math.atan2(end.x - start.x, start.y - end.y);
  const [across, up] = [Math.sin(angle), Math.cos(angle)];
  // Places are counted from the middle, on a line that reaches from corner to corner.
  const placeOf = ({ x, y }: Point) => ((x - 0.5) * across - (y - 0.5) * up) / (Math.abs(across) + Math.abs(up)) + 0.5;
  const [first, last] = [placeOf(start), placeOf(end)];
  const stops = colors.map((colour, index) => {
    const place = first + ((last - first) * index) / Math.max(colors.length - 1, 1);
    return `${colour} ${(place * 100).toFixed(2)}%`;
  });
  const image = `linear-gradient(${(angle * 180) / Math.PI}deg, ${stops.join(', ')})`;
  return <View {...props} style={[style, { experimental_backgroundImage: image }]} />;
}
