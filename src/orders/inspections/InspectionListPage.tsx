import Microscope from 'lucide-react-native/icons/microscope';
import { dayIn, toTheMinute } from '../../trelliskit/rules/dates';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { SwitchedPage } from '../../trelliskit/views/tabs';
import { useBills, usePayment } from '../../trelliskit/with-host/payment';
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
    <SwitchedPage
      names={['未完成', '历史单据']}
      chosen={tab}
      choose={inspections => orderTabs.of(service).show({ inspections })}
    >
      <Inspections type={String(tab)} />
    </SwitchedPage>
  );
}

function Inspections({ type }: { type: string }) {
  const { service } = useService();
  const open = useOpen();
  const listed = usePages(pageNum => loadOrders(service, type, pageNum), [], { least: 19 });
  const openOrder = (orderId: string) => open('InspectionDetailPage', { item: { orderId } });
  const { pay } = usePayment(inspection, { show: ({ orderId }) => openOrder(orderId) });
  const rowBill = (order: InspectionRow) => billOf(order, order.totalPrice);
  const standing = useBills(listed, listed.rows?.map(rowBill) ?? []);
  const row = (order: InspectionRow) => {
    const { orderId, orderStatus } = order;
    return (
      <OrderCard
        doctor={order.doctorUserName}
        profession={order.profession}
        deptName={order.deptName}
        hospital={order.hospitalNameCn}
        state={[order.orderStatusDesc, stateColor(orderStatus)]}
        confirming={standing(rowBill(order)) === 'confirming'}
        facts={[
          ['编号', orderId],
          ['开具日期', dayIn(order.createTime)],
          ['支付时间', toTheMinute(order.payTime)],
          ['就诊人', personText(order.patientName, order.sex, order.age)],
        ]}
        count={order.inspNumber}
        amount={order.totalPrice}
        press={() => openOrder(orderId)}
        pay={orderStatus === Unpaid && order.totalPrice ? () => pay(rowBill(order)) : undefined}
        stale={listed.stale}
      />
    );
  };
  return (
    <PageList
      pages={listed}
      row={row}
      empty={<EmptyView icon={Microscope} title="您当前没有检验检查数据" />}
    />
  );
}
