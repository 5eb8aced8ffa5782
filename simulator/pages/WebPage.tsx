import WebView from 'react-native-webview';
import { Page } from './Page';

/** An address that the app has asked the host to show. */
export const WebPage = ({ url }: { url: string }) => (
  <Page title={new URL(url).host} isScrolled={false}>
    <WebView source={{ uri: url }} />
  </Page>
);
