import { StyleSheet } from 'react-native';
import { formatPrice } from '../../trelliskit/rules/money';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';
import { usesLedgerWording } from '../rules';
import { buildCostRequest, ChargeList } from './charges';
import { TotalCard, visitTypeText } from './parts';

/** Shows the line items of a receipt. An inpatient receipt also has a summary tab. */
export function ReceiptDetailPage({ route }: ScreenProps<'ReceiptDetailPage' | 'MenReceiptDetailPage'>) {
  const service = useService();
  const { paramsDic } = route.params;
  const { receipt, dataTitle: query } = paramsDic;
  const { rcptNo, totalCosts, visitSettleDate, visitDate, visitId } = receipt;
  const { primary } = usePalette();
  const isInpatient = query.visitType === INPATIENT;
  const hasLedgerWording = usesLedgerWording(service, query.visitType);
  useHeader({ title: `${visitTypeText(query.visitType)}${hasLedgerWording ? '流水' : '收据'}详情` });

  const getRequestFields = (pageNum: number) => {
    const { app, plat, ...visitFields } = buildCostRequest(service, paramsDic, pageNum);
    return {
      ...visitFields,
      visitType: query.visitType,
      visitId,
      visitSettleDate: isInpatient ? visitDate : visitSettleDate,
      rcptNo,
      app,
      plat,
    };
  };
  const header = (
    <TotalCard
      label="合计"
      amount={<Text style={[styles.amount, { color: primary }]}>{formatPrice(totalCosts)}</Text>}
      facts={[
        [hasLedgerWording ? '流水号' : '收据号', rcptNo],
        [hasLedgerWording ? '结算时间' : '收据时间', visitSettleDate],
      ]}
    />
  );
  return <ChargeList isInpatient={isInpatient} header={header} getRequestFields={getRequestFields} />;
}

const styles = StyleSheet.create({ amount: { fontSize: 24, lineHeight: 32, fontWeight: '600' } });
