/** Launch parameters by name, each with a one-line description. */
type Descriptions = Readonly<Record<string, string>>;

export interface LaunchParameterSet {
  /** Without these parameters, the service shows no data, or the wrong data. */
  required?: Descriptions;
  /** If the host passes all of these parameters, it can omit those in `required`, except `userId`. */
  alternative?: Descriptions;
  optional?: Descriptions;
}

/**
 * The launch parameters common to all services. Launch parameters are one flat object of strings: a list or record
 * (object) is passed as JSON text, an enabled flag is "1", and the URL of a server has no slash at its end.
 */
export const commonParameters = {
  required: {
    moduleName: 'the service, by its name in this file',
    app: "the hospital's edition: a code of `AppCode` in service/editions.ts, never its name",
    hospitalNo: "the hospital's number, as in `HospitalNo` in service/editions.ts",
    msaHost: 'URL of the hospital platform',
    plat: 'the kind of phone, as the platform names it: "AD" for Android, "IP" for iOS',
  },
  optional: {
    homeStr: "URL of the hospital's own server",
    appVersion: "the app's version, used if the host has no `getAppVersion`",
    navBarHeight:
      "height of Android's navigation bar in dp, which screens leave free; omit it if the service's view ends above the bar",
    privateKey:
      'private key for `MemberUtils.getBase64EncryptedParams`: leave it out, because no service calls it',
    isPush: '"1": a push message has opened the service; most then close with "popView_push"',
    fetchFlag: '"1": reports and advice on medicines are at `fetchAddress`',
    fetchAddress: 'URL of the platform for reports and advice on medicines',
  },
} satisfies LaunchParameterSet;

const accountParameters = { userId: 'ID of the signed-in account' };
const ticketParameters = { ticket: "the account's ticket, for questionnaires and documents of visits" };
const readerParameters = { userId: 'ID of the account that is recorded as having read the document' };
const memberListParameters = {
  memberList: "list: the account's members, if the host has already loaded them",
};
const hospitalParameters = {
  hospitalArr: 'list: {hospitalNo, hospitalName} of the hospitals; the first entry is used',
};

const reportParameters = {
  mainColor: "colour of the report viewer's header",
  waterMarkId: 'text that some hospitals print across their reports',
  patient_Info: 'the patient, for "Pharmacist_Consult"',
  maplist: 'the map applications on an Android phone: "高德地图-百度地图-腾讯地图"',
  doctorReportType: '"Classify_reports": staff read one class of reports',
  recipeOrderCategory: '"2": staff read a herbal prescription',
  serviceUrl: "path of a staff app's consultations",
};

/** Parameters that give the report viewer its initial reports. */
const initialReportParameters = {
  sickModelArray: 'list: the reports that the host has loaded, as the platform lists them',
  currentIndex: 'index of the report that is shown first, from 0',
  dataCount: 'total number of reports; the remaining reports are requested with `ParmasDic`',
  visitType: '"2": a physical examination',
  sourceModule:
    'why reports are selected: on Android, "3" returns the selection with "consultCallback"; omit it for reading',
  appName: 'the app that receives the selection',
};
const reportQueryParameters = {
  ParmasDic: 'record: {hospitalNo, patientId, visitId, reportType}, the query for the report list',
};

/**
 * Parameters for showing a patient's records to hospital staff. An app for staff launches the `NurseService` service
 * and names the page in the `targetPage` field of the launch parameter `targetPageParams`. The pages are:
 * - "RootRecord": the list of visits.
 * - "SelectReport": the documents of one visit.
 * - "HealthRecordsList": the list of measurement types.
 * - "HealthBloodPressureRecord", "HealthBloodSugarRecord" and "HealthTemperatureRecord": the readings of one type.
 */
const patientRecordParameters = {
  pid: 'ID of the member whose records are shown; it may be missing, but an empty ID shows no records',
  patientId: "the patient's number at the hospital, for a department's prescriptions",
  deptName: 'the department',
  rowData: 'record: the visit whose documents are shown, as the platform lists it',
  orderInfoJsonStr: 'record: the order that a doctor has open',
  isRevisitMedical:
    '"1": visits are shown in tabs by origin; `NurseService` returns selected visits to the host only from tabs',
};

