import { isCode, textOf } from '../../trelliskit/rules/json';
import { type DrawnRecord, isInternet } from '../pages/records';

export { isInternet };

/** One report document of a visit, as lists have it. Codes are texts; what is missing is absent, not a default. */
export interface ReportRecord extends DrawnRecord {
  patientId?: string;
  visitId?: string;
  reportNo?: string;
  /** Of an internet hospital's record: the prescription order, medical record or application. */
  docId?: string;
  /** Key of the stored document file. */
  docRowkey?: string;
  resourceFlag?: string;
  /** "1": from the hospital; "2": uploaded by the user. */
  dataResource?: string | number;
  /** Of an uploaded record: "2" passed, "3" failed, else still under review. */
  auditStatus?: string | number;
  /** How a herbal prescription is decocted. */
  decocting?: unknown;
  isEvaluate?: string | number;
  imageFileIsExist?: string | number;
  /** "1": there is a colour PDF of it. */
  pdfFileIsExist?: string | number;
  isCopyMedical?: string | number;
  /** Lists bring more, which goes on to pages, the host and consultations as it came. */
  [field: string]: unknown;
}

/** Uploaded by the user and not, or not yet, accepted. */
export const isUnderReview = (record: ReportRecord) =>
  !isInternet(record) && isCode(record.dataResource, '2') && !isCode(record.auditStatus, '2');

/** What the platform asks for a document file by. */
export const documentKey = ({ docRowkey, reportNo }: ReportRecord) =>
  textOf(docRowkey).trim() ? docRowkey : reportNo;
