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
import { CostDisclaimer } from './parts';
import { type Charge, type CostDetailParams, costPageParser, parseCharge } from './records';

const PAGE_SIZE = 20;

/**
 * Returns the request fields for one page of a visit's charges or receipts. `settlementDate` is the bill's settlement
 * date, exactly as the platform sent it. The default is the visit's date.
 */
export function costRequest(
  { launch }: Service,
  { rowData, hospitalNo }: CostDetailParams,
  pageNum: number,
  settlementDate = rowData.visitDate,
) {
  const { patientId, visitType, visitId } = rowData;
  const { app, plat } = launch;
  const visit = { patientId, visitType, visitId, visitSettleDate: settlementDate };
  return { hospitalNo, pageNum, pageSize: PAGE_SIZE, ...visit, app, plat };
}

interface ChargeListProps {
  /** Returns the request fields for one page. */
  requestFields(pageNum: number): Record<string, unknown>;
  header: ReactElement;
  /** Whether to offer a second tab with the totals per category. */
  hasSummary?: boolean;
}

/** Lists the line items of a visit or receipt below the `header` card. */
export function ChargeList({ requestFields, header, hasSummary }: ChargeListProps) {
  const { call } = useService();
  const [tab, setTab] = useState(0);
  const charges = usePages(
    pageNum =>
      call(tab ? costs.Getchargesummary : costs.Getchargedetail, requestFields(pageNum), {
        parse: costPageParser(parseCharge),
      }),
    [tab],
  );
  return (
    <View style={styles.page}>
      <PageList
        pages={charges}
        surface="sheet"
        header={header}
        stickyHeader={
          hasSummary ? (
            <WideTabs longUnderline names={['费用明细', '费用汇总']} selected={tab} onSelect={setTab} />
          ) : undefined
        }
        renderRow={charge => (tab ? <ChargeSummaryRow charge={charge} /> : <ChargeRow charge={charge} />)}
      />
      <CostDisclaimer />
    </View>
  );
}

/** Returns whether to highlight an amount or quantity as a refund. Negative and non-numeric values are highlighted. */
const isRefund = (value: string) => !(Number.parseFloat(value) >= 0);

const Amount = ({ value }: { value: string }) => {
  const { primary } = usePalette();
  return <Text style={[styles.amount, isRefund(value) && { color: primary }]}>{formatPrice(value)}</Text>;
};

const ChargeSummaryRow = ({ charge }: { charge: Charge }) => (
  <View style={styles.row}>
    <Text style={styles.name}>{charge.classOnRcpt}</Text>
    <Amount value={charge.totalCostst} />
  </View>
);

/** Formats a unit price, e.g. "12.50元/盒". The unit is optional; without a price the result is empty. */
function unitPriceText(price: string, units: string) {
  if (!price) return '';
  const isNumber = /\d\.?$/.test(price);
  return [isNumber ? `${priceText(price)}元` : price, units].filter(Boolean).join('/');
}

export function ChargeRow({ charge }: { charge: Charge }) {
  const { primary } = usePalette();
  const hasSettlementDate = !!charge.visitSettleDate;
  const quantity = hasSettlementDate ? charge.amount : charge.totalAmount;
  const isRefunded = isRefund(quantity);
  const insuranceCode = charge.medicalInsuranceCode.trim();
  return (
    <View style={styles.charge}>
      <View style={styles.row}>
        <Text style={styles.name}>
          {charge.itemName}
          {!!charge.itemSpec && <Text style={styles.spec}>{`【${charge.itemSpec}】`}</Text>}
        </Text>
        <Amount value={hasSettlementDate ? charge.costs : charge.totalCostst} />
      </View>
      <View style={styles.row}>
        <Text style={styles.detail}>
          {[charge.classOnRcpt, unitPriceText(charge.price, charge.units), charge.specialClass]
            .filter(Boolean)
            .join('  ')}
        </Text>
        <Text style={[styles.detail, isRefunded && { color: primary }]}>
          {/^\d/.test(quantity) ? `x${quantity}` : quantity}
        </Text>
      </View>
      {hasSettlementDate && <Text style={styles.small}>{withoutSeconds(charge.visitSettleDate)}</Text>}
      {!!insuranceCode && <Text style={styles.small}>{`医保编码: ${insuranceCode}`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  charge: { gap: 3 },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  name: { flex: 1, fontSize: 16, lineHeight: 23 },
  spec: { fontSize: 14, color: colors.secondaryText },
  amount: { fontSize: 17, lineHeight: 23, fontWeight: '600' },
  detail: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
  small: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
