import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isSameValue, readJson } from '../../rules/json';
import { useMount } from '../../service/hooks';
import { HtmlView, type PageHandle } from '../htmlView';
import type { ChartMessage, ChartOption, ChartOrder, PageFunction } from './messages';
import type { functions } from './page/functions';

export type { ChartOption } from './messages';

type Functions = typeof functions;

/**
 * Creates a reference to a function that runs in the chart's web page. Use the reference in a chart option:
 * `formatter: inPage('textOf', { '1': '空腹' })`.
 */
export const inPage = <K extends keyof Functions>(
  pageFunction: K,
  given: Parameters<Functions[K]>[0],
): PageFunction => ({ pageFunction, given });

export interface ChartHandle {
  setOption(option: ChartOption, notMerge?: boolean, lazyUpdate?: boolean): void;
  clear(): void;
  /**
   * Passes the chart's image to `callback` as a data URL. If several calls are pending, only the last callback is used.
   */
  getImage(callback: (picture: string | null) => void): void;
}

interface EchartsProps {
  option: ChartOption;
  /** The chart's width. Defaults to the width of the parent. */
  width?: number;
  height?: number;
  backgroundColor?: string;
  /** The chart's accessibility label. */
  label?: string;
  /**
   * Identifies the person whose values are shown. When `subject` changes, the chart is hidden until the new values are
   * drawn, so one person's values never appear under another person's name. Change this prop instead of remounting the
   * chart, because a web view is slow to start.
   */
  subject?: string;
  /** Renders a placeholder that is shown until the chart is ready. */
  renderLoading?(): ReactNode;
  /** Called with the pressed data point, in the chart library's event format. */
  onPress?(point: Record<string, unknown>): void;
  ref?: Ref<ChartHandle>;
}

/**
 * Renders a chart in a web view. A new `option` is merged into the previous one. A new `subject` clears the chart
 * first, so that the previous person's values don't remain.
 */
export function Echarts({
  option,
  width,
  height,
  backgroundColor,
  label = '图表',
  subject = '',
  renderLoading,
  onPress,
  ref,
}: EchartsProps) {
  const page = useRef<PageHandle>(null);
  const picture = useRef<(picture: string | null) => void>(undefined);
  const [start] = useState(subject ? {} : option);
  const [html, setHtml] = useState<string>();
  const [loads, setLoads] = useState(0);
  /** The `subject` whose values are currently visible. */
  const [drawn, setDrawn] = useState<string>();
  const send = (order: ChartOrder) => page.current?.send(order);

  useMount(() => {
    // The chart's web page is imported lazily, because it includes the whole chart library. If the import fails, the
    // placeholder stays visible.
    import('./hostPage').then(
      ({ ChartHostPage }) => setHtml(ChartHostPage({ option: start })),
      () => {},
    );
    return undefined;
  });

  // Remember what was last sent to the web page, so that the effect below can skip needless redraws. `option` is
  // compared by content, because screens create a new object on every render.
  const sent = useRef({ subject: '', turn: 0, option: start });
  useEffect(() => {
    const before = sent.current;
    const isOther = subject !== before.subject;
    if (!loads || (!isOther && isSameValue(option, before.option))) return;
    if (isOther) setDrawn(undefined);
    const turn = before.turn + Number(isOther);
    sent.current = { subject, turn, option };
    page.current?.send({ turn, option });
  }, [loads, option, subject]);

  useImperativeHandle(ref, () => ({
    setOption: (next, notMerge = false, lazyUpdate = false) => send({ option: next, notMerge, lazyUpdate }),
    clear: () => send({ clear: true }),
    getImage(callback) {
      picture.current = callback;
      send({ picture: true });
    },
  }));

  const hear = (message: unknown) => {
    const { types, payload } = message as ChartMessage;
    if (types === 'ON_PRESS') onPress?.(readJson(payload, {}) ?? {});
    if (types === 'GET_IMAGE') picture.current?.(payload || null);
    if (types === 'DRAWN' && Number(payload) === sent.current.turn) setDrawn(sent.current.subject);
  };
  const loaded = () => {
    if (!html) return; // ignore the load of the web view's initial empty page
    // The device may reload the web page at any time, and a reloaded page shows only the initial option (`start`).
    // Reset `sent`, so that the effect above sends the current option again.
    sent.current = { ...sent.current, subject: '', option: start };
    setDrawn(subject ? undefined : '');
    setLoads(loads + 1);
  };
  return (
    <View style={{ width, height: height || 400, backgroundColor }}>
      <HtmlView
        html={html}
        scripts
        still
        label={label}
        ref={page}
        hear={hear}
        loaded={loaded}
        style={drawn !== subject && styles.hidden}
      />
      {drawn !== subject && <View style={styles.waiting}>{renderLoading?.()}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  waiting: { ...StyleSheet.absoluteFill },
  hidden: { opacity: 0 },
});
