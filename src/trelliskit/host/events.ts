import { eachOf, fieldsOf, listOf, numberOf, readJson, recordOf, textOf } from '../rules/json';
import type { MedicalRecordSelection } from './operations';

const nothing = () => undefined;

/** Parts of an event may come as JSON text of their own. */
const unpacked =
  <T>(read: (sent: unknown) => T) =>
  (sent: unknown): T =>
    read(readJson(sent));

const readPoint = recordOf({ latitude: textOf, longitude: textOf });

/** A place that the host's map has found. */
const readPlace = recordOf({
  uid: textOf,
  gridcode: textOf,
  name: textOf,
  address: textOf,
  province: textOf,
  city: textOf,
  district: textOf,
  location: readPoint,
});
export type PoiItem = ReturnType<typeof readPlace>;

/** The events that the host sends, each with how to read what belongs to it. */
export const hostEvents = {
  /** The host's own pages have done what was asked here: close the card catalogue. */
  finishCurrentH5Pages: nothing,
  /** The host closes a PDF page. */
  onConcel: nothing,
  /** A report's doctors have been evaluated. */
  reportVoteSuccess: nothing,
  /** The form that follows a stay has been sent. */
  reportFollowUpSuccess: nothing,

  /** A payment has ended, of any kind and on Android too; `result` "1" when it was made. `usePayment` knows which. */
  alipayResult_ios: recordOf({ result: textOf }),

  /** The consultation room was left: show the user's consultations. */
  popToChatList: nothing,
  /** Consultations have changed: their lists and details load again. */
  nativeRefreshConsultList: nothing,
  /** A consultation was evaluated: the list of visits loads again. */
  evaluateRefreshConsultList: nothing,
  /** How many messages of the consultation room are unread. */
  changeUnreadMsgCount: (sent: unknown) => numberOf(sent) ?? 0,

  /** The position, with its address. */
  getLocationInfo: recordOf({
    latitude: textOf,
    longitude: textOf,
    regeocodeDic: unpacked(recordOf({ city: textOf })),
  }),
  /** One page of places. */
  getPOISearchList: recordOf({ pois: unpacked(eachOf(readPlace)) }),

  /** One photo, taken or picked, as base64 text. */
  RntakePicture: textOf,
  /** Photos of records, to be read by `operateImgAsBase64Img`. */
  sendImgsToRN: (sent: unknown) => listOf(Array.isArray(sent) ? sent : fieldsOf(sent).images),
  /** A certificate's photo as base64 text; `creamIdType` "1" for the back of an ID card. */
  fristVisitBase: recordOf({ creambase: textOf, creamIdType: textOf }),

  /** A reading of blood pressure: diastolic, systolic, pulse, time. */
  Bluetooth: recordOf({ low: textOf, height: textOf, heat: textOf, date: textOf }),
  /** A reading of blood sugar; the measuring point is a number from 0 to 7. */
  BluetoothBlood: recordOf({ bloodSugarVal: textOf, measuringTime: textOf, measuringPoint: textOf }),
};

type HostEvents = { [K in keyof typeof hostEvents]: ReturnType<(typeof hostEvents)[K]> };

/** Events by which screens tell each other of changes. They stay inside. */
export interface ScreenEvents {
  /** Records chosen for the consultation or nursing form that asked for them. */
  接收病历: MedicalRecordSelection;
  /** Whether the browser of records lists visits, or how many documents there are of each class. */
  视图类型: boolean;
  /** The introduction of the face check was closed. */
  FaceRecognitionKey: undefined;
}

export interface Events extends HostEvents, ScreenEvents {}
