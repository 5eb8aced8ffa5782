import {
  TouchableHighlight,
  type TouchableHighlightProps,
  TouchableOpacity,
  TouchableWithoutFeedback,
} from 'react-native';

type Props = TouchableHighlightProps & {
  type?: 'TouchableHighlight' | 'TouchableOpacity' | 'TouchableWithoutFeedback';
};

export function TouchableView({ type, ...props }: Props) {
  if (type === 'TouchableOpacity') return <TouchableOpacity {...props} />;
  if (type === 'TouchableWithoutFeedback') return <TouchableWithoutFeedback {...props} />;
  return <TouchableHighlight {...props} />;
}
