import { FurthconsultInterfaceManager } from '../../reports';
import type { Result } from '../../trelliskit/request';
import { type Fields, fieldsOf, listOf, parseJson, textOf } from '../../trelliskit/rules/json';
import { type Page, pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { Endpoint } from '../../trelliskit/service/endpoints';
import { parseVisit } from '../../visits';
import { browseEndpointOf } from '../operations';
import { hidesEmptyVisits, isStaff, sendsServiceCode } from '../rules';
import {
  isEmptyVisit,
  parseOnlineVisit,
  type SelectableRecord,
  toSelectableRecord,
} from './selectableRecord';
import { type RecordTab, sourceOfTab } from './tabs';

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

const buildPrescriptionFields = ({ launch }: Service) => ({
  deptName: launch.deptName,
  patientId: launch.patientId,
  statrtTime: '',
  offlineFlag: '1',
  pageNo: '1',
  pageSize: '1000',
});

/**
 * Returns the fields for requesting documents of the patient whose order a doctor has open. The host passes this order
 * at launch. Returns no fields if the order is missing.
 */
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
        endpoint: browseEndpointOf(service, 'MOLEVQuerydocindexpage'),
        fields: buildOrderFields(service, tab),
      };
    case 'documents':
      return {
        endpoint: browseEndpointOf(
          service,
          isStaffUser ? 'MOLEVQuerydocindexpage' : 'Getvisitrecordpage',
          '4.0.0',
        ),
        fields: { appName: launch.appName ?? launch.app, ...documentFields },
      };
    case 'prescriptions':
      return {
        endpoint: browseEndpointOf(service, isStaffUser ? 'GetNearlay' : 'GetPatientEmrList'),
        fields: buildPrescriptionFields(service),
      };
    case 'ownRecords':
      return { endpoint: browseEndpointOf(service, 'GetPatientEmrList'), fields: { pageNo: pageNum } };
    case 'internet':
      return {
        endpoint: browseEndpointOf(
          service,
          isStaffUser ? 'Doctorgetmedicalrecordpage' : 'Getmedicalrecordpage',
        ),
      };
    case 'allVisits': {
      const visitTypes = filter.visitType ? [filter.visitType] : [];
      return {
        endpoint: browseEndpointOf(service, 'Queryvisitrecordpage'),
        fields: { dataSource: '1', ...(filter.visitType !== undefined && { visitTypes }) },
      };
    }
    case 'visits':
      return {
        endpoint: browseEndpointOf(service, isStaffUser ? 'Doctorgetvisitrecordpage' : 'Getvisitrecordpage'),
        fields: { ...filter },
      };
  }
}

const recordPageParser = (service: Service, tab: RecordTab) => (raw: unknown) => {
  const page = pageParser(fieldsOf)(raw);
  // Returns a record's source (see `SelectableRecord.treatmentPlat`). The `allVisits` tab mixes records from different
  // sources, so it uses each record's own `treatmentPlat` field. Every other tab has one fixed source.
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
