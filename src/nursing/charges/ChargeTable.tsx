import { StyleSheet, View } from 'react-native';
import { formatMoney } from '../../trelliskit/rules/money';
import { EmptyView } from '../../trelliskit/screens/states';
import { Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';

const columnHeadings = {
  consumables: ['耗材名称', '规格', '数量', '价格(元)'],
  procedures: ['收费项目', '单位', '数量', '价格(元)'],
} as const;

/** A table row: an array of cells, each an array of text lines. */
export type ChargeRow = readonly (readonly string[])[];

interface ChargeTableProps {
  kind: keyof typeof columnHeadings;
  rows: readonly ChargeRow[];
  /** The total below the rows, hidden if NaN (unknown). Without a total, an `EmptyView` replaces an empty table. */
  total?: number;
  totalLabel?: string;
}

export function ChargeTable({ kind, rows, total, totalLabel = '合计：' }: ChargeTableProps) {
  const { primary } = usePalette();
  if (!rows.length && total === undefined) return <EmptyView />;
  return (
    <Card>
      <View style={styles.row}>
        {columnHeadings[kind].map((heading, index) => (
          <Text key={heading} style={[styles.cell, styles.heading, columnStyles[index]]}>
            {heading}
          </Text>
        ))}
      </View>
      {rows.map((cells, rowIndex) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same item may be charged twice
        <View key={rowIndex} style={[styles.row, styles.withDivider]}>
          {cells.map((lines, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: cells are identified by their column
            <Text key={index} style={[styles.cell, columnStyles[index]]}>
              {lines.filter(Boolean).join('\n')}
            </Text>
          ))}
        </View>
      ))}
      {!rows.length && <Text style={[styles.cell, styles.emptyText]}>暂无数据</Text>}
      {!!formatMoney(total) && (
        <Text style={[styles.total, { color: primary }]}>
          {totalLabel}
          {formatMoney(total)}
        </Text>
      )}
    </Card>
  );
}

/** Column widths. The second column fits a product size such as "10cm*12cm" on one line, even on a narrow phone. */
const columnStyles = [
  { flex: 1 },
  { width: 78 },
  { width: 40 },
  { minWidth: 56, maxWidth: 80, textAlign: 'right' },
] as const;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, paddingVertical: 10 },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  cell: { fontSize: 14, lineHeight: 20 },
  heading: { color: colors.tertiaryText },
  emptyText: { paddingVertical: 10, textAlign: 'center', color: colors.tertiaryText },
  total: { paddingTop: 12, fontSize: 16, lineHeight: 23, fontWeight: '600', textAlign: 'right' },
});
