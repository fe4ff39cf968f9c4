import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isSameValue, parseJson } from '../../rules/json';
import { useMount } from '../../service/hooks';
import { HtmlView, type WebPageHandle } from '../htmlView';
import type { ChartCommand, ChartMessage, ChartOption, PageFunction } from './messages';
import type { callbackFactories } from './page/functions';

export type { ChartOption } from './messages';

type Functions = typeof callbackFactories;

/**
 * Creates a reference to a function that runs in the chart's web page. Use the reference in a chart option:
 * `formatter: pageCallback('textOf', { '1': '空腹' })`.
 */
export const pageCallback = <K extends keyof Functions>(
  pageFunction: K,
  argument: Parameters<Functions[K]>[0],
): PageFunction => ({ pageFunction, argument });

export interface ChartHandle {
  setOption(option: ChartOption, notMerge?: boolean, lazyUpdate?: boolean): void;
  clear(): void;
  /**
   * Passes the chart's image to `callback` as a data URL. If several calls are pending, only the last callback is used.
   */
  getImage(callback: (imageUrl: string | null) => void): void;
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
  renderPlaceholder?(): ReactNode;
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
  renderPlaceholder,
  onPress,
  ref,
}: EchartsProps) {
  const webPage = useRef<WebPageHandle>(null);
  const imageCallback = useRef<(imageUrl: string | null) => void>(undefined);
  const [initialOption] = useState(subject ? {} : option);
  const [html, setHtml] = useState<string>();
  const [loadCount, setLoadCount] = useState(0);
  /** The `subject` whose values are currently visible. */
  const [shownSubject, setShownSubject] = useState<string>();
  const send = (command: ChartCommand) => webPage.current?.send(command);

  useMount(() => {
    // The chart's web page is imported lazily, because it includes the whole chart library. If the import fails, the
    // placeholder stays visible.
    import('./chartPage').then(
      ({ createChartPage }) => setHtml(createChartPage({ option: initialOption })),
      () => {},
    );
    return undefined;
  });

  // Remember what was last sent to the web page, so that the effect below can skip needless redraws. `option` is
  // compared by content, because screens create a new object on every render.
  const lastSent = useRef({ subject: '', subjectNumber: 0, option: initialOption });
  useEffect(() => {
    const previous = lastSent.current;
    const isNewSubject = subject !== previous.subject;
    if (!loadCount || (!isNewSubject && isSameValue(option, previous.option))) return;
    if (isNewSubject) setShownSubject(undefined);
    const subjectNumber = previous.subjectNumber + Number(isNewSubject);
    lastSent.current = { subject, subjectNumber, option };
    webPage.current?.send({ subjectNumber, option });
  }, [loadCount, option, subject]);

  useImperativeHandle(ref, () => ({
    setOption: (newOption, notMerge = false, lazyUpdate = false) =>
      send({ option: newOption, notMerge, lazyUpdate }),
    clear: () => send({ clear: true }),
    getImage(callback) {
      imageCallback.current = callback;
      send({ getImage: true });
    },
  }));

  const onMessage = (message: unknown) => {
    const { types, payload } = message as ChartMessage;
    if (types === 'ON_PRESS') onPress?.(parseJson(payload, {}) ?? {});
    if (types === 'GET_IMAGE') imageCallback.current?.(payload || null);
    if (types === 'DRAWN' && Number(payload) === lastSent.current.subjectNumber)
      setShownSubject(lastSent.current.subject);
  };
  const onLoad = () => {
    if (!html) return; // ignore the load of the web view's initial empty page
    // The device may reload the web page at any time, and a reloaded page shows only the initial option
    // (`initialOption`). Reset `lastSent`, so that the effect above sends the current option again.
    lastSent.current = { ...lastSent.current, subject: '', option: initialOption };
    setShownSubject(subject ? undefined : '');
    setLoadCount(loadCount + 1);
  };
  return (
    <View style={{ width, height: height || 400, backgroundColor }}>
      <HtmlView
        html={html}
        javaScriptEnabled
        disableScroll
        label={label}
        ref={webPage}
        onMessage={onMessage}
        onLoad={onLoad}
        style={shownSubject !== subject && styles.hidden}
      />
      {shownSubject !== subject && <View style={styles.placeholder}>{renderPlaceholder?.()}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  placeholder: { ...StyleSheet.absoluteFill },
  hidden: { opacity: 0 },
});
