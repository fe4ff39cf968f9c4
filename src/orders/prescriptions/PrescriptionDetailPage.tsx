import Pill from 'lucide-react-native/icons/pill';
import { useState } from 'react';
import { type Result, success } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { type Fields, fieldsOf, listOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { launchValue, type Service, useService } from '../../trelliskit/service';
import { usePayment } from '../../trelliskit/with-host/payment';
import { orders } from '../operations';
import { useWish, type WishKeeper } from './drugWay';
import { isOpen, prescription, Unpaid } from './order';
import { OrderState, StatusHead, type Steps } from './StatusHead';
import { OpenOrder, SubmittedOrder } from './stages';

/**
 * Shows a prescription order in any status. If the page is opened for a visit, the user can step through all of that
 * visit's prescriptions.
 */
export function PrescriptionDetailPage({ route }: ScreenProps<'PrescriptionDetailPage'>) {
  const service = useService();
  const { visitItem, item } = route.params ?? {};
  const [index, go] = useState(0);
  const keeper = useWish();
  // `useLoad` reloads after every write request. Reuse the loaded IDs, because in a new list the index `index` could
  // point to a different prescription.
  const ids: Load<string[]> = useLoad(
    async () => (ids.data ? success(ids.data) : ordersToShow(service, visitItem, item)),
    [],
  );
  useHeader({ title: '处方详情' });
  return (
    <Loaded load={ids} empty={<EmptyView icon={Pill} />}>
      {list => {
        const recipeOrderId = list[index] ?? '';
        const steps = { index, count: list.length, go };
        return (
          <Prescription key={recipeOrderId} recipeOrderId={recipeOrderId} steps={steps} keeper={keeper} />
        );
      }}
    </Loaded>
  );
}

/**
 * Returns the IDs of the orders to show: all prescription orders of `visit`, or the single `order`. If neither is
 * given, the order ID comes from the launch parameters.
 */
async function ordersToShow(
  { service, call }: Service,
  visit?: Fields,
  order?: Fields,
): Promise<Result<string[]>> {
  const idOf = (raw: unknown) => textOf(fieldsOf(raw).recipeOrderId);
  if (visit) {
    const { furthConsultOrderId } = visit;
    const parse = (raw: unknown) => listOf(raw).map(idOf).filter(Boolean);
    return call(orders.Getrecipedetail, { furthConsultOrderId }, { parse });
  }
  const id = order ? idOf(order) : launchValue(service, 'recipeOrderId');
  return success(id ? [id] : []);
}

interface PrescriptionProps {
  recipeOrderId: string;
  steps: Steps;
  keeper: WishKeeper;
}

function Prescription({ recipeOrderId, steps, keeper }: PrescriptionProps) {
  const { service } = useService();
  const order = useLoad(() => prescription.load(service, recipeOrderId), [recipeOrderId]);
  const payment = usePayment(prescription, { order });
  return (
    <>
      <StatusHead steps={steps}>
        {order.data && order.data.status !== Unpaid && (
          <OrderState order={order.data} over={changes.notify} />
        )}
      </StatusHead>
      <Loaded load={order}>
        {data =>
          isOpen(data.status) ? (
            <OpenOrder order={data} load={order} keeper={keeper} />
          ) : (
            <SubmittedOrder order={data} load={order} payment={payment} />
          )
        }
      </Loaded>
    </>
  );
}
