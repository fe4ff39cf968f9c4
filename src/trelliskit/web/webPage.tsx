import { useImperativeHandle, useMemo, useRef } from 'react';
import { Linking, StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { platform } from '../device/platform';
import { useService } from '../service';
import { useSubmit } from '../service/hooks';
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

const isPage = (url: string) => /^(https?|about):/i.test(url);
/** What no other app is asked to open: parts of the page, and files of the phone. */
const isInner = (url: string) => /^(blob|data|javascript|file|content):/i.test(url);
const isBlank = ({ url }: { url: string }) => url.startsWith('about:');

/** So long a page may not ask again after a refusal: one that never stops would hold the user in its questions. */
const QUIET = 5000;

export function WebPage({ html, url = '', scripts, still, label, hear, ref, ...told }: WebPageProps) {
  const { ask, toast } = useService();
  const view = useRef<WebView>(null);
  const number = useRef(0);
  const isText = html !== undefined;
  const source = useMemo(
    () => (html === undefined ? { uri: url } : { html: `<!--${++number.current}-->${html}` }),
    [html, url],
  );
  const address = isText ? undefined : url;
  const at = useRef('');
  useImperativeHandle(ref, () => ({
    send(message) {
      if (!isFrom(at.current, address)) return;
      // Another page may have come by the time this runs. It can change every function, but neither of these.
      const known =
        isText ||
        originsOf(address)
          .map(own => `location.origin === ${JSON.stringify(own)}`)
          .join(' || ');
      const news = JSON.stringify(JSON.stringify(message));
      view.current?.injectJavaScript(
        `if (${known}) dispatchEvent(new MessageEvent('message', { data: ${news} }));true`,
      );
    },
  }));
  const quietUntil = useRef(0);
  const openApp = useSubmit(async (address: string) => {
    if (Date.now() < quietUntil.current) return;
    const question = { text: '该网页想打开其他应用，是否允许？', buttons: ['取消', '允许'] };
    // Phones don't say beforehand whether there is one, but for those that the host has listed.
    if ((await ask(question)) === 1) Linking.openURL(address).catch(() => toast('没有可以打开该链接的应用'));
    else quietUntil.current = Date.now() + QUIET;
  });
  /** Where the address has led. */
  const home = useRef<string>(undefined);
  /** Android's web view lends every page in it the camera that the app may use: strange ones get the browser. */
  const isStrange = (url: string) =>
    platform === 'android' &&
    scripts &&
    !!home.current &&
    !isBlank({ url }) &&
    !isFrom(url, address) &&
    !isFrom(url, home.current);
  const lead = ({ url }: { url: string }) => {
    const stays = isPage(url) && !isStrange(url);
    if (!stays && !isInner(url)) openApp(url);
    return stays;
  };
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
      // What isn't on this list would open in another app unasked.
      originWhitelist={['*']}
      // A page that was given as text opens no other. Android lets one through when it gets no answer in time.
      onShouldStartLoadWithRequest={isText ? isBlank : lead}
      geolocationEnabled={false}
      mediaCapturePermissionGrantType="deny"
      onLoadStart={({ nativeEvent }) => {
        if (isText && !isFrom(nativeEvent.url)) told.lost();
      }}
      injectedJavaScriptBeforeContentLoaded={isText ? tellDrawn : undefined}
      injectedJavaScript={isText ? tellDrawn : hear && bridge}
      onMessage={isText || hear ? ({ nativeEvent }) => listen(nativeEvent.data, nativeEvent.url) : undefined}
      scrollEnabled={!still}
      onLoad={({ nativeEvent }) => {
        at.current = nativeEvent.url;
        home.current ??= nativeEvent.url;
        told.loaded(nativeEvent.url);
      }}
      onError={told.failed}
      onHttpError={told.failed}
      onContentProcessDidTerminate={told.lost}
      onRenderProcessGone={told.lost}
      renderError={() => <></>}
    />
  );
}

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } });
