import { withoutDuplicateDocuments } from '../../own-records';
import { FurthconsultInterfaceManager, type ReportRecord } from '../../reports';
import type { Result } from '../../trelliskit/request';
import { onlineDiagnosisOf } from '../../trelliskit/rules/diagnosis';
import { type Fields, fieldsOf, listOf, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { parseVisit } from '../../visits';
import { browseEndpointOf } from '../operations';
import { loadPlatformToken } from '../token';
import { HOSPITAL_SOURCE, ONLINE_CONSULTATION_SOURCE, OWN_RECORD_SOURCE } from './tabs';

/** The fields that identify a visit when its documents are loaded. */
export interface VisitQuery {
  hospitalNo?: string;
  visitId?: string;
  patientId?: string;
  /** "2" if the visit is a record that the patient created. */
  dataResoure?: unknown;
  treatmentPlat?: string | number;
  furthConsultOrderId?: unknown;
}

export type VisitDocument = ReportRecord & { reportName: string };
interface DocumentGroup {
  reportType: string;
  docIndexs: VisitDocument[];
}

const parseExtraFields = recordParser({ eduationTitle: textOf, common: textOf });
const parseVisitFields = (raw: unknown) => ({ ...parseExtraFields(raw), ...parseVisit(raw) });
export type VisitDetail = ReturnType<typeof parseVisitFields> & { groups: DocumentGroup[] };

/** Parses a document. For a document that the patient uploaded, the report date serves as the visit date. */
function parseDocument(raw: unknown): VisitDocument {
  const document = fieldsOf(raw);
  const reportName = textOf(document.reportName);
  const isOwnRecord = textOf(document.dataResource) === '2';
  if (!isOwnRecord) return { ...document, reportName, treatmentPlat: HOSPITAL_SOURCE };
  return {
    ...document,
    reportName,
    treatmentPlat: OWN_RECORD_SOURCE,
    visitDateTime: document.reportDateTime,
  };
}
const parseGroups = listParser(recordParser({ reportType: textOf, docIndexs: listParser(parseDocument) }));

const parseVisitDetail = (raw: unknown): VisitDetail => ({
  ...parseVisitFields(raw),
  groups: parseGroups(fieldsOf(raw).reportTypeDocs)
    .filter(({ docIndexs }) => docIndexs.length)
    .map(({ reportType, docIndexs }) => ({
      reportType,
      docIndexs: docIndexs.map(document => ({
        ...document,
        reportType: reportType || document.reportType,
      })),
    })),
});

function parseOwnRecord(raw: unknown): VisitDetail {
  const visit = parseVisitDetail(raw);
  return { ...visit, groups: withoutDuplicateDocuments(visit.groups) };
}

/**
 * The response for an online visit has a separate list for each type of document. Each row below describes one list:
 * [field name of the list, report type, field name of the document ID].
 */
const onlineDocumentLists = [
  ['medicalRecordList', '6', 'medicalRecordId'],
  ['recipeOrderList', '5', 'recipeOrderId'],
  ['checkOrderList', '1', 'checkOrderId'],
  ['pacsOrderList', '2', 'checkOrderId'],
] as const;

function parseOnlineVisit(raw: unknown): VisitDetail {
  const record = fieldsOf(raw);
  const { clinicTime, doctorName, doctorProfession, deptName, hospitalName, hospitalNo, onlineVisitId } =
    record;
  const detail = {
    visitType: '0',
    visitDept: deptName,
    startDateTime: clinicTime,
    endDateTime: clinicTime,
    hospitalName,
    doctorName,
    eduationTitle: doctorProfession,
    diagnosis: onlineDiagnosisOf(record.diagnosis),
  };
  const groups = onlineDocumentLists.map(([listField, reportType, idField]) => ({
    reportType,
    docIndexs: listOf<Fields>(record[listField]).map(document => ({
      ...document,
      docId: textOf(document[idField]),
      hospitalNo: textOf(hospitalNo),
      reportDateTime: clinicTime,
      visitDateTime: clinicTime,
      reportDoctorName: doctorName,
      reportName: textOf(document.title),
      reportClass: textOf(document.title),
      reportType,
      visitId: textOf(onlineVisitId),
      treatmentPlat: ONLINE_CONSULTATION_SOURCE,
    })),
  }));
  return { ...parseVisitFields(detail), groups: groups.filter(({ docIndexs }) => docIndexs.length) };
}

/**
 * Loads a visit and its documents. Online visits, patient-created records and hospital visits each have their own
 * endpoint.
 */
export async function loadVisit(
  { service, launch, call }: Service,
  visit: VisitQuery,
): Promise<Result<VisitDetail>> {
  const { hospitalNo, visitId, patientId, furthConsultOrderId } = visit;
  const source = textOf(visit.treatmentPlat);
  if (source === ONLINE_CONSULTATION_SOURCE) {
    const { url, version } = browseEndpointOf(service, 'Getmedicalrecorddetail');
    const endpoint = { url: FurthconsultInterfaceManager(service, url), version };
    return call(endpoint, { furthConsultOrderId }, { parse: parseOnlineVisit });
  }
  if (source === OWN_RECORD_SOURCE || textOf(visit.dataResoure) === '2')
    return call(browseEndpointOf(service, 'DetailEmr'), { visitId }, { parse: parseOwnRecord });
  await loadPlatformToken(service);
  const { ticket, tokenStr: token, app } = launch;
  const { url, version } = browseEndpointOf(service, 'Queryvisitrecorddetailwithdocindexs');
  const queryString = Object.entries({ ticket, token, hospitalNo, visitId, patientId, app })
    .map(([field, value]) => `&${field}=${encodeURIComponent(textOf(value))}`)
    .join('');
  return call(
    { url: url + queryString, version },
    {},
    { isGet: true, isUnsigned: true, parse: parseVisitDetail },
  );
}
