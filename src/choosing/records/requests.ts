import { FurthconsultInterfaceManager } from '../../reports';
import type { Result } from '../../trelliskit/request';
import { type Fields, fieldsOf, listOf, textOf } from '../../trelliskit/rules/json';
import { type Page, pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { Endpoint } from '../../trelliskit/service/endpoints';
import { readVisit } from '../../visits';
import { browse } from '../operations';
import { isOfOrder, isStaff, leavesOutEmptyVisits, orderOf, sendsServiceCode } from '../rules';
import { choiceOf, internetChoice, isEmptyVisit, type RecordChoice } from './choice';
import { platformOf, type RecordTab } from './tabs';

/** Filters for a record list. */
export interface RecordFilter {
  /** The visit type. Empty means all types. */
  visitType?: string;
  startDateTime?: string;
  endDateTime?: string;
  /** The campus. An empty string means all campuses. */
  hospitalNo?: string;
}

interface Question {
  address: Endpoint;
  fields?: Fields;
}

const documentFields = { reportTypes: ['6'], visitTypes: ['0'] };

/** Returns the request fields for outpatient prescriptions. The request asks for one page of up to 1,000 rows. */
const prescriptionFields = ({ launch }: Service) => ({
  deptName: launch.deptName,
  patientId: launch.patientId,
  statrtTime: '',
  offlineFlag: '1',
  pageNo: '1',
  pageSize: '1000',
});

function orderFields(service: Service, { reportType }: RecordTab): Fields {
  if (!isOfOrder(service)) return {};
  const { patientName, patientSn, patientId } = orderOf(service);
  return {
    pageSize: 999,
    dataResoures: [1],
    patientName,
    patientSn,
    patientIds: [patientId],
    reportTypes: [reportType],
    visitTypes: ['0'],
    reportClass: '',
    yearConditions: [],
  };
}

function questionOf(
  { service, launch }: Service,
  tab: RecordTab,
  pageNum: number,
  filter: RecordFilter,
): Question {
  const staff = isStaff(service);
  switch (tab.kind) {
    case 'ordered':
      return { address: browse(service, 'MOLEVQuerydocindexpage'), fields: orderFields(service, tab) };
    case 'documents':
      return {
        address: browse(service, staff ? 'MOLEVQuerydocindexpage' : 'Getvisitrecordpage', '4.0.0'),
        fields: { appName: launch.appName ?? launch.app, ...documentFields },
      };
    case 'prescriptions':
      return {
        address: browse(service, staff ? 'GetNearlay' : 'GetPatientEmrList'),
        fields: prescriptionFields(service),
      };
    case 'own':
      return { address: browse(service, 'GetPatientEmrList'), fields: { pageNo: pageNum } };
    case 'internet':
      return {
        address: browse(service, staff ? 'Doctorgetmedicalrecordpage' : 'Getmedicalrecordpage'),
      };
    case 'allVisits':
      return {
        address: browse(service, 'Queryvisitrecordpage'),
        fields: {
          dataSource: '1',
          ...(filter.visitType !== undefined && { visitTypes: filter.visitType ? [filter.visitType] : [] }),
        },
      };
    case 'visits':
      return {
        address: browse(service, staff ? 'Doctorgetvisitrecordpage' : 'Getvisitrecordpage'),
        fields: { ...filter },
      };
  }
}

const readVisits = (service: Service, tab: RecordTab) => (raw: unknown) => {
  const page = pageParser(fieldsOf)(raw);
  // Returns where a visit took place, such as at the hospital or online. The `allVisits` tab mixes visits from
  // different places, so it uses each visit's `treatmentPlat` field. Every other tab has one fixed place.
  const originOf = (visit: Fields) =>
    (tab.kind === 'allVisits' && textOf(visit.treatmentPlat)) || platformOf(tab);
  if (tab.kind !== 'internet')
    return { ...page, rows: page.rows.map(visit => choiceOf(readVisit(visit), originOf(visit))) };
  const rows = leavesOutEmptyVisits(service) ? page.rows.filter(visit => !isEmptyVisit(visit)) : page.rows;
  return { ...page, rows: rows.map(internetChoice) };
};

/** Loads one page of a member's records. */
export function loadRecords(
  { service, launch, launchText, call }: Service,
  tab: RecordTab,
  pid: string,
  pageNum: number,
  filter: RecordFilter,
): Promise<Result<Page<RecordChoice>>> {
  const { app, userId, hospitalNo } = launch;
  const { address, fields } = questionOf(service, tab, pageNum, filter);
  const isNarrowed = !!(filter.visitType || filter.startDateTime || filter.endDateTime);
  const asked = {
    app,
    ...(pid && { pid }),
    userId,
    pUserId: userId,
    hospitalNo: filter.hospitalNo ?? hospitalNo,
    pageSize: 20,
    pageNum,
    ...(pageNum > 1 && !isNarrowed && { visitTypes: [] }),
    ...(sendsServiceCode(service) && { serviceCode: launchText('serviceCode') }),
    ...fields,
  };
  // Prescriptions arrive as a plain array, not as a page.
  const parse =
    tab.kind === 'prescriptions'
      ? (raw: unknown) => ({ rows: listOf(raw).map(row => choiceOf(readVisit(row), platformOf(tab))) })
      : readVisits(service, tab);
  return call({ ...address, url: FurthconsultInterfaceManager(service, address.url) }, asked, { parse });
}
