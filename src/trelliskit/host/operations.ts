type JsonObject = Record<string, unknown>;

/** The visits or reports that the user attaches to a consultation or a nursing order. */
export type MedicalRecordSelection = readonly {
  type: 'visiteRecord' | 'reportRecord';
  appName?: unknown;
  visitDic: JsonObject;
}[];

// If the host starts a service before the user opens it, the host must hide the service's root view until then: use
// `View.GONE`, or keep the view out of the window. The host doesn't report which service the user sees, so
// `serviceStack.ts` assumes that it is the one most recently started, shown or touched. A service counts as shown when
// its root view has a height.

/**
 * Operations for a service's lifecycle. Only `InternetHospital` sends `popRootView` and `hideLoadView`; any service may
 * send the others. The host unmounts the service's root view in two cases:
 * - The service sends "popView", "popRootView" or "loginOutAction".
 * - On Android, the service leaves a back key press unhandled (`invokeDefaultOnBackPressed`). Most services do so on
 *   their first screen.
 */
interface LifecycleOperations {
  /**
   * Closes the service. Each service sends one of '', `null` and 'popView' as its usual argument. Some services send
   * 'popView_push' when they were opened from a push notification, but not every time: `Prescription` sends 'popView'
   * after the user has cancelled the order. If the report viewer has no report to show, the argument is a message for
   * the user, such as '暂无报告'.
   */
  popView: string | null;
  /** Closes the service, and also the host's screens that the user passed through to reach the service. */
  popRootView: 'popView' | 'popView_push';
  /** Hides the host's own spinner. Sent when the `InternetHospital` service is ready. */
  hideLoadView: '' | 'popView_push';
  /**
   * Reports that the account's sign-in ticket is invalid. The argument is the platform's error message. The host may
   * receive this operation several times.
   *
   * The service itself shows only a load error. The host must therefore inform the user, close every service and prompt
   * for sign-in.
   *
   * Once the ticket is rejected, the account's services stop sending requests. Requests resume when one of these
   * services is next started, shown or touched, because the user may have signed in again by then.
   */
  ticketError: string;
  /**
   * Reports that the account has signed in on another device. The report viewer also sends this operation for an
   * invalid sign-in ticket. In both cases, the host should respond as it does to `ticketError`.
   */
  singleAppLogin: string;
  /** Shows a short message. Used on iOS when the host lacks the native method `showOnlyMsg`. */
  hud: string;
}

/**
 * Account and member operations. Sent by `Mine_MyAccount`, `Mine_ManageMember` and `bindCard`. `InternetHospital` and
 * `NurseService` send only `changeMemberInfoList` and `judgeWhetherThereIsSelf`.
 */
interface AccountAndMemberOperations {
  /** Reports that the account's phone number has changed. */
  changeMobile: string;
  /**
   * Signs the user out. The host must then close every service. If a service stays open anyway, it sends no more
   * requests for this account.
   */
  loginOutAction: 'loginOutAction';
  /**
   * Asks the host to send an SMS verification code. Sent when the platform refuses to send the SMS itself and responds
   * with the error `HOST_MUST_SEND_SMS` (see `form/smsCode.tsx`). The argument is the `data` field of that response.
   */
  sendMobileMessage: JsonObject;
  /** Opens the host's feedback screen. */
  feedBack: 'feedBack';
  /** Reports the member that the user picked from the list. Sent only if the launch parameter `mineBarCode` is "1". */
  selectedOne: JsonObject;
  /**
   * Reports a change to the member list. The argument depends on the change:
   * - An addition: the new member.
   * - A deletion: "deleteMember". The VOMAR edition sends `{ cardNo, deleteMember: true }` instead.
   * - An edit: "changeMember".
   * - Unknown, because a request got no response: "changeMember". If the reloaded list lacks a member, the service
   *   reports a deletion instead.
   */
  changeMemberInfoList: JsonObject | 'changeMember' | 'deleteMember';
  /**
   * Reports whether the account holder is one of the members: "1" for yes, "0" for no. Sent only if the launch
   * parameter `judgeIsHaveSelf` is "1".
   */
  judgeWhetherThereIsSelf: { isHaveSelf: string };
  /**
   * Reports that a hospital card was bound ("增加医疗卡") or deleted ("删除医疗卡").
   * The VOMAR edition reports a deletion with `{ cardNo }` instead of the text.
   */
  addOrDeleteCard: '增加医疗卡' | '删除医疗卡' | { cardNo: string };
  /**
   * Reports that the user has made a member the default patient, or has undone that choice. The argument is the member.
   * The member's field `isDefault` is "1" for the default patient, and otherwise "0".
   */
  resetDefaultPatient: JsonObject;
  /** Opens the host's own screen for registering a first-time patient. */
  gotoH5FirstVisitRegistration: { serviceCode: string };
}

