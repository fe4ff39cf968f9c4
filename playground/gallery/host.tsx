import { useHostEvent } from '../../src/trelliskit/host/useHostEvent';
import type { Bill } from '../../src/trelliskit/payment/bill';
import { type PaymentAdapter, usePayment } from '../../src/trelliskit/payment/usePayment';
import { type Result, success } from '../../src/trelliskit/request';
import { type Service, useService } from '../../src/trelliskit/service';
import { Button, ScrollPage } from '../../src/trelliskit/views';
import { chatFromOrder, enterRoom, openEvaluation } from '../../src/trelliskit/with-host/chat';
import {
  callPhone,
  getPhonePosition,
  getPositionFromHost,
  searchPlaces,
  showDirections,
} from '../../src/trelliskit/with-host/places';
import type { GalleryExample } from './example';

const chat = chatFromOrder({
  furthConsultOrderId: 'c1',
  doctorUserName: '周明远',
  profession: '主任医师',
  headIcon: '',
});
const search = { page: 1, type: '1', city: '云溪市', keywords: '公园', latitude: '', longitude: '' } as const;

const showResult = async ({ toast }: Service, request: Promise<Result<unknown>>) => {
  const result = await request;
  toast(result.ok ? JSON.stringify(result.data).slice(0, 200) : result.message);
};

const bill: Bill = { kind: 'consultation', orderId: 'c1', state: 'due', amount: 30 };
const paymentAdapter: PaymentAdapter<Bill> = { load: async () => success(bill), billOf: order => order };

/** Shows buttons for trying out the features that the host app provides to services. */
function HostFeatures() {
  const { service, host, toast } = useService();
  const { pay, isOpeningPayment } = usePayment(paymentAdapter, { onEnd: outcome => toast(outcome) });
  useHostEvent('Bluetooth', ({ height, low }) => toast(`${height}/${low}mmHg`));
  return (
    <ScrollPage>
      <Button text={isOpeningPayment ? '支付中...' : '支付'} onPress={() => pay(bill)} />
      <Button text="进入诊室" onPress={() => enterRoom(service, chat)} />
      <Button text="去评价" onPress={() => openEvaluation(service, chat)} />
      <Button text="手机位置" onPress={() => showResult(service, getPhonePosition())} />
      <Button text="医院 App 的位置" onPress={() => showResult(service, getPositionFromHost(service))} />
      <Button text="查找地点" onPress={() => showResult(service, searchPlaces(service, search))} />
      <Button text="路线" onPress={() => showDirections(service, '滨河院区', { amapLatitude: '31.3' })} />
      <Button text="打电话" onPress={() => callPhone(service, '114')} />
      <Button text="连接蓝牙血压仪" onPress={() => host.send('BluetoothLink', '1')} />
    </ScrollPage>
  );
}

export const hostExamples: Record<string, GalleryExample> = {
  host: { title: '医院 App 的功能', View: HostFeatures },
};
