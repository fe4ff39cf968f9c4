import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Load } from '../../trelliskit/screens/load';
import { ErrorBanner } from '../../trelliskit/screens/states';
import { Card } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { LatestChart } from '../chart/LatestChart';
import type { MeasurementKind } from '../kinds';
import type { Measurement } from '../measurement';

interface LatestMeasurementsCardProps {
  kind: MeasurementKind;
  pid: string;
  latestMeasurements: Load<Measurement[]>;
  /**
   * Opens the full list of measurements. Without this prop, the link to that list is hidden. The parent omits the prop
   * while this card or a card above it is loading, because the link could move just as the user taps it.
   */
  onOpenList?(): void;
}

export function LatestMeasurementsCard({
  kind,
  pid,
  latestMeasurements,
  onOpenList,
}: LatestMeasurementsCardProps) {
  const { data, failure, loading, reload } = latestMeasurements;
  return (
    <Card style={styles.card}>
      <Heading text={`近期${kind.title}`}>
        <View style={styles.linkArea}>
          {onOpenList && (
            <Pressable
              style={styles.link}
              hitSlop={8}
              onPress={onOpenList}
              accessibilityRole="button"
              accessibilityLabel={`${kind.title}记录详情`}
            >
              <Text style={styles.linkText}>记录详情</Text>
              <ChevronRight size={14} color={colors.arrow} />
            </Pressable>
          )}
        </View>
      </Heading>
      {failure && <ErrorBanner failure={failure} onRetry={reload} loading={loading} />}
      {(data || !failure) && <LatestChart kind={kind} pid={pid} measurements={data} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { paddingTop: 14, paddingBottom: 12, overflow: 'hidden' },
  linkArea: { height: 28 },
  link: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingLeft: 12,
    paddingRight: 8,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: colors.border,
  },
  linkText: { fontSize: 13, color: colors.secondaryText },
});
