import { useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { isIOS } from '../host/platform';
import { VeiledWebView } from '../ui/VeiledWebView';

type Props = {
  url: string;
  /** The address that ends the visit. Another that only begins like it does not. */
  callbackUrl: string;
  callback: () => void;
  onError?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** Shows a page until it leads to a certain address, which need not be a web page. */
export function CallbackWebview({ url, callbackUrl, callback, onError, style }: Props) {
  const isCalled = useRef(false);
  const hasEnded = (address: string) => {
    if (address === callbackUrl && !isCalled.current) {
      isCalled.current = true;
      callback();
    }
    return isCalled.current;
  };
  return (
    <VeiledWebView
      source={{ uri: url }}
      style={style}
      // On iOS a sign-out doesn't reach the cookies of pages: the next person would be signed in there as the last one.
      incognito={isIOS()}
      // The app asks with the page's cookie who has signed in.
      sharedCookiesEnabled
      // Addresses that aren't listed go to the system, which would open the app anew with them.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={(request) => !hasEnded(request.url) && /^(https?|about):/i.test(request.url)}
      onNavigationStateChange={(state) => void hasEnded(state.url)}
      onError={() => isCalled.current || onError?.()}
    />
  );
}
