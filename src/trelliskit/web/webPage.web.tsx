import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import type { WebPageProps } from './pageProps';
import { isFrom, originsOf } from './policy';
import { phoneZoom } from './viewport';

/** A browser ends the process of sandboxed pages with the last of them. This one keeps it for the next. */
function keepProcess() {
  const id = 'sandbox';
  if (!globalThis.document || document.getElementById(id)) return;
  const frame = document.createElement('iframe');
  Object.assign(frame, { id, hidden: true, srcdoc: '' });
  frame.sandbox.add('allow-scripts');
  document.body.append(frame);
}

/** A frame that lays a page out as a phone's web view does. */
export function WebPage({ html, url, scripts, label = '网页', hear, ref, ...told }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const at = useRef<string>(undefined);
  const [screen, setScreen] = useState(Dimensions.get('window').width);

  useImperativeHandle(ref, () => ({
    send(message) {
      const [origin] = originsOf(url);
      const to = html === undefined ? origin || '/' : '*'; // a page given as text has no origin to name
      frame.current?.contentWindow?.postMessage(JSON.stringify(message), to);
    },
  }));
  useEffect(() => {
    if (!hear || !globalThis.addEventListener) return;
    const listen = ({ source, origin, data }: MessageEvent) => {
      if (source && source === frame.current?.contentWindow && isFrom(origin, url)) hear(String(data));
    };
    globalThis.addEventListener('message', listen);
    return () => globalThis.removeEventListener('message', listen);
  }, [hear, url]);

  useEffect(keepProcess, []);

  const arrive = () => {
    const left = html !== undefined && at.current === html;
    at.current = html;
    if (left) return told.lost();
    told.drawn();
    told.loaded();
  };

  const rights = [scripts && 'allow-scripts', html === undefined && 'allow-same-origin allow-forms'];
  return (
    <View style={styles.box} onLayout={({ nativeEvent }) => setScreen(nativeEvent.layout.width)}>
      {html !== '' && (
        <iframe
          key={html} // a page in the same frame would become a step back in the browser's history
          ref={frame}
          title={label}
          sandbox={rights.filter(Boolean).join(' ')}
          srcDoc={html}
          src={html === undefined ? url : undefined}
          onLoad={arrive}
          // Unlike a transform, zoom keeps small print sharp.
          style={{ flex: 1, minHeight: 0, border: 0, zoom: html === undefined ? 1 : phoneZoom(html, screen) }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ box: { flex: 1, overflow: 'hidden' } });
