import { fieldsOf, isCode, readJson } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { byEdition, inEditions, isHospital } from '../trelliskit/service/editions';
import { tabsOfDocuments, tabsOfOrder, tabsWithOwn, usualTabs } from './records/tabs';

// What differs by service, edition and hospital when the patient of a consultation and the records are chosen.

export const isConsulting = ({ launchText }: Service) => launchText('moduleName') === 'InternetHospital';
const isNursing = ({ launchText }: Service) => isCode(launchText('serviceCode'), '10070', '10157');

/** The edition marks in red what keeps somebody from being chosen, and offers a new member first. */
export const explainsMembers = inEditions('RILOM');

/** Staff look at the records of their patients; they have requests of their own. */
export const isStaff = ({ launchText, is }: Service) =>
  isCode(launchText('app'), '3') ||
  is('TEPOM', 'RILOM_NURSE', 'RILOM_DOCTOR', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR', 'NOVAL_Doctor');
/** Staff narrow the visits down by their type and year. */
export const filtersVisits = inEditions('RILOM_DOCTOR', 'RILOM_NURSE', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR');
/** Patients of a nursing service choose among the hospital's campuses. */
export const choosesCampus = ({ service, is }: Service) => is('RILOM') && isNursing(service);
export const sendsServiceCode = ({ service, is }: Service) => is('RILOM_NURSE') || choosesCampus(service);
export const namesHospitals = inEditions('RILOM', 'RILOM_NURSE');
/** Physical exams can go along with a consultation. */
export const takesExams = inEditions('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE');
/** Internet visits from which nothing has come aren't listed. */
export const leavesOutEmptyVisits = inEditions('TEPOM', 'RILOM_DOCTOR', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR');

/** Two hospitals keep outpatient records and prescriptions as documents, not as visits. */
export const keepsDocuments = ({ launchText }: Service) =>
  isHospital(launchText('hospitalNo'), 'MOLEV', 'SAVIK');

const tabsOfEdition = byEdition({ NOVAL_Doctor: tabsOfOrder, RILOM: tabsWithOwn }, usualTabs);
export const recordTabs = (service: Service) =>
  keepsDocuments(service) ? tabsOfDocuments : tabsOfEdition(service);

/** The order that a doctor has open, which names its patient. */
export const orderOf = ({ launch }: Service) => fieldsOf(readJson(launch.orderInfoJsonStr));
export const isOfOrder = (service: Service) =>
  recordTabs(service) === tabsOfOrder && Object.keys(orderOf(service)).length > 0;

/** Visits stand under tabs by where they come from; elsewhere one list has them all. */
export const hasRecordTabs = ({ service, launchText, is }: Service) =>
  isConsulting(service) ||
  launchText('isRevisitMedical') === '1' ||
  is('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR', 'NOVAL_Doctor') ||
  isHospital(launchText('hospitalNo'), 'TUMEK', 'PERAV');
/** The one list also has a view by the kinds of reports. */
export const hasCategoryView = inEditions('TEPOM');
