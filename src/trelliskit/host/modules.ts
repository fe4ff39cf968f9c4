import type { NativeEventEmitter } from 'react-native';
import type { CertificateCameraRequest, ConsultRoom } from './operations';

type JsonObject = Record<string, unknown>;

/**
 * The methods of the host's `TaveloApp` module. A host may omit the optional methods.
 * Methods that return a result synchronously must be declared as blocking. Use
 * `@ReactMethod(isBlockingSynchronousMethod = true)` on Android and `RCT_EXPORT_BLOCKING_SYNCHRONOUS_METHOD` on iOS.
 */
export interface TaveloApp {
  operateNative(operation: string, argument: string | null): void;
  /**
   * Runs a host operation and returns the result synchronously.
   * - "signParams" returns a request's body: its fields, the signature, and whatever else the platform requires, such
   *   as the account's ticket. The services send this object as it is. On Android, the number 1 arrives as 1.0. Sign it
   *   as 1, because the request contains it in that form.
   * - "signParams_aes" returns the body encrypted.
   * - "scalePhoto" scales down the photo in `fields.base64Str` and returns the smaller photo in `scaledBase64`.
   */
  operateNativeForBack(
    operation: 'signParams' | 'signParams_aes' | 'scalePhoto',
    fields: JsonObject,
  ): JsonObject;
  /** A colour that overrides the edition's main colour in the feedback service (`MyFeedBack`). */
  mainColor?: string;
  /** Decodes a response's base64 data. Returns an object on iOS and JSON text on Android. */
  decodeDicFromBase64String(data: string): unknown;
  /** Decrypts a response's data to JSON text. */
  AESDecrypt(data: string): string;
  /** Shows a short message (iOS). */
  showOnlyMsg?(text: string): void;
  /**
   * Closes the native screen that contains the React Native view, before "consultCallback" is sent (Android). If the
   * host lacks this method, "popView" is sent instead. At any other time, services close with "popView" or
   * "popRootView".
   */
  closeScreen?(): void;
  /**
   * Notifies the host that the user has read an agreement, such as the privacy policy. `templateCode` identifies the
   * agreement.
   */
  updatePrivacyPolicyIsReadedStatus?(templateCode: string): void;
  /** Notifies the host that the account's password has changed, passing the new password's MD5 digest. */
  updatePassword?(digest: string): void;
  /**
   * Returns a photo's content as base64. The host first sends a list of photo references in the "sendImgsToRN" event.
   * `photoReference` is one of those references, as JSON text.
   */
  operateImgAsBase64Img?(operation: 'transformBase64Img', photoReference: string): string;
  /**
   * Runs face recognition, for the member list (`Mine_ManageMember` and `bindCard`). `token` is the platform's
   * authorisation token as JSON text. An `auditState` of "2" means that the user passed the check, "1" that the user
   * failed. Rejects if the user cancels.
   */
  faceRecognition?(token: string): Promise<{ auditState: string | number }>;
  /**
   * Checks that a live person is in front of the camera, then shows the member's medical insurance voucher (Android).
   * `config` is signed JSON text. No edition offers the voucher yet.
   */
  faceLiveDetect?(config: string): void;
  /** Not in use. */
  getQRCode?(config: string): Promise<unknown>;
  getAppVersion?(): Promise<string>;
  /** Reads a QR code with the host's scanner (Android). Rejects if the user cancels. */
  startQrcodeScanner?(): Promise<string>;
}

/**
 * The host's native modules. Only `TaveloApp` is required, and on iOS also `IOSSendMsgToRN`. The iOS modules for
 * payment, maps, consultation rooms and the camera have a fallback: if one is missing, the app calls
 * `TaveloApp.operateNative`.
 */
export interface HostModules {
  TaveloApp?: TaveloApp;
  /** Receives usage analytics. If the host lacks this module, no analytics are sent. */
  RNBuryPointBridge?: { buryPointWithInfo(info: { current_page: string; features: string }): void };
  /**
   * The iOS host's native report viewer. The app uses this module to pass the user's selected medical records to the
   * host. Three services also close through it, or with "popView" if the host lacks it:
   * - `InternetHospital`, if the host opened it with `isInspectionDetail`.
   * - `MedicineRecord` in most editions, because the host opens it in the viewer.
   * - `Prescription` in the same editions, unless a push message opened it. After the order was cancelled or its time
   *   ran out, `Prescription` always closes this way.
   */
  LookMedicalReportViewController?: {
    operateNative(
      operation: 'sendMedicalReport' | 'popView' | 'hud' | 'ticketError' | 'singleAppLogin',
      argument: string,
    ): void;
  };
  /** The iOS counterpart of `faceLiveDetect` and `getQRCode` in `TaveloApp`. */
  RNLiveDetectManager?: {
    faceLiveDetect(config: JsonObject): void;
    getQRCode(config: JsonObject): Promise<unknown>;
  };
  /** Opens the consultation room or the page for rating a consultation (iOS). */
  RnPushNative?: {
    OpenRongCloudVC(request: {
      message: 'demo';
      openPage: 'RongCloudDemo' | 'RevisitEvaluate';
      chatModel: ConsultRoom;
    }): void;
  };
  /**
   * Starts a WeChat or Alipay payment from a prescription's detail screen (iOS). `operation` is the method's own name,
   * for example "weixinPrescription".
   */
  QLVRPayModule?: Record<
    'weixinPrescription' | 'alipayPrescription',
    (operation: string, orderId: string) => void
  >;
  /**
   * Map functions (iOS). `getLocationInfo` requests the phone's location, and the host replies with a "getLocationInfo"
   * event. `callMap` takes a pharmacy (`DrugstoreLocation`) as JSON text and shows directions to that pharmacy.
   */
  QLVRMapModule?: { getLocationInfo(): void; callMap(drugstoreJson: string): void };
  /** Photographs an ID card or another identity document (iOS). */
  IDCardCameraModule?: { openCamera(request: CertificateCameraRequest): Promise<{ base64: string }[]> };
  /**
   * The module through which an iOS host emits events: a subclass of `RCTEventEmitter` that supports every event name
   * in `hostEvents` (events.ts). Android hosts use React Native's `DeviceEventEmitter` instead.
   */
  IOSSendMsgToRN?: ConstructorParameters<typeof NativeEventEmitter>[0];
}
