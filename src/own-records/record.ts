import {
  fieldsOf,
  listParser,
  numberOf,
  optionalTextOf,
  recordParser,
  textOf,
} from '../trelliskit/rules/json';

/** The classification that the user chose for a document. `reportClass` is a subtype of `reportType`. */
export interface ReportClassChoice {
  reportClass: string;
  reportType: string;
}

export const unclassifiedChoice: ReportClassChoice = { reportClass: '未分类', reportType: '-1' };

const parseDocument = recordParser({
  docId: textOf,
  docRowkey: textOf,
  reportType: textOf,
  reportClass: textOf,
  reportName: textOf,
  reportDateTime: textOf,
  /** "2" means approved and "3" rejected; any other value means still under review. */
  auditStatus: textOf,
  fileType: textOf,
  resourceFlag: textOf,
  hospitalNo: textOf,
  patientId: textOf,
  visitId: textOf,
});
export type StoredDocument = ReturnType<typeof parseDocument>;

/** A photo that hasn't been uploaded yet. `photo` is its local URI. */
export interface NewPhoto extends ReportClassChoice {
  photo: string;
}
export type EmrDocument = StoredDocument | NewPhoto;

/**
 * Returns whether a document is a local photo that hasn't been uploaded. Such a photo has no `docId`. Checking for
 * `photo` would be unsafe, because the platform could send a `photo` field in a stored document.
 */
export const isNewPhoto = (document: EmrDocument): document is NewPhoto => !('docId' in document);
export const documentKeyOf = (document: EmrDocument) =>
  isNewPhoto(document) ? document.photo : document.docId;

/** The values of a record's `doctorViewFlag`: whether doctors may view the record. */
export const DoctorAccess = { Allowed: '1', Denied: '2' } as const;

const recordFields = {
  visitId: textOf,
  visitType: textOf,
  startDateTime: textOf,
  endDateTime: textOf,
  diagnosis: textOf,
  hospitalName: textOf,
  visitDept: textOf,
  visitDeptCode: textOf,
  doctorName: textOf,
  eduationTitle: textOf,
  common: textOf,
  // Parse flags with `optionalTextOf`, so that an update doesn't add flags that the platform never sent.
  doctorViewFlag: optionalTextOf,
  isAssociated: optionalTextOf,
};
/** Parses a visit record created by the user. */
export const parseEmrRecord = recordParser(recordFields);
export type EmrRecord = ReturnType<typeof parseEmrRecord>;

/** Parses a list row: a record with its number of documents per type. */
export const parseListedRecord = recordParser({
  ...recordFields,
  listReport: listParser(recordParser({ reportTypeName: textOf, reportCount: numberOf })),
});
export type ListedRecord = ReturnType<typeof parseListedRecord>;

const parseDetailFields = recordParser({
  ...recordFields,
  reportTypeDocs: listParser(
    recordParser({ reportType: textOf, reportTypeName: textOf, docIndexs: listParser(parseDocument) }),
  ),
});
export type RecordDetail = ReturnType<typeof parseDetailFields>;

/**
 * Parses a record with its documents. Throws if the response has no fields, so that an empty response isn't shown as a
 * blank record.
 */
export const parseRecordDetail = (raw: unknown): RecordDetail => {
  if (!Object.keys(fieldsOf(raw)).length) throw new Error('no record');
  return parseDetailFields(raw);
};

/** Returns a record's documents without duplicates. */
export function documentsOf({ reportTypeDocs }: RecordDetail): StoredDocument[] {
  const allDocuments = reportTypeDocs.flatMap(({ docIndexs }) => docIndexs);
  return allDocuments.filter(
    ({ docId }, index) => !docId || allDocuments.findIndex(other => other.docId === docId) === index,
  );
}

interface DocumentGroup {
  docIndexs: readonly { docId?: unknown }[];
}

/**
 * Removes duplicates from a record's document groups. The platform groups documents by type, but also repeats every
 * document in the first group. The first group is dropped if it contains nothing but duplicates.
 */
export function withoutDuplicateDocuments<G extends DocumentGroup>([
  firstGroup,
  ...groups
]: readonly G[]): G[] {
  if (!firstGroup) return [];
  const idsInOtherGroups = new Set(groups.flatMap(({ docIndexs }) => docIndexs.map(({ docId }) => docId)));
  const remainingFirstGroup = {
    ...firstGroup,
    docIndexs: firstGroup.docIndexs.filter(({ docId }) => !idsInOtherGroups.has(docId)),
  };
  return remainingFirstGroup.docIndexs.length ? [remainingFirstGroup, ...groups] : groups;
}

export const doctorText = ({ doctorName, visitDept, hospitalName }: EmrRecord) =>
  [doctorName ? `${doctorName}医生` : '暂无医生', visitDept || '暂无科室', hospitalName || '暂无医院'].join(
    '/',
  );
