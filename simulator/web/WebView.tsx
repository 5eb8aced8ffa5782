import { Component, createRef } from 'react';
import type { WebViewProps } from 'react-native-webview';
import { View } from 'react-native-web';
import { appCookies, pageCookies } from '../cookies';
import { readSettings } from '../settings';
import { toast } from './toast';

const { os } = readSettings(new URLSearchParams(location.search));

/** The document asks for this before anything else in it runs. */
const ENTER = '<script>frameElement.enter(window)</script>';

type Page = Window & { eval(script: string): unknown; ReactNativeWebView: object };
type Frame = HTMLIFrameElement & { enter(page: Page): void };

const originOf = (url: string) => /^[a-z][\w+.-]*:(\/\/)?[^/?#]*/i.exec(url)?.[0] ?? '';

/** As the library compares them: an entry stands for all origins that begin with it, "*" for any text. */
const isListed = (url: string, [...origins]: readonly string[]) =>
  ['about:blank', ...origins].some((entry) =>
    new RegExp(`^${entry.replace(/[.+?^${}()|[\]\\]/g, '\\$&').replaceAll('*', '.*')}`).test(originOf(url)),
  );

/**
 * Stands in for react-native-webview: a frame over pages of the mock back end, whatever the host in their address. A
 * page leads on by links, forms and scripts; the app can't see where an answer's own redirection leads.
 */
export default class WebView extends Component<WebViewProps> {
  private readonly frame = createRef<Frame>();
  private readonly visited: string[] = [];
  private url = 'about:blank';
  private loading = false;

  override componentDidMount() {
    this.frame.current!.enter = this.enter;
    this.loadSource();
  }

  override componentDidUpdate({ source }: WebViewProps) {
    if (JSON.stringify(source) !== JSON.stringify(this.props.source)) this.loadSource();
  }

  goBack = () => {
    this.visited.pop();
    const url = this.visited.pop();
    if (url) void this.load(url, 'backforward');
  };
  reload = () => this.loadSource(this.visited.pop());
  stopLoading = () => undefined;
  requestFocus = () => this.frame.current?.focus();
  injectJavaScript = (script: string) => void (this.frame.current?.contentWindow as Page | null)?.eval(script);

  private loadSource(url?: string) {
    const { source } = this.props;
    if (source && 'html' in source) this.show(source.html, source.baseUrl || 'about:blank');
    else if (source?.uri) void this.load(url ?? source.uri, 'other', source as RequestInit);
  }

  /** None that last for a page that forgets them. */
  private cookies() {
    const { sharedCookiesEnabled, incognito } = this.props;
    if (os === 'android' || sharedCookiesEnabled) return appCookies;
    return incognito ? undefined : pageCookies;
  }

  private describe() {
    const title = this.frame.current?.contentDocument?.title ?? '';
    const { url, loading } = this;
    return { url, title, loading, canGoBack: this.visited.length > 1, canGoForward: false, lockIdentifier: 0 };
  }

  private tell(handler: ((event: never) => void) | undefined, more: object = {}) {
    handler?.({ nativeEvent: { ...this.describe(), ...more } } as never);
  }

  private async load(url: string, navigationType: string, request: RequestInit = {}) {
    const { originWhitelist = ['http://*', 'https://*'], onShouldStartLoadWithRequest } = this.props;
    const asked = { ...this.describe(), url, loading: true, navigationType, isTopFrame: true, mainDocumentURL: url };
    if (!isListed(url, originWhitelist)) return toast(`The system would open ${url}`);
    if (onShouldStartLoadWithRequest?.(asked as never) === false) return;
    this.url = url;
    this.loading = true;
    this.tell(this.props.onLoadStart, { navigationType });
    this.props.onNavigationStateChange?.(asked as never);
    try {
      const { method, body } = request;
      const headers = new Headers(request.headers);
      const cookies = this.cookies();
      headers.set('x-simulator-cookies', cookies?.header() ?? '');
      const response = await fetch(url, { method, headers, body });
      cookies?.keep(response.headers.get('x-simulator-set-cookies'));
      const { status: statusCode, statusText: description } = response;
      if (statusCode >= 400) this.tell(this.props.onHttpError, { statusCode, description });
      this.show((await response.text()) || `The mock back end has no page at ${url}`, url);
    } catch (error) {
      this.loading = false;
      this.tell(this.props.onError, { code: -1009, description: String(error) });
      this.tell(this.props.onLoadEnd);
    }
  }

  /** What the page loads comes from the mock back end too. */
  private show(html: string, url: string) {
    this.url = url;
    this.visited.push(url);
    const base = url.replace(/^https?:\/\/[^/?#]+/, location.origin);
    if (this.frame.current) this.frame.current.srcdoc = `${ENTER}<base href="${encodeURI(base)}">${html}`;
  }

  private readonly enter = (page: Page) => {
    page.ReactNativeWebView = { postMessage: (data: string) => this.tell(this.props.onMessage, { data }) };
    page.navigation.addEventListener('navigate', (event: NavigateEvent) => {
      if (event.hashChange || event.destination.url === 'about:srcdoc') return;
      event.preventDefault();
      const url = event.destination.url.replace(location.origin, originOf(this.url));
      const form = event.formData as unknown as Record<string, string> | null;
      const request = form ? { method: 'POST', body: new URLSearchParams(form) } : {};
      void this.load(url, form ? 'formsubmit' : event.userInitiated ? 'click' : 'other', request);
    });
    const script = this.props.injectedJavaScriptBeforeContentLoaded;
    if (script) page.eval(script);
  };

  private readonly onLoad = () => {
    if (!this.frame.current?.srcdoc) return;
    this.loading = false;
    if (this.props.injectedJavaScript) this.injectJavaScript(this.props.injectedJavaScript);
    this.tell(this.props.onLoad);
    this.tell(this.props.onLoadEnd);
    this.props.onNavigationStateChange?.(this.describe() as never);
  };

  override render() {
    const { style, containerStyle, testID } = this.props;
    return (
      <View style={[{ flex: 1 }, containerStyle]}>
        <View style={[{ flex: 1, backgroundColor: '#fff' }, style]} testID={testID}>
          <iframe ref={this.frame} onLoad={this.onLoad} style={{ flex: 1, border: 0 }} title="Web page" />
        </View>
      </View>
    );
  }
}
export { WebView };
