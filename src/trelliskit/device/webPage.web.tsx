import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import type { WebPageProps } from '../htmlView';
import { phoneZoom } from '../viewport';

/** A frame that lays a page out as a phone's web view does. */
export function WebPage({ html, url, scripts, label = '网页', hear, loaded, ref }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [screen, setScreen] = useState(Dimensions.get('window').width);

  useImperativeHandle(ref, () => ({
    send: message => frame.current?.contentWindow?.postMessage(JSON.stringify(message), '*'),
  }));
  useEffect(() => {
    if (!hear || !globalThis.addEventListener) return;
    const listen = ({ source, data }: MessageEvent) => {
      if (source && source === frame.current?.contentWindow) hear(String(data));
    };
    globalThis.addEventListener('message', listen);
    return () => globalThis.removeEventListener('message', listen);
  }, [hear]);

  const rights = [scripts && 'allow-scripts', html === undefined && 'allow-same-origin allow-forms'];
  return (
    <View style={styles.box} onLayout={({ nativeEvent }) => setScreen(nativeEvent.layout.width)}>
      <iframe
        ref={frame}
        title={label}
        sandbox={rights.filter(Boolean).join(' ')}
        srcDoc={html}
        src={html === undefined ? url : undefined}
        onLoad={loaded}
        // Unlike a transform, zoom keeps small print sharp.
        style={{ flex: 1, border: 0, zoom: html === undefined ? 1 : phoneZoom(html, screen) }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ box: { flex: 1, overflow: 'hidden' } });
