import { StyleSheet, View } from 'react-native';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { PhotoGrid, useOpenPictures } from '../../trelliskit/photos';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { nursingOperations } from '../operations';
import { OrderAttachments } from './OrderAttachments';
import { OrderFees } from './OrderFees';
import { OrderStatusCard } from './OrderStatusCard';
import {
  billOf,
  canBeRated,
  cancelTypeByStatus,
  type NursingOrderDetail,
  NursingOrderStatus,
  patientText,
  serviceText,
  useNursingOrder,
} from './order';

/** This screen shows the amount due only for a surcharge, so orders with another status need no payment details. */
const STATUSES_NEEDING_PAYMENT_DETAILS = [NursingOrderStatus.SurchargeDue];

/** Shows a nursing order: its status, its fees and the details given in the application. */
export function ServiceDetailPage({ route }: ScreenProps<'ServiceDetailPage'>) {
  const { launch, send, showError, toast } = useService();
  const navigate = useNavigate();
  const orderId = route.params.orderId;
  useHeader({ title: '服务详情' });
  const { order, paymentAdapter } = useNursingOrder(orderId, STATUSES_NEEDING_PAYMENT_DETAILS);
  const { paymentStatusOf, confirmCancellation } = usePayment(paymentAdapter, { order });
  const cancel = useSubmit(async (shownOrder: NursingOrderDetail) => {
    const currentOrder = await confirmCancellation(shownOrder);
    if (!currentOrder) return;
    const { app: appCode, hospitalNo, userId: pUserId } = launch;
    const fields = {
      appCode,
      hospitalNo,
      pUserId,
      orderId,
      cancelType: cancelTypeByStatus[currentOrder.status],
    };
    const result = await send(nursingOperations.NCancelorder, fields);
    if (!result.ok) return showError(result);
    if (!Number(result.data)) toast('取消预约失败');
  });
  return (
    <Loaded load={order}>
      {loadedOrder => {
        const paymentStatus = paymentStatusOf(billOf(loadedOrder));
        const openPayment = () => navigate('PayServiceViewPage', { orderId });
        return (
          <>
            <ScrollPage load={order}>
              <OrderStatusCard
                order={loadedOrder}
                paymentStatus={paymentStatus}
                stale={order.stale}
                onPay={openPayment}
              />
              <VisitFacts order={loadedOrder} />
              <OrderFees order={loadedOrder} />
              <ConditionCard order={loadedOrder} />
              <OrderAttachments order={loadedOrder} />
            </ScrollPage>
            {(cancelTypeByStatus[loadedOrder.status] || canBeRated(loadedOrder)) && (
              <Footer>
                <ButtonRow>
                  {cancelTypeByStatus[loadedOrder.status] && (
                    <Button text="取消预约" wide disabled={order.stale} onPress={() => cancel(loadedOrder)} />
                  )}
                  {loadedOrder.status === NursingOrderStatus.Unpaid && !paymentStatus && (
                    <Button text="立即支付" kind="main" wide disabled={order.stale} onPress={openPayment} />
                  )}
                  {canBeRated(loadedOrder) && (
                    <Button
                      text="评价"
                      kind="main"
                      wide
                      onPress={() => navigate('EvaluateNurseServicePage', { params: loadedOrder })}
                    />
                  )}
                </ButtonRow>
              </Footer>
            )}
          </>
        );
      }}
    </Loaded>
  );
}

interface OrderProps {
  order: NursingOrderDetail;
}

const VisitFacts = ({ order }: OrderProps) => (
  <Card style={styles.facts}>
    <Fact label="服务时间">
      <Text style={styles.time}>{withoutSeconds(order.serviceTime)}</Text>
    </Fact>
    <Fact label="服务地址">{order.serviceAddress}</Fact>
    <Fact label="服务用户">{patientText(order)}</Fact>
    <Fact label="服务项目">{serviceText(order)}</Fact>
    <Fact label="申请时间">{withoutSeconds(order.orderTime)}</Fact>
  </Card>
);

const yesNoText = (answer: string) => ({ 1: '是', 0: '否' })[answer] ?? '未填写';

function ConditionCard({ order }: OrderProps) {
  const openPictures = useOpenPictures();
  const { clearMind, accompanied, illnessDesc, attaches } = order;
  return (
    <Card>
      <Fact label="神志清晰">{yesNoText(clearMind)}</Fact>
      <Fact label="有人陪护">{yesNoText(accompanied)}</Fact>
      <Fact label="症状描述">{illnessDesc}</Fact>
      <View style={styles.photos}>
        <PhotoGrid photos={attaches} onOpen={index => openPictures(attaches, index)} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  facts: { gap: 4 },
  time: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  photos: { marginTop: 8 },
});
