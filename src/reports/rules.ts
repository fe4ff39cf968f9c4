import { deviceOS } from '../trelliskit/device/platform';
import { matchesCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import {
  byEdition,
  type Edition,
  exceptEditions,
  inEditions,
  isHospital,
} from '../trelliskit/service/editions';
import type { Operation } from '../trelliskit/service/endpoints';
import { reportOperations } from './operations';
import type { ReportRecord } from './viewer/record';

// Report rules that differ by edition or hospital: where reports are loaded from, what is shown and which actions
// exist.

/**
 * Whether the edition uses the API operations for doctors to load images, ready-made HTML and further pages of the
 * report list. For structured reports, see `usesStaffEndpoints`.
 */
export const usesDoctorEndpoints = inEditions('TEPOM');

/**
 * Whether the app requests structured reports from the endpoints for staff instead of the endpoints for patients. TEPOM
 * uses the endpoints for patients while the user browses records for a consultation.
 */
export const usesStaffEndpoints = ({ service, launchText, isEdition }: Service) =>
  isEdition('RILOM_DOCTOR', 'MEKAL_DOCTOR') ||
  (usesDoctorEndpoints(service) && launchText('moduleName') !== 'PatientCounseling_MedicalBrowse');

/**
 * Returns the API operation that loads a document's image. The choice depends on the running service, the edition and
 * the report type.
 */
export function documentImageOperation(
  { service, launchText, isEdition }: Service,
  { reportType }: ReportRecord,
): Operation {
  if (launchText('moduleName') === 'SelfCreateMedRecord') return reportOperations.kDocStreamOC;
  if (isEdition('PAVEK')) return reportOperations.kDoc_Getstream;
  if (matchesCode(reportType, '7')) return reportOperations.kReportstream;
  if (usesDoctorEndpoints(service)) return reportOperations.kDoc_Getstream;
  return isEdition('NOVAL_Doctor') ? reportOperations.kReportstream : reportOperations.kDocStreamOC;
}

/**
 * Some hospitals have their own path for the consultation API. Returns the path segment to use instead of
 * `furthconsult`, or '' to keep the default path.
 */
export function customConsultPath({ launchText, isEdition }: Service): string {
  if (isEdition('MEKAL_DOCTOR')) return 'furthconsultmekalsy';
  return isEdition('RUVEM_DOCTOR') ? 'furthconsultruvemyy' : launchText('serviceUrl');
}

/** Whether a record comes from an on-site visit, rather than an online visit, at the hospital MOLEV or SAVIK. */
export const isMarkedOnSite = ({
  hospitalNo,
  molevmedical,
}: Pick<ReportRecord, 'hospitalNo' | 'molevmedical'>) =>
  isHospital(hospitalNo, 'MOLEV', 'SAVIK') && matchesCode(molevmedical, '1');

/**
 * Returns the hospital number to send when requesting an on-site visit's medical record. The launch parameter
 * `hospitalNo` is used if it identifies MOLEV or SAVIK. Otherwise the record's hospital number is used.
 */
export const hospitalNoForOnSiteVisit = ({ launchText }: Service, hospitalNo: unknown) => {
  const launchHospitalNo = launchText('hospitalNo');
  return isHospital(launchHospitalNo, 'MOLEV', 'SAVIK') ? launchHospitalNo : hospitalNo;
};

/**
 * Whether the report viewer blocks moving to the previous or next report. `firstRecord` is the first record in the
 * viewer's list.
 */
export const isPagingDisabled = (firstRecord: ReportRecord = {}) =>
  deviceOS === 'android' &&
  isHospital(firstRecord.hospitalNo, 'MOLEV', 'NOVAL', 'SAVIK') &&
  // "1" is an on-site visit, and "2" is an online visit.
  matchesCode(firstRecord.molevmedical, '1', '2');

/**
 * Whether the edition uses the `recipeType` field of a loaded report to recognise herbal prescriptions. A herbal
 * prescription has its own page layout and medication guide.
 */
export const detectsHerbalPrescriptions = inEditions('TIGAM');
/** Whether the report is available only as a colour PDF. */
export const isOnlyInPdf = ({ reportType, hospitalNo }: ReportRecord) =>
  matchesCode(reportType, '4') && isHospital(hospitalNo, 'PAVEK');

/** The notice that an edition shows above reports, or an empty string for none. */
export const noticeOnReports = byEdition(
  { TIGAM: '此结果仅供参考，以实际纸质报告为准', PAVEK: '此系统只供查询结果实际病历以病案为准' },
  '',
);

/**
 * Whether the viewer's header shows the button 复制此病历 (copy this medical record). `firstRecord` is the first record in
 * the viewer's list.
 */
export const canCopyRecord = (firstRecord: ReportRecord = {}) =>
  isHospital(firstRecord.hospitalNo, 'MOLEV') && matchesCode(firstRecord.isCopyMedical, '1');

const alwaysViewOnlyEditions = [
  'TEPOM',
  'RILOM_DOCTOR',
  'RILOM_NURSE',
  'MEKAL_DOCTOR',
  'RUVEM_DOCTOR',
] as const;
/**
 * For each screen, the editions in which the user can't select records, in addition to `alwaysViewOnlyEditions`. A
 * screen without an entry uses `defaultViewOnlyEditions`.
 */
const viewOnlyEditionsByScreen: { readonly [screenName: string]: readonly Edition[] } = {
  SelectReport: ['NOPIM_Doctor'],
  InternetSelectReport: [],
};
const defaultViewOnlyEditions = ['NOPIM_Doctor', 'NOVAL_Doctor'] as const;
/**
 * Whether the user can select records for a consultation. In some editions for staff, the user can only view records.
 */
export function allowsRecordSelection({ launchText, isEdition }: Service, screenName = ''): boolean {
  const screenViewOnlyEditions = viewOnlyEditionsByScreen[screenName] ?? defaultViewOnlyEditions;
  return launchText('app') !== '3' && !isEdition(...alwaysViewOnlyEditions, ...screenViewOnlyEditions);
}

export const hasToolBar = exceptEditions('TEPOM', 'NOVAL_Doctor');
/**
 * Whether the report toolbar hides all its buttons. The `app` code "2" is the TEPOM edition, and "3" is a staff app
 * that has no edition.
 */
export const hidesToolBarButtons = ({ launchText }: Service) => matchesCode(launchText('app'), '2', '3');

export type ToolBarButton =
  | 'Share'
  | 'LookDCIM'
  | 'NearPharmacy'
  | 'UseageGuide'
  | 'Evaluation'
  | 'PharmacistConsult'
  | 'SelectReportPDF'
  | 'DownLoadPDF'
  | 'IndexTracking';

interface ButtonRule {
  button: ToolBarButton;
  onlyIn?: readonly Edition[];
  notIn?: readonly Edition[];
}

const pdfButtons: readonly ButtonRule[] = [
  { button: 'DownLoadPDF' },
  { button: 'SelectReportPDF', onlyIn: ['PAVEK'] },
];
const shareButton: ButtonRule = { button: 'Share', notIn: ['PAVEK'] };
const shareButtonExceptInPAVEKAndDORAV: ButtonRule = { button: 'Share', notIn: ['PAVEK', 'DORAV'] };
const imagesButton: ButtonRule = { button: 'LookDCIM', notIn: ['RILOM'] };

/**
 * Toolbar buttons by report type, ordered from the right edge of the toolbar. The conditions that depend on the report
 * on screen are in viewer/toolBar/buttons.ts (`visibilityConditions`).
 */
const buttonsByReportType: Record<string, readonly ButtonRule[]> = {
  '5': [
    shareButtonExceptInPAVEKAndDORAV,
    { button: 'NearPharmacy' },
    { button: 'UseageGuide' },
    { button: 'LookDCIM', onlyIn: ['VEKOR'] },
    ...pdfButtons,
  ],
  '1': [shareButtonExceptInPAVEKAndDORAV, { button: 'IndexTracking', onlyIn: ['VOMAR'] }, ...pdfButtons],
  '2': [
    imagesButton,
    { button: 'Evaluation', notIn: ['SAVIK', 'RILOM'] },
    shareButtonExceptInPAVEKAndDORAV,
    ...pdfButtons,
  ],
  '4': [shareButton, imagesButton, ...pdfButtons],
  '6': [shareButton, ...pdfButtons],
  '7': [shareButton, ...pdfButtons],
  '-1': [shareButton],
  '0': [shareButton],
};

/** Returns the edition's toolbar buttons for a report's type, or `undefined` for an unknown type. */
export function editionButtonsFor(
  { isEdition }: Service,
  { reportType }: ReportRecord,
): ToolBarButton[] | undefined {
  const isOffered = ({ onlyIn, notIn = [] }: ButtonRule) =>
    (!onlyIn || isEdition(...onlyIn)) && !isEdition(...notIn);
  return buttonsByReportType[String(reportType)]?.filter(isOffered).map(({ button }) => button);
}

export const shareText = byEdition({ TIGAM: '下载分享' }, '分享');
/** Whether the button that downloads the report's colour PDF shows large text and no icon. */
export const hasTextOnlyPdfButton = inEditions('VOMAR');
/**
 * Whether the viewer reads `pdfFileIsExist` from the report list instead of from the loaded report. That field says
 * whether the report has a colour PDF.
 */
export const readsPdfFlagFromList = inEditions('VOMAR');
export const canEmailPdf = inEditions('VOMAR', 'PAVEK');

/**
 * The sources that must all say that a report has images before the images button appears. `list` is the report list,
 * and `report` is the loaded report. With an empty array, the button appears without this check.
 */
export const imageFlagSources = byEdition<readonly ('list' | 'report')[]>(
  { PAVEK: [], TIGAM: ['list'], VOMAR: ['report'] },
  ['list', 'report'],
);
/**
 * Whether the app requests the URL of a web page with the patient's medical images. In most other editions, the
 * loaded report says where its images are.
 */
export const hasImagePagePerPatient = inEditions('PAVEK');
/** Whether the images button opens the host's image viewer even if the loaded report has no image information. */
export const opensHostImageViewerByDefault = inEditions('TIGAM');
