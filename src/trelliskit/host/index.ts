import { DeviceEventEmitter, NativeEventEmitter } from 'react-native';
import { nativeModules } from '../device/nativeModules';
import { platform } from '../device/platform';
import { readJson } from '../rules/json';
import { here, session } from '../session';

type Json = Record<string, unknown>;

/** One or two visits or reports that go along with a consultation or a nursing order. */
export type MedicalRecordSelection = readonly {
  type: 'visiteRecord' | 'reportRecord';
  appName?: unknown;
  visitDic: Json;
}[];

/**
 * What the system asks of the host through `TaveloApp.operateNative(operation, argument)`.
 * The argument always arrives as text; a record as its JSON.
 */
export interface HostOps {
  /** Close the service: "popView_push" when a push message had opened it, else nothing, "popView" or the reason. */
  popView: string;
  /** The ticket is no longer valid; with the platform's message. */
  ticketError: string;
  /** The account has signed in elsewhere; with the platform's message. */
  singleAppLogin: string;
  /** Show a short message (iOS hosts without `showOnlyMsg`). */
  hud: string;
  /** The member chosen in selection mode. */
  selectedOne: Json;
  /** A member was added (the member), changed, or deleted (VOMAR: with the number of the member's card). */
  changeMemberInfoList: Json | 'changeMember' | 'deleteMember';
  /** Whether the account's holder is among the members: "1" or "0". */
  judgeWhetherThereIsSelf: { isHaveSelf: string };
  /** A card was bound ("增加医疗卡") or deleted (VOMAR: with its number). */
  addOrDeleteCard: '增加医疗卡' | '删除医疗卡' | { cardNo: string };
  /** Another default patient: the member. */
  resetDefaultPatient: Json;
  /** Share a report: `sharePlat` "wechat", "wechatCircle", "QQ" or "mail", `addShareReportParms` the report. */
  ShareReport: Json;
  /** Show a report's images in the host's own viewer. */
  dcmScan: Json;
  /** Show how a laboratory report's values have moved over time. */
  IndexTracking: Json;
  /** Evaluate the doctors of `parmas`; `RnPage` "notEvaluate" declines. Answered by "reportVoteSuccess". */
  Evaluate: Json;
  /** Open a talk with a pharmacist about the patient of the launch field `patient_Info`. */
  Pharmacist_Consult: unknown;
  /** Find out the position, for the pharmacies nearby (iOS). */
  getLocationInfoOnly: '';
  /** Records chosen for a consultation that the host runs itself. */
  consultCallback: MedicalRecordSelection;
  /** Send the SMS code by the host's own means; with what the platform answered. */
  sendMobileMessage: Json;
  /** Open the host's feedback. */
  feedBack: 'feedBack';
  /** Open the host's own first-visit registration. */
  gotoH5FirstVisitRegistration: { serviceCode: string };
}

/** Methods of the host's module `TaveloApp`. Only the first two are required. */
export interface TaveloApp {
  operateNative(operation: string, argument: string): void;
  /** "signParams" signs a request's fields, "signParams_aes" signs and encrypts them; answers at once. */
  operateNativeForBack(operation: 'signParams' | 'signParams_aes', fields: Json): Json;
  /** Decodes an answer's base64 data: the record itself on iOS, its JSON text on Android. */
  decodeDicFromBase64String?(data: string): unknown;
  /** Decrypts an answer's data to JSON text. */
  AESDecrypt?(data: string): string;
  /** Shows a short message (iOS). */
  showOnlyMsg?(text: string): void;
  /** Closes the screen that the system runs in (Android). */
  closeScreen?(): void;
  /** The user has read the document of this code. */
  updatePrivacyPolicyIsReadedStatus?(templateCode: string): void;
  /** Checks a face with the platform's token (JSON text); "2" is a pass. */
  faceRecognition?(token: string): Promise<{ auditState: string | number }>;
  /** Liveness detection with a signed configuration (Android, JSON text). */
  faceLiveDetect?(config: string): void;
  getQRCode?(config: string): Promise<unknown>;
  getAppVersion?(): Promise<string>;
  /** Reads a QR code with the host's scanner (Android); fails when the user leaves it. */
  startQrcodeScanner?(): Promise<string>;
}

