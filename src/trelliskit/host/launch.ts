/** Launch parameters by name, each with a one-line description. */
type Lines = Readonly<Record<string, string>>;

export interface Parameters {
  /** Required parameters. Without them the service shows no data, or the wrong data. */
  needs?: Lines;
  /** Alternative parameters. A host that passes all of them may omit this service's `needs`. */
  instead?: Lines;
  takes?: Lines;
}

/**
 * The launch parameters common to all services. Launch parameters are one flat object of strings: lists and objects are
 * passed as JSON text, and an enabled flag is "1".
 */
export const everyService = {
  needs: {
    moduleName: 'the service, by its name in this file',
    app: "the hospital's edition: a code of `AppCode` in service/editions.ts, never its name",
    hospitalNo: "the hospital's number, as in `HospitalNo` beside it",
    msaHost: 'address of the hospital platform',
    plat: 'the kind of phone, as the platform names it: "AD" for Android, "IP" for iOS',
  },
  takes: {
    homeStr: "address of the hospital's own server",
    appVersion: "the app's version, where the host has no `getAppVersion`",
    navBarHeight: "height of an Android phone's own buttons, which screens keep clear of",
    privateKey: 'key for requests that are signed in the system',
    isPush: '"1": a push message has opened the service; most then close with "popView_push"',
    fetchFlag: '"1": reports and advice on medicines are at `fetchAddress`',
    fetchAddress: 'address of the platform that has them',
  },
} satisfies Parameters;

const account = { userId: 'the account that has signed in' };
const ticket = { ticket: "the account's ticket, for questionnaires and documents of visits" };
const reader = { userId: 'the account, which has read the document then' };
const members = { memberList: "list: the account's members, where the host has them already" };
const hospitals = { hospitalArr: 'list: {hospitalNo, hospitalName} of the hospitals; the first counts' };

const reports = {
  mainColor: "colour of the report viewer's header",
  waterMarkId: 'text that some hospitals print across their reports',
  patient_Info: 'the patient, for "Pharmacist_Consult"',
  maplist: 'the map applications on an Android phone: "高德地图-百度地图-腾讯地图"',
  doctorReportType: '"Classify_reports": staff read one class of reports',
  recipeOrderCategory: '"2": staff read a herbal prescription',
  serviceUrl: "path of a staff app's consultations",
};

/** Parameters that give the report viewer its initial reports. */
const handedReports = {
  sickModelArray: 'list: the reports that the host has loaded, as the platform lists them',
  currentIndex: 'which of them is shown first, from 0',
  dataCount: 'how many there are in all; the others are asked for by `ParmasDic`',
  visitType: '"2": a physical examination',
  sourceModule:
    'for what reports are chosen: "3" and "4" answer with "consultCallback"; nothing where they are read',
  appName: 'the app that the choice is for',
};
const reportQuery = {
  ParmasDic: 'record: {hospitalNo, patientId, visitId, reportType} that reports are asked by',
};

/**
 * Parameters for a patient's records. Staff apps open the records through `NurseService`, naming the page in
 * `targetPageParams`: "RootRecord" lists the visits, "SelectReport" lists one visit's documents, "HealthRecordsList"
 * lists the measurement types, and "HealthBloodPressureRecord", "HealthBloodSugarRecord" and "HealthTemperatureRecord"
 * show the readings.
 */
const handedRecords = {
  pid: 'whose records are shown',
  patientId: "his number at the hospital, for a department's prescriptions",
  deptName: 'the department',
  rowData: 'record: the visit whose documents are shown, as the platform lists it',
  orderInfoJsonStr: 'record: the order that a doctor has open',
  isRevisitMedical: '"1": visits stand under tabs by where they come from',
};

const memberScreens = {
  mineBarCode: '"1": one member is chosen, and told by "selectedOne"',
  isFace: '"1": the list is there for face checks',
  currentPid: 'the member whose cards are opened at once',
  isCreateNewMember: '"1": the form for a new member is opened at once',
  judgeIsHaveSelf: '"1": the host wants to hear "judgeWhetherThereIsSelf"',
  face_switch: '"1": members can be checked by their faces, with `faceRecognition`',
  face_introduce_url: 'page that explains the face check',
  isBindCard: '"1": the face check is part of binding a card',
  mobile: "the account's phone number",
  version: "the app's version, told with a question to the hospital",
  pushInfo: 'record: {firstVisitId} of the registration that a push message is about, beside `isPush`',
};

const consultations = {
  serviceCode: 'code of the service, where the hospital has several of the kind',
  ...reports,
  ...handedReports,
  ...handedRecords,
};

