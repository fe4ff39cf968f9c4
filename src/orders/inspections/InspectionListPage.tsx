import Microscope from 'lucide-react-native/icons/microscope';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { usePaymentStatus } from '../../trelliskit/payment/usePaymentStatus';
import { datePart, withoutSeconds } from '../../trelliskit/rules/dates';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { SegmentedPage } from '../../trelliskit/views/tabs';
import { OrderCard } from '../OrderCard';
import { orderTabStore } from '../parts';
import {
  billOf,
  InspectionOrderStatus,
  type InspectionRow,
  inspectionPaymentAdapter,
  loadOrders,
  statusColorOf,
} from './order';

const { Unpaid } = InspectionOrderStatus;

/** Lists the tests and examinations ordered in online visits. */
export function InspectionListPage() {
  const service = useService();
  const { inspectionTab: tab } = orderTabStore.use();
  useHeader({ title: '检验检查' });
  return (
    <SegmentedPage
      labels={['未完成', '历史单据']}
      selectedIndex={tab}
      onSelect={inspectionTab => orderTabStore.actionsFor(service).select({ inspectionTab })}
    >
      <InspectionList listType={String(tab)} />
    </SegmentedPage>
  );
}

function InspectionList({ listType }: { listType: string }) {
  const { service } = useService();
  const navigate = useNavigate();
  const orderPages = usePages(pageNum => loadOrders(service, listType, pageNum), [], {
    minRowsForNextPage: 19,
  });
  const openOrder = (orderId: string) => navigate('InspectionDetailPage', { item: { orderId } });
  const { pay } = usePayment(inspectionPaymentAdapter, { openOrder: ({ orderId }) => openOrder(orderId) });
  const rowBillOf = (order: InspectionRow) => billOf(order, order.totalPrice);
  const paymentStatusOf = usePaymentStatus(orderPages, orderPages.rows?.map(rowBillOf) ?? []);
  const renderOrder = (order: InspectionRow) => {
    const { orderId, orderStatus } = order;
    return (
      <OrderCard
        doctorName={order.doctorUserName}
        profession={order.profession}
        deptName={order.deptName}
        hospitalName={order.hospitalNameCn}
        statusTag={[order.orderStatusDesc, statusColorOf(orderStatus)]}
        isConfirming={paymentStatusOf(rowBillOf(order)) === 'confirming'}
        facts={[
          ['编号', orderId],
          ['开具日期', datePart(order.createTime)],
          ['支付时间', withoutSeconds(order.payTime)],
          ['就诊人', personText(order.patientName, order.sex, order.age)],
        ]}
        itemCount={order.inspNumber}
        amount={order.totalPrice}
        onPress={() => openOrder(orderId)}
        onPay={orderStatus === Unpaid && order.totalPrice ? () => pay(rowBillOf(order)) : undefined}
        stale={orderPages.stale}
      />
    );
  };
  return (
    <PageList
      pages={orderPages}
      renderRow={renderOrder}
      emptyView={<EmptyView icon={Microscope} title="您当前没有检验检查数据" />}
    />
  );
}
