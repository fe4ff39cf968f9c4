import { type ReactElement, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { readJson } from '../rules/json';
import { FailedView, LoadingCanBack } from '../screens/states';
import { colors } from '../views/theme';
import type { PageSource } from './pageProps';
import { NO_NAVIGATION_POLICY, withoutRefresh } from './policy';
import { WebPage } from './webPage';

export type { PageHandle } from './pageProps';

interface HtmlViewProps extends PageSource, Pick<ViewProps, 'style'> {
  /** Hears what the page says, as the record that it sent; never what a page of another origin says. */
  hear?(message: unknown): void;
  loaded?(address?: string): void;
  /** Hides the page until it is drawn, and also the one before it. Without `html` it waits for that. */
  waiting?: ReactElement;
}

const noAnswer = { ok: false, code: '', message: '' } as const;

/** A page of HTML, as large as its place. It can be zoomed by hand. */
export function HtmlView({ html, url, hear, loaded, waiting, style, ...page }: HtmlViewProps) {
  const [run, setRun] = useState(0);
  const wanted = html ?? url;
  const [shown, setShown] = useState<{ page?: string; failed?: boolean }>({});
  const isWaiting = wanted === undefined || shown.page !== wanted;
  const show = () => setShown({ page: wanted });
  if (shown.failed && !isWaiting) return <FailedView failed={noAnswer} retry={() => setShown({})} />;
  const cover = isWaiting && (waiting ?? (url !== undefined && <LoadingCanBack />));
  return (
    <View style={[styles.page, style]}>
      <View style={styles.page} aria-hidden={!!cover}>
        <WebPage
          {...page}
          key={run}
          // A web view takes long to start, so one stays for all pages, and is empty until there is one.
          html={url === undefined ? (html ?? '') : undefined}
          url={url}
          hear={hear && (text => hear(readJson(text, text)))}
          drawn={show}
          loaded={address => {
            if (url !== undefined) show();
            loaded?.(address);
          }}
          failed={() => setShown({ page: wanted, failed: true })}
          lost={() => setRun(run + 1)}
        />
      </View>
      {cover && <View style={styles.waiting}>{cover}</View>}
    </View>
  );
}

/** What a hospital has written, as a page of the phone's width; `head` is ours. */
export const htmlPage = (content = '', head = '') => `<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta http-equiv="Content-Security-Policy" content="${NO_NAVIGATION_POLICY}">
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

/** The web view under the names of the host's own; every page can be zoomed, none shows buttons for it. */
export const MyWebView = ({ dataString, url, js, style }: MyWebViewProps) => (
  <HtmlView html={dataString} url={url} scripts={js} style={style} />
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  waiting: { ...StyleSheet.absoluteFill, backgroundColor: colors.page },
});
