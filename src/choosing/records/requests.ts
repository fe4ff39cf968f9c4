import { FurthconsultInterfaceManager } from '../../reports';
import type { Result } from '../../trelliskit/request';
import { type Fields, fieldsOf, listOf, parseJson, textOf } from '../../trelliskit/rules/json';
import { type Page, pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { Endpoint } from '../../trelliskit/service/endpoints';
import { parseVisit } from '../../visits';
import { recordEndpointOf } from '../operations';
import { hidesEmptyVisits, isStaff, sendsServiceCode } from '../rules';
import {
  isEmptyVisit,
  parseOnlineVisit,
  type SelectableRecord,
  toSelectableRecord,
} from './selectableRecord';
import { type RecordTab, sourceOfTab } from './tabs';

/** Filters for a record list. */
export interface RecordFilter {
  /** The visit type. Empty means all types. */
  visitType?: string;
  startDateTime?: string;
  endDateTime?: string;
  /** The campus. An empty string means all campuses. */
  hospitalNo?: string;
}

interface RecordRequest {
  endpoint: Endpoint;
  fields?: Fields;
}

const documentFields = { reportTypes: ['6'], visitTypes: ['0'] };

/** Returns the request fields for outpatient prescriptions. The request asks for one page of up to 1,000 rows. */
const buildPrescriptionFields = ({ launch }: Service) => ({
  deptName: launch.deptName,
  patientId: launch.patientId,
  statrtTime: '',
  offlineFlag: '1',
  pageNo: '1',
  pageSize: '1000',
});

/** Returns the request fields for the patient of the order that the host passed at launch, if it passed one. */
function buildOrderFields({ launch }: Service, { reportType }: RecordTab): Fields {
  const order = fieldsOf(parseJson(launch.orderInfoJsonStr));
  if (!Object.keys(order).length) return {};
  const { patientName, patientSn, patientId } = order;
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

function buildRecordRequest(
  { service, launch }: Service,
  tab: RecordTab,
  pageNum: number,
  filter: RecordFilter,
): RecordRequest {
  const isStaffUser = isStaff(service);
  switch (tab.kind) {
    case 'orderDocuments':
      return {
        endpoint: recordEndpointOf(service, 'MOLEVQuerydocindexpage'),
        fields: buildOrderFields(service, tab),
      };
    case 'documents':
      return {
        endpoint: recordEndpointOf(
          service,
          isStaffUser ? 'MOLEVQuerydocindexpage' : 'Getvisitrecordpage',
          '4.0.0',
        ),
        fields: { appName: launch.appName ?? launch.app, ...documentFields },
      };
    case 'prescriptions':
      return {
        endpoint: recordEndpointOf(service, isStaffUser ? 'GetNearlay' : 'GetPatientEmrList'),
        fields: buildPrescriptionFields(service),
      };
    case 'ownRecords':
      return { endpoint: recordEndpointOf(service, 'GetPatientEmrList'), fields: { pageNo: pageNum } };
    case 'internet':
      return {
        endpoint: recordEndpointOf(
          service,
          isStaffUser ? 'Doctorgetmedicalrecordpage' : 'Getmedicalrecordpage',
        ),
      };
    case 'allVisits': {
      const visitTypes = filter.visitType ? [filter.visitType] : [];
      return {
        endpoint: recordEndpointOf(service, 'Queryvisitrecordpage'),
        fields: { dataSource: '1', ...(filter.visitType !== undefined && { visitTypes }) },
      };
    }
    case 'visits':
      return {
        endpoint: recordEndpointOf(service, isStaffUser ? 'Doctorgetvisitrecordpage' : 'Getvisitrecordpage'),
        fields: { ...filter },
      };
  }
}

const recordPageParser = (service: Service, tab: RecordTab) => (raw: unknown) => {
  const page = pageParser(fieldsOf)(raw);
  // Returns where a visit took place, such as at the hospital or online. The `allVisits` tab mixes visits from
  // different places, so it uses each visit's `treatmentPlat` field. Every other tab has one fixed place.
  const sourceOf = (visit: Fields) =>
    (tab.kind === 'allVisits' && textOf(visit.treatmentPlat)) || sourceOfTab(tab);
  if (tab.kind !== 'internet')
    return {
      ...page,
      rows: page.rows.map(visit =>
        toSelectableRecord(parseVisit(visit), sourceOf(visit), tab.otherTypeLabel),
      ),
    };
  const rows = hidesEmptyVisits(service) ? page.rows.filter(visit => !isEmptyVisit(visit)) : page.rows;
  return { ...page, rows: rows.map(parseOnlineVisit) };
};

/** Loads one page of a member's records. */
export function loadRecords(
  { service, launch, launchText, call }: Service,
  tab: RecordTab,
  pid: string | undefined,
  pageNum: number,
  filter: RecordFilter,
): Promise<Result<Page<SelectableRecord>>> {
  const { app, userId, hospitalNo } = launch;
  const { endpoint, fields } = buildRecordRequest(service, tab, pageNum, filter);
  const hasTypeOrDateFilter = !!(filter.visitType || filter.startDateTime || filter.endDateTime);
  const requestFields = {
    app,
    ...(pid && { pid }),
    userId,
    ...(tab.kind !== 'allVisits' && { pUserId: userId }),
    hospitalNo: filter.hospitalNo ?? hospitalNo,
    pageSize: tab.pageSize ?? 20,
    pageNum,
    ...(pageNum > 1 && !hasTypeOrDateFilter && { visitTypes: [] }),
    ...(sendsServiceCode(service) && { serviceCode: launchText('serviceCode') }),
    ...fields,
  };
  // Prescriptions arrive as a plain array, not as a page.
  const parse =
    tab.kind === 'prescriptions'
      ? (raw: unknown) => ({
          rows: listOf(raw).map(row => toSelectableRecord(parseVisit(row), sourceOfTab(tab))),
        })
      : recordPageParser(service, tab);
  return call({ ...endpoint, url: FurthconsultInterfaceManager(service, endpoint.url) }, requestFields, {
    parse,
  });
}
