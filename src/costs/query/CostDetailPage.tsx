import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { StyleSheet, View } from 'react-native';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate, useRepeatedUsageReport } from '../../trelliskit/screens/navigation';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { ScrollPage } from '../../trelliskit/views';
import { usesLedgerWording } from '../rules';
import { buildCostRequest, ChargeList } from './charges';
import { CostDisclaimer, VisitCard } from './parts';

/** Shows the costs of an inpatient stay, both itemised and summarised. */
export function CostDetailPage({ route }: ScreenProps<'CostDetailPage'>) {
  const service = useService();
  const { paramsDic } = route.params;
  const navigate = useNavigate();
  const receiptsLabel = usesLedgerWording(service, INPATIENT) ? '查看流水' : '查看收据';
  useHeader({
    title: '费用详情',
    rightButton: [receiptsLabel, () => navigate('ReceiptPage', { paramsDic })],
  });
  useRepeatedUsageReport();
  return (
    <ChargeList
      isInpatient
      header={<VisitCard {...paramsDic} />}
      getRequestFields={pageNum => buildCostRequest(service, paramsDic, pageNum)}
    />
  );
}

export function NoCostRecordPage({ route }: ScreenProps<'NoCostRecordPage'>) {
  useHeader({ title: '费用详情' });
  return (
    <View style={styles.page}>
      <ScrollPage>
        <VisitCard {...route.params.paramsDic} hasNoCosts />
        <EmptyView icon={ReceiptText} title="暂未查询到费用信息，请稍后再试" />
      </ScrollPage>
      <CostDisclaimer />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
