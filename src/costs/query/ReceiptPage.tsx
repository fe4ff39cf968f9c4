import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { formatPrice } from '../../trelliskit/rules/money';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { useService } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { costOperations } from '../operations';
import { usesLedgerWording } from '../rules';
import { buildCostRequest } from './charges';
import { CostDisclaimer, VisitCard, visitTypeText } from './parts';
import { type ChargeReceipt, costPageParser, parseReceipt } from './records';

export function ReceiptPage({ route }: ScreenProps<'ReceiptPage'>) {
  const { service, call } = useService();
  const { paramsDic } = route.params;
  const { visitType } = paramsDic.dataTitle;
  const navigate = useNavigate();
  const hasLedgerWording = usesLedgerWording(service, visitType);
  useHeader({ title: `${visitTypeText(visitType)}${hasLedgerWording ? '流水' : '收据'}` });
  const receipts = usePages(
    pageNum =>
      call(costOperations.GetChargeRcptList, buildCostRequest(service, paramsDic, pageNum), {
        parse: costPageParser(parseReceipt),
      }),
    [],
  );
  const detailScreenName = visitType === INPATIENT ? 'ReceiptDetailPage' : 'MenReceiptDetailPage';
  return (
    <View style={styles.page}>
      <PageList
        pages={receipts}
        surface="fullWidth"
        header={<VisitCard {...paramsDic} />}
        renderRow={receipt => (
          <ReceiptRow
            receipt={receipt}
            numberLabel={hasLedgerWording ? '流水号' : '收据号'}
            onPress={() => navigate(detailScreenName, { paramsDic: { ...paramsDic, receipt } })}
          />
        )}
      />
      <CostDisclaimer />
    </View>
  );
}

interface ReceiptRowProps {
  receipt: ChargeReceipt;
  numberLabel: string;
  onPress(): void;
}

function ReceiptRow({ receipt, numberLabel, onPress }: ReceiptRowProps) {
  const { primary } = usePalette();
  const { rcptNo, totalCosts, visitSettleDate } = receipt;
  return (
    <Pressable style={styles.row} onPress={onPress} accessibilityRole="button">
      <View style={styles.texts}>
        {!!visitSettleDate && (
          <>
            {!!rcptNo && <Text style={styles.receiptNumber}>{`${numberLabel}  ${rcptNo}`}</Text>}
            <Text style={styles.date}>{visitSettleDate}</Text>
          </>
        )}
      </View>
      <Text style={[styles.amount, { color: primary }]}>{formatPrice(totalCosts)}</Text>
      <ChevronRight size={18} color={colors.arrow} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1, gap: 3 },
  receiptNumber: { fontSize: 16, lineHeight: 23 },
  date: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  amount: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
});
