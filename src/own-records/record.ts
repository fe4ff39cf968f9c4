import { fieldsOf, listParser, numberOf, recordParser, textOf } from '../trelliskit/rules/json';

/** The classification that the user chose for a document. `reportClass` is a subtype of `reportType`. */
export interface ReportClassChoice {
  reportClass: string;
  reportType: string;
}

export const unclassified: ReportClassChoice = { reportClass: '未分类', reportType: '-1' };

/** Parses a document stored on the platform. */
const readDocument = recordParser({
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
export type StoredDocument = ReturnType<typeof readDocument>;

/** A photo that hasn't been uploaded yet. `photo` is its local URI. */
export interface NewPhoto extends ReportClassChoice {
  photo: string;
}
export type EmrDocument = StoredDocument | NewPhoto;

/**
 * Returns whether a document is a local photo that hasn't been uploaded. Such a photo has no `docId`. Checking for
 * `photo` would be unsafe, because the platform could send a `photo` field in a stored document.
 */
export const isNew = (document: EmrDocument): document is NewPhoto => !('docId' in document);
export const keyOf = (document: EmrDocument) => (isNew(document) ? document.photo : document.docId);

/** For fields that go back to the platform only if it sent them. */
const textIfSent = (raw: unknown) => (raw === undefined || raw === null ? undefined : textOf(raw));
const fields = {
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
  /** "1" means that doctors may view the record. */
  doctorViewFlag: textIfSent,
  isAssociated: textIfSent,
};
/** Parses a visit record created by the user. */
export const readEmrRecord = recordParser(fields);
export type EmrRecord = ReturnType<typeof readEmrRecord>;

/** Parses a list row: a record with its number of documents per type. */
export const readListed = recordParser({
  ...fields,
  listReport: listParser(recordParser({ reportTypeName: textOf, reportCount: numberOf })),
});
export type ListedRecord = ReturnType<typeof readListed>;

const readWhole = recordParser({
  ...fields,
  reportTypeDocs: listParser(
    recordParser({ reportType: textOf, reportTypeName: textOf, docIndexs: listParser(readDocument) }),
  ),
});
/** A record with its documents. */
export type WholeRecord = ReturnType<typeof readWhole>;

/**
 * Parses a record with its documents. Throws if the response has no fields, so that an empty response isn't shown as a
 * blank record.
 */
export const readDetail = (raw: unknown): WholeRecord => {
  if (!Object.keys(fieldsOf(raw)).length) throw new Error('no record');
  return readWhole(raw);
};

/** Returns a record's documents without duplicates. */
export function documentsOf({ reportTypeDocs }: WholeRecord): StoredDocument[] {
  const all = reportTypeDocs.flatMap(({ docIndexs }) => docIndexs);
  return all.filter(({ docId }, index) => !docId || all.findIndex(other => other.docId === docId) === index);
}

interface Group {
  docIndexs: readonly { docId?: unknown }[];
}

/**
 * Removes duplicates from a record's document groups. The platform groups documents by type, but also repeats every
 * document in the first group. The first group is dropped if it contains nothing but duplicates.
 */
export function groupsByType<G extends Group>([all, ...groups]: readonly G[]): G[] {
  if (!all) return [];
  const typed = new Set(groups.flatMap(({ docIndexs }) => docIndexs.map(({ docId }) => docId)));
  const rest = { ...all, docIndexs: all.docIndexs.filter(({ docId }) => !typed.has(docId)) };
  return rest.docIndexs.length ? [rest, ...groups] : groups;
}

export const doctorLine = ({ doctorName, visitDept, hospitalName }: EmrRecord) =>
  [doctorName ? `${doctorName}医生` : '暂无医生', visitDept || '暂无科室', hospitalName || '暂无医院'].join(
    '/',
  );
