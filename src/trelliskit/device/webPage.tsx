import { useImperativeHandle, useMemo, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import type { WebPageProps } from '../web/htmlView';

export function WebPage({ html, url = '', scripts, still, label, hear, ref, ...told }: WebPageProps) {
  const view = useRef<WebView>(null);
  const source = useMemo(() => (html === undefined ? { uri: url } : { html }), [html, url]);
  useImperativeHandle(ref, () => ({
    send: message =>
      view.current?.injectJavaScript(
        `window.postMessage(${JSON.stringify(JSON.stringify(message))},'*');true`,
      ),
  }));
  return (
    <WebView
      ref={view}
      source={source}
      style={styles.page}
      accessibilityLabel={label}
      javaScriptEnabled={!!scripts}
      setSupportMultipleWindows={false}
      textZoom={100}
      onMessage={hear && (({ nativeEvent }) => hear(nativeEvent.data))}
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
