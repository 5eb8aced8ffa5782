import { View, type ViewProps } from 'react-native';

type Props = ViewProps & {
  colors: readonly string[];
  /** Where the first and the last colour stand, as parts of the height. */
  start?: number;
  end?: number;
};

export function Gradient({ colors, start = 0, end = 1, style, ...props }: Props) {
  const stops = colors.map((colour, index) => {
    const place = start + ((end - start) * index) / Math.max(colors.length - 1, 1);
    return `${colour} ${place * 100}%`;
  });
  return (
    <View
      {...props}
      style={[style, { experimental_backgroundImage: `linear-gradient(to bottom, ${stops.join(', ')})` }]}
    />
  );
}
