import { useImperativeHandle, useMemo, useRef } from 'react';
import { Linking, StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { platform } from '../device/platform';
import { useService } from '../service';
import { useSubmit } from '../service/hooks';
import type { WebPageProps } from './pageProps';
import { isFrom, originsOf } from './policy';

const DRAWN = 'drawn ';

/**
 * A script that tells `WebPage` when a page from the `html` prop has rendered, without waiting for images. The message
 * includes the page's serial number, so that `WebPage` can ignore messages from earlier pages.
 */
const tellDrawn = `(() => {
  const tell = () => requestAnimationFrame(() =>
    setTimeout(() => ReactNativeWebView.postMessage('${DRAWN}' + document.firstChild.nodeValue)));
  if (document.readyState === 'loading') addEventListener('DOMContentLoaded', tell);
  else tell();
})();true`;

/**
 * A script that forwards a page's `window.postMessage` calls to the `hear` prop. The platform's web pages may send
 * their messages that way. The script is injected only into pages loaded by URL.
 */
const bridge = 'window.postMessage = text => ReactNativeWebView.postMessage(String(text));true';

/**
 * Returns a script that delivers a message to the page. On Android, the platform's web pages expect such messages at
 * their `document`, and on iOS at their `window`. A page that listens at both must hear a message only once. So the
 * window receives it only if no listener at the document has read it.
 */
const deliver = (message: unknown) => `[document, window].some(place => {
  const event = new MessageEvent('message', { data: ${JSON.stringify(JSON.stringify(message))} });
  const { data } = event;
  let isRead = false;
  Object.defineProperty(event, 'data', { get: () => ((isRead = true), data) });
  place.dispatchEvent(event);
  return isRead;
})`;

const isPage = (url: string) => /^(https?|about):/i.test(url);
/** Returns whether a URL refers to in-page content or a local file. Such URLs are never passed to another app. */
const isInner = (url: string) => /^(blob|data|javascript|file|content):/i.test(url);
const isBlank = ({ url }: { url: string }) => url.startsWith('about:');

/**
 * After the user refuses to open another app, the page's requests to open an app are ignored for this many
 * milliseconds. Otherwise the page could trap the user in repeated prompts.
 */
const QUIET = 5000;

export function WebPage({ html, url = '', scripts, still, label, hear, ref, ...told }: WebPageProps) {
  const { ask, toast } = useService();
  const view = useRef<WebView>(null);
  /**
   * The serial number of the current `html` page, written into an HTML comment at the start of the page. The injected
   * script `tellDrawn` sends the number back to identify which page has rendered.
   */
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
      // The injected script checks the origin again, because the web view may navigate to a different site before the
      // script runs. The check uses only `location.origin` and `===`, because a web page can't override them.
      const known =
        isText ||
        originsOf(address)
          .map(own => `location.origin === ${JSON.stringify(own)}`)
          .join(' || ');
      view.current?.injectJavaScript(`if (${known}) ${deliver(message)};true`);
    },
  }));
  const quietUntil = useRef(0);
  const openApp = useSubmit(async (address: string) => {
    if (Date.now() < quietUntil.current) return;
    const question = { text: '该网页想打开其他应用，是否允许？', buttons: ['取消', '允许'] };
    // Call `openURL` without checking `canOpenURL` first. `canOpenURL` detects only the apps that are listed in the
    // host's configuration.
    if ((await ask(question)) === 1) Linking.openURL(address).catch(() => toast('没有可以打开该链接的应用'));
    else quietUntil.current = Date.now() + QUIET;
  });
  /** The first URL that finished loading, after any redirects. */
  const home = useRef<string>(undefined);
  /**
   * Returns true if a URL must not load in the web view because it belongs to an external site. This applies on Android
   * with scripts enabled, where an external site could use the app's camera permission.
   */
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
      // `WebView` opens any URL outside this list in an external app without asking the user, so allow all origins.
      originWhitelist={['*']}
      // Block navigation away from a page that comes from the `html` prop.
      onShouldStartLoadWithRequest={isText ? isBlank : lead}
      geolocationEnabled={false}
      mediaCapturePermissionGrantType="deny"
      // Android navigates anyway if `onShouldStartLoadWithRequest` answers too slowly. `onLoadStart` detects that the
      // web view has left the `html` page, so that the page can be reloaded.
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
