import { useState } from 'react';
import { View } from 'react-native';
import WebView, { type WebViewProps } from 'react-native-webview';
import { Colors } from './Colors';
import { SpinnerAnimationView, SpinnerConstants } from './SpinnerAnimationView';
import { createStyles } from './styles';

/** The part of a page's loading after which it has been laid out for the first time. */
const LAID_OUT = 0.5;

const getStyles = createStyles(() => ({
  page: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
  hidden: { opacity: 0 },
  spinner: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
}));

/** A web page, behind a spinner until there is something of it to see. */
export function VeiledWebView(props: WebViewProps) {
  const [isShown, setIsShown] = useState(false);
  const styles = getStyles();
  return (
    <View style={styles.page}>
      <WebView
        {...props}
        containerStyle={!isShown && styles.hidden}
        onLoadProgress={({ nativeEvent }) => nativeEvent.progress > LAID_OUT && setIsShown(true)}
        onLoadEnd={() => setIsShown(true)}
      />
      {!isShown && (
        <View style={styles.spinner}>
          <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
        </View>
      )}
    </View>
  );
}
