import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isSameValue, readJson } from '../../rules/json';
import { useMount } from '../../service/hooks';
import { HtmlView, type PageHandle } from '../htmlView';
import type { ChartMessage, ChartOption, ChartOrder, PageFunction } from './messages';
import type { functions } from './page/functions';

export type { ChartOption } from './messages';

type Functions = typeof functions;

/** Names a function of the page in an option: `formatter: inPage('textOf', { '1': '空腹' })`. */
export const inPage = <K extends keyof Functions>(
  pageFunction: K,
  given: Parameters<Functions[K]>[0],
): PageFunction => ({ pageFunction, given });

export interface ChartHandle {
  setOption(option: ChartOption, notMerge?: boolean, lazyUpdate?: boolean): void;
  clear(): void;
  /** Hands over the chart's picture as a data address; of several calls under way only the last is answered. */
  getImage(callback: (picture: string | null) => void): void;
}

interface EchartsProps {
  option: ChartOption;
  /** As wide as its place when not given. */
  width?: number;
  height?: number;
  backgroundColor?: string;
  /** What a screen reader says in its place. */
  label?: string;
  /**
   * Whose values it shows. A page that draws takes long to start, so one stays for all; the values of one are never
   * in sight under the name of the next.
   */
  subject?: string;
  /** Stands in the chart's place until it is drawn. */
  renderLoading?(): ReactNode;
  /** Hears which point was pressed, as the chart library describes it. */
  onPress?(point: Record<string, unknown>): void;
  ref?: Ref<ChartHandle>;
}

/** A chart. Another `option` is merged into the one that it shows. */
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
  /** Whose values are in sight. */
  const [drawn, setDrawn] = useState<string>();
  const send = (order: ChartOrder) => page.current?.send(order);

  useMount(() => {
    // It brings the chart library along, which no screen waits for. If it never comes, what stands in its place stays.
    import('./hostPage').then(
      ({ ChartHostPage }) => setHtml(ChartHostPage({ option: start })),
      () => {},
    );
    return undefined;
  });

  // Screens make their options anew each time they draw, so only a difference counts.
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
    if (!html) return; // a web view starts empty
    // Also after the device has thrown the page away and loaded it again.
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
