import { useImperativeHandle, useMemo, useRef, useState } from 'react';
import { Linking, StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { deviceOS } from '../device/platform';
import { useService } from '../service';
import { useSubmit } from '../service/hooks';
import type { WebPageProps } from './pageProps';
import { acceptedOriginsOf, isFromAcceptedOrigin } from './policy';

const RENDERED_PREFIX = 'drawn ';

/**
 * A script that tells `WebPage` when a page from the `html` prop has rendered, without waiting for images. The message
 * includes the page's serial number, so that `WebPage` can ignore messages from earlier pages.
 */
const notifyRenderedScript = `(() => {
  const tell = () => requestAnimationFrame(() =>
    setTimeout(() => ReactNativeWebView.postMessage('${RENDERED_PREFIX}' + document.firstChild.nodeValue)));
  if (document.readyState === 'loading') addEventListener('DOMContentLoaded', tell);
  else tell();
})();true`;

const ZOOMED_PREFIX = 'zoomed ';

/** A script that tells `WebPage` whether the user has zoomed in on a page from the `html` prop. */
const reportZoomScript = `;if (window.visualViewport) (visualViewport.onresize = () => ReactNativeWebView.postMessage(
  '${ZOOMED_PREFIX}' + (visualViewport.width * 1.01 < document.documentElement.clientWidth)))();`;

const afterLoadScript =
  deviceOS === 'android' ? notifyRenderedScript + reportZoomScript : notifyRenderedScript;

/**
 * A script that forwards a page's `window.postMessage` calls to the `onMessage` prop. The platform's web pages may send
 * their messages that way. The script is injected only into pages loaded by URL.
 */
const forwardMessagesScript =
  'window.postMessage = text => ReactNativeWebView.postMessage(String(text));true';

/**
 * Returns a script that delivers a message to the page. On Android, the platform's web pages expect such messages at
 * their `document`, and on iOS at their `window`. A page that listens at both must hear a message only once. So the
 * window receives it only if no listener at the document has read it.
 */
const createDeliveryScript = (message: unknown) => `[document, window].some(place => {
  const event = new MessageEvent('message', { data: ${JSON.stringify(JSON.stringify(message))} });
  const { data } = event;
  let isRead = false;
  Object.defineProperty(event, 'data', { get: () => ((isRead = true), data) });
  place.dispatchEvent(event);
  return isRead;
})`;

/**
 * Encodes the characters that a URL must not contain, such as Chinese characters. iOS 15 and 16 reject a URL with such
 * characters. React Native then encodes the whole URL, including each "#" and "%", which changes the address. Half of a
 * surrogate pair isn't encoded, because `encodeURIComponent` would throw an error.
 */
const encodeUrl = (url: string) =>
  deviceOS === 'ios' ? url.trim().replace(/[^!-~\uD800-\uDFFF]+|["<>\\^`{|}]/gu, encodeURIComponent) : url;

const isWebUrl = (url: string) => /^(https?|about):/i.test(url);
/** Returns whether a URL refers to in-page content or a local file. Such URLs are never passed to another app. */
const isEmbeddedUrl = (url: string) => /^(blob|data|javascript|file|content):/i.test(url);
const isBlank = ({ url }: { url: string }) => url.startsWith('about:');

/**
 * After the user refuses to open another app, the page's requests to open an app are ignored for this many
 * milliseconds. Otherwise the page could trap the user in repeated prompts.
 */
const PROMPT_PAUSE = 5000;

export function WebPage({
  html,
  url = '',
  javaScriptEnabled,
  disableScroll,
  label,
  onMessage,
  ref,
  ...callbacks
}: WebPageProps) {
  const { showDialog, toast } = useService();
  const webView = useRef<WebView>(null);
  /**
   * The serial number of the current `html` page, written into an HTML comment at the start of the page. The injected
   * script `notifyRenderedScript` sends the number back to identify which page has rendered.
   */
  const pageNumber = useRef(0);
  const isHtml = html !== undefined;
  const source = useMemo(
    () => (html === undefined ? { uri: encodeUrl(url) } : { html: `<!--${++pageNumber.current}-->${html}` }),
    [html, url],
  );
  const requestedUrl = isHtml ? undefined : url;
  const currentUrl = useRef('');
  useImperativeHandle(ref, () => ({
    send(message) {
      if (!isFromAcceptedOrigin(currentUrl.current, requestedUrl)) return;
      // The injected script checks the origin again, because the web view may navigate to a different site before the
      // script runs. The check uses only `location.origin` and `===`, because a web page can't override them.
      const originCondition =
        isHtml ||
        acceptedOriginsOf(requestedUrl)
          .map(origin => `location.origin === ${JSON.stringify(origin)}`)
          .join(' || ');
      webView.current?.injectJavaScript(`if (${originCondition}) ${createDeliveryScript(message)};true`);
    },
  }));
  const promptsPausedUntil = useRef(0);
  const openApp = useSubmit(async (appUrl: string) => {
    if (Date.now() < promptsPausedUntil.current) return;
    const question = { text: '该网页想打开其他应用，是否允许？', buttons: ['取消', '允许'] };
    // Call `openURL` without checking `canOpenURL` first. `canOpenURL` detects only the apps that are listed in the
    // host's configuration.
    if ((await showDialog(question)) === 1)
      Linking.openURL(appUrl).catch(() => toast('没有可以打开该链接的应用'));
    else promptsPausedUntil.current = Date.now() + PROMPT_PAUSE;
  });
  /** The first URL that finished loading, after any redirects. */
  const firstUrl = useRef<string>(undefined);
  /**
   * Returns true if a URL must not load in the web view because it belongs to an external site. This applies on Android
   * with scripts enabled, where an external site could use the app's camera permission.
   */
  const isBlockedSite = (url: string) =>
    deviceOS === 'android' &&
    javaScriptEnabled &&
    !!firstUrl.current &&
    !isBlank({ url }) &&
    !isFromAcceptedOrigin(url, requestedUrl) &&
    !isFromAcceptedOrigin(url, firstUrl.current);
  const handleLoadRequest = ({ url }: { url: string }) => {
    const isAllowed = isWebUrl(url) && !isBlockedSite(url);
    if (!isAllowed && !isEmbeddedUrl(url)) openApp(url);
    return isAllowed;
  };
  const [isZoomed, setZoomed] = useState(false);
  const handleMessage = (text: string, senderUrl: string) => {
    if (!isFromAcceptedOrigin(senderUrl, requestedUrl)) return;
    if (isHtml && text.startsWith(ZOOMED_PREFIX)) setZoomed(text === `${ZOOMED_PREFIX}true`);
    else if (!text.startsWith(RENDERED_PREFIX)) onMessage?.(text);
    else if (text === RENDERED_PREFIX + pageNumber.current) callbacks.onRender();
  };
  return (
    <WebView
      ref={webView}
      source={source}
      style={styles.page}
      accessibilityLabel={label}
      javaScriptEnabled={!!javaScriptEnabled}
      setSupportMultipleWindows={false}
      textZoom={100}
      // `WebView` opens any URL outside this list in an external app without asking the user, so allow all origins.
      originWhitelist={['*']}
      // Block navigation away from a page that comes from the `html` prop.
      onShouldStartLoadWithRequest={isHtml ? isBlank : handleLoadRequest}
      // By default, iOS turns any number that may be a phone number into a link, which would then be blocked. Android
      // doesn't accept this prop.
      dataDetectorTypes={isHtml && deviceOS === 'ios' ? 'none' : undefined}
      geolocationEnabled={false}
      mediaCapturePermissionGrantType="deny"
      // Android navigates anyway if `onShouldStartLoadWithRequest` answers too slowly. `onLoadStart` detects that the
      // web view has left the `html` page, so that the page can be reloaded.
      onLoadStart={({ nativeEvent }) => {
        if (isHtml && !isFromAcceptedOrigin(nativeEvent.url)) callbacks.onReloadNeeded();
      }}
      injectedJavaScriptBeforeContentLoaded={isHtml ? notifyRenderedScript : undefined}
      injectedJavaScript={isHtml ? afterLoadScript : onMessage && forwardMessagesScript}
      onMessage={
        isHtml || onMessage
          ? ({ nativeEvent }) => handleMessage(nativeEvent.data, nativeEvent.url)
          : undefined
      }
      scrollEnabled={!disableScroll}
      // On Android, a pager around the web view takes over every sideways drag, unless this prop is set. Set it while the
      // user needs to move a zoomed page.
      nestedScrollEnabled={isZoomed && disableScroll === undefined}
      onLoad={({ nativeEvent }) => {
        currentUrl.current = nativeEvent.url;
        firstUrl.current ??= nativeEvent.url;
        callbacks.onLoad(nativeEvent.url);
      }}
      onError={callbacks.onError}
      onHttpError={callbacks.onError}
      onContentProcessDidTerminate={callbacks.onReloadNeeded}
      onRenderProcessGone={callbacks.onReloadNeeded}
      renderError={() => <></>}
    />
  );
}

const styles = StyleSheet.create({ page: { backgroundColor: 'transparent' } });
