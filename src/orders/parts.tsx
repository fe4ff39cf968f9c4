import { StyleSheet, View } from 'react-native';
import { listParser, recordParser, textOf } from '../trelliskit/rules/json';
import { formatMoney } from '../trelliskit/rules/money';
import { defineModel } from '../trelliskit/service/model';
import { Card } from '../trelliskit/views';
import { BarCode } from '../trelliskit/views/barCode';
import { Heading } from '../trelliskit/views/facts';
import { Text } from '../trelliskit/views/text';
import { colors, usePalette } from '../trelliskit/views/theme';

/** Remembers the selected tabs of the prescription list and of the list of tests and examinations. */
export const orderTabStore = defineModel({ prescriptionTab: 0, inspectionTab: 0 }, set => ({ select: set }));

export const payButtonText = (amount?: number) =>
  `立即支付${formatMoney(amount) && `(${formatMoney(amount)})`}`;

/** Shows the patient's hospital ID or card number as a barcode for the hospital's scanners. */
export const PatientBarcode = ({ number }: { number: string }) => (
  <Card>
    <Heading text="就诊凭条" />
    <View style={styles.barcode}>
      <BarCode text={number} />
    </View>
  </Card>
);

export const parseGuidance = listParser(
  recordParser({ projectName: textOf, projectDesc: textOf, itemname: textOf, itemDesc: textOf }),
);

/** Shows where the patient should go for each paid item. */
export function Guidance({ entries }: { entries: ReturnType<typeof parseGuidance> }) {
  const { primary } = usePalette();
  if (!entries.length) return null;
  return (
    <Card>
      <Heading text="导诊信息" />
      <View style={[styles.row, styles.withoutDivider]}>
        <Text style={[styles.cell, styles.header]}>项目名称</Text>
        <Text style={[styles.cell, styles.description, styles.header]}>项目说明</Text>
      </View>
      {entries.map(({ projectName, projectDesc, itemname, itemDesc }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same item may be listed twice
        <View key={index} style={styles.row}>
          <Text style={styles.cell}>{projectName || itemname}</Text>
          <Text style={[styles.cell, styles.description, { color: primary }]}>{projectDesc || itemDesc}</Text>
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  // Scanners need a white margin around the barcode.
  barcode: { paddingVertical: 8, paddingHorizontal: 12 },
  row: { flexDirection: 'row', gap: 12, paddingVertical: 10, borderTopWidth: 1, borderColor: colors.line },
  cell: { flex: 1, fontSize: 15, lineHeight: 22 },
  description: { flex: 1.7 },
  withoutDivider: { paddingTop: 0, borderTopWidth: 0 },
  header: { fontSize: 13, color: colors.tertiaryText },
});
