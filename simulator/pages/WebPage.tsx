import WebView from 'react-native-webview';
import { useAnswer } from './answers';
import { Page } from './Page';

/** An address that the app has asked the host to show. */
export const WebPage = ({ url }: { url: string }) => (
  <Page title={new URL(url).host} isScrolled={false}>
    <WebView source={{ uri: url }} />
  </Page>
);

/** A page of the account menu: the service has its text in a document. */
export function Document({ title, endpoint }: { title: string; endpoint: string }) {
  const { data } = useAnswer(endpoint, async () => {
    const { content } = (await (await fetch(endpoint)).json()) as { content: string };
    return content;
  });
  return (
    <Page title={title} isScrolled={false}>
      {data && <WebView source={{ html: data, baseUrl: endpoint }} />}
    </Page>
  );
}
