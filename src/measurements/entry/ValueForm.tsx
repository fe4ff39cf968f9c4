import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormGroup } from '../../trelliskit/form';
import { pickTime, pickWheels } from '../../trelliskit/overlay/wheels';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { Kind, Value } from '../kinds';
import type { Measurement } from '../measurement';
import { pointAt } from '../times';
import { PointChoice } from './PointChoice';

interface ValueFormProps {
  kind: Kind;
  measurement: Measurement;
  /** Given what stands there by then: a meter may have read something while a wheel was open. */
  change(to: (now: Measurement) => Measurement): void;
}

/** Where the columns open: at the value, or where they were left when it isn't on them. */
function placesOf({ columns, start }: Value, value: string, left = start): readonly string[] {
  if (columns.length === 1) return columns[0]?.includes(value) ? [value] : start;
  if (!value) return left;
  const [whole = '', tenth = '0'] = value.split('.');
  return [whole, `.${tenth}`].map((part, place) =>
    columns[place]?.includes(part) ? part : (left[place] ?? ''),
  );
}

/** What was measured and when; each value is turned to, none is typed. */
export function ValueForm({ kind, measurement, change }: ValueFormProps) {
  const service = useService();
  const { values, time, point } = measurement;
  const left = useRef<readonly string[]>(undefined);
  const chooseValue = async (index: number, value: Value) => {
    const places = placesOf(value, values[index] ?? '', left.current);
    const chosen = await pickWheels(service, value.columns, places, value.label, at => {
      left.current = at;
    });
    if (!chosen) return;
    change(now => ({
      ...now,
      values: now.values.map((known, i) => (i === index ? chosen.join('') : known)),
    }));
  };
  const chooseTime = async () => {
    const chosen = await pickTime(service, time, '测量时间');
    if (chosen) change(now => ({ ...now, time: chosen, point: pointAt(chosen) }));
  };
  const [only, more] = kind.values;
  return (
    <>
      {only && !more ? (
        <LargeValue kind={only} value={values[0]} press={() => chooseValue(0, only)} />
      ) : (
        <FormGroup>
          {kind.values.map((value, index) => (
            <ValueRow
              key={value.label}
              kind={value}
              value={values[index]}
              press={() => chooseValue(index, value)}
            />
          ))}
        </FormGroup>
      )}
      <FormGroup>
        <ChosenRow label="测量时间" press={chooseTime}>
          <Text style={styles.time}>{time}</Text>
        </ChosenRow>
        {kind.name === 'sugar' && (
          <PointChoice chosen={point} choose={chosen => change(now => ({ ...now, point: chosen }))} />
        )}
      </FormGroup>
    </>
  );
}

interface ValueProps {
  kind: Value;
  value?: string;
  press(): void;
}

/** The one value that somebody came to enter. */
const LargeValue = ({ kind: { label, unit }, value, press }: ValueProps) => (
  <Card press={() => void press()}>
    <Text style={styles.label}>{label}</Text>
    <View style={styles.large}>
      <Text style={[styles.largeValue, !value && styles.none]}>{value || '请选择'}</Text>
      <Text style={[styles.unit, styles.largeUnit]}>{unit}</Text>
      <ChevronRight style={styles.arrow} size={18} color={colors.arrow} />
    </View>
  </Card>
);

const ValueRow = ({ kind: { label, unit, missing }, value, press }: ValueProps) => (
  <ChosenRow label={label} hint={missing ? undefined : '选填'} press={press}>
    <Text style={[styles.value, !value && styles.none]}>{value || '请选择'}</Text>
    <Text style={styles.unit}>{unit}</Text>
  </ChosenRow>
);

interface ChosenRowProps {
  label: string;
  hint?: string;
  press(): void;
  children: ReactNode;
}

const ChosenRow = ({ label, hint, press, children }: ChosenRowProps) => (
  <Pressable style={styles.row} onPress={() => void press()} accessibilityRole="button">
    <Text style={styles.label}>{label}</Text>
    {!!hint && <Text style={styles.optional}>{hint}</Text>}
    {children}
    <ChevronRight size={18} color={colors.arrow} />
  </Pressable>
);

const styles = StyleSheet.create({
  label: { lineHeight: 22, color: colors.second },
  large: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'center', gap: 8 },
  largeValue: { fontSize: 62, lineHeight: 76, fontWeight: '700' },
  none: { fontSize: 20, fontWeight: '400', color: colors.hint },
  unit: { minWidth: 42, fontSize: 15, color: colors.second },
  largeUnit: { fontSize: 17 },
  arrow: { position: 'absolute', right: 0, top: 29 },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8 },
  optional: { fontSize: 13, color: colors.hint },
  time: { flex: 1, fontSize: 16, textAlign: 'right' },
  value: { flex: 1, fontSize: 26, fontWeight: '700', textAlign: 'right' },
});
