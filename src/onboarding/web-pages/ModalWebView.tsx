import { useState } from 'react';
import { View } from 'react-native';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import type { WebViewProps } from 'react-native-webview';
import { isIOS } from '../../host/platform';
import { getLabel } from '../../labels/getLabel';
import { AndroidToolbar } from '../../ui/AndroidToolbar';
import { Colors } from '../../ui/Colors';
import { Modal } from '../../ui/Modal';
import { NavigationBarViewIOS } from '../../ui/NavigationBarViewIOS';
import { createStyles } from '../../ui/styles';
import { VeiledWebView } from '../../ui/VeiledWebView';
import { PageError } from './PageError';

type Props = Pick<WebViewProps, 'source' | 'injectedJavaScript' | 'onLoadStart' | 'onShouldStartLoadWithRequest'> & {
  visible: boolean;
  animationType: 'slide' | 'fade' | 'none';
  onClose: () => void;
};

const getStyles = createStyles(() => ({ screen: { flex: 1, backgroundColor: Colors.BLACK } }));

function Page(props: WebViewProps) {
  const [hasFailed, setHasFailed] = useState(false);
  if (hasFailed) return <PageError />;
  return (
    <VeiledWebView
      {...props}
      // Nothing of it is there for the next person.
      incognito
      originWhitelist={['*']}
      // The page's own messages say nothing to the app.
      onMessage={() => undefined}
      onError={() => setHasFailed(true)}
      // A refusal has a page that says why; an outage mostly has none.
      onHttpError={({ nativeEvent }) => setHasFailed(nativeEvent.statusCode >= 500)}
    />
  );
}

/** A web page over the whole screen, under a bar that closes it. Each opening starts at the first page. */
export function ModalWebView({ visible, animationType, onClose, ...page }: Props) {
  const styles = getStyles();
  return (
    <Modal visible={visible} animationType={animationType} onRequestClose={onClose}>
      <SafeAreaProvider>
        <SafeAreaView style={styles.screen}>
          {isIOS() ? (
            <NavigationBarViewIOS
              backgroundColor="black"
              leftButtonTitle={getLabel('signin.done')}
              onLeftButtonPress={onClose}
            />
          ) : (
            <AndroidToolbar onBackPress={onClose} />
          )}
          <View style={styles.screen}>
            <Page {...page} />
          </View>
        </SafeAreaView>
      </SafeAreaProvider>
    </Modal>
  );
}
