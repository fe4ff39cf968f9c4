import { useImperativeHandle, useMemo, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import type { WebPageProps } from './pageProps';
import { isFrom, originsOf } from './policy';

const DRAWN = 'drawn ';

/** Runs in a page: says that it is drawn, long before its last picture has come, and which page it is. */
const tellDrawn = `(() => {
  const tell = () => requestAnimationFrame(() =>
    setTimeout(() => ReactNativeWebView.postMessage('${DRAWN}' + document.firstChild.nodeValue)));
  if (document.readyState === 'loading') addEventListener('DOMContentLoaded', tell);
  else tell();
})();true`;

/** Runs in a platform's page, which may as well post to its own window. */
const bridge = 'window.postMessage = text => ReactNativeWebView.postMessage(String(text));true';

const isBlank = ({ url }: { url: string }) => url.startsWith('about:');

export function WebPage({ html, url = '', scripts, still, label, hear, ref, ...told }: WebPageProps) {
  const view = useRef<WebView>(null);
  const number = useRef(0);
  const isText = html !== undefined;
  const source = useMemo(
    () => (html === undefined ? { uri: url } : { html: `<!--${++number.current}-->${html}` }),
    [html, url],
  );
  const address = isText ? undefined : url;
  useImperativeHandle(ref, () => ({
    send(message) {
      const known = isText || `${JSON.stringify(originsOf(address))}.includes(location.origin)`;
      const news = JSON.stringify(JSON.stringify(message));
      view.current?.injectJavaScript(
        `if (${known}) dispatchEvent(new MessageEvent('message', { data: ${news} }));true`,
      );
    },
  }));
  const listen = (text: string, sender: string) => {
    if (!isFrom(sender, address)) return;
    if (!text.startsWith(DRAWN)) hear?.(text);
    else if (text === DRAWN + number.current) told.drawn();
  };
  return (
    <WebView
      ref={view}
      source={source}
      style={styles.page}
      accessibilityLabel={label}
      javaScriptEnabled={!!scripts}
      setSupportMultipleWindows={false}
      textZoom={100}
      // A page that was given as text opens no other, neither here nor in another app. Android lets one through
      // when it gets no answer in time.
      originWhitelist={isText ? ['*'] : undefined}
      onShouldStartLoadWithRequest={isText ? isBlank : undefined}
      onLoadStart={({ nativeEvent }) => {
        if (isText && !isFrom(nativeEvent.url)) told.lost();
      }}
      injectedJavaScriptBeforeContentLoaded={isText ? tellDrawn : undefined}
      injectedJavaScript={isText ? tellDrawn : hear && bridge}
      onMessage={isText || hear ? ({ nativeEvent }) => listen(nativeEvent.data, nativeEvent.url) : undefined}
      scrollEnabled={!still}
      onLoad={told.loaded}
      onError={told.failed}
      onHttpError={told.failed}
      onContentProcessDidTerminate={told.lost}
      onRenderProcessGone={told.lost}
      renderError={() => <></>}
    />
  );
}

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } });
