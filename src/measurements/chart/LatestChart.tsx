import { useRef } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { colors } from '../../trelliskit/views/theme';
import { type ChartHandle, Echarts } from '../../trelliskit/web/chart';
import { judge, type Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { clockOf, shortDate } from '../times';
import { barOption, newestOf, pressureMarked, pressureOption } from './options';

const judgements = { low: '，偏低', normal: '，正常', high: '，偏高' } as const;

/** The newest measurement in words, for those who can't see the chart. */
function newestInWords(kind: Kind, list: readonly Measurement[]) {
  const newest = list[newestOf(list)];
  if (!newest) return undefined;
  const { time, moment, values } = newest;
  const value = kind.name === 'pressure' ? values.slice(0, 2).join('/') : values[0];
  const when = `${shortDate(time)} ${kind.name === 'sugar' ? moment : clockOf(time)}`;
  return `近期${kind.title}，最新${when}：${value} ${kind.unit}${kind.normal ? judgements[judge(kind, newest)] : ''}`;
}

interface LatestChartProps {
  kind: Kind;
  /** At least one. */
  list: readonly Measurement[];
}

/** How a member's values have developed. A tap marks a measurement of blood pressure. */
export function LatestChart({ kind, list }: LatestChartProps) {
  const chart = useRef<ChartHandle>(null);
  const isPressure = kind.name === 'pressure';
  const mark = ({ dataIndex }: Record<string, unknown>) =>
    chart.current?.setOption(pressureMarked(kind, list, Number(dataIndex)));
  return (
    <Echarts
      ref={chart}
      label={newestInWords(kind, list)}
      height={184}
      option={isPressure ? pressureOption(kind, list) : barOption(kind, list)}
      onPress={isPressure ? mark : undefined}
      renderLoading={() => <ActivityIndicator style={styles.waiting} color={colors.hint} />}
    />
  );
}

const styles = StyleSheet.create({ waiting: { flex: 1 } });
