import { fieldsOf, listOf, listParser, numberOf, parseJson, recordParser, textOf } from '../rules/json';
import type { MedicalRecordSelection } from './operations';

const ignorePayload = () => undefined;

/** Some event fields may arrive as JSON text. Returns a parser that decodes such text, then calls `parse`. */
const jsonParser =
  <T>(parse: (raw: unknown) => T) =>
  (raw: unknown): T =>
    parse(parseJson(raw));

/** Leaves a latitude or longitude as the host sent it, because it is passed on to the platform and back to the host. */
const coordinateOf = (raw: unknown) => raw as string | number;
const parsePoint = recordParser({ latitude: coordinateOf, longitude: coordinateOf });

/** Parses a place found by the host's map search. */
const parsePlace = recordParser({
  uid: textOf,
  gridcode: textOf,
  name: textOf,
  address: textOf,
  province: textOf,
  city: textOf,
  district: textOf,
  location: parsePoint,
});
export type Place = ReturnType<typeof parsePlace>;

/**
 * The events that the host sends, each with the parser for its payload. An iOS host sends them through its module
 * `IOSSendMsgToRN`, an Android host with `emitDeviceEvent`. A payload may be an object or JSON text, and its numbers may
 * be text.
 */
export const hostEvents = {
  /** The user has completed a task on a native page of the host, so the `CardList` screen should close. */
  finishCurrentH5Pages: ignorePayload,
  /** The host wants the PDF page to close. */
  onConcel: ignorePayload,
  /** The user has rated the doctors responsible for a report or a visit. */
  reportVoteSuccess: ignorePayload,
  /** The user has submitted the follow-up form for a hospital stay. */
  reportFollowUpSuccess: ignorePayload,

  /**
   * A payment has ended. `result` is "1" on success, and "0" if the user hasn't paid, for example after cancelling.
   * Without this event, the user can't pay for the order again for five minutes. Despite the event's name, the host
   * sends it for every payment method, on both iOS and Android. The event doesn't say which order the payment was for.
   */
  alipayResult_ios: recordParser({ result: textOf }),

  /** The user has left the consultation room, so the list of consultations should be shown. */
  popToChatList: ignorePayload,
  /** Consultations have changed, so the consultation lists should reload. */
  nativeRefreshConsultList: ignorePayload,
  /** The user has rated a consultation, so the consultation lists should reload. */
  evaluateRefreshConsultList: ignorePayload,
  /** The number of unread messages in the consultation room. */
  changeUnreadMsgCount: (raw: unknown) => numberOf(raw) ?? 0,

  /**
   * The phone's location: its coordinates, as Chinese maps use them (GCJ-02), and its city. The host asks the user for
   * the permission. If there is no location, the host should send the event without coordinates. If it sends no event,
   * the user has to wait 15 seconds for the error message. The services pass the coordinates on unchanged: to the
   * platform, and back to the host with `getPOISearchList`.
   */
  getLocationInfo: recordParser({
    latitude: coordinateOf,
    longitude: coordinateOf,
    regeocodeDic: jsonParser(recordParser({ city: textOf })),
  }),
  /**
   * One page of place search results, with up to 20 places. The services request further pages until one is empty, but
   * none if the first page holds fewer than 19 places.
   */
  getPOISearchList: recordParser({ pois: jsonParser(listParser(parsePlace)) }),

  /** One photo, taken or picked, as base64 text. */
  RntakePicture: textOf,
  /**
   * References to photos of medical records, each an object. The host method `operateImgAsBase64Img` returns each
   * photo's content.
   */
  sendImgsToRN: (raw: unknown) => listOf(Array.isArray(raw) ? raw : fieldsOf(raw).images),
  /** A photo of an identity document, as base64 text. `creamIdType` is "1" for the back of an ID card. */
  fristVisitBase: recordParser({ creambase: textOf, creamIdType: textOf }),

  /**
   * A blood pressure reading: diastolic (`low`) and systolic (`height`) in mmHg, pulse (`heat`), and local time
   * (`date`), such as "2026-12-25 09:30:00". While the user is adding a blood pressure, the service saves a reading at
   * once. While the user is editing one, the reading only fills the form. At any other time, the reading is lost.
   */
  Bluetooth: recordParser({ low: textOf, height: textOf, heat: textOf, date: textOf }),
  /**
   * A blood sugar reading in mmol/L, treated like a blood pressure reading. `measuringPoint` is a code from 0 to 7 for
   * the time of day, such as "before breakfast".
   */
  BluetoothBlood: recordParser({ bloodSugarVal: textOf, measuringTime: textOf, measuringPoint: textOf }),
};

type HostEvents = { [K in keyof typeof hostEvents]: ReturnType<(typeof hostEvents)[K]> };

/** Events that screens send to each other. They never reach the host. */
export interface ScreenEvents {
  /** The user has selected medical records for the consultation form or the nursing form. */
  接收病历: MedicalRecordSelection;
  /** What the screen `RootRecord` lists: visits (true) or report types (false). No screen currently sends it. */
  视图类型: boolean;
  /** The user has closed the screen that introduces face recognition. */
  FaceRecognitionKey: undefined;
}

export interface Events extends HostEvents, ScreenEvents {}