/** Each service's launch parameters in addition to `everyService`, by `moduleName`. */
export const launchParameters = {
  /** Family members and their hospital cards. */
  Mine_ManageMember: {
    needs: account,
    takes: {
      ...memberScreens,
      authoPage:
        '"authoSwitchList" opens the sharing of records, "authoInformedConsentForm" the consent to it',
      patientInfo: 'record: {name, idNo, cardNo} of the member whose records "authoSwitchList" is about',
    },
  },
  bindCard: { needs: account, takes: memberScreens },

  Scan_reports: {
    needs: { ...account, ...reportQuery },
    instead: { sickModelArray: handedReports.sickModelArray },
    takes: { ...handedReports, ...reports },
  },
  /** One visit with its reports. */
  Med_VisitRecord: {
    needs: { ...account, VisiteDic: 'record: the visit, as the platform lists it' },
    takes: reports,
  },
  Mine_MyDoctor: { needs: account, takes: { ...members, ...reports } },

  /** Online consultations. */
  InternetHospital: {
    needs: { ...account, ...ticket },
    takes: {
      targetPageParams:
        'record: {targetPage: "VisitInfoDetailPage", furthConsultOrderId} opens that consultation, {targetPage: "ScanQueryCodePage"} the scanner for a doctor\'s code',
      recipeOrderId: 'the prescription, for the `targetPage` "PrescriptionDetailPage" beside `isPush`',
      isNucleicAcidAssay: '"1": opens the doctors for nucleic acid tests',
      isInspectionList: '"1": opens the orders for tests',
      isInspectionDetail: '"1": opens the order for tests of `orderId`',
      orderId: 'that order',
      mobile: "the account's phone number",
      isInternetPrescription: '"1": opens the prescriptions',
      ...consultations,
    },
  },
  /** The order for one prescription. */
  Prescription: {
    needs: { ...account, lookReportAndVisitParmas: 'record: {recipeOrderId} of the prescription' },
    instead: { isPush: everyService.takes.isPush, recipeOrderId: 'the prescription that it is about' },
    takes: reports,
  },
  /** The medical record of an online consultation. */
  MedicineRecord: { needs: { ...account, medicalRecordId: 'the record' } },

  /** Home nursing. */
  NurseService: {
    needs: { ...account, ...ticket },
    takes: {
      orderId: 'the order that a push message is about, beside `isPush`',
      targetPageParams:
        'record: {targetPage: "ServiceDetailPage", orderId}: the order that is opened at once; or one of the pages with a patient\'s records',
      isAgreementLetter: '"1": opens the letter of agreement',
      ...hospitals,
      ...consultations,
    },
  },
  /** Nursing assessments. */
  Mine_NurseEvaluate: { needs: account },
  /** Blood pressure, blood sugar and temperature measurements. */
  HealthRecord: { needs: account, takes: { ...hospitals, ...members } },
  /** Medical records that patients create themselves. */
  SelfCreateMedRecord: { needs: account, takes: { ...members, ...reports } },

  QueryCost: {
    needs: {
      ...account,
      pid: 'whose costs are shown first',
      name: 'his name',
      patientSn: 'his ID number',
      bindCardCount: 'how many cards he has; without one there are no costs',
    },
    instead: { defaultPatient: 'record: {pid, name, patientSn, bindCardCount, bindCardFlag: "1"}, the same' },
    takes: hospitals,
  },
  QueryPrice: {},
  MyInvoice: { needs: account },

  HospitalIntroduce: { takes: { maplist: reports.maplist } },
  /** The hospital's experts. */
  '10109': {},
  /** Doctors' clinic schedules. */
  VisitInfo: {},
  /** The progress of today's surgery. */
  OperationState: {
    needs: { ...account, pid: 'whose surgery it is' },
    takes: {
      patientName: 'his name, which is shown until there is a surgery',
      idNo: 'his ID number, the same',
      cardCount: 'how many cards he has: "0" asks him to bind one',
    },
  },
  /** Medicines taken home after a hospital stay. */
  TigamOutHosBringMedical: {
    needs: {
      ...account,
      pid: 'whose stays are shown first',
      name: 'his name',
      bindCardFlag: '"1": he has a card, without which nothing is shown',
    },
    instead: {
      isFromNativeList: '"1": the host lists the stays itself',
      itemDic: 'record: the stay that is opened, as the platform lists it',
    },
  },
  /** Instructions for taking medicines. */
  MedicationGuide: {
    needs: { ...account, pid: 'whose latest medicines are shown' },
    takes: { currentName: 'his name' },
  },

  /** The account's notification settings. */
  Mine_NotifyPush: { needs: account },
  Mine_MyAccount: {
    needs: {
      ...account,
      mobile: "the account's phone number, to which codes are sent",
      ticket: "the account's ticket, with which its password is changed",
    },
    takes: {
      version: "the app's version, told with a new password",
      deviceId: "the phone's id, the same",
      deviceCode: "the phone's code, the same",
      deviceModel: "the phone's model, the same",
      sysVersion: "its system's version, the same",
    },
  },
  MyFeedBack: {
    needs: account,
    takes: {
      version: "the app's version, told with a question",
      isComplaint: '"0": opens the form for a question at once',
      hospitalName: 'name of the hospital, for TEPOM',
    },
  },
  ServiceAgreement: { takes: reader },
  PrivacyPolicy: { takes: reader },
} satisfies Record<string, Parameters>;

type Tables = typeof everyService | (typeof launchParameters)[keyof typeof launchParameters];
type NamesIn<T> = T extends unknown ? { [K in keyof T]: keyof T[K] }[keyof T] : never;
type Told = { [Name in NamesIn<Tables>]: unknown };

// Restricts the `launch` type to the parameters documented in this file.
declare module '../service' {
  interface LaunchFields extends Told {}
}
