import Pill from 'lucide-react-native/icons/pill';
import { dayIn } from '../../trelliskit/rules/dates';
import { listOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { SwitchedPage } from '../../trelliskit/views/tabs';
import { useBills } from '../../trelliskit/with-host/payment';
import { OrderCard } from '../OrderCard';
import { orders } from '../operations';
import { orderTabs } from '../parts';
import { rowBillOf, stateColor } from './order';

const readSummary = recordOf({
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
type RecipeOrderSummary = ReturnType<typeof readSummary>;

/** Lists the prescriptions issued by the internet hospital's doctors. */
export function InternetPrescriptionPage() {
  const service = useService();
  const { prescriptions: tab } = orderTabs.use();
  useHeader({ title: '互联网处方' });
  return (
    <SwitchedPage
      names={['未完成', '历史处方']}
      chosen={tab}
      choose={prescriptions => orderTabs.of(service).show({ prescriptions })}
    >
      <Prescriptions past={tab === 1} />
    </SwitchedPage>
  );
}

function Prescriptions({ past }: { past: boolean }) {
  const { launch, call } = useService();
  const open = useOpen();
  const listed = usePages(
    pageNo => {
      const { app, hospitalNo, userId } = launch;
      const operation = past ? orders.Getcomplished : orders.Getunaccomplished;
      const fields = { appCode: app, hospitalNo, pageNo, pageSize: '20', pUserId: userId };
      return call(operation, fields, { read: pageOf(readSummary) });
    },
    [],
    { least: 19 },
  );
  const standing = useBills(listed, listed.rows?.map(rowBillOf) ?? []);
  const row = (order: RecipeOrderSummary) => (
    <OrderCard
      doctor={order.doctorUserName}
      profession={order.userTitle}
      deptName={order.deptName}
      hospital={order.hospitalNameCn}
      state={[order.statusDesc, stateColor(order)]}
      confirming={standing(rowBillOf(order)) === 'confirming'}
      facts={[
        ['处方号', order.recipeNo],
        ['开具时间', dayIn(order.recipeBillTime)],
        ['就诊人', personText(order.patientName, order.sex, order.age)],
      ]}
      count={order.details.length}
      amount={order.payAmount}
      press={() => open('PrescriptionDetailPage', { item: order })}
    />
  );
  return (
    <PageList
      pages={listed}
      row={row}
      empty={<EmptyView icon={Pill} title="您当前没有未完成的处方，赶快去预约医生开处方吧" />}
    />
  );
}
