import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { View } from 'react-native';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { type MeasurementKind, NO_VALUE_TEXT } from '../kinds';
import type { Measurement, MeasurementDay } from '../measurement';
import { timeOfDay } from '../times';

interface DayCardProps {
  kind: MeasurementKind;
  day: MeasurementDay;
  /** Opens a measurement for editing. Omitted in read-only lists, and after a list has failed to reload. */
  onEdit?(measurement: Measurement): void;
}

export function DayCard({ kind, day, onEdit }: DayCardProps) {
  const themed = useDayStyles();
  return (
    <Card style={themed.card}>
      <Text style={themed.date}>{day.date}</Text>
      {day.measurements.map((measurement, index) => (
        <Pressable
          // biome-ignore lint/suspicious/noArrayIndexKey: two measurements may be identical
          key={index}
          style={[themed.row, index > 0 && themed.withDivider]}
          disabled={!onEdit}
          onPress={() => onEdit?.(measurement)}
          accessibilityRole={onEdit && 'button'}
        >
          <MeasurementRow kind={kind} measurement={measurement} />
          {onEdit && <ChevronRight size={18} color={colors.arrow} />}
        </Pressable>
      ))}
    </Card>
  );
}

function MeasurementRow({ kind, measurement }: { kind: MeasurementKind; measurement: Measurement }) {
  const themed = useDayStyles();
  const { time, periodText, values } = measurement;
  const [firstValue, diastolic, pulse] = values;
  const isPressure = kind.name === 'pressure';
  return (
    <>
      <View>
        <Text style={themed.time}>{timeOfDay(time)}</Text>
        {!!periodText && periodText !== time && <Text style={themed.smallText}>{periodText}</Text>}
      </View>
      <View style={themed.pulseArea}>
        {!!pulse && (
          <>
            <Text style={themed.pulse}>{pulse}</Text>
            <Text style={themed.smallText}>次/分</Text>
          </>
        )}
      </View>
      <Text style={themed.value}>
        {firstValue || NO_VALUE_TEXT}
        {isPressure && (
          <>
            <Text style={themed.slash}>{'\u200a/\u200a'}</Text>
            {diastolic || NO_VALUE_TEXT}
          </>
        )}
        <Text style={themed.smallText}> {kind.unit}</Text>
      </Text>
    </>
  );
}

const useDayStyles = themedStyles(({ primary, tint }) => ({
  card: { paddingTop: 12, paddingBottom: 4 },
  date: {
    alignSelf: 'flex-start',
    overflow: 'hidden',
    paddingHorizontal: 12,
    borderRadius: 13,
    fontSize: 14,
    lineHeight: 26,
    fontWeight: '600',
    color: primary,
    backgroundColor: tint,
  },
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: 4 },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  time: { fontSize: 16, lineHeight: 20 },
  smallText: { fontSize: 13, lineHeight: 18, fontWeight: 'normal', color: colors.secondaryText },
  pulseArea: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'center',
    columnGap: 3,
  },
  pulse: { fontSize: 17, lineHeight: 20, color: colors.secondaryText },
  value: { fontSize: 24, fontWeight: '600' },
  slash: { fontSize: 16, fontWeight: 'normal', color: colors.hint },
}));
