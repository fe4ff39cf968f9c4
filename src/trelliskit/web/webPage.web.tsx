import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import type { WebPageProps } from './pageProps';
import { acceptedOriginsOf, isFromAcceptedOrigin } from './policy';
import { phoneZoomOf } from './viewport';

/**
 * Adds a hidden sandboxed iframe that is never removed. Some browsers run sandboxed iframes in a separate process,
 * which ends when the last such iframe closes. The hidden iframe keeps that process ready for the next page.
 */
function keepSandboxProcess() {
  const id = 'sandbox';
  if (!globalThis.document || document.getElementById(id)) return;
  const frame = document.createElement('iframe');
  Object.assign(frame, { id, hidden: true, srcdoc: '' });
  frame.sandbox.add('allow-scripts');
  document.body.append(frame);
}

/** The browser version of `WebPage`: an iframe that lays out a page as a phone's web view does. */
export function WebPage({
  html,
  url,
  javaScriptEnabled,
  label = '网页',
  onMessage,
  ref,
  ...callbacks
}: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const shownHtml = useRef<string>(undefined);
  const [screenWidth, setScreenWidth] = useState(Dimensions.get('window').width);

  useImperativeHandle(ref, () => ({
    send(message) {
      const [origin] = acceptedOriginsOf(url);
      // A page loaded from `html` is sandboxed and has no origin, so a message to that page must target '*'.
      const targetOrigin = html === undefined ? origin || '/' : '*';
      frame.current?.contentWindow?.postMessage(JSON.stringify(message), targetOrigin);
    },
  }));
  useEffect(() => {
    if (!onMessage || !globalThis.addEventListener) return;
    const handleMessage = ({ source, origin, data }: MessageEvent) => {
      if (source && source === frame.current?.contentWindow && isFromAcceptedOrigin(origin, url))
        onMessage(String(data));
    };
    globalThis.addEventListener('message', handleMessage);
    return () => globalThis.removeEventListener('message', handleMessage);
  }, [onMessage, url]);

  useEffect(keepSandboxProcess, []);

  const handleLoad = () => {
    const hasNavigated = html !== undefined && shownHtml.current === html;
    shownHtml.current = html;
    if (hasNavigated) return callbacks.onReloadNeeded();
    callbacks.onRender();
    callbacks.onLoad();
  };

  const sandboxPermissions = [
    javaScriptEnabled && 'allow-scripts',
    html === undefined && 'allow-same-origin allow-forms',
  ];
  return (
    <View style={styles.box} onLayout={({ nativeEvent }) => setScreenWidth(nativeEvent.layout.width)}>
      {html !== '' && (
        <iframe
          // `key` creates a new iframe when `html` changes. Reusing the iframe would add a browser history entry.
          key={html}
          ref={frame}
          title={label}
          sandbox={sandboxPermissions.filter(Boolean).join(' ')}
          srcDoc={html}
          src={html === undefined ? url : undefined}
          onLoad={handleLoad}
          // Scale the page with CSS `zoom`, because a CSS transform would blur small text.
          style={{
            flex: 1,
            minHeight: 0,
            border: 0,
            zoom: html === undefined ? 1 : phoneZoomOf(html, screenWidth),
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ box: { flex: 1, overflow: 'hidden' } });
