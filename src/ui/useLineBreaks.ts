import { useWindowDimensions } from 'react-native';

/** Gives a label without its own line breaks where a person has larger letters than those they are made for. */
export function useLineBreaks(): (label: string) => string {
  const { fontScale } = useWindowDimensions();
  return (label) => (fontScale > 1 ? label.replace(/\s+/g, ' ') : label);
}
