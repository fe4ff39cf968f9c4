import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Field, type FieldError, FormGroup } from '../../trelliskit/form';
import { pickDateTime, pickWheelValues } from '../../trelliskit/overlay/wheels';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { MeasurementKind, ValueField } from '../kinds';
import type { Measurement } from '../measurement';
import { isInFuture, measuringPointAt } from '../times';
import { MeasuringPointChoice } from './MeasuringPointChoice';

/** A form field's index in `MeasurementKind.fields`, as text. */
export type FieldKey = `${number}`;

interface ValueFormProps {
  kind: MeasurementKind;
  measurement: Measurement;
  /**
   * Updates the measurement with an updater function, like React's `setState`. An updater is needed because a meter
   * reading may change the measurement while a picker is open.
   */
  onChange(updater: (previous: Measurement) => Measurement): void;
  getError(fieldKey: FieldKey): FieldError | undefined;
}

/**
 * Returns the option to preselect on each picker wheel:
 * - A picker with one wheel always opens at its default option (`defaultOptions`).
 * - A picker with two wheels opens at `value`. If `value` is empty, or a wheel doesn't offer its part of `value`, the
 *   wheel opens where the user last left it (`lastOptions`).
 */
function initialOptionsOf(
  { columns, defaultOptions }: ValueField,
  value: string,
  lastOptions = defaultOptions,
): readonly string[] {
  if (columns.length === 1) return defaultOptions;
  if (!value) return lastOptions;
  // The picker has two wheels: one for the whole number and one for the tenths.
  const [whole = '', tenth = '0'] = value.split('.');
  return [whole, `.${tenth}`].map((part, index) =>
    columns[index]?.includes(part) ? part : (lastOptions[index] ?? ''),
  );
}

/** Shows a measurement's values and time. Values are chosen with picker wheels, never typed. */
export function ValueForm({ kind, measurement, onChange, getError }: ValueFormProps) {
  const service = useService();
  const { values, time, measuringPoint } = measurement;
  const lastOptions = useRef<readonly string[]>(undefined);
  const pickValue = async (index: number, field: ValueField) => {
    const initialOptions = initialOptionsOf(field, values[index] ?? '', lastOptions.current);
    const selectedOptions = await pickWheelValues(
      service,
      field.columns,
      initialOptions,
      field.label,
      currentOptions => {
        lastOptions.current = currentOptions;
      },
    );
    if (!selectedOptions) return;
    onChange(previous => ({
      ...previous,
      values: previous.values.map((previousValue, valueIndex) =>
        valueIndex === index ? selectedOptions.join('') : previousValue,
      ),
    }));
  };
  const pickTime = async () => {
    const selectedTime = await pickDateTime(service, time, '测量时间');
    if (!selectedTime) return;
    if (isInFuture(selectedTime)) return service.toast('测量时间不得超过当前时间');
    onChange(previous => ({
      ...previous,
      time: selectedTime,
      measuringPoint: measuringPointAt(selectedTime),
    }));
  };
  const rows = kind.fields.map((field, index) => ({
    field,
    value: values[index],
    onPress: () => pickValue(index, field),
    error: getError(`${index}`),
  }));
  const requiredRows = rows.filter(row => row.field.missingMessage);
  return (
    <>
      <Card>
        <View style={styles.requiredValues}>
          {requiredRows.map(row => (
            <LargeValue key={row.field.label} {...row} isSideBySide={requiredRows.length > 1} />
          ))}
        </View>
      </Card>
      <FormGroup>
        {rows
          .filter(row => !requiredRows.includes(row))
          .map(({ field: { label, unit }, value, onPress }) => (
            <PickerRow key={label} label={label} description="选填" onPress={onPress}>
              <Text style={[styles.value, !value && styles.placeholder]}>{value || '请选择'}</Text>
              <Text style={styles.unit}>{unit}</Text>
            </PickerRow>
          ))}
        <PickerRow label="测量时间" onPress={pickTime}>
          <Text style={styles.time}>{withoutSeconds(time)}</Text>
        </PickerRow>
        {kind.name === 'sugar' && (
          <MeasuringPointChoice
            selected={measuringPoint}
            onSelect={selected => onChange(previous => ({ ...previous, measuringPoint: selected }))}
          />
        )}
      </FormGroup>
    </>
  );
}

interface LargeValueProps {
  field: ValueField;
  value?: string;
  onPress(): void;
  error?: FieldError;
  /** Whether another value is shown next to this value. */
  isSideBySide: boolean;
}

/** Shows a required value in large type. */
const LargeValue = ({ field: { label, unit }, value, onPress, error, isSideBySide }: LargeValueProps) => (
  <View style={styles.equalWidth}>
    <Field error={error}>
      <Pressable
        style={isSideBySide && styles.valueBox}
        onPress={() => void onPress()}
        accessibilityRole="button"
      >
        <Text style={styles.label}>{label}</Text>
        <View style={[styles.largeValueRow, isSideBySide && styles.valueAboveUnit]}>
          <Text
            style={[styles.largeValue, isSideBySide && styles.smallerValue, !value && styles.placeholder]}
          >
            {value || '请选择'}
          </Text>
          <Text style={[styles.unit, !isSideBySide && styles.largeUnit]}>{unit}</Text>
          {!isSideBySide && <ChevronRight style={styles.arrow} size={18} color={colors.arrow} />}
        </View>
      </Pressable>
    </Field>
  </View>
);

interface PickerRowProps {
  label: string;
  description?: string;
  onPress(): void;
  children: ReactNode;
}

const PickerRow = ({ label, description, onPress, children }: PickerRowProps) => (
  <Pressable style={styles.row} onPress={() => void onPress()} accessibilityRole="button">
    <Text style={styles.label}>{label}</Text>
    {!!description && <Text style={styles.description}>{description}</Text>}
    {children}
    <ChevronRight size={18} color={colors.arrow} />
  </Pressable>
);

const styles = StyleSheet.create({
  label: { lineHeight: 22, color: colors.secondaryText },
  largeValueRow: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'center', gap: 8 },
  requiredValues: { flexDirection: 'row', gap: 8 },
  equalWidth: { flex: 1 },
  valueBox: { padding: 12, borderRadius: 10, backgroundColor: colors.page },
  largeValue: { fontSize: 62, lineHeight: 76, fontWeight: '700' },
  valueAboveUnit: { flexDirection: 'column', alignItems: 'center', gap: 0 },
  smallerValue: { fontSize: 44, lineHeight: 56 },
  placeholder: { fontSize: 20, fontWeight: '400', color: colors.hint },
  unit: { fontSize: 15, color: colors.secondaryText },
  largeUnit: { fontSize: 17 },
  arrow: { position: 'absolute', right: 0, top: 29 },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8 },
  description: { fontSize: 13, color: colors.hint },
  time: { flex: 1, fontSize: 16, textAlign: 'right' },
  value: { flex: 1, fontSize: 26, fontWeight: '700', textAlign: 'right' },
});