/** The host's native modules. */
export interface HostModules {
  TaveloApp?: TaveloApp;
  /** Usage reports; a host without it gets none. */
  RNBuryPointBridge?: { buryPointWithInfo(info: { current_page: string; features: string }): void };
  /** What an iOS host that browses reports itself is told, as "sendMedicalReport" with the chosen records. */
  LookMedicalReportViewController?: { operateNative(operation: 'sendMedicalReport', argument: string): void };
  /** Liveness detection (iOS). */
  RNLiveDetectManager?: { faceLiveDetect(config: Json): void; getQRCode(config: Json): Promise<unknown> };
  /** Event source of iOS hosts; Android hosts send device events. */
  IOSSendMsgToRN?: ConstructorParameters<typeof NativeEventEmitter>[0];
}

/** Events that the host sends, and those by which screens tell each other of changes. */
export interface Events {
  /** A card was bound or a patient file created: member lists load again. */
  emitterMemberList: undefined;
  /** The same for the open member's details. */
  emitterMemberDetail: undefined;
  /** A report's doctors have been evaluated. */
  reportVoteSuccess: undefined;
  /** Records chosen for the consultation or nursing form that asked for them. */
  接收病历: MedicalRecordSelection;
  /** The host closes a PDF page. */
  onConcel: undefined;
  /** The introduction of the face check was closed. */
  FaceRecognitionKey: undefined;
  /** The host's own pages have done what was asked here: close the card catalogue. */
  finishCurrentH5Pages: undefined;
}

/** Those that stay inside: an iOS host's event source refuses names that it doesn't know. */
const ownEvents: readonly (keyof Events)[] = [
  'emitterMemberList',
  'emitterMemberDetail',
  '接收病历',
  'FaceRecognitionKey',
];

type Hear<K extends keyof Events> = (news: Events[K]) => void;

/** Methods that take time. */
type Asked = {
  [M in keyof TaveloApp]-?: NonNullable<TaveloApp[M]> extends (...given: never[]) => Promise<unknown>
    ? M
    : never;
}[keyof TaveloApp];
type Method<M extends Asked> = NonNullable<TaveloApp[M]>;

/** Android hosts send what belongs to an event as JSON text, iOS hosts as the record itself. */
const newsOf = (sent: unknown): unknown => {
  const read = readJson(sent, sent);
  return typeof read === 'object' ? read : sent;
};

/** The only door to the host app's native code. */
export const host = {
  send<K extends keyof HostOps>(operation: K, argument: HostOps[K]) {
    const text = typeof argument === 'string' ? argument : JSON.stringify(argument);
    nativeModules.TaveloApp?.operateNative(operation, text);
  },

  /** What a method comes to; nothing when the host doesn't have it, the user leaves it, or it fails. */
  ask<M extends Asked>(method: M, ...given: Parameters<Method<M>>) {
    const { TaveloApp: app } = nativeModules;
    const asked = app?.[method] as ((...given: unknown[]) => ReturnType<Method<M>>) | undefined;
    const answer = Promise.resolve(asked?.apply(app, given) as Awaited<ReturnType<Method<M>>> | undefined);
    return here(answer.catch(() => undefined));
  },

  get app(): TaveloApp | undefined {
    return nativeModules.TaveloApp;
  },

  get reportBrowser() {
    return nativeModules.LookMedicalReportViewController;
  },

  get liveDetection() {
    return nativeModules.RNLiveDetectManager;
  },

  on<K extends keyof Events>(event: K, hear: Hear<K>): () => void {
    const ios = platform === 'ios' && !ownEvents.includes(event) && nativeModules.IOSSendMsgToRN;
    const heard = (sent: unknown) => hear(newsOf(sent) as Events[K]);
    const subscription = ios
      ? new NativeEventEmitter(ios).addListener(event, heard)
      : DeviceEventEmitter.addListener(event, heard);
    return () => subscription.remove();
  },

  emit<K extends keyof Events>(event: K, ...news: Events[K] extends undefined ? [] : [Events[K]]) {
    DeviceEventEmitter.emit(event, ...news);
  },

  reportUsage(current_page: string) {
    nativeModules.RNBuryPointBridge?.buryPointWithInfo({ current_page, features: session.features });
  },
};
