import { useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { colors } from '../../trelliskit/views/theme';
import { type ChartHandle, Echarts } from '../../trelliskit/web/chart';
import { judge, type Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { barOption, newestOf, pressureMarked, pressureOption, whenOf } from './options';

const judgements = { low: '，偏低', normal: '，正常', high: '，偏高' } as const;

/** The newest measurement in words, for those who can't see the chart. */
function newestInWords(kind: Kind, list: readonly Measurement[]) {
  const newest = list[newestOf(list)];
  if (!newest) return undefined;
  const value = newest.values.slice(0, kind.name === 'pressure' ? 2 : 1).join('/');
  const judgement = judge(kind, newest);
  const when = whenOf(kind, newest).join(' ');
  return `近期${kind.title}，最新${when}：${value || '--'} ${kind.unit}${judgement ? judgements[judgement] : ''}`;
}

interface LatestChartProps {
  kind: Kind;
  /** The member's. */
  pid: string;
  /** The chart's page takes its time to start, so it does while the measurements are still on their way. */
  list?: readonly Measurement[];
}

const Waiting = () => <ActivityIndicator style={styles.waiting} color={colors.hint} />;

/** How a member's values have developed. A tap marks a measurement of blood pressure. */
export function LatestChart({ kind, pid, list = [] }: LatestChartProps) {
  const chart = useRef<ChartHandle>(null);
  const isPressure = kind.name === 'pressure';
  const mark = ({ dataIndex }: Record<string, unknown>) =>
    chart.current?.setOption(pressureMarked(kind, list, Number(dataIndex)));
  const isThere = list.length > 0;
  return (
    <View>
      <Echarts
        ref={chart}
        subject={pid}
        label={newestInWords(kind, list)}
        height={isPressure ? 192 : 170}
        option={!isThere ? {} : isPressure ? pressureOption(kind, list) : barOption(kind, list)}
        onPress={isPressure ? mark : undefined}
        renderLoading={() => isThere && <Waiting />}
      />
      {!isThere && <Waiting />}
    </View>
  );
}

const styles = StyleSheet.create({ waiting: { ...StyleSheet.absoluteFill } });
