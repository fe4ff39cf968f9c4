import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import type { RelatedRecord } from '../../choosing';
import { Field, type FieldError } from '../../trelliskit/form';
import { visitDateText } from '../../trelliskit/rules/visit';
import { Card, Tag } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { visitTypeColorOf } from '../../visits';

interface RelatedRecordsProps {
  title: string;
  records: readonly RelatedRecord[];
  /** Opens the record picker. Without `onOpenRecordPicker` and `onRemove`, the card is read-only. */
  onOpenRecordPicker?(): void;
  onRemove?(record: RelatedRecord): void;
  error?: FieldError;
}

/** Lists the earlier visits and reports attached to a consultation. */
export function RelatedRecords({ title, records, onOpenRecordPicker, onRemove, error }: RelatedRecordsProps) {
  const { primary } = usePalette();
  return (
    <Card style={styles.card}>
      <Field error={error}>
        <View style={styles.header}>
          <Text style={styles.title}>{title}</Text>
          {onOpenRecordPicker && (
            <Pressable style={styles.selectButton} onPress={onOpenRecordPicker} accessibilityRole="button">
              <Text style={[styles.selectText, { color: primary }]}>
                {records.length ? '重新选择' : '请选择'}
              </Text>
            </Pressable>
          )}
        </View>
      </Field>
      {records.map((record, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: reports from one visit may have identical fields
        <View key={index} style={styles.record}>
          <View style={styles.texts}>
            <View style={styles.row}>
              <Text style={styles.name}>
                {[visitDateText(record.time), record.deptName].filter(Boolean).join(' ')}
              </Text>
              {!!record.typeName && <Tag text={record.typeName} color={visitTypeColorOf(record.typeName)} />}
            </View>
            {!!record.diagnosisOrReportName && (
              <Text style={styles.text}>{record.diagnosisOrReportName}</Text>
            )}
            {record.documentCountLabels.length > 0 && (
              <View style={styles.row}>
                {record.documentCountLabels.map(label => (
                  <Tag key={label} text={label} />
                ))}
              </View>
            )}
          </View>
          {onRemove && (
            <Pressable
              style={styles.removeButton}
              onPress={() => onRemove(record)}
              accessibilityRole="button"
              accessibilityLabel={`移除 ${record.diagnosisOrReportName || record.deptName}`}
            >
              <X size={18} color={colors.tertiaryText} />
            </Pressable>
          )}
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 4 },
  header: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1, paddingVertical: 6, fontSize: 16, lineHeight: 22, fontWeight: '600' },
  selectButton: { minHeight: 44, justifyContent: 'center', paddingLeft: 12 },
  selectText: { fontWeight: '600' },
  record: { flexDirection: 'row', paddingVertical: 12, borderTopWidth: 1, borderColor: colors.line },
  texts: { flex: 1, gap: 4 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  removeButton: { width: 44, marginRight: -12, alignItems: 'center', justifyContent: 'flex-start' },
});
