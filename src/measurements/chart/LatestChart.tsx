import { useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { type ChartHandle, type ChartOption, Echarts } from '../../trelliskit/web/chart';
import { type MeasurementKind, measurementRatingOf, valueText } from '../kinds';
import type { Measurement } from '../measurement';
import {
  barOptionOf,
  dateAndTimeOf,
  newestIndexOf,
  pressureHighlightOptionOf,
  pressureOptionOf,
  ratingStyles,
} from './options';

/** Describes the newest measurement for screen readers. */
function newestMeasurementText(kind: MeasurementKind, measurements: readonly Measurement[]) {
  const newestMeasurement = measurements[newestIndexOf(measurements)];
  if (!newestMeasurement) return undefined;
  const rating = measurementRatingOf(kind, newestMeasurement);
  const timeText = dateAndTimeOf(kind, newestMeasurement).join(' ');
  const ratingText = rating ? `，${ratingStyles[rating].label}` : '';
  return `近期${kind.title}，最新${timeText}：${valueText(kind, newestMeasurement)} ${kind.unit}${ratingText}`;
}

function chartOptionOf(kind: MeasurementKind, measurements: readonly Measurement[]): ChartOption {
  if (!measurements.length) return {};
  return kind.name === 'pressure' ? pressureOptionOf(kind, measurements) : barOptionOf(kind, measurements);
}

interface LatestChartProps {
  kind: MeasurementKind;
  pid: string;
  /**
   * The measurements, or `undefined` while they load. The chart mounts without waiting for the measurements, because
   * its web view is slow to start.
   */
  measurements?: readonly Measurement[];
}

/** Shows the newest measurement as a placeholder until the chart has rendered. */
function NewestMeasurement({
  kind,
  measurements,
}: {
  kind: MeasurementKind;
  measurements: readonly Measurement[];
}) {
  const newestMeasurement = measurements[newestIndexOf(measurements)];
  if (!newestMeasurement) return <ActivityIndicator style={styles.placeholder} color={colors.hint} />;
  return (
    <View style={[styles.placeholder, styles.newestMeasurement]}>
      <Text style={styles.value}>
        {valueText(kind, newestMeasurement)}
        <Text style={styles.smallText}> {kind.unit}</Text>
      </Text>
      <Text style={styles.smallText}>{dateAndTimeOf(kind, newestMeasurement).join(' ')}</Text>
    </View>
  );
}

/** Shows a chart of a member's recent measurements. Tapping a blood pressure measurement highlights it. */
export function LatestChart({ kind, pid, measurements = [] }: LatestChartProps) {
  const chart = useRef<ChartHandle>(null);
  const isPressure = kind.name === 'pressure';
  const highlightMeasurement = ({ dataIndex }: Record<string, unknown>) =>
    chart.current?.setOption(pressureHighlightOptionOf(kind, measurements, Number(dataIndex)));
  return (
    <>
      <Echarts
        ref={chart}
        subject={pid}
        label={newestMeasurementText(kind, measurements)}
        height={isPressure ? 192 : 170}
        option={chartOptionOf(kind, measurements)}
        onPress={isPressure ? highlightMeasurement : undefined}
        renderPlaceholder={() => <NewestMeasurement kind={kind} measurements={measurements} />}
      />
      {kind.normalRangeOf && <Legend />}
    </>
  );
}

const Legend = () => (
  <View style={styles.legend}>
    {Object.values(ratingStyles).map(({ label, barColor }) => (
      <View key={label} style={styles.legendItem}>
        <View style={[styles.dot, { backgroundColor: barColor }]} />
        <Text style={styles.smallText}>{label}</Text>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  placeholder: { ...StyleSheet.absoluteFill },
  newestMeasurement: { alignItems: 'center', justifyContent: 'center', gap: 4 },
  value: { fontSize: 34, lineHeight: 42, fontWeight: '600' },
  legend: { flexDirection: 'row', justifyContent: 'center', gap: 20, marginTop: 8 },
  legendItem: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  smallText: { fontSize: 13, fontWeight: 'normal', color: colors.secondaryText },
});
