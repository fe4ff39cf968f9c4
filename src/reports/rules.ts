import { platform } from '../trelliskit/device/platform';
import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import {
  byEdition,
  type Edition,
  exceptEditions,
  inEditions,
  isHospital,
} from '../trelliskit/service/editions';
import type { Operation } from '../trelliskit/service/endpoints';
import { reports } from './operations';
import type { ReportRecord } from './viewer/record';

// Report rules that differ by edition or hospital: where reports are loaded from, what is shown and which actions
// exist.

/** Whether the edition loads reports through the API operations for doctors. */
export const asksDoctorPlatform = inEditions('TEPOM');

/** Whether the app requests report data from the endpoints for staff instead of the endpoints for patients. */
export const asksForStaff = ({ service, launchText, isEdition }: Service) =>
  isEdition('RILOM_DOCTOR', 'MEKAL_DOCTOR') ||
  (asksDoctorPlatform(service) && launchText('moduleName') !== 'PatientCounseling_MedicalBrowse');

/**
 * Returns the API operation that loads a document's image. The choice depends on the running service, the edition and
 * the report type.
 */
export function documentPictures(
  { service, launchText, isEdition }: Service,
  { reportType }: ReportRecord,
): Operation {
  if (launchText('moduleName') === 'SelfCreateMedRecord') return reports.kDocStreamOC;
  if (isEdition('PAVEK')) return reports.kDoc_Getstream;
  if (isCode(reportType, '7')) return reports.kReportstream;
  if (asksDoctorPlatform(service)) return reports.kDoc_Getstream;
  return isEdition('NOVAL_Doctor') ? reports.kReportstream : reports.kDocStreamOC;
}

/**
 * Some hospitals have their own path for the consultation API. Returns the path segment to use instead of
 * `furthconsult`, or '' to keep the default path.
 */
export function ownConsultPath({ launchText, isEdition }: Service): string {
  if (isEdition('MEKAL_DOCTOR')) return 'furthconsultmekalsy';
  return isEdition('RUVEM_DOCTOR') ? 'furthconsultruvemyy' : launchText('serviceUrl');
}

/** Whether a record comes from an on-site visit, rather than an online visit, at the hospital MOLEV or SAVIK. */
export const isOwnRecord = ({
  hospitalNo,
  molevmedical,
}: Pick<ReportRecord, 'hospitalNo' | 'molevmedical'>) =>
  isHospital(hospitalNo, 'MOLEV', 'SAVIK') && isCode(molevmedical, '1');

/**
 * Returns the hospital number to send when requesting an on-site visit's medical record. The launch parameter
 * `hospitalNo` is used if it identifies MOLEV or SAVIK. Otherwise the record's hospital number is used.
 */
export const ownRecordsAt = ({ launchText }: Service, hospitalNo: unknown) => {
  const launched = launchText('hospitalNo');
  return isHospital(launched, 'MOLEV', 'SAVIK') ? launched : hospitalNo;
};

/**
 * Whether the report viewer blocks moving to the previous or next report. `first` is the first record in the viewer's
 * list.
 */
export const isSingleVisit = (first: ReportRecord = {}) =>
  platform === 'android' &&
  isHospital(first.hospitalNo, 'MOLEV', 'NOVAL', 'SAVIK') &&
  // "1" is an on-site visit, and "2" is an online visit.
  isCode(first.molevmedical, '1', '2');

/**
 * Whether the edition uses the `recipeType` field of a loaded report to recognise herbal prescriptions. A herbal
 * prescription has its own page layout and medication guide.
 */
export const tellsHerbs = inEditions('TIGAM');
/** Whether the report is available only as a colour PDF. */
export const isOnlyInPdf = ({ reportType, hospitalNo }: ReportRecord) =>
  isCode(reportType, '4') && isHospital(hospitalNo, 'PAVEK');

/** The notice that an edition shows above reports, or an empty string for none. */
export const noticeOnReports = byEdition(
  { TIGAM: '此结果仅供参考，以实际纸质报告为准', PAVEK: '此系统只供查询结果实际病历以病案为准' },
  '',
);

