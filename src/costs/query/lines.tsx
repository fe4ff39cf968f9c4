import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { formatPrice, priceText } from '../../trelliskit/rules/money';
import { usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { type Service, useService } from '../../trelliskit/service';
import { WideTabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { costs } from '../operations';
import { CostNote } from './parts';
import { type ChargeLine, type CostHandOver, costsOf, readLine } from './records';

const PAGE = 20;

/**
 * Returns the request fields for one page of a visit's charges or receipts. `settled` is the bill's settlement date,
 * exactly as the platform sent it. The default is the visit's date.
 */
export function askAbout(
  { launch }: Service,
  { rowData, hospitalNo }: CostHandOver,
  pageNum: number,
  settled = rowData.visitDate,
) {
  const { patientId, visitType, visitId } = rowData;
  const { app, plat } = launch;
  const visit = { patientId, visitType, visitId, visitSettleDate: settled };
  return { hospitalNo, pageNum, pageSize: PAGE, ...visit, app, plat };
}

interface ChargesProps {
  /** Returns the request fields for one page. */
  fields(pageNum: number): Record<string, unknown>;
  head: ReactElement;
  /** Whether to offer a second tab with the totals per category. */
  summary?: boolean;
}

/** Lists the line items of a visit or receipt below the `head` card. */
export function Charges({ fields, head, summary }: ChargesProps) {
  const { call } = useService();
  const [tab, setTab] = useState(0);
  const lines = usePages(
    pageNum =>
      call(tab ? costs.Getchargesummary : costs.Getchargedetail, fields(pageNum), {
        parse: costsOf(readLine),
      }),
    [tab],
  );
  return (
    <View style={styles.page}>
      <PageList
        pages={lines}
        surface="sheet"
        header={head}
        stickyHeader={
          summary ? (
            <WideTabs longUnderline names={['费用明细', '费用汇总']} selected={tab} onSelect={setTab} />
          ) : undefined
        }
        renderRow={line => (tab ? <SummaryLine line={line} /> : <Line line={line} />)}
      />
      <CostNote />
    </View>
  );
}

/** Returns whether to highlight an amount or quantity as a refund. Negative and non-numeric values are highlighted. */
const isReturned = (value: string) => !(Number.parseFloat(value) >= 0);

const Amount = ({ value }: { value: string }) => {
  const { primary } = usePalette();
  return <Text style={[styles.amount, isReturned(value) && { color: primary }]}>{formatPrice(value)}</Text>;
};

const SummaryLine = ({ line }: { line: ChargeLine }) => (
  <View style={styles.line}>
    <Text style={styles.name}>{line.classOnRcpt}</Text>
    <Amount value={line.totalCostst} />
  </View>
);

/** Formats a unit price, e.g. "12.50元/盒". The unit is optional; without a price the result is empty. */
const priceOf = (price: string, units: string) =>
  price && [/\d\.?$/.test(price) ? `${priceText(price)}元` : price, units].filter(Boolean).join('/');

export function Line({ line }: { line: ChargeLine }) {
  const { primary } = usePalette();
  const settled = !!line.visitSettleDate;
  const quantity = settled ? line.amount : line.totalAmount;
  const returned = isReturned(quantity);
  const insuranceCode = line.medicalInsuranceCode.trim();
  return (
    <View style={styles.lines}>
      <View style={styles.line}>
        <Text style={styles.name}>
          {line.itemName}
          {!!line.itemSpec && <Text style={styles.spec}>{`【${line.itemSpec}】`}</Text>}
        </Text>
        <Amount value={settled ? line.costs : line.totalCostst} />
      </View>
      <View style={styles.line}>
        <Text style={styles.detail}>
          {[line.classOnRcpt, priceOf(line.price, line.units), line.specialClass].filter(Boolean).join('  ')}
        </Text>
        <Text style={[styles.detail, returned && { color: primary }]}>
          {/^\d/.test(quantity) ? `x${quantity}` : quantity}
        </Text>
      </View>
      {settled && <Text style={styles.small}>{withoutSeconds(line.visitSettleDate)}</Text>}
      {!!insuranceCode && <Text style={styles.small}>{`医保编码: ${insuranceCode}`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  lines: { gap: 3 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  name: { flex: 1, fontSize: 16, lineHeight: 23 },
  spec: { fontSize: 14, color: colors.secondaryText },
  amount: { fontSize: 17, lineHeight: 23, fontWeight: '600' },
  detail: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  small: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
