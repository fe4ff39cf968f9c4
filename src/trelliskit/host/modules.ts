import type { NativeEventEmitter } from 'react-native';
import type { CertificateCameraRequest, ConsultRoom } from './operations';

type Json = Record<string, unknown>;

/**
 * The methods of the host's `TaveloApp` module. A host may omit the optional methods.
 * Methods that return a result synchronously must be declared as blocking. Use
 * `@ReactMethod(isBlockingSynchronousMethod = true)` on Android and `RCT_EXPORT_BLOCKING_SYNCHRONOUS_METHOD` on iOS.
 */
export interface TaveloApp {
  operateNative(operation: string, argument: string | null): void;
  /**
   * "signParams" signs a request's fields, and "signParams_aes" signs and encrypts them. "scalePhoto" scales down the
   * photo in `base64Str` and returns it as `scaledBase64`.
   */
  operateNativeForBack(operation: 'signParams' | 'signParams_aes' | 'scalePhoto', fields: Json): Json;
  /** A colour that overrides the edition's main colour in the feedback service (`MyFeedBack`). */
  mainColor?: string;
  /** Decodes a response's base64 data. Returns an object on iOS and JSON text on Android. */
  decodeDicFromBase64String(data: string): unknown;
  /** Decrypts a response's data to JSON text. */
  AESDecrypt(data: string): string;
  /** Shows a short message (iOS). */
  showOnlyMsg?(text: string): void;
  /** Closes the native screen that contains the React Native view (Android). */
  closeScreen?(): void;
  /** Notifies the host that the user has read the document with this template code. */
  updatePrivacyPolicyIsReadedStatus?(templateCode: string): void;
  /** Notifies the host that the account's password has changed, passing the new password's MD5 digest. */
  updatePassword?(digest: string): void;
  /** Returns a photo from the host's camera as base64 text. `picture` is a "sendImgsToRN" entry as JSON text. */
  operateImgAsBase64Img?(operation: 'transformBase64Img', picture: string): string;
  /** Runs a face check with the platform's token (JSON text). An `auditState` of "2" means that the check passed. */
  faceRecognition?(token: string): Promise<{ auditState: string | number }>;
  /** Starts liveness detection with a signed configuration, given as JSON text (Android). */
  faceLiveDetect?(config: string): void;
  getQRCode?(config: string): Promise<unknown>;
  getAppVersion?(): Promise<string>;
  /** Reads a QR code with the host's scanner (Android). Rejects if the user cancels. */
  startQrcodeScanner?(): Promise<string>;
}

/**
 * The host's native modules. Every host must provide `TaveloApp`, although the type allows for its absence. Some iOS
 * hosts provide a dedicated module for a task; without that module, the app sends the equivalent `operateNative`
 * operation.
 */
export interface HostModules {
  TaveloApp?: TaveloApp;
  /** Receives usage analytics. If the host lacks this module, no analytics are sent. */
  RNBuryPointBridge?: { buryPointWithInfo(info: { current_page: string; features: string }): void };
  /** An iOS host's own report browser. It receives the chosen records and the request to close. */
  LookMedicalReportViewController?: {
    operateNative(
      operation: 'sendMedicalReport' | 'popView' | 'hud' | 'ticketError' | 'singleAppLogin',
      argument: string,
    ): void;
  };
  /** Liveness detection (iOS). */
  RNLiveDetectManager?: { faceLiveDetect(config: Json): void; getQRCode(config: Json): Promise<unknown> };
  /** Opens the consultation room or the page for rating a consultation (iOS). */
  RnPushNative?: {
    OpenRongCloudVC(room: {
      message: 'demo';
      openPage: 'RongCloudDemo' | 'RevisitEvaluate';
      chatModel: ConsultRoom;
    }): void;
  };
  /**
   * Pays for a prescription from the order's own screen (iOS). The first argument of each method repeats the method's
   * name; the second is the order ID.
   */
  QLVRPayModule?: Record<
    'weixinPrescription' | 'alipayPrescription',
    (operation: string, orderId: string) => void
  >;
  /**
   * Map functions (iOS). `getLocationInfo` replies with the event of the same name; `callMap` shows directions to a
   * pharmacy, given as JSON text.
   */
  QLVRMapModule?: { getLocationInfo(): void; callMap(drugstore: string): void };
  /** Photographs a certificate (iOS). */
  IDCardCameraModule?: { openCamera(request: CertificateCameraRequest): Promise<{ base64: string }[]> };
  /**
   * The event emitter of iOS hosts, which must support every name in `hostEvents` (events.ts). Android hosts send
   * device events instead.
   */
  IOSSendMsgToRN?: ConstructorParameters<typeof NativeEventEmitter>[0];
}
