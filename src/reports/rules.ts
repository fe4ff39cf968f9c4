import { platform } from '../trelliskit/device/platform';
import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { byEdition, type Edition, exceptIn, inEditions, isHospital } from '../trelliskit/service/editions';
import type { Operation } from '../trelliskit/service/endpoints';
import { reports } from './operations';
import type { ReportRecord } from './viewer/record';

// Report rules that differ by edition or hospital: where reports are loaded from, what is shown and which actions
// exist.

/** Whether the edition loads reports from the doctors' platform, which has its own operations. */
export const asksDoctorPlatform = inEditions('TEPOM');

/**
 * Whether reports load from the staff endpoints. TEPOM uses the patient endpoints when browsing records for a
 * consultation.
 */
export const asksForStaff = ({ service, launchText, is }: Service) =>
  is('RILOM_DOCTOR', 'MEKAL_DOCTOR') ||
  (asksDoctorPlatform(service) && launchText('moduleName') !== 'PatientCounseling_MedicalBrowse');

/**
 * Returns the operation that loads a document's image. The operation depends on the edition, except in the service for
 * patient-created records.
 */
export function documentPictures(
  { service, launchText, is }: Service,
  { reportType }: ReportRecord,
): Operation {
  if (launchText('moduleName') === 'SelfCreateMedRecord') return reports.kDocStreamOC;
  if (is('PAVEK')) return reports.kDoc_Getstream;
  if (isCode(reportType, '7')) return reports.kReportstream;
  if (asksDoctorPlatform(service)) return reports.kDoc_Getstream;
  return is('NOVAL_Doctor') ? reports.kReportstream : reports.kDocStreamOC;
}

/** Returns the hospital-specific URL segment that staff apps use for follow-up consultations. */
export function ownConsultPath({ launchText, is }: Service): string {
  if (is('MEKAL_DOCTOR')) return 'furthconsultmekalsy';
  return is('RUVEM_DOCTOR') ? 'furthconsultruvemyy' : launchText('serviceUrl');
}

/** Whether a record belongs to MOLEV or SAVIK and comes from the hospital itself, not from its internet hospital. */
export const isOwnRecord = ({
  hospitalNo,
  molevmedical,
}: Pick<ReportRecord, 'hospitalNo' | 'molevmedical'>) =>
  isHospital(hospitalNo, 'MOLEV', 'SAVIK') && isCode(molevmedical, '1');

/**
 * Returns the hospital number for a medical record request: the launch parameter if it identifies MOLEV or SAVIK,
 * otherwise the record's own `hospitalNo`.
 */
export const ownRecordsAt = ({ launchText }: Service, hospitalNo: unknown) => {
  const launched = launchText('hospitalNo');
  return isHospital(launched, 'MOLEV', 'SAVIK') ? launched : hospitalNo;
};

/**
 * Whether paging between reports is disabled, given the list's first record. Applies on Android to some records of
 * three hospitals.
 */
export const isSingleVisit = (first: ReportRecord = {}) =>
  platform === 'android' &&
  isHospital(first.hospitalNo, 'MOLEV', 'NOVAL', 'SAVIK') &&
  isCode(first.molevmedical, '1', '2');

/**
 * Whether the edition detects herbal prescriptions from the response and gives them their own page and medication
 * guide.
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

/** Whether the viewer's header offers a button to copy the medical record, given the list's first record. */
export const isCopied = (first: ReportRecord = {}) =>
  isHospital(first.hospitalNo, 'MOLEV') && isCode(first.isCopyMedical, '1');

const staffApps = ['TEPOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'MEKAL_DOCTOR', 'RUVEM_DOCTOR'] as const;
/**
 * The editions that can't select records on a given page, in addition to `staffApps`. Pages that aren't listed here use
 * the default in `mayChoose`.
 */
const looksAt: { readonly [page: string]: readonly Edition[] } = {
  SelectReport: ['NOPIM_Doctor'],
  InternetSelectReport: [],
};
/** Whether the user can select records for a consultation. Most staff apps can only view records. */
export const mayChoose = ({ launchText, is }: Service, page = '') =>
  launchText('app') !== '3' && !is(...staffApps, ...(looksAt[page] ?? ['NOPIM_Doctor', 'NOVAL_Doctor']));

export const hasToolBar = exceptIn('TEPOM', 'NOVAL_Doctor');
/** Whether the report toolbar has no buttons. True if the launch parameter `app` is "2" (TEPOM) or "3". */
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
export const buttonsFor = ({ is }: Service, { reportType }: ReportRecord): ToolBarButton[] | undefined =>
  offers[String(reportType)]
    ?.filter(({ only, not = [] }) => (!only || is(...only)) && !is(...not))
    .map(({ button }) => button);

export const shareText = byEdition({ TIGAM: '下载分享' }, '分享');
/** Whether the colour PDF button is shown as large text without an icon. */
export const spellsOutPdf = inEditions('VOMAR');
/**
 * Whether the report list indicates which reports have a colour PDF. If false, each report's own response indicates it.
 */
export const listTellsPdf = inEditions('VOMAR');
export const mailsPdf = inEditions('VOMAR', 'PAVEK');

/**
 * Lists the sources that must confirm that a report has images: the report list, the report's response, or both. The
 * images button is shown only after that confirmation. An empty array means that no confirmation is needed.
 */
export const imagesToldBy = byEdition<readonly ('list' | 'answer')[]>(
  { PAVEK: [], TIGAM: ['list'], VOMAR: ['answer'] },
  ['list', 'answer'],
);
/** Whether images are stored as cloud films, whose URL is requested for each patient. */
export const keepsFilms = inEditions('PAVEK');
/** Whether the host app is asked to show a report's images even if the response doesn't mention any images. */
export const hostShowsImages = inEditions('TIGAM');
