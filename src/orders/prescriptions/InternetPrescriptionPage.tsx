import Pill from 'lucide-react-native/icons/pill';
import { usePaymentStatus } from '../../trelliskit/payment/usePaymentStatus';
import { datePart } from '../../trelliskit/rules/dates';
import { listOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { SegmentedPage } from '../../trelliskit/views/tabs';
import { OrderCard } from '../OrderCard';
import { orderOperations } from '../operations';
import { orderTabStore } from '../parts';
import { rowBillOf, statusColorOf } from './order';

const parseOrderSummary = recordParser({
  recipeOrderId: textOf,
  recipeNo: textOf,
  doctorUserName: textOf,
  userTitle: textOf,
  deptName: textOf,
  hospitalNameCn: textOf,
  recipeBillTime: textOf,
  patientName: textOf,
  sex: textOf,
  age: textOf,
  status: textOf,
  statusOther: textOf,
  statusDesc: textOf,
  payAmount: amountOf,
  details: listOf,
});
type PrescriptionOrderSummary = ReturnType<typeof parseOrderSummary>;

/** Lists the prescriptions issued by the internet hospital's doctors. */
export function InternetPrescriptionPage() {
  const service = useService();
  const { prescriptionTab: tab } = orderTabStore.use();
  useHeader({ title: '互联网处方' });
  return (
    <SegmentedPage
      labels={['未完成', '历史处方']}
      selectedIndex={tab}
      onSelect={prescriptionTab => orderTabStore.actionsFor(service).select({ prescriptionTab })}
    >
      <PrescriptionList isHistory={tab === 1} />
    </SegmentedPage>
  );
}

function PrescriptionList({ isHistory }: { isHistory: boolean }) {
  const { launch, call } = useService();
  const navigate = useNavigate();
  const orderPages = usePages(
    pageNo => {
      const { app, hospitalNo, userId } = launch;
      const operation = isHistory ? orderOperations.Getcomplished : orderOperations.Getunaccomplished;
      const fields = { appCode: app, hospitalNo, pageNo, pageSize: '20', pUserId: userId };
      return call(operation, fields, { parse: pageParser(parseOrderSummary) });
    },
    [],
    { minRowsForNextPage: 19 },
  );
  const paymentStatusOf = usePaymentStatus(orderPages, orderPages.rows?.map(rowBillOf) ?? []);
  const renderOrder = (order: PrescriptionOrderSummary) => (
    <OrderCard
      doctorName={order.doctorUserName}
      profession={order.userTitle}
      deptName={order.deptName}
      hospitalName={order.hospitalNameCn}
      statusTag={[order.statusDesc, statusColorOf(order)]}
      isConfirming={paymentStatusOf(rowBillOf(order)) === 'confirming'}
      facts={[
        ['处方号', order.recipeNo],
        ['开具时间', datePart(order.recipeBillTime)],
        ['就诊人', personText(order.patientName, order.sex, order.age)],
      ]}
      itemCount={order.details.length}
      amount={order.payAmount}
      onPress={() => navigate('PrescriptionDetailPage', { item: order })}
    />
  );
  return (
    <PageList
      pages={orderPages}
      renderRow={renderOrder}
      emptyView={<EmptyView icon={Pill} title="您当前没有未完成的处方，赶快去预约医生开处方吧" />}
    />
  );
}