/** A report as it appears in the platform's report list. Any field may be missing. */
export interface ListedReport {
  /** This field and the next three identify the report in requests to the platform. */
  hospitalNo?: string | number;
  patientId?: string;
  visitId?: string;
  reportNo?: string;
  /**
   * The kind of report:
   * - "1": laboratory.
   * - "2": examination.
   * - "4": pathology.
   * - "5": prescription.
   * - "6": medical record.
   * - "7": physical examination.
   */
  reportType?: string | number;
  reportName?: string;
  [more: string]: unknown;
}

/**
 * Report and visit operations. Sent by the services that show reports: `Scan_reports`, `Med_VisitRecord`,
 * `Mine_MyDoctor`, `SelfCreateMedRecord`, `InternetHospital` and `NurseService`.
 */
interface ReportOperations {
  /** Shares a report through `sharePlat`, the channel that the user has already chosen in the app. */
  ShareReport: {
    sharePlat: 'wechat' | 'wechatCircle' | 'QQ' | 'mail';
    addShareReportParms: ListedReport;
  };
  /** Shows a report's images in the host's own viewer. */
  dcmScan: ListedReport;
  /** Shows how a laboratory report's values have changed over time. */
  IndexTracking: ListedReport;
  /**
   * Reports whether the user wants to rate the doctors of a report or visit. The argument has two fields: `parmas` is
   * the report or visit, and `RnPage` is "notEvaluate" if the user declined.
   *
   * Unless the user declined, the host opens its rating form. After the user submits a rating, the host sends the
   * "reportVoteSuccess" event.
   */
  Evaluate: JsonObject;
  /**
   * Opens the follow-up form for the hospital stay in `parmas`. After the user submits the form, the host sends the
   * "reportFollowUpSuccess" event.
   */
  FollowUp: { RnPage: 'visiteRecord'; parmas: JsonObject };
  /**
   * Tells the host which visit list is on screen, so that the host can share the list. Sent by `VisitListPage`, which
   * lists a member's visits to one doctor. The argument is that screen's route parameters.
   */
  sendShareParms: JsonObject;
  /** Opens a chat with a pharmacist. The argument is the patient, taken from the launch parameter `patient_Info`. */
  Pharmacist_Consult: unknown;
  /** Sends the medical records that the user selected to the host's own consultation form (Android). */
  consultCallback: MedicalRecordSelection;
}

/**
 * Payment operations. Sent by `InternetHospital`, `Prescription` and `NurseService`. Screens use them through
 * `usePayment`.
 */
export interface PaymentOperations {
  /** Pays for a consultation. The argument is the order ID. */
  weixinAppointment: string;
  /** Pays for a prescription. The argument is the order ID. */
  weixinPrescription: string;
  alipayPrescription: string;
  /** Pays for tests and examinations. The argument is the order ID. */
  weixinInspection: string;
  alipayInspection: string;
  /** Pays for home nursing. */
  weixinNurService: NursePayRequest;
  alipayNurService: NursePayRequest;
}

export interface NursePayRequest {
  orderId: string;
  /** "1" for the order itself, "2" for a surcharge. */
  costType: string;
  payAmount: string | number;
  serviceCode: '10185';
}

/**
 * The data for opening a consultation's chat room in the host: the order, plus details of the doctor. Other fields of
 * the order may be passed too.
 */
export interface ConsultRoom {
  /** The order ID. */
  consultBillId: string;
  doctorName?: string;
  /** The same value as `doctorName`. */
  realName?: string;
  /** The doctor's job title. */
  userTitle?: string;
  /** The URL of the doctor's picture. */
  doctorUserUrl?: string;
  /** The doctor's user ID. */
  dUserId?: string;
  /** "1" if the user has just paid for the order, or has just booked an order that needs no payment. */
  isPayStatus?: string;
  [more: string]: unknown;
}

/**
 * The argument for opening a consultation's chat room or rating page. `activityType` identifies the screen that the
 * user comes from:
 * - 3: the booking flow.
 * - 4: the payment screen of an existing order.
 * - 5: an order list or an order's details.
 */
interface ConsultRoomRequest extends ConsultRoom {
  activityType: 3 | 4 | 5;
}

/** Chat operations. Sent by `InternetHospital`. Screens use them through `with-host/chat`. */
interface ChatOperations {
  /**
   * Opens a consultation's chat room. If an iOS host has the native module `RnPushNative`, the service calls that
   * module instead of sending this operation.
   */
  rongSubsequent: ConsultRoomRequest;
  /**
   * Opens the page for rating a consultation. If an iOS host has the native module `RnPushNative`, the service calls
   * that module instead of sending this operation.
   */
  patient_vote: ConsultRoomRequest;
}

/**
 * Location, map, phone and link operations. Sent by `InternetHospital`, `Prescription`, `NurseService` and
 * `HospitalIntroduce`, and in the RILOM edition by all services that show reports. Most are sent through
 * `with-host/places`.
 */
