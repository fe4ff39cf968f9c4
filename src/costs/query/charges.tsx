import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import { formatPrice, priceWithCents } from '../../trelliskit/rules/money';
import { usePages } from '../../trelliskit/screens/load';
import { PageList } from '../../trelliskit/screens/pageList';
import { type Service, useService } from '../../trelliskit/service';
import { WideTabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { costOperations } from '../operations';
import { CostDisclaimer } from './parts';
import {
  type Charge,
  type CostDetailParams,
  costOf,
  costPageParser,
  parseCharge,
  quantityOf,
} from './records';

const PAGE_SIZE = 20;

/** Returns the request fields for one page of a visit's charges or receipts. */
export function buildCostRequest(
  { launch }: Service,
  { rowData: visit, hospitalNo }: CostDetailParams,
  pageNum: number,
) {
  const { patientId, visitType, visitId, visitDate } = visit;
  const { app, plat } = launch;
  const visitFields = { patientId, visitType, visitId, visitSettleDate: visitDate };
  return { hospitalNo, pageNum, pageSize: PAGE_SIZE, ...visitFields, app, plat };
}

interface ChargeListProps {
  getRequestFields(pageNum: number): Record<string, unknown>;
  header: ReactElement;
  /**
   * Whether the line items belong to a hospital stay. If true, a second tab shows the totals per category. If false,
   * unit prices get at least two decimals.
   */
  isInpatient?: boolean;
}

/** Lists the line items of a visit or receipt below the `header` card. */
export function ChargeList({ getRequestFields, header, isInpatient }: ChargeListProps) {
  const { call } = useService();
  const [tabIndex, setTabIndex] = useState(0);
  const charges = usePages(
    pageNum =>
      call(
        tabIndex ? costOperations.Getchargesummary : costOperations.Getchargedetail,
        getRequestFields(pageNum),
        {
          parse: costPageParser(parseCharge),
        },
      ),
    [tabIndex],
  );
  return (
    <View style={styles.page}>
      <PageList
        pages={charges}
        surface="fullWidth"
        header={header}
        stickyHeader={
          isInpatient ? (
            <WideTabs
              hasLongUnderline
              labels={['费用明细', '费用汇总']}
              selectedIndex={tabIndex}
              onSelect={setTabIndex}
            />
          ) : undefined
        }
        renderRow={charge =>
          tabIndex ? (
            <ChargeSummaryRow charge={charge} />
          ) : (
            <ChargeRow charge={isInpatient ? charge : { ...charge, price: priceWithCents(charge.price) }} />
          )
        }
      />
      <CostDisclaimer />
    </View>
  );
}

/** Returns whether to highlight an amount or quantity as a refund. Negative and non-numeric values are highlighted. */
const isShownAsRefund = (value: string) => !(Number.parseFloat(value) >= 0);

const Amount = ({ value }: { value: string }) => {
  const { primary } = usePalette();
  return (
    <Text style={[styles.amount, isShownAsRefund(value) && { color: primary }]}>{formatPrice(value)}</Text>
  );
};

const ChargeSummaryRow = ({ charge }: { charge: Charge }) => (
  <View style={styles.row}>
    <Text style={styles.name}>{charge.classOnRcpt}</Text>
    <Amount value={charge.totalCostst} />
  </View>
);

/** Formats a unit price, e.g. "12.50元/盒". The unit is optional; without a price the result is empty. */
function unitPriceText(price: string, unit: string) {
  if (!price) return '';
  const isNumber = /\d\.?$/.test(price);
  return [isNumber ? `${price}元` : price, unit].filter(Boolean).join('/');
}

/** Formats a quantity without trailing zeros: "2.00" becomes "x2". A negative quantity, such as "-3", gets no "x". */
function quantityText(quantity: string) {
  const text = String(numberOf(quantity) ?? quantity);
  return /^\d/.test(text) ? `x${text}` : text;
}

export function ChargeRow({ charge }: { charge: Charge }) {
  const { primary } = usePalette();
  const quantity = quantityOf(charge);
  const isQuantityShownAsRefund = isShownAsRefund(quantity);
  const insuranceCode = charge.medicalInsuranceCode.trim();
  return (
    <View style={styles.charge}>
      <View style={styles.row}>
        <Text style={styles.name}>
          {charge.itemName}
          {!!charge.itemSpec && <Text style={styles.spec}>{`【${charge.itemSpec}】`}</Text>}
        </Text>
        <Amount value={costOf(charge)} />
      </View>
      <View style={styles.row}>
        <Text style={[styles.detail, styles.wraps]}>
          {[charge.classOnRcpt, unitPriceText(charge.price, charge.units), charge.specialClass]
            .filter(Boolean)
            .join('  ')}
        </Text>
        <Text style={[styles.detail, isQuantityShownAsRefund && { color: primary }]}>
          {quantityText(quantity)}
        </Text>
      </View>
      {!!charge.visitSettleDate && (
        <Text style={styles.smallText}>{withoutSeconds(charge.visitSettleDate)}</Text>
      )}
      {!!insuranceCode && <Text style={styles.smallText}>{`医保编码: ${insuranceCode}`}</Text>}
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
  wraps: { flexShrink: 1 },
  smallText: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
