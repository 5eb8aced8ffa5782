import { type ComponentType, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import WebView from 'react-native-webview';
import { Sample, Samples } from './Samples';

const page = `
  <title>Partner</title>
  <a href="/partner/next">A link</a> <a href="https://tv.qor.test/linked?code=7">The way back</a>
  <form method="post" action="/partner/sign-in"><input name="user" value="ann"><button>Sign in</button></form>
  <button onclick="ReactNativeWebView.postMessage('done')">Message</button>`;

/** The app takes over where a page leads to one of its own addresses. */
function Pages() {
  const [events, setEvents] = useState<string[]>([]);
  const note = (event: string) => setEvents((earlier) => [...earlier, event]);
  return (
    <Samples>
      <Sample name="A page with its ways out">
        <WebView
          source={{ html: page, baseUrl: 'https://partner.test/start' }}
          style={styles.page}
          injectedJavaScript="document.body.style.background = '#def'"
          onShouldStartLoadWithRequest={({ url }) => {
            note(`asked ${url}`);
            return !url.startsWith('https://tv.qor.test/');
          }}
          onLoadEnd={({ nativeEvent }) => note(`loaded ${nativeEvent.url} ${nativeEvent.title}`)}
          onMessage={({ nativeEvent }) => note(`said ${nativeEvent.data}`)}
        />
      </Sample>
      <Text style={styles.events}>{events.join('\n')}</Text>
    </Samples>
  );
}

const styles = StyleSheet.create({ page: { width: 300, height: 160 }, events: { color: '#fff' } });

export const web: Record<string, ComponentType> = { 'Web pages': Pages };
