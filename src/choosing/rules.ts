import { matchesCode } from '../trelliskit/rules/json';
import type { Service } from '../trelliskit/service';
import { byEdition, inEditions, isHospital } from '../trelliskit/service/editions';
import { defaultTabs, documentTabs, orderTabs, tabsWithOwnRecords } from './records/tabs';

// Rules that vary by service, edition and hospital when selecting a patient and their records.

/** Whether the user selects the patient and the records for an online consultation. */
export const isConsultationService = ({ launchText }: Service) =>
  launchText('moduleName') === 'InternetHospital';
const hasNursingServiceCode = ({ launchText }: Service) =>
  matchesCode(launchText('serviceCode'), '10070', '10157');

/**
 * Editions whose member picker has the "add member" button above the list and shows the "no card" label in red. In the
 * consultation service, the picker also highlights key words in its instructions, and a tap on a member who is neither
 * the account holder nor family explains why this member can't be selected.
 */
export const highlightsMemberHelp = inEditions('RILOM');

/**
 * Returns whether the record lists treat the user as hospital staff. Several lists have separate endpoints for staff.
 */
export const isStaff = ({ launchText, isEdition }: Service) =>
  matchesCode(launchText('app'), '3') ||
  isEdition('TEPOM', 'RILOM_NURSE', 'RILOM_DOCTOR', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR', 'NOVAL_Doctor');
/** Staff editions that can filter visits by type and year. */
export const hasVisitFilters = inEditions('RILOM_DOCTOR', 'RILOM_NURSE', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR');
/** Returns whether the patient can filter records by campus. Only RILOM's nursing services offer this filter. */
export const hasCampusFilter = ({ service, isEdition }: Service) =>
  isEdition('RILOM') && hasNursingServiceCode(service);
export const sendsServiceCode = ({ service, isEdition }: Service) =>
  isEdition('RILOM_NURSE') || hasCampusFilter(service);
export const showsHospitalNames = inEditions('RILOM', 'RILOM_NURSE');
/** Editions whose record lists let the user open or select physical exams. */
export const supportsPhysicalExams = inEditions('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE');
/**
 * Returns whether a tap on a visit in the record lists opens its documents. In the consultation and nursing services, only
 * the tick boxes react.
 */
export const opensListedVisits = ({ service, launchText }: Service) =>
  !isConsultationService(service) && launchText('moduleName') !== 'NurseService';
/**
 * Returns whether the host receives the visits that the user selects in the list of all visits. In the nursing service,
 * only the forms in this app receive them.
 */
export const sendsSelectedVisitsToHost = ({ launchText }: Service) =>
  launchText('moduleName') !== 'NurseService';
/** Editions that hide an online visit if the visit has no documents. */
export const hidesEmptyVisits = inEditions('TEPOM', 'RILOM_DOCTOR', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR');

/**
 * Returns whether the record picker lists outpatient records and prescriptions as individual documents instead of
 * grouping them by visit.
 */
export const listsDocuments = ({ launchText }: Service) =>
  isHospital(launchText('hospitalNo'), 'MOLEV', 'SAVIK');

const tabsOfEdition = byEdition({ NOVAL_Doctor: orderTabs, RILOM: tabsWithOwnRecords }, defaultTabs);
export const recordTabsOf = (service: Service) =>
  listsDocuments(service) ? documentTabs : tabsOfEdition(service);

/**
 * Returns whether the record picker splits the records into tabs, such as hospital visits and online visits. If false,
 * the picker shows all visits in one list.
 */
export const hasRecordTabs = ({ service, launchText, isEdition }: Service) =>
  isConsultationService(service) ||
  launchText('isRevisitMedical') === '1' ||
  isEdition('RILOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'RUVEM_DOCTOR', 'MEKAL_DOCTOR', 'NOVAL_Doctor') ||
  isHospital(launchText('hospitalNo'), 'TUMEK', 'PERAV');
/** Editions that let the user switch from the list of all visits to a view grouped by report type. */
export const hasCategoryView = inEditions('TEPOM');
