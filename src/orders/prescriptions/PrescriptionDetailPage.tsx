import { useNavigation } from '@react-navigation/native';
import Pill from 'lucide-react-native/icons/pill';
import { useRef, useState } from 'react';
import { hasOverlay } from '../../trelliskit/overlay';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { type Result, success } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { type Fields, fieldsOf, listOf, textOf } from '../../trelliskit/rules/json';
import { closeHostReportViewer } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { launchValueOf, type Service, useService } from '../../trelliskit/service';
import { orderOperations } from '../operations';
import { type PreferencesState, useDeliveryPreferences } from './deliveryChoice';
import { needsDeliveryChoice, prescriptionPaymentAdapter, Unpaid } from './order';
import { OrderStatusView, type PrescriptionPager, StatusHeader } from './StatusHeader';
import { DeliveryChoiceStage, SubmittedStage } from './stages';

/**
 * Shows a prescription order in any status. If the page is opened for a visit, the user can step through all of that
 * visit's prescriptions.
 */
export function PrescriptionDetailPage({ route }: ScreenProps<'PrescriptionDetailPage'>) {
  const service = useService();
  const { visitItem: visit, item: listedOrder } = route.params ?? {};
  const [index, setIndex] = useState(0);
  const preferencesState = useDeliveryPreferences();
  // `useLoad` reloads after every write request. Reuse the loaded IDs, because in a new list `index` could point to a
  // different prescription.
  const orderIds: Load<string[]> = useLoad(
    async () => (orderIds.data ? success(orderIds.data) : loadOrderIds(service, visit, listedOrder)),
    [],
  );
  useHeader({ title: '处方详情' });
  const closeScreen = useCloseScreen();
  const hasLeft = useRef(false);
  const leave = () => {
    // The countdown can end while the host is closing the service. The host must not close a second screen then.
    if (hasLeft.current) return;
    hasLeft.current = true;
    changes.notify();
    if (!closeScreen()) closeHostReportViewer(service);
  };
  return (
    <Loaded load={orderIds} emptyView={<EmptyView icon={Pill} />}>
      {loadedIds => {
        const recipeOrderId = loadedIds[index] ?? '';
        const pager = { index, count: loadedIds.length, setIndex };
        return (
          <Prescription
            key={recipeOrderId}
            recipeOrderId={recipeOrderId}
            pager={pager}
            preferencesState={preferencesState}
            leave={leave}
          />
        );
      }}
    </Loaded>
  );
}

/**
 * Returns the IDs of the orders to show: all prescription orders of `visit`, or the single `order`. If neither is
 * given, the order ID comes from the launch parameters.
 */
async function loadOrderIds(
  { service, call }: Service,
  visit?: Fields,
  order?: Fields,
): Promise<Result<string[]>> {
  const orderIdOf = (raw: unknown) => textOf(fieldsOf(raw).recipeOrderId);
  if (visit) {
    const { furthConsultOrderId } = visit;
    const parse = (raw: unknown) => listOf(raw).map(orderIdOf).filter(Boolean);
    return call(orderOperations.Getrecipedetail, { furthConsultOrderId }, { parse });
  }
  const id = order ? orderIdOf(order) : launchValueOf(service, 'recipeOrderId');
  return success(id ? [id] : []);
}

interface PrescriptionProps {
  recipeOrderId: string;
  pager: PrescriptionPager;
  preferencesState: PreferencesState;
  /** Goes back to the previous screen. If this is the first screen, closes the service. */
  leave(): void;
}

function Prescription({ recipeOrderId, pager, preferencesState, leave }: PrescriptionProps) {
  const { service } = useService();
  const navigation = useNavigation();
  const order = useLoad(() => prescriptionPaymentAdapter.load(service, recipeOrderId), [recipeOrderId]);
  const payment = usePayment(prescriptionPaymentAdapter, { order, onOverdue: leave });
  const onTimeout = () => {
    const { bill, paymentStatusOf } = payment;
    // Stay during a request or a payment, and while the user is on another screen, for example to enter an address.
    const mustStay = !navigation.isFocused() || hasOverlay(service) || (bill && paymentStatusOf(bill));
    if (mustStay) changes.notify();
    else leave();
  };
  return (
    <>
      <StatusHeader pager={pager}>
        {order.data && order.data.status !== Unpaid && (
          <OrderStatusView order={order.data} onTimeout={onTimeout} />
        )}
      </StatusHeader>
      <Loaded load={order}>
        {loadedOrder =>
          needsDeliveryChoice(loadedOrder.status) ? (
            <DeliveryChoiceStage
              order={loadedOrder}
              load={order}
              preferencesState={preferencesState}
              leave={leave}
            />
          ) : (
            <SubmittedStage
              order={loadedOrder}
              load={order}
              payment={payment}
              leave={leave}
              onTimeout={onTimeout}
            />
          )
        }
      </Loaded>
    </>
  );
}