interface PlaceOperations {
  /** Asks the host to locate the phone in advance of a search for nearby pharmacies (iOS). No reply is expected. */
  getLocationInfoOnly: '';
  /**
   * Requests the phone's location. The host replies with the "getLocationInfo" event. If an iOS host has the native
   * module `QLVRMapModule`, the service calls that module instead of sending this operation.
   */
  getLocationInfo: '';
  /** Searches for places. The host replies with the "getPOISearchList" event. */
  getPOISearchList: PlaceSearch;
  /**
   * Shows directions to a pharmacy. If an iOS host has the native module `QLVRMapModule`, the service calls that module
   * instead of sending this operation.
   */
  callDrugStoreMap: DrugstoreLocation;
  /** Shows directions to a place; the host lets the user pick the map app (iOS). */
  callMap: MapLaunchRequest;
  /** Shows directions to a place in the map app named by `selectedMap` (Android). */
  callMapWithLocation: MapLaunchRequest;
  /** Dials a phone number, given with the "tel:" prefix (iOS). */
  callPhone: string;
  /** Opens a URL (iOS). */
  linkUrl: string;
}

export interface PlaceSearch {
  /** The page number, starting at 1. */
  page: number;
  /** "0" searches around the coordinates, "1" searches by keyword. */
  type: '0' | '1';
  city: string;
  keywords: string;
  latitude: string | number;
  longitude: string | number;
}

type CoordinateField = `${'baidu' | 'amap' | 'tencent'}${'Latitude' | 'Longitude'}`;

/** A place's coordinates for each map provider. Coordinates from the platform may be numbers instead of text. */
export type MapCoordinates = Partial<Record<CoordinateField, string>>;

/** A pharmacy for the host's map. Only the coordinates for Amap (`amap`) are always present. */
export interface DrugstoreLocation extends MapCoordinates {
  drugstoreName: string;
}

export interface MapLaunchRequest {
  destination: string;
  /** The destination's coordinates for each map app, since the apps don't all use the same coordinate system. */
  location: Record<'baidu' | 'gaode' | 'tencent', { lat?: string; lon?: string }>;
  selectedMap: '' | 'baidu' | 'gaode' | 'tencent';
}

/**
 * Photo operations. Sent by `InternetHospital`, `NurseService`, `SelfCreateMedRecord`, `MyFeedBack`,
 * `Mine_ManageMember` and `bindCard`. Most are sent through `trelliskit/photos`.
 */
interface PhotoOperations {
  /** Shows pictures full screen, where the user can zoom and swipe between them (iOS). */
  browsePhotos: { photos: readonly { attachUrl: string }[]; currentPage: number };
  /** Takes photos of medical records. The host replies with the "sendImgsToRN" event. */
  openCamera: 'openCamera';
  /** Opens the camera, despite the operation's name (Android). The host replies with the "RntakePicture" event. */
  NativeChoosePicture: '';
  /** Opens the photo album, despite the operation's name (Android). The host replies with the "RntakePicture" event. */
  NativeCamera: '';
  /**
   * Photographs an identity document. The host replies with the "fristVisitBase" event. If an iOS host has the native
   * module `IDCardCameraModule`, the service calls that module instead of sending this operation.
   */
  creamIdcard: CertificateCameraRequest;
}

export interface CertificateCameraRequest {
  /** "0" for the front of an ID card, "1" for its back, "2" for any other identity document. */
  cardType: '0' | '1' | '2';
  /** The name of the document type. Empty for an ID card. */
  cardName: string;
}

/** Measurement operations. Sent by `HealthRecord`. */
interface MeterOperations {
  /**
   * Connects to the blood pressure ("1") or blood sugar ("2") meter. The host sends each reading as a "Bluetooth" or
   * "BluetoothBlood" event. If there is no connection, the host has to tell the user. `hasBluetoothMeter` lists the
   * editions that offer meters.
   */
  BluetoothLink: '1' | '2';
}

/**
 * The operations that services send to the host through `TaveloApp.operateNative(operation, argument)`. The host
 * receives the argument as text or `null`; objects are serialised as JSON.
 *
 * A service can't detect whether the host implements an operation. The button for an unimplemented operation is still
 * shown, but does nothing. A host should therefore open only the services whose operations it implements. The comments
 * on the groups of operations above say which services send them.
 */
export interface HostOperations
  extends LifecycleOperations,
    AccountAndMemberOperations,
    ReportOperations,
    PaymentOperations,
    ChatOperations,
    PlaceOperations,
    PhotoOperations,
    MeterOperations {}

/** The operations that make the host close the service. */
export const closingOperations: readonly (keyof HostOperations)[] = [
  'popView',
  'popRootView',
  'loginOutAction',
];

/** The operations that notify the host that the platform has rejected the account's ticket. */
export const ticketRejectedOperations: readonly (keyof HostOperations)[] = ['ticketError', 'singleAppLogin'];

/**
 * The operations that a service may send while it is in the background, for example beneath another service. An
 * operation that is not in this list waits until the service is in front again.
 */
export const backgroundOperations: readonly (keyof HostOperations)[] = [
  'hideLoadView',
  'ticketError',
  'singleAppLogin',
  'changeMobile',
  'loginOutAction',
  'sendMobileMessage',
  'changeMemberInfoList',
  'judgeWhetherThereIsSelf',
  'addOrDeleteCard',
  'resetDefaultPatient',
  'getLocationInfoOnly',
  'getLocationInfo',
  'getPOISearchList',
];
