import { StyleSheet, View } from 'react-native';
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
import { usePayment } from '../../trelliskit/with-host/payment';
import { nursing } from '../operations';
import { OrderFees } from './OrderFees';
import { OrderState } from './OrderState';
import {
  billOf,
  canBeRated,
  cancelTypes,
  type NursingOrderDetail,
  NursingOrderStatus,
  patientText,
  serviceText,
  useNursingOrder,
} from './order';
import { SentAlong } from './SentAlong';

/** Only a surcharge needs its bill on this screen, because the screen shows no other amount due. */
const BILLED = [NursingOrderStatus.Owing];

/** Shows a nursing order: its status, its fees and the details given in the application. */
export function ServiceDetailPage({ route }: ScreenProps<'ServiceDetailPage'>) {
  const { launch, send, showError, toast } = useService();
  const navigate = useNavigate();
  const orderId = route.params.orderId;
  useHeader({ title: '服务详情' });
  const { order, payable } = useNursingOrder(orderId, BILLED);
  const { paymentStatusOf, confirmCancellation } = usePayment(payable, { order });
  const cancel = useSubmit(async (shown: NursingOrderDetail) => {
    const now = await confirmCancellation(shown);
    if (!now) return;
    const { app: appCode, hospitalNo, userId: pUserId } = launch;
    const fields = { appCode, hospitalNo, pUserId, orderId, cancelType: cancelTypes[now.status] };
    const result = await send(nursing.NCancelorder, fields);
    if (!result.ok) return showError(result);
    if (!Number(result.data)) toast('取消预约失败');
  });
  return (
    <Loaded load={order}>
      {data => {
        const paymentStatus = paymentStatusOf(billOf(data));
        const pay = () => navigate('PayServiceViewPage', { orderId });
        return (
          <>
            <ScrollPage load={order}>
              <OrderState order={data} paymentStatus={paymentStatus} stale={order.stale} pay={pay} />
              <VisitFacts order={data} />
              <OrderFees order={data} />
              <Answers order={data} />
              <SentAlong order={data} />
            </ScrollPage>
            {(cancelTypes[data.status] || canBeRated(data)) && (
              <Footer>
                <ButtonRow>
                  {cancelTypes[data.status] && (
                    <Button text="取消预约" wide disabled={order.stale} onPress={() => cancel(data)} />
                  )}
                  {data.status === NursingOrderStatus.Unpaid && !paymentStatus && (
                    <Button text="立即支付" kind="main" wide disabled={order.stale} onPress={pay} />
                  )}
                  {canBeRated(data) && (
                    <Button
                      text="评价"
                      kind="main"
                      wide
                      onPress={() => navigate('EvaluateNurseServicePage', { params: data })}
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

const answerText = (answer: string) => ({ 1: '是', 0: '否' })[answer] ?? '未填写';

function Answers({ order }: OrderProps) {
  const openPictures = useOpenPictures();
  const { clearMind, accompanied, illnessDesc, attaches } = order;
  return (
    <Card>
      <Fact label="神志清晰">{answerText(clearMind)}</Fact>
      <Fact label="有人陪护">{answerText(accompanied)}</Fact>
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
