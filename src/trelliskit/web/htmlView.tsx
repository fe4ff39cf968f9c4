import { type Ref, useEffect, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { WebPage } from '../device/webPage';
import { readJson } from '../rules/json';
import { FailedView, LoadingCanBack } from '../views/states';

export interface PageHandle {
  /** Hands a record to the page, which hears it as a `message` event with JSON text. */
  send(message: unknown): void;
}

interface PageSource {
  /** A whole page's markup. */
  html?: string;
  /** Or the address of one. */
  url?: string;
  /** Only for pages of our own: what hospitals send is shown, not run. */
  scripts?: boolean;
  /** It doesn't scroll by itself, so that a drag on it moves the screen around it. */
  still?: boolean;
  /** What a screen reader calls the page. */
  label?: string;
  ref?: Ref<PageHandle>;
}

/** What the device's web view has to do. */
export interface WebPageProps extends PageSource {
  hear?(text: string): void;
  loaded(): void;
  failed(): void;
  /** The device has thrown the page away to save memory. */
  lost(): void;
}

interface HtmlViewProps extends PageSource, Pick<ViewProps, 'style'> {
  /** Hears what the page says, as the record that it sent. */
  hear?(message: unknown): void;
  loaded?(): void;
}

const noAnswer = { ok: false, code: '', message: '' } as const;

/** A page of HTML, as large as its place. It can be zoomed by hand. */
export function HtmlView({ html, url, hear, loaded, style, ...page }: HtmlViewProps) {
  const [run, setRun] = useState(0);
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  // biome-ignore lint/correctness/useExhaustiveDependencies: another page starts afresh
  useEffect(() => setState('loading'), [html, url]);
  if (state === 'failed') return <FailedView failed={noAnswer} retry={() => setState('loading')} />;
  return (
    <View style={[styles.page, style]}>
      <WebPage
        {...page}
        key={run}
        html={html}
        url={url}
        hear={hear && (text => hear(readJson(text, text)))}
        loaded={() => {
          setState('shown');
          loaded?.();
        }}
        failed={() => setState('failed')}
        lost={() => setRun(run + 1)}
      />
      {state === 'loading' && html === undefined && (
        <View style={styles.waiting}>
          <LoadingCanBack />
        </View>
      )}
    </View>
  );
}

/** What a hospital has written, as a page of the phone's width. */
export const pageOf = (content = '') => `<!doctype html>
<html lang="zh"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1">
<style>body{margin:16px;-webkit-text-size-adjust:none}</style>
</head><body><div>${content}</div></body></html>`;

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
  waiting: { ...StyleSheet.absoluteFill },
});