const memberScreenParameters = {
  mineBarCode: '"1": the user selects one member, which is returned with "selectedOne"',
  isFace: '"1": the member list is opened for face checks',
  currentPid: 'the member whose cards are opened at once',
  isCreateNewMember: '"1": the form for a new member is opened at once',
  judgeIsHaveSelf: '"1": the host receives "judgeWhetherThereIsSelf"',
  face_switch: '"1": face checks are available for members, with `faceRecognition`',
  face_introduce_url: 'page that explains the face check',
  isBindCard: '"1": the face check is part of binding a card',
  mobile: "the account's phone number",
  version: "the app's version, sent with a feedback question",
  pushInfo:
    'record: {firstVisitId} of the registration that a push message is about, shown when the user opens first-visit registration; pass it with `isPush`',
};

const consultationParameters = {
  serviceCode: 'code of the service, where the hospital has several of the kind',
  ...reportParameters,
  ...initialReportParameters,
  ...patientRecordParameters,
};

/** The service-specific launch parameters, keyed by `moduleName`. For the common parameters, see `commonParameters`. */
export const launchParameters = {
  /** Family members and their hospital cards. */
  Mine_ManageMember: {
    required: accountParameters,
    optional: {
      ...memberScreenParameters,
      authoPage:
        '"authoSwitchList" opens the sharing of records, "authoInformedConsentForm" the consent to it',
      patientInfo: 'record: {name, idNo, cardNo} of the member whose records "authoSwitchList" is about',
    },
  },
  bindCard: { required: accountParameters, optional: memberScreenParameters },

  Scan_reports: {
    required: { ...accountParameters, ...reportQueryParameters },
    alternative: { sickModelArray: initialReportParameters.sickModelArray },
    optional: { ...initialReportParameters, ...reportParameters },
  },
  /** One visit with its reports. */
  Med_VisitRecord: {
    required: { ...accountParameters, VisiteDic: 'record: the visit, as the platform lists it' },
    optional: reportParameters,
  },
  Mine_MyDoctor: { required: accountParameters, optional: { ...memberListParameters, ...reportParameters } },

  /** Online consultations. */
  InternetHospital: {
    required: { ...accountParameters, ...ticketParameters },
    optional: {
      targetPageParams:
        'record: {targetPage: "VisitInfoDetailPage", furthConsultOrderId} opens that consultation, {targetPage: "ScanQueryCodePage"} the scanner for a doctor\'s code',
      recipeOrderId: 'the prescription, for the `targetPage` "PrescriptionDetailPage" together with `isPush`',
      isNucleicAcidAssay:
        '"1": opens the doctors for nucleic acid tests; "0": Android\'s back key leaves the doctor list as the back arrow does',
      isInspectionList: '"1": opens the list of inspection orders',
      isInspectionDetail: '"1": opens the inspection order given by `orderId`',
      orderId: 'ID of the inspection order, for `isInspectionDetail`',
      mobile: "the account's phone number",
      isInternetPrescription: '"1": opens the prescriptions',
      msgCount: 'the number of unread messages, until the event "changeUnreadMsgCount"',
      ...consultationParameters,
    },
  },
  /** The order for one prescription. */
  Prescription: {
    required: {
      ...accountParameters,
      lookReportAndVisitParmas: 'record: {recipeOrderId} of the prescription',
    },
    alternative: {
      isPush: commonParameters.optional.isPush,
      recipeOrderId: 'ID of the prescription that the push message is about',
    },
    optional: reportParameters,
  },
  /** The medical record of an online consultation. */
  MedicineRecord: { required: { ...accountParameters, medicalRecordId: 'ID of the medical record' } },

  /** Home nursing. */
  NurseService: {
    required: { ...accountParameters, ...ticketParameters },
    optional: {
      orderId: 'the order that a push message is about; pass it with `isPush`',
      targetPageParams:
        'record: {targetPage: "ServiceDetailPage", orderId}: the order that is opened at once; or one of the pages with a patient\'s records',
      isAgreementLetter: '"1": opens the consent letter',
      ...hospitalParameters,
      ...consultationParameters,
    },
  },
  /** Nursing assessments. */
  Mine_NurseEvaluate: { required: accountParameters },
  /** Health measurements, such as blood pressure. */
  HealthRecord: { required: accountParameters, optional: { ...hospitalParameters, ...memberListParameters } },
  /** Medical records that patients create themselves. */
  SelfCreateMedRecord: {
    required: accountParameters,
    optional: { ...memberListParameters, ...reportParameters },
  },

  QueryCost: {
    required: {
      ...accountParameters,
      pid: 'ID of the member whose costs are shown first',
      name: "the member's name",
      patientSn: "the member's ID number",
      bindCardCount: "the member's number of cards; without a card no costs are shown",
    },
    alternative: {
      defaultPatient:
        'record: {pid, name, patientSn, bindCardCount, bindCardFlag: "1"} of the member shown first',
    },
    optional: hospitalParameters,
  },
  QueryPrice: {},
  MyInvoice: { required: accountParameters },

  HospitalIntroduce: { optional: { maplist: reportParameters.maplist } },
  /** The hospital's experts. */
  '10109': {},
  /** Doctors' clinic schedules. */
  VisitInfo: {},
  /** The progress of today's surgery. */
  OperationState: {
    required: { ...accountParameters, pid: 'ID of the member whose surgery is shown' },
    optional: {
      patientName: "the member's name, shown until there is a surgery",
      idNo: "the member's ID number, shown until there is a surgery",
      cardCount: 'number of cards that the member has: "0" prompts the user to bind a card',
    },
  },
  /** Medicines taken home after a hospital stay. */
  TigamOutHosBringMedical: {
    required: {
      ...accountParameters,
      pid: 'ID of the member whose hospital stays are shown first',
      name: "the member's name",
      bindCardFlag: '"1": the member has a card; without a card nothing is shown',
    },
    alternative: {
      isFromNativeList: '"1": the host lists the stays itself',
      itemDic: 'record: the stay that is opened, as the platform lists it',
      name: "the member's name",
    },
  },
  /** Instructions for taking medicines. */
  MedicationGuide: {
    required: { ...accountParameters, pid: 'ID of the member whose latest medicines are shown' },
    optional: { currentName: "the member's name" },
  },

  /** The account's notification settings. */
  Mine_NotifyPush: { required: accountParameters },
  Mine_MyAccount: {
    required: {
      ...accountParameters,
      mobile: "the account's phone number, to which codes are sent",
      ticket: "the account's ticket, needed to change the password",
    },
    optional: {
      version: "the app's version, sent with a new password",
      deviceId: "the phone's ID, sent with a new password",
      deviceCode: "the phone's code, sent with a new password",
      deviceModel: "the phone's model, sent with a new password",
      sysVersion: "the operating system's version, sent with a new password",
    },
  },
  MyFeedBack: {
    required: accountParameters,
    optional: {
      version: "the app's version, sent with a feedback question",
      isComplaint: '"0": opens the form for a question at once',
      hospitalName: 'name of the hospital, for TEPOM',
    },
  },
  ServiceAgreement: { optional: readerParameters },
  PrivacyPolicy: { optional: readerParameters },
} satisfies Record<string, LaunchParameterSet>;

type ParameterTables = typeof commonParameters | (typeof launchParameters)[keyof typeof launchParameters];
type NamesIn<T> = T extends unknown ? { [K in keyof T]: keyof T[K] }[keyof T] : never;
type LaunchParameterFields = { [Name in NamesIn<ParameterTables>]: unknown };

// Adds the parameter names in this file to the type of `service.launch`. Reading an undeclared name is a type error.
declare module '../service' {
  interface LaunchFields extends LaunchParameterFields {}
}
