/*
 * Gallery entries for what the simulated device gives to screens: a web view, two native views and
 * the avoidance of the keyboard. The web page sample logs each callback below the page, so that
 * the order of asking, loading and messages can be read there. The other two samples hold no state
 * and are judged by eye.
 */
import { type ComponentType, useState } from 'react';
import {
  KeyboardAvoidingView,
  requireNativeComponent,
  StyleSheet,
  Text,
  TextInput,
  View,
  type ViewProps,
} from 'react-native';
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
  // Appends to the latest list, not to the one of this render, so that callbacks arriving close
  // together don't drop each other's lines.
  const note = (event: string) => setEvents((earlier) => [...earlier, event]);
  return (
    <Samples>
      <Sample name="A page with its ways out">
        <WebView
          source={{ html: page, baseUrl: 'https://partner.test/start' }}
          style={styles.page}
          injectedJavaScript="document.body.style.background = '#def'"
          onShouldStartLoadWithRequest={({ url }) => {
            // Noted before the decision, so that refused addresses show up too. Returning false
            // keeps the web view from loading the address.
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

/**
 * The string is the name under which the host provides the view, and has to match it exactly. Both
 * views are looked up once, on loading the module, not at each render.
 */
const Video = requireNativeComponent<ViewProps & { urlString: string }>('RNVideoBackgroundView');
const Progress = requireNativeComponent<ViewProps & { state: number; progress: number }>('RNDownloadProgressView');

/**
 * The states stand in the order of the sample's name, all at a progress of 40, so that any
 * difference seen comes from the state alone.
 */
const NativeViews = () => (
  <Samples>
    <Sample name="Video">
      <Video urlString="https://video.test/images/welcome/16-9" style={styles.page} />
    </Sample>
    <Sample name="Download: queued, running, failed, paused">
      <View style={styles.row}>
        {[2, 3, 5, 7].map((state) => (
          <Progress
            key={state}
            accessibilityLabel={`State ${state}`}
            state={state}
            progress={40}
            style={styles.progress}
          />
        ))}
      </View>
    </Sample>
  </Samples>
);

/**
 * The form fills the screen and pushes its fields to the bottom, where a keyboard would cover
 * them; the padding then has to lift them. The second field asks for the numeric keyboard, which
 * may differ in height.
 */
const Keyboard = () => (
  <KeyboardAvoidingView behavior="padding" style={styles.form}>
    <Text style={styles.events}>The fields stay above the keyboard.</Text>
    <TextInput placeholder="Usual" style={styles.input} />
    <TextInput placeholder="Number" inputMode="numeric" style={styles.input} />
  </KeyboardAvoidingView>
);

/**
 * Declared after the components that use it, which works because they read it while rendering,
 * after the module has loaded. The web view and the video share the page size.
 */
const styles = StyleSheet.create({
  page: { width: 300, height: 160 },
  events: { color: '#fff' },
  row: { flexDirection: 'row', gap: 16 },
  progress: { width: 30, height: 30 },
  form: { flex: 1, justifyContent: 'flex-end', padding: 16, gap: 8, backgroundColor: '#142524' },
  input: { padding: 12, backgroundColor: '#fff' },
});

/** What the simulated device itself offers to screens. */
export const device: Record<string, ComponentType> = { 'Web pages': Pages, 'Native views': NativeViews, Keyboard };
