import { View } from 'react-native';
import type { WebViewProps } from 'react-native-webview';

/** Shows nothing: tests read what it is given, and fire its events. */
export default function WebView(props: WebViewProps) {
  return <View {...props} testID="web view" />;
}
