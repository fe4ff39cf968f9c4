import type { NativeEventEmitter } from 'react-native';
import type { CertificateCameraRequest, ConsultRoom } from './operations';

type Json = Record<string, unknown>;

/**
 * Methods of the host's module `TaveloApp`; those with a question mark may be missing. A method that answers here
 * without a promise has to be a blocking one: `@ReactMethod(isBlockingSynchronousMethod = true)` on Android,
 * `RCT_EXPORT_BLOCKING_SYNCHRONOUS_METHOD` on iOS.
 */
export interface TaveloApp {
  operateNative(operation: string, argument: string | null): void;
  /**
   * "signParams" signs a request's fields, "signParams_aes" signs and encrypts them, "scalePhoto" makes
   * the photo in `base64Str` smaller, as `scaledBase64`.
   */
  operateNativeForBack(operation: 'signParams' | 'signParams_aes' | 'scalePhoto', fields: Json): Json;
  /** A colour that the host wants in place of the edition's. */
  mainColor?: string;
  /** Decodes an answer's base64 data: the record itself on iOS, its JSON text on Android. */
  decodeDicFromBase64String(data: string): unknown;
  /** Decrypts an answer's data to JSON text. */
  AESDecrypt(data: string): string;
  /** Shows a short message (iOS). */
  showOnlyMsg?(text: string): void;
  /** Closes the screen that the system runs in (Android). */
  closeScreen?(): void;
  /** The user has read the document of this code. */
  updatePrivacyPolicyIsReadedStatus?(templateCode: string): void;
  /** The account has another password: its MD5 digest. */
  updatePassword?(digest: string): void;
  /** The base64 text of a picture that the host's camera has taken, by its record (JSON text). */
  operateImgAsBase64Img?(operation: 'transformBase64Img', picture: string): string;
  /** Checks a face with the platform's token (JSON text); "2" is a pass. */
  faceRecognition?(token: string): Promise<{ auditState: string | number }>;
  /** Liveness detection with a signed configuration (Android, JSON text). */
  faceLiveDetect?(config: string): void;
  getQRCode?(config: string): Promise<unknown>;
  getAppVersion?(): Promise<string>;
  /** Reads a QR code with the host's scanner (Android); fails when the user leaves it. */
  startQrcodeScanner?(): Promise<string>;
}

/**
 * The host's native modules. All but `TaveloApp` may be missing. Those of iOS do there what operations do on Android;
 * without one of them its operation is asked for on iOS too.
 */
export interface HostModules {
  TaveloApp?: TaveloApp;
  /** Usage reports; a host without it gets none. */
  RNBuryPointBridge?: { buryPointWithInfo(info: { current_page: string; features: string }): void };
  /** An iOS host that browses reports itself: it is told the chosen records, and asked to close. */
  LookMedicalReportViewController?: {
    operateNative(
      operation: 'sendMedicalReport' | 'popView' | 'hud' | 'ticketError' | 'singleAppLogin',
      argument: string,
    ): void;
  };
  /** Liveness detection (iOS). */
  RNLiveDetectManager?: { faceLiveDetect(config: Json): void; getQRCode(config: Json): Promise<unknown> };
  /** The consultation room and its evaluation (iOS). */
  RnPushNative?: {
    OpenRongCloudVC(room: {
      message: 'demo';
      openPage: 'RongCloudDemo' | 'RevisitEvaluate';
      chatModel: ConsultRoom;
    }): void;
  };
  /** Payment of a prescription from its own screen (iOS): the method's name once more, and the order's id. */
  QLVRPayModule?: Record<
    'weixinPrescription' | 'alipayPrescription',
    (operation: string, orderId: string) => void
  >;
  /** The position, answered by the event "getLocationInfo", and the way to a drugstore (JSON text) (iOS). */
  QLVRMapModule?: { getLocationInfo(): void; callMap(drugstore: string): void };
  /** Photographs a certificate (iOS). */
  IDCardCameraModule?: { openCamera(request: CertificateCameraRequest): Promise<{ base64: string }[]> };
  /** Event source of iOS hosts: it supports every name of `hostEvents` in events.ts. Android hosts send device events. */
  IOSSendMsgToRN?: ConstructorParameters<typeof NativeEventEmitter>[0];
}
