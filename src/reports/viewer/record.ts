import { matchesCode, textOf } from '../../trelliskit/rules/json';
import { type BaseReportRecord, isOnlineConsultationRecord } from '../pages/records';

export { isOnlineConsultationRecord };

/** One report of a visit, as the platform sends it in lists. Missing fields are not given defaults. */
export interface ReportRecord extends BaseReportRecord {
  patientId?: string;
  visitId?: string;
  reportNo?: string;
  /** The ID used to load a document from an online consultation, such as a prescription or a test request. */
  docId?: string;
  /** Key of the stored document file. */
  docRowkey?: string;
  resourceFlag?: string;
  /** The source of the record: "1" is the hospital, and "2" is an upload by the user. */
  dataResource?: string | number;
  /** For uploaded records: "2" is approved, "3" is rejected, and any other value is still under review. */
  auditStatus?: string | number;
  /** For a herbal prescription: a code that says how to boil the herbs. */
  decocting?: unknown;
  isEvaluate?: string | number;
  imageFileIsExist?: string | number;
  /** "1" if the report has a colour PDF. */
  pdfFileIsExist?: string | number;
  isCopyMedical?: string | number;
  /** The platform's other fields. They are kept because the whole record is passed to the host and other screens. */
  [field: string]: unknown;
}

/**
 * Returns whether the record is a user's upload that is still under review or was rejected. Always false for a record
 * from an online consultation.
 */
export const isUnapprovedUpload = (record: ReportRecord) =>
  !isOnlineConsultationRecord(record) &&
  matchesCode(record.dataResource, '2') &&
  !matchesCode(record.auditStatus, '2');

/** Returns the key that identifies a document's file on the platform. */
export const documentFileKeyOf = ({ docRowkey, reportNo }: ReportRecord) =>
  textOf(docRowkey).trim() ? docRowkey : reportNo;
