import { useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { type ChartHandle, Echarts } from '../../trelliskit/web/chart';
import { judge, type Kind, valueText } from '../kinds';
import type { Measurement } from '../measurement';
import { barOption, judgements, newestOf, pressureMarked, pressureOption, whenOf } from './options';

/** Describes the newest measurement for screen readers. */
function newestInWords(kind: Kind, list: readonly Measurement[]) {
  const newest = list[newestOf(list)];
  if (!newest) return undefined;
  const judgement = judge(kind, newest);
  const when = whenOf(kind, newest).join(' ');
  const word = judgement ? `，${judgements[judgement].word}` : '';
  return `近期${kind.title}，最新${when}：${valueText(kind, newest)} ${kind.unit}${word}`;
}

interface LatestChartProps {
  kind: Kind;
  /** The member's patient ID. */
  pid: string;
  /**
   * The measurements, or `undefined` while they load. The chart mounts without waiting for the measurements, because
   * its web view is slow to start.
   */
  list?: readonly Measurement[];
}

/** Shows the newest measurement as a placeholder until the chart has rendered. */
function Newest({ kind, list }: { kind: Kind; list: readonly Measurement[] }) {
  const newest = list[newestOf(list)];
  if (!newest) return <ActivityIndicator style={styles.waiting} color={colors.hint} />;
  const judgement = judge(kind, newest);
  const { text, mark } = judgement ? judgements[judgement] : { text: colors.text, mark: '' };
  return (
    <View style={[styles.waiting, styles.newest]}>
      <Text style={[styles.value, { color: text }]}>
        {valueText(kind, newest)}
        {mark}
        <Text style={styles.word}> {kind.unit}</Text>
      </Text>
      <Text style={styles.word}>{whenOf(kind, newest).join(' ')}</Text>
    </View>
  );
}

/** Shows a chart of a member's recent measurements. Tapping a blood pressure measurement highlights it. */
export function LatestChart({ kind, pid, list = [] }: LatestChartProps) {
  const chart = useRef<ChartHandle>(null);
  const isPressure = kind.name === 'pressure';
  const mark = ({ dataIndex }: Record<string, unknown>) =>
    chart.current?.setOption(pressureMarked(kind, list, Number(dataIndex)));
  return (
    <>
      <Echarts
        ref={chart}
        subject={pid}
        label={newestInWords(kind, list)}
        height={isPressure ? 192 : 170}
        option={!list.length ? {} : isPressure ? pressureOption(kind, list) : barOption(kind, list)}
        onPress={isPressure ? mark : undefined}
        renderPlaceholder={() => <Newest kind={kind} list={list} />}
      />
      {kind.normal && <Legend />}
    </>
  );
}

/** Explains the colours of the bars. */
const Legend = () => (
  <View style={styles.legend}>
    {Object.values(judgements).map(({ word, color }) => (
      <View key={word} style={styles.judgement}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text style={styles.word}>{word}</Text>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  waiting: { ...StyleSheet.absoluteFill },
  newest: { alignItems: 'center', justifyContent: 'center', gap: 4 },
  value: { fontSize: 34, lineHeight: 42, fontWeight: '600' },
  legend: { flexDirection: 'row', justifyContent: 'center', gap: 20, marginTop: 8 },
  judgement: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  word: { fontSize: 13, fontWeight: 'normal', color: colors.secondaryText },
});
