import { type ReactElement, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { parseJson } from '../rules/json';
import { ErrorView, LoadingCanBack } from '../screens/states';
import { colors } from '../views/theme';
import type { SharedWebPageProps } from './pageProps';
import { NO_FRAMES_OR_FORMS_POLICY, withoutRefresh } from './policy';
import { WebPage } from './webPage';

export type { WebPageHandle } from './pageProps';

interface HtmlViewProps extends SharedWebPageProps, Pick<ViewProps, 'style'> {
  /**
   * Receives the page's messages, parsed if they are JSON. If `url` is set, only messages from that site are received.
   */
  onMessage?(message: unknown): void;
  onLoad?(pageUrl?: string): void;
  /** A placeholder shown until the requested page is rendered. The placeholder hides any previous page. */
  placeholder?: ReactElement;
}

const noResponse = { ok: false, code: '', message: '' } as const;

/** Shows an HTML string or a URL in a web view that fills its parent. */
export function HtmlView({ html, url, onMessage, onLoad, placeholder, style, ...pageProps }: HtmlViewProps) {
  const [reloadCount, setReloadCount] = useState(0);
  const source = html ?? url;
  const [renderState, setRenderState] = useState<{ source?: string; failed?: boolean }>({});
  const isWaiting = source === undefined || renderState.source !== source;
  const markRendered = () => setRenderState({ source });
  if (renderState.failed && !isWaiting)
    return <ErrorView failure={noResponse} onRetry={() => setRenderState({})} />;
  const cover = isWaiting && (placeholder ?? (url !== undefined && <LoadingCanBack />));
  return (
    <View style={[styles.page, style]}>
      <View style={styles.page} aria-hidden={!!cover}>
        <WebPage
          {...pageProps}
          key={reloadCount}
          // When there is nothing to show, load an empty page (`''`) instead of unmounting the web view, because a web
          // view is slow to start.
          html={url === undefined ? (html ?? '') : undefined}
          url={url}
          onMessage={onMessage && (text => onMessage(parseJson(text, text)))}
          onRender={markRendered}
          onLoad={pageUrl => {
            if (url !== undefined) markRendered();
            onLoad?.(pageUrl);
          }}
          onError={() => setRenderState({ source, failed: true })}
          onReloadNeeded={() => setReloadCount(reloadCount + 1)}
        />
      </View>
      {cover && <View style={styles.cover}>{cover}</View>}
    </View>
  );
}

/** Wraps a hospital's HTML in a page that fits the phone's width. `head` is trusted markup from our own code. */
export const createHtmlPage = (content = '', head = '') => `<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta http-equiv="Content-Security-Policy" content="${NO_FRAMES_OR_FORMS_POLICY}">
<style>body{margin:16px;-webkit-text-size-adjust:none}</style>${head}
</head><body><div>${withoutRefresh(content)}</div></body></html>`;

interface MyWebViewProps extends Pick<ViewProps, 'style'> {
  dataString?: string;
  url?: string;
  js?: boolean;
  viewPort?: boolean;
  viewMode?: boolean;
  SupportZoom?: boolean;
  ZoomControls?: boolean;
  DisplayZoomControls?: boolean;
}

/** `HtmlView` under its established name, with the established props. The viewport and zoom props have no effect. */
export const MyWebView = ({ dataString, url, js, style }: MyWebViewProps) => (
  <HtmlView html={dataString} url={url} javaScriptEnabled={js} style={style} />
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: colors.page },
});