/**
 * Whether the viewer's header shows the button 复制此病历 (copy this medical record). `first` is the first record in the
 * viewer's list.
 */
export const isCopied = (first: ReportRecord = {}) =>
  isHospital(first.hospitalNo, 'MOLEV') && isCode(first.isCopyMedical, '1');

const staffApps = ['TEPOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'MEKAL_DOCTOR', 'RUVEM_DOCTOR'] as const;
/**
 * For each screen, the editions in which the user can't select records, in addition to `staffApps`. A screen without an
 * entry uses the default list in `mayChoose`.
 */
const looksAt: { readonly [page: string]: readonly Edition[] } = {
  SelectReport: ['NOPIM_Doctor'],
  InternetSelectReport: [],
};
/**
 * Whether the user can select records for a consultation. In most editions for staff, the user can only view records.
 */
export const mayChoose = ({ launchText, isEdition }: Service, page = '') =>
  launchText('app') !== '3' &&
  !isEdition(...staffApps, ...(looksAt[page] ?? ['NOPIM_Doctor', 'NOVAL_Doctor']));

export const hasToolBar = exceptEditions('TEPOM', 'NOVAL_Doctor');
/** Whether the report toolbar hides all its buttons. The `app` code "2" is the TEPOM edition. */
export const offersNothing = ({ launchText }: Service) => isCode(launchText('app'), '2', '3');

/** The actions that the report toolbar can offer. */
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

interface Offer {
  button: ToolBarButton;
  only?: readonly Edition[];
  not?: readonly Edition[];
}

const pdf: readonly Offer[] = [{ button: 'DownLoadPDF' }, { button: 'SelectReportPDF', only: ['PAVEK'] }];
const share: Offer = { button: 'Share', not: ['PAVEK'] };
const shareMostly: Offer = { button: 'Share', not: ['PAVEK', 'DORAV'] };
const images: Offer = { button: 'LookDCIM', not: ['RILOM'] };

/** Toolbar buttons by report type, ordered from the right edge of the toolbar. */
const offers: Record<string, readonly Offer[]> = {
  '5': [
    shareMostly,
    { button: 'NearPharmacy' },
    { button: 'UseageGuide' },
    { button: 'LookDCIM', only: ['VEKOR'] },
    ...pdf,
  ],
  '1': [shareMostly, { button: 'IndexTracking', only: ['VOMAR'] }, ...pdf],
  '2': [images, { button: 'Evaluation', not: ['SAVIK', 'RILOM'] }, shareMostly, ...pdf],
  '4': [share, images, ...pdf],
  '6': [share, ...pdf],
  '7': [share, ...pdf],
  '-1': [share],
  '0': [share],
};

/** Returns the edition's toolbar buttons for a report's type, or `undefined` for an unknown type. */
export const buttonsFor = (
  { isEdition }: Service,
  { reportType }: ReportRecord,
): ToolBarButton[] | undefined =>
  offers[String(reportType)]
    ?.filter(({ only, not = [] }) => (!only || isEdition(...only)) && !isEdition(...not))
    .map(({ button }) => button);

export const shareText = byEdition({ TIGAM: '下载分享' }, '分享');
/** Whether the button that downloads the report's colour PDF shows large text and no icon. */
export const spellsOutPdf = inEditions('VOMAR');
/**
 * Whether the viewer reads `pdfFileIsExist` from the report list instead of from the loaded report. That field says
 * whether the report has a colour PDF.
 */
export const listTellsPdf = inEditions('VOMAR');
export const mailsPdf = inEditions('VOMAR', 'PAVEK');

/**
 * The sources that must all say that a report has images before the images button appears. `list` is the report list,
 * and `answer` is the loaded report. With an empty array, the button appears without this check.
 */
export const imagesToldBy = byEdition<readonly ('list' | 'answer')[]>(
  { PAVEK: [], TIGAM: ['list'], VOMAR: ['answer'] },
  ['list', 'answer'],
);
/** Whether the edition shows medical images on a web page. The app requests the page's URL using the patient's ID. */
export const keepsFilms = inEditions('PAVEK');
/** Whether the images button opens the host's image viewer even if the loaded report has no image information. */
export const hostShowsImages = inEditions('TIGAM');
