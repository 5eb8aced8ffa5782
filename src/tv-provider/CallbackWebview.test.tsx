import { render, screen } from '@testing-library/react-native';
import WebView, { type WebViewProps } from 'react-native-webview';
import { CallbackWebview } from './CallbackWebview';

const BACK = 'talvo://mvpd';

test.each<[string, boolean, number]>([
  ['https://northwave.test/next', true, 0],
  [BACK, false, 1],
  [`${BACK}/`, false, 0],
  [`${BACK}?error=1`, false, 0],
  ['TALVO://mvpd', false, 0],
  ['tel:112', false, 0],
])('whether the page may lead to %s', (url, isLoaded, ends) => {
  const callback = jest.fn();
  render(<CallbackWebview url="https://northwave.test" callbackUrl={BACK} callback={callback} />);
  const page = screen.UNSAFE_getByType(WebView).props as WebViewProps;
  // A sign-out doesn't reach its cookies: the next person would be signed in there as the last one.
  expect(page.incognito).toBe(true);
  expect(page.onShouldStartLoadWithRequest!({ url } as never)).toBe(isLoaded);
  page.onNavigationStateChange!({ url } as never);
  expect(callback).toHaveBeenCalledTimes(ends);
});
