import { useEffect, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import WebView, { type WebViewProps } from 'react-native-webview';
import { requestNode } from '../../catalogue/client/HexoService';
import { isAndroid } from '../../host/platform';
import { Colors } from '../../ui/Colors';
import { FONT_REGULAR } from '../../ui/fonts';
import { SpinnerAnimationView, SpinnerConstants } from '../../ui/SpinnerAnimationView';
import { createStyles } from '../../ui/styles';
import { PageError } from './PageError';

/** From the page's arrival until it is shown, in milliseconds: it lays itself out unseen. */
const SPINNER_DELAY = 1500;

type Props = {
  /** A document of the content-management service that holds a page. */
  htmlEndpoint?: string;
  /** A ready page, in place of it. */
  source?: WebViewProps['source'];
};

const getStyles = createStyles(() => ({
  page: { flex: 1, justifyContent: 'center', backgroundColor: Colors.SECONDARY_200 },
  content: { flex: 1 },
  spinner: { position: 'absolute', top: 0, left: 0, alignItems: 'center', justifyContent: 'center' },
}));

/** The rule for a font file that comes with the app. */
export const assetsTtfFontCss = (fontFileName: string): string =>
  `@font-face { font-family: "${fontFileName}"; src: local("${fontFileName}"), url("${isAndroid() ? 'file:///android_asset/fonts/' : ''}${fontFileName}.ttf") format("truetype"); }`;

const css = () => `<style>
${FONT_REGULAR ? assetsTtfFontCss(FONT_REGULAR) : ''}
html, body { font-family: "${FONT_REGULAR}"; padding: 7; color: ${Colors.TERTIARY_500}; background-color: ${Colors.SECONDARY_200}; }
a, a:link, a:visited, a:hover, a:active { color: ${Colors.TERTIARY_500}; }
</style>`;

type Stage = 'loading' | 'revealing' | 'shown' | 'failed';

export function WebPage({ htmlEndpoint, source }: Props) {
  const [stage, setStage] = useState<Stage>(htmlEndpoint ? 'loading' : 'shown');
  const [html, setHtml] = useState<string>();
  const { width, height } = useWindowDimensions();
  const styles = getStyles();

  useEffect(() => {
    if (!htmlEndpoint) return;
    let isOpen = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    requestNode(htmlEndpoint).then(
      (document) => {
        const { content } = (document ?? {}) as { content?: unknown };
        if (!isOpen) return;
        if (typeof content !== 'string' || !content) return setStage('failed');
        setHtml(content);
        setStage('revealing');
        timer = setTimeout(() => setStage('shown'), SPINNER_DELAY);
      },
      () => isOpen && setStage('failed'),
    );
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [htmlEndpoint]);

  const page = html ? { html: css() + html } : source;
  const isHidden = stage === 'loading' || stage === 'revealing';
  return (
    <View style={styles.page}>
      {isHidden && (
        <View style={[styles.spinner, { width, height, paddingBottom: height * 0.3 }]}>
          <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
        </View>
      )}
      {page && (
        <View style={[styles.content, { opacity: isHidden ? 0 : 1 }]}>
          <WebView originWhitelist={['*']} source={{ ...page, baseUrl: '' }} />
        </View>
      )}
      {!page && stage === 'failed' && <PageError />}
    </View>
  );
}
