import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import type { WebPageProps } from '../htmlView';
import { phoneLayout } from '../viewport';

/** A frame that lays a page out as a phone's web view does. */
export function WebPage({ html, url, scripts, hear, loaded, ref }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [screen, setScreen] = useState(Dimensions.get('window').width);
  const { width, scale } = html === undefined ? { width: screen, scale: 1 } : phoneLayout(html, screen);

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
        title="网页"
        sandbox={rights.filter(Boolean).join(' ')}
        srcDoc={html}
        src={html === undefined ? url : undefined}
        onLoad={loaded}
        style={{
          width,
          height: `${100 / scale}%`,
          flexShrink: 0, // it is taller than its place until it is scaled
          border: 0,
          transform: scale === 1 ? undefined : `scale(${scale})`,
          transformOrigin: '0 0',
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ box: { flex: 1, overflow: 'hidden' } });
