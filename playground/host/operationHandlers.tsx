import { DeviceEventEmitter, StyleSheet, View } from 'react-native';
import { readPhoto, takePhoto } from '../../src/trelliskit/device/photos';
import { deviceOS } from '../../src/trelliskit/device/platform';
import type { Events } from '../../src/trelliskit/host';
import type { HostOperations } from '../../src/trelliskit/host/operations';
import { Gallery } from '../../src/trelliskit/photos/Gallery';
import { dateTimeOf, dateTimeText } from '../../src/trelliskit/rules/dates';
import { fieldsOf } from '../../src/trelliskit/rules/json';
import { Header } from '../../src/trelliskit/screens/header';
import { frontService } from './frontService';
import { notifyPlatform } from './notifyPlatform';
import { findPlaces } from './places';

const emit = (event: keyof Events, payload?: unknown) => DeviceEventEmitter.emit(event, payload);

/** Encodes a nested value of an event as the host does: as a JSON string on Android, and unchanged on iOS. */
const encodeNested = (value: unknown) => (deviceOS === 'android' ? JSON.stringify(value) : value);

/**
 * Simulates a payment with a dialog in which the tester chooses the outcome. The fourth button simulates a late
 * confirmation: the host reports success at once, but the platform records the payment 4 seconds later.
 */
async function pay(orderId: string) {
  const text = '医院 App 在这里打开支付。请选择结果：';
  const buttons = ['没有回应', '未支付', '支付成功，但订单已超时', '支付成功，医院稍后得知', '已支付'];
  const buttonIndex = await frontService().showDialog({ title: '支付', text, buttons });
  if (buttonIndex < 1) return;
  const reportEvent = (eventName = 'paid') => notifyPlatform('done', { event: `${eventName} ${orderId}` });
  if (buttonIndex === 2) await reportEvent('ranOut');
  if (buttonIndex === 3) setTimeout(reportEvent, 4000);
  if (buttonIndex === 4) await reportEvent();
  emit('alipayResult_ios', { result: buttonIndex === 1 ? '0' : '1' });
}
const payNursing = (request: string) => {
  const { orderId, costType } = JSON.parse(request);
  return pay(costType === '2' ? `${orderId} 2` : orderId);
};

type RoomRequest = { consultBillId?: string; doctorUserName?: string };

export async function openRoom({ doctorUserName = '' }: RoomRequest) {
  await frontService().showDialog({
    title: '诊室',
    text: `医院 App 在这里打开${doctorUserName}医生的诊室。`,
    buttons: ['离开诊室'],
  });
  emit('changeUnreadMsgCount', 2); // simulates new messages from the doctor
  emit('popToChatList');
}

export async function openEvaluation({ consultBillId }: RoomRequest) {
  const text = '医院 App 在这里打开就诊评价。';
  if ((await frontService().showDialog({ title: '评价', text, buttons: ['返回', '提交评价'] })) !== 1) return;
  await notifyPlatform('done', { event: `evaluated ${consultBillId}` });
  emit('evaluateRefreshConsultList');
}

/**
 * Emits a fixed position as the phone's position. To simulate a phone that can't find its position, add
 * `&position=none` to the page URL. No event is emitted in that case.
 */
export function emitPosition() {
  if (fieldsOf(frontService().launch).position === 'none') return;
  emit('getLocationInfo', {
    latitude: 31.3,
    longitude: 120.6,
    regeocodeDic: encodeNested({ city: '云溪市' }),
  });
}

export const showDirections = () => frontService().toast('医院 App 在这里打开地图');

/** Returns a photo from the browser's camera or file picker as base64, or `undefined` if the user cancels. */
export async function takeBase64Photo(): Promise<string | undefined> {
  const [photo] = (await takePhoto({ quality: 0.4 })) ?? [];
  return photo && readPhoto(photo);
}
const emitPhoto = async () => {
  const photo = await takeBase64Photo();
  if (photo) emit('RntakePicture', photo);
};

const readingEmitters = {
  '1': (isHigh: boolean) =>
    emit('Bluetooth', {
      low: isHigh ? 98 : 76,
      height: isHigh ? 156 : 118,
      heat: 72,
      date: currentTimeText(),
    }),
  '2': (isHigh: boolean) =>
    emit('BluetoothBlood', {
      bloodSugarVal: isHigh ? '12.6' : '5.2',
      measuringTime: currentTimeText(),
      measuringPoint: 0,
    }),
};
const currentTimeText = () => dateTimeText(dateTimeOf(new Date()));

/** The stand-in host's handlers, by operation name. Each handler shows something to the tester or emits an event. */
export const operationHandlers: { [O in keyof HostOperations]?: (argument: string) => unknown } = {
  weixinAppointment: pay,
  weixinPrescription: pay,
  alipayPrescription: pay,
  weixinInspection: pay,
  alipayInspection: pay,
  weixinNurService: payNursing,
  alipayNurService: payNursing,

  rongSubsequent: request => openRoom(JSON.parse(request)),
  patient_vote: request => openEvaluation(JSON.parse(request)),

  getLocationInfo: emitPosition,
  getPOISearchList: search =>
    emit('getPOISearchList', { pois: encodeNested(findPlaces(JSON.parse(search))) }),
  callMap: showDirections,
  callMapWithLocation: showDirections,
  callDrugStoreMap: showDirections,
  callPhone: number => frontService().toast(`医院 App 在这里拨打${number.replace('tel:', '')}`),
  linkUrl: url => frontService().toast(`医院 App 在这里打开${url}`),

  browsePhotos(request) {
    const { photos, currentPage } = JSON.parse(request) as HostOperations['browsePhotos'];
    return frontService().show(close => (
      <View style={StyleSheet.absoluteFill}>
        <Header title="医院 App" onBack={close} />
        <Gallery pictures={photos.map(({ attachUrl }) => attachUrl)} at={currentPage} />
      </View>
    ));
  },
  NativeChoosePicture: emitPhoto,
  NativeCamera: emitPhoto,
  async openCamera() {
    const photo = await takeBase64Photo();
    const images = photo ? [{ photo }] : [];
    if (photo) emit('sendImgsToRN', deviceOS === 'ios' ? { images } : JSON.stringify(images));
  },
  async creamIdcard(request) {
    const { cardType } = JSON.parse(request) as HostOperations['creamIdcard'];
    const photo = await takeBase64Photo();
    if (photo) emit('fristVisitBase', { creambase: photo, creamIdType: cardType });
  },

  async BluetoothLink(meter) {
    const text = '医院 App 在这里连接测量仪器。请选择读数：';
    const buttonIndex = await frontService().showDialog({
      title: '测量',
      text,
      buttons: ['没有读数', '正常', '偏高'],
    });
    if (buttonIndex > 0) readingEmitters[meter as HostOperations['BluetoothLink']](buttonIndex === 2);
  },
};
