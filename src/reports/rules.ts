import { platform } from '../trelliskit/device/platform';
import { isCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { byEdition, type Edition, exceptIn, inEditions, isHospital } from '../trelliskit/service/editions';
import type { Operation } from '../trelliskit/service/endpoints';
import { reports } from './operations';
import type { ReportRecord } from './viewer/record';

// What differs by edition and hospital when reports are read: where they come from, what shows, what can be done.

/** The platform that the doctors' own app asks, with operations of its own. */
export const asksDoctorPlatform = inEditions('TEPOM');

/** Reports come from where staff find them; who browses records for a consultation sees them as the patient does. */
export const asksForStaff = ({ service, launchText, is }: Service) =>
  is('RILOM_DOCTOR', 'MEKAL_DOCTOR') ||
  (asksDoctorPlatform(service) && launchText('moduleName') !== 'PatientCounseling_MedicalBrowse');

/** Where a document's picture is. Records that patients write themselves have theirs in one place everywhere. */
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

/** Staff apps reach a hospital's further consultations under a path of its own. */
export function ownConsultPath({ launchText, is }: Service): string {
  if (is('MEKAL_DOCTOR')) return 'furthconsultmekalsy';
  return is('RUVEM_DOCTOR') ? 'furthconsultruvemyy' : launchText('serviceUrl');
}

/** Two hospitals show their internet hospital's records as their own; this one really is theirs. */
export const isOwnRecord = ({
  hospitalNo,
  molevmedical,
}: Pick<ReportRecord, 'hospitalNo' | 'molevmedical'>) =>
  isHospital(hospitalNo, 'MOLEV', 'SAVIK') && isCode(molevmedical, '1');

/** Both know their records by the number that the host starts them with, which records may write otherwise. */
export const ownRecordsAt = ({ launchText }: Service, hospitalNo: unknown) => {
  const launched = launchText('hospitalNo');
  return isHospital(launched, 'MOLEV', 'SAVIK') ? launched : hospitalNo;
};

/** Visits that are shown as if they were reports; Android hosts don't turn from one to the next. */
export const isSingleVisit = (first: ReportRecord = {}) =>
  platform === 'android' &&
  isHospital(first.hospitalNo, 'MOLEV', 'NOVAL', 'SAVIK') &&
  isCode(first.molevmedical, '1', '2');

/** A herbal prescription has a page and guidance of its own, and the answer tells which is one. */
export const tellsHerbs = inEditions('TIGAM');
/** The report is in its colour PDF alone. */
export const isOnlyInPdf = ({ reportType, hospitalNo }: ReportRecord) =>
  isCode(reportType, '4') && isHospital(hospitalNo, 'PAVEK');

/** What an edition says above each of its reports. */
export const noticeOnReports = byEdition(
  { TIGAM: '此结果仅供参考，以实际纸质报告为准', PAVEK: '此系统只供查询结果实际病历以病案为准' },
  '',
);

/** A patient may take the shown record over into a form of the host's. */
export const isCopied = (first: ReportRecord = {}) =>
  isHospital(first.hospitalNo, 'MOLEV') && isCode(first.isCopyMedical, '1');

const staffApps = ['TEPOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'MEKAL_DOCTOR', 'RUVEM_DOCTOR'] as const;
/** Two more only look at some of them. */
const looksAt: { readonly [page: string]: readonly Edition[] } = {
  SelectReport: ['NOPIM_Doctor'],
  InternetSelectReport: [],
};
/** Staff look at records, but choose none for a consultation. */
export const mayChoose = ({ launchText, is }: Service, page = '') =>
  launchText('app') !== '3' && !is(...staffApps, ...(looksAt[page] ?? ['NOPIM_Doctor', 'NOVAL_Doctor']));

export const hasToolBar = exceptIn('TEPOM', 'NOVAL_Doctor');
/** Apps in which reports are only read. */
export const offersNothing = ({ launchText }: Service) => isCode(launchText('app'), '2', '3');

/** What can be done with a report. */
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

/** What can be done with a report of each type, from the right edge of the tool bar. */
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

/** The edition's buttons for a type of report; nothing for a type that doesn't exist. */
export const buttonsFor = ({ is }: Service, { reportType }: ReportRecord): ToolBarButton[] | undefined =>
  offers[String(reportType)]
    ?.filter(({ only, not = [] }) => (!only || is(...only)) && !is(...not))
    .map(({ button }) => button);

export const shareText = byEdition({ TIGAM: '下载分享' }, '分享');
/** The colour PDF is offered in large words, without an icon. */
export const spellsOutPdf = inEditions('VOMAR');
/** The list of reports says which have a colour PDF; elsewhere the answer for a report does. */
export const listTellsPdf = inEditions('VOMAR');
export const mailsPdf = inEditions('VOMAR', 'PAVEK');

/** Who has to say that a report has images: its list, the answer for it, or nobody where all have them. */
export const imagesToldBy = byEdition<readonly ('list' | 'answer')[]>(
  { PAVEK: [], TIGAM: ['list'], VOMAR: ['answer'] },
  ['list', 'answer'],
);
/** Images are films in a cloud, each patient's at an address that is asked for. */
export const keepsFilms = inEditions('PAVEK');
/** The host shows images unless the answer has an address for them. */
export const hostShowsImages = inEditions('TIGAM');
