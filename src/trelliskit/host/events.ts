import { eachOf, fieldsOf, listOf, numberOf, readJson, recordOf, textOf } from '../rules/json';
import type { MedicalRecordSelection } from './operations';

const nothing = () => undefined;

/** Wraps a parser for an event field that may arrive as nested JSON text. */
const unpacked =
  <T>(read: (sent: unknown) => T) =>
  (sent: unknown): T =>
    read(readJson(sent));

const readPoint = recordOf({ latitude: textOf, longitude: textOf });

/** Parses a place found by the host's map search. */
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

/** The events that the host sends, each with the parser for its payload. */
export const hostEvents = {
  /** The user has finished on one of the host's own pages, so the card catalogue (`CardList`) should close. */
  finishCurrentH5Pages: nothing,
  /** The host wants the PDF page to close. */
  onConcel: nothing,
  /** The user has rated the doctors of a report or a visit. */
  reportVoteSuccess: nothing,
  /** The user has submitted the follow-up form for a hospital stay. */
  reportFollowUpSuccess: nothing,

  /**
   * A payment has ended; `result` is "1" on success. Despite its name, the event is sent for every payment method and
   * on Android too. The event doesn't identify the order.
   */
  alipayResult_ios: recordOf({ result: textOf }),

  /** The user has left the consultation room, so the list of consultations should be shown. */
  popToChatList: nothing,
  /** Consultations have changed, so the consultation lists should reload. */
  nativeRefreshConsultList: nothing,
  /** The user has rated a consultation, so the consultation lists should reload. */
  evaluateRefreshConsultList: nothing,
  /** The number of unread messages in the consultation room. */
  changeUnreadMsgCount: (sent: unknown) => numberOf(sent) ?? 0,

  /** The phone's coordinates and the city they are in. */
  getLocationInfo: recordOf({
    latitude: textOf,
    longitude: textOf,
    regeocodeDic: unpacked(recordOf({ city: textOf })),
  }),
  /** One page of place search results. */
  getPOISearchList: recordOf({ pois: unpacked(eachOf(readPlace)) }),

  /** One photo, taken or picked, as base64 text. */
  RntakePicture: textOf,
  /** Photos of medical records. `operateImgAsBase64Img` returns the content of each photo. */
  sendImgsToRN: (sent: unknown) => listOf(Array.isArray(sent) ? sent : fieldsOf(sent).images),
  /** A certificate's photo as base64 text. `creamIdType` is "1" for the back of an ID card. */
  fristVisitBase: recordOf({ creambase: textOf, creamIdType: textOf }),

  /** A blood pressure reading: diastolic (`low`), systolic (`height`), pulse (`heat`) and time (`date`). */
  Bluetooth: recordOf({ low: textOf, height: textOf, heat: textOf, date: textOf }),
  /** A blood sugar reading. `measuringPoint` is the period of the day, such as before breakfast, coded 0 to 7. */
  BluetoothBlood: recordOf({ bloodSugarVal: textOf, measuringTime: textOf, measuringPoint: textOf }),
};

type HostEvents = { [K in keyof typeof hostEvents]: ReturnType<(typeof hostEvents)[K]> };

/** Events that screens send to each other. They never reach the host. */
export interface ScreenEvents {
  /** The medical records chosen for the consultation or nursing form that requested them. */
  接收病历: MedicalRecordSelection;
  /** Switches the record browser's view: true lists visits, false shows document counts by category. */
  视图类型: boolean;
  /** The introduction to the face check has been closed. */
  FaceRecognitionKey: undefined;
}

export interface Events extends HostEvents, ScreenEvents {}
