import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Field, type FieldError, FormGroup } from '../../trelliskit/form';
import { pickTime, pickWheels } from '../../trelliskit/overlay/wheels';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { whenOf } from '../chart/options';
import { type Kind, type Value, valueText } from '../kinds';
import type { Measurement } from '../measurement';
import { pointAt } from '../times';
import { PointChoice } from './PointChoice';

/** Identifies a form field: either 'time', or the index of a measured value in `Kind.values`. */
export type Filled = `${number}` | 'time';

interface ValueFormProps {
  kind: Kind;
  measurement: Measurement;
  /** The latest existing measurement, shown for reference. */
  last?: Measurement;
  /**
   * Updates the measurement with an updater function, like React's `setState`. An updater is needed because a meter
   * reading may change the measurement while a picker is open.
   */
  change(to: (now: Measurement) => Measurement): void;
  faultAt(filled: Filled): FieldError | undefined;
}

/**
 * Returns the option to preselect on each picker wheel, so that the picker opens at `value`. If the wheels don't offer
 * `value`, there is a fallback:
 * - A picker with one wheel opens at its default option (`start`).
 * - With two wheels, each wheel that doesn't offer its part of `value` opens where the user last left it (`left`).
 */
function placesOf({ columns, start }: Value, value: string, left = start): readonly string[] {
  if (columns.length === 1) return columns[0]?.includes(value) ? [value] : start;
  if (!value) return left;
  // The picker has two wheels: one for the whole number and one for the tenths.
  const [whole = '', tenth = '0'] = value.split('.');
  return [whole, `.${tenth}`].map((part, index) =>
    columns[index]?.includes(part) ? part : (left[index] ?? ''),
  );
}

/** Shows a measurement's values and time. Values are chosen with picker wheels, never typed. */
export function ValueForm({ kind, measurement, last, change, faultAt }: ValueFormProps) {
  const service = useService();
  const { values, time, point } = measurement;
  const left = useRef<readonly string[]>(undefined);
  const chooseValue = async (index: number, value: Value) => {
    const places = placesOf(value, values[index] ?? '', left.current);
    const selected = await pickWheels(service, value.columns, places, value.label, at => {
      left.current = at;
    });
    if (!selected) return;
    change(now => ({
      ...now,
      values: now.values.map((known, i) => (i === index ? selected.join('') : known)),
    }));
  };
  const chooseTime = async () => {
    const selected = await pickTime(service, time, '测量时间');
    if (selected) change(now => ({ ...now, time: selected, point: pointAt(selected) }));
  };
  const fields = kind.values.map((value, index) => ({
    kind: value,
    value: values[index],
    onPress: () => chooseValue(index, value),
    error: faultAt(`${index}`),
  }));
  const main = fields.filter(field => field.kind.missing);
  return (
    <>
      <Card>
        <View style={styles.main}>
          {main.map(field => (
            <LargeValue key={field.kind.label} {...field} beside={main.length > 1} />
          ))}
        </View>
        {last && (
          <Text style={styles.last}>
            {`上次 ${valueText(kind, last)} ${kind.unit}，${whenOf(kind, last).join(' ')}`}
          </Text>
        )}
      </Card>
      <FormGroup>
        {fields
          .filter(field => !main.includes(field))
          .map(({ kind: { label, unit }, value, onPress }) => (
            <ChosenRow key={label} label={label} hint="选填" onPress={onPress}>
              <Text style={[styles.value, !value && styles.none]}>{value || '请选择'}</Text>
              <Text style={styles.unit}>{unit}</Text>
            </ChosenRow>
          ))}
        <Field error={faultAt('time')}>
          <ChosenRow label="测量时间" onPress={chooseTime}>
            <Text style={styles.time}>{withoutSeconds(time)}</Text>
          </ChosenRow>
        </Field>
        {kind.name === 'sugar' && (
          <PointChoice selected={point} choose={selected => change(now => ({ ...now, point: selected }))} />
        )}
      </FormGroup>
    </>
  );
}

interface LargeValueProps {
  kind: Value;
  value?: string;
  onPress(): void;
  error?: FieldError;
  /** Whether another value is shown next to this value. */
  beside: boolean;
}

/** Shows a required value in large type. */
const LargeValue = ({ kind: { label, unit }, value, onPress, error, beside }: LargeValueProps) => (
  <View style={styles.share}>
    <Field error={error}>
      <Pressable style={beside && styles.box} onPress={() => void onPress()} accessibilityRole="button">
        <Text style={styles.label}>{label}</Text>
        <View style={[styles.large, beside && styles.stacked]}>
          <Text style={[styles.largeValue, beside && styles.smaller, !value && styles.none]}>
            {value || '请选择'}
          </Text>
          <Text style={[styles.unit, !beside && styles.largeUnit]}>{unit}</Text>
          {!beside && <ChevronRight style={styles.arrow} size={18} color={colors.arrow} />}
        </View>
      </Pressable>
    </Field>
  </View>
);

interface ChosenRowProps {
  label: string;
  hint?: string;
  onPress(): void;
  children: ReactNode;
}

const ChosenRow = ({ label, hint, onPress, children }: ChosenRowProps) => (
  <Pressable style={styles.row} onPress={() => void onPress()} accessibilityRole="button">
    <Text style={styles.label}>{label}</Text>
    {!!hint && <Text style={styles.optional}>{hint}</Text>}
    {children}
    <ChevronRight size={18} color={colors.arrow} />
  </Pressable>
);

const styles = StyleSheet.create({
  label: { lineHeight: 22, color: colors.secondaryText },
  large: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'center', gap: 8 },
  main: { flexDirection: 'row', gap: 8 },
  share: { flex: 1 },
  box: { marginBottom: 10, padding: 12, borderRadius: 10, backgroundColor: colors.page },
  largeValue: { fontSize: 62, lineHeight: 76, fontWeight: '700' },
  stacked: { flexDirection: 'column', alignItems: 'center', gap: 0 },
  smaller: { fontSize: 44, lineHeight: 56 },
  last: { marginTop: 2, fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.secondaryText },
  none: { fontSize: 20, fontWeight: '400', color: colors.hint },
  unit: { fontSize: 15, color: colors.secondaryText },
  largeUnit: { fontSize: 17 },
  arrow: { position: 'absolute', right: 0, top: 29 },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8 },
  optional: { fontSize: 13, color: colors.hint },
  time: { flex: 1, fontSize: 16, textAlign: 'right' },
  value: { flex: 1, fontSize: 26, fontWeight: '700', textAlign: 'right' },
});
