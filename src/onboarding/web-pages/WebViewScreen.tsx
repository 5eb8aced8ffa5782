import { type RouteProp, useRoute } from '@react-navigation/native';
import type { WebViewProps } from 'react-native-webview';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Colors } from '../../ui/Colors';
import { createStyles } from '../../ui/styles';
import { WebPage } from './WebPage';

type Parameters = { title?: string; endpoint?: string; source?: WebViewProps['source'] };

const getStyles = createStyles(() => ({ screen: { flex: 1, backgroundColor: Colors.TERTIARY_200 } }));

/** A page of the service, such as its terms, under a bar with its title. */
export function WebViewScreen() {
  const { params } = useRoute<RouteProp<{ WebViewScreen?: Parameters }>>();
  return (
    <SafeAreaView edges={['bottom', 'left', 'right']} style={getStyles().screen}>
      <WebPage htmlEndpoint={params?.endpoint} source={params?.source} />
    </SafeAreaView>
  );
}
