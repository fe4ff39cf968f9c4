import { isCode } from '../trelliskit/rules/json';
import { isEdition, launchText } from '../trelliskit/session';
import { isHospital } from '../trelliskit/session/editions';

// What differs by service, edition and hospital when the patient of a consultation and the records are chosen.

export const isConsulting = () => launchText('moduleName') === 'InternetHospital';
const isNursing = () => isCode(launchText('serviceCode'), '10070', '10157');

/** The edition marks in red what keeps somebody from being chosen, and offers a new member first. */
export const explainsMembers = () => isEdition('RILOM');

/** A corrected member is sent with sex, birthday and all documents; elsewhere only a resident's number goes along. */
export const correctsWholeMember = () => isEdition('RILOM');

/** Staff look at the records of their patients; they have requests of their own. */
export const isStaff = () =>
  isCode(launchText('app'), '3') ||
  isEdition('TEPOM', 'RILOM_NURSE', 'RILOM_DOCTOR', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR', 'NOVAL_Doctor');
/** Staff narrow the visits down by their type and year. */
export const filtersVisits = () => isEdition('RILOM_DOCTOR', 'RILOM_NURSE', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR');
/** Patients of a nursing service choose among the hospital's campuses. */
export const choosesCampus = () => isEdition('RILOM') && isNursing();
export const sendsServiceCode = () => isEdition('RILOM_NURSE') || choosesCampus();
export const namesHospitals = () => isEdition('RILOM', 'RILOM_NURSE');
/** Physical exams can go along with a consultation. */
export const takesExams = () => isEdition('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE');
/** Internet visits from which nothing has come aren't listed. */
export const leavesOutEmptyVisits = () => isEdition('TEPOM', 'RILOM_DOCTOR', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR');

/** Two hospitals keep outpatient records and prescriptions as documents, not as visits. */
export const keepsDocuments = () => isHospital(launchText('hospitalNo'), 'MOLEV', 'SAVIK');

/** Visits stand under tabs by where they come from; elsewhere one list has them all. */
export const hasRecordTabs = () =>
  isConsulting() ||
  launchText('isRevisitMedical') === '1' ||
  isEdition('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR', 'NOVAL_Doctor') ||
  isHospital(launchText('hospitalNo'), 'TUMEK', 'PERAV');
/** The one list also has a view by the kinds of reports. */
export const hasCategoryView = () => isEdition('TEPOM');

/** The platform of some staff apps and hospitals keeps internet visits in an older form. */
export function internetVisitsVersion(): string | undefined {
  if (isEdition('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE')) return '2.0.2';
  const hospital = launchText('hospitalNo');
  return isEdition('RUVEM_DOCTOR') || isHospital(hospital, 'MOLEV', 'SAVIK', 'TUMEK', 'PERAV')
    ? '2.0.0'
    : undefined;
}
