import Microscope from 'lucide-react-native/icons/microscope';
import { datePart, withoutSeconds } from '../../trelliskit/rules/dates';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { SegmentedPage } from '../../trelliskit/views/tabs';
import { usePayment, usePaymentStatus } from '../../trelliskit/with-host/payment';
import { OrderCard } from '../OrderCard';
import { orderTabs } from '../parts';
import {
  ApplicationOrderStatus,
  billOf,
  type InspectionRow,
  inspection,
  loadOrders,
  stateColor,
} from './order';

const { Unpaid } = ApplicationOrderStatus;

/** Lists the tests and examinations ordered in online visits. */
export function InspectionListPage() {
  const service = useService();
  const { inspections: tab } = orderTabs.use();
  useHeader({ title: '检验检查' });
  return (
    <SegmentedPage
      names={['未完成', '历史单据']}
      selected={tab}
      onSelect={inspections => orderTabs.actionsFor(service).show({ inspections })}
    >
      <Inspections type={String(tab)} />
    </SegmentedPage>
  );
}

function Inspections({ type }: { type: string }) {
  const { service } = useService();
  const navigate = useNavigate();
  const listed = usePages(pageNum => loadOrders(service, type, pageNum), [], { minRows: 19 });
  const openOrder = (orderId: string) => navigate('InspectionDetailPage', { item: { orderId } });
  const { pay } = usePayment(inspection, { openOrder: ({ orderId }) => openOrder(orderId) });
  const rowBill = (order: InspectionRow) => billOf(order, order.totalPrice);
  const paymentStatusOf = usePaymentStatus(listed, listed.rows?.map(rowBill) ?? []);
  const row = (order: InspectionRow) => {
    const { orderId, orderStatus } = order;
    return (
      <OrderCard
        doctor={order.doctorUserName}
        profession={order.profession}
        deptName={order.deptName}
        hospital={order.hospitalNameCn}
        state={[order.orderStatusDesc, stateColor(orderStatus)]}
        confirming={paymentStatusOf(rowBill(order)) === 'confirming'}
        facts={[
          ['编号', orderId],
          ['开具日期', datePart(order.createTime)],
          ['支付时间', withoutSeconds(order.payTime)],
          ['就诊人', personText(order.patientName, order.sex, order.age)],
        ]}
        count={order.inspNumber}
        amount={order.totalPrice}
        onPress={() => openOrder(orderId)}
        pay={orderStatus === Unpaid && order.totalPrice ? () => pay(rowBill(order)) : undefined}
        stale={listed.stale}
      />
    );
  };
  return (
    <PageList
      pages={listed}
      renderRow={row}
      empty={<EmptyView icon={Microscope} title="您当前没有检验检查数据" />}
    />
  );
}
