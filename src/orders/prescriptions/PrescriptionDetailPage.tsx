import { useIsFocused } from '@react-navigation/native';
import Pill from 'lucide-react-native/icons/pill';
import { useRef, useState } from 'react';
import { consults } from '../../consults';
import { usePayment } from '../../trelliskit/host/payment';
import { isCovered } from '../../trelliskit/overlay';
import { type Answer, answerWith, call } from '../../trelliskit/request';
import { type Fields, fieldsOf, listOf, readJson, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { launchText, openedByPush, useSession, variables } from '../../trelliskit/session';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { useConfirmation } from '../parts';
import { isOpen, readOrder, Unpaid } from './order';
import { StatusHead, type Steps } from './StatusHead';
import { OpenOrder, SubmittedOrder, useLeaveOrder } from './stages';

/** One prescription, or those of a visit one after the other: choosing, paying, fetching. */
export function PrescriptionDetailPage({ route }: ScreenProps<'PrescriptionDetailPage'>) {
  const { visitItem, item, callBack } = route.params ?? {};
  const [at, go] = useState(0);
  const ids = useLoad(() => ordersToShow(visitItem, item), []);
  useHeader({ title: '处方详情' });
  return (
    <Loaded load={ids} empty={<EmptyView icon={Pill} />}>
      {list => {
        const recipeOrderId = list[at] ?? '';
        const steps = { at, count: list.length, go };
        return <Prescription key={recipeOrderId} {...{ recipeOrderId, steps }} changed={callBack} />;
      }}
    </Loaded>
  );
}

/** What was tapped goes before what the host has opened. */
async function ordersToShow(visit?: Fields, order?: Fields): Promise<Answer<string[]>> {
  const idOf = (sent: unknown) => textOf(fieldsOf(sent).recipeOrderId);
  if (visit) {
    const { furthConsultOrderId } = visit;
    const read = (sent: unknown) => listOf(sent).map(idOf).filter(Boolean);
    return call(consults.Getrecipedetail, { furthConsultOrderId }, { read });
  }
  const launched = openedByPush()
    ? launchText('recipeOrderId')
    : idOf(readJson(variables.lookReportAndVisitParmas));
  const id = order ? idOf(order) : launched;
  return answerWith(id ? [id] : []);
}

interface PrescriptionProps {
  recipeOrderId: string;
  steps: Steps;
  /** The list behind loads again. */
  changed?(): void;
}

function Prescription({ recipeOrderId, steps, changed }: PrescriptionProps) {
  const own = useSession();
  const leave = useLeaveOrder();
  const isInFront = useIsFocused();
  const isPaying = useRef(false);
  const order = useLoad(
    () =>
      call(
        consults.GetPatrecipeorderdetail,
        { pUserId: variables.userId, recipeOrderId },
        { read: readOrder },
      ),
    [recipeOrderId],
  );
  const renew = () => {
    order.reload();
    changed?.();
  };
  const over = () => {
    // What is open above the order stays open, as does the host's payment.
    if (isPaying.current || !isInFront || isCovered(own)) order.reload();
    else leave();
    changed?.();
  };
  const { pay, paying, paid } = usePayment(() => {
    isPaying.current = false;
    renew();
  });
  const confirming = paid === recipeOrderId && order.data?.status === Unpaid;
  useConfirmation(confirming, order.failed ?? order.data, renew);
  const payOrder = () => {
    isPaying.current = true;
    pay('weixinPrescription', recipeOrderId);
  };
  return (
    <Loaded load={order}>
      {data => (
        <>
          <StatusHead order={data} steps={steps} over={over} confirming={confirming} />
          {isOpen(data.status) ? (
            <OpenOrder order={data} load={order} renew={renew} />
          ) : (
            <SubmittedOrder
              order={data}
              load={order}
              renew={renew}
              pay={payOrder}
              paying={paying}
              confirming={confirming}
            />
          )}
        </>
      )}
    </Loaded>
  );
}
