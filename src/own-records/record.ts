import { eachOf, fieldsOf, numberOf, recordOf, textOf } from '../trelliskit/rules/json';

/** A report's kind, and its finer class, as the user has sorted it. */
export interface ReportClassChoice {
  reportClass: string;
  reportType: string;
}

export const unclassified: ReportClassChoice = { reportClass: '未分类', reportType: '-1' };

/** A document that the platform has. */
const readDocument = recordOf({
  docId: textOf,
  docRowkey: textOf,
  reportType: textOf,
  reportClass: textOf,
  reportName: textOf,
  reportDateTime: textOf,
  /** "2": accepted, "3": not accepted, else still under review. */
  auditStatus: textOf,
  fileType: textOf,
  resourceFlag: textOf,
  hospitalNo: textOf,
  patientId: textOf,
  visitId: textOf,
});
export type StoredDocument = ReturnType<typeof readDocument>;

/** A photo that is still only on the phone, by its address. */
export interface NewPhoto extends ReportClassChoice {
  photo: string;
}
export type EmrDocument = StoredDocument | NewPhoto;

/** What the platform has, has an id, whatever else it says. */
export const isNew = (document: EmrDocument): document is NewPhoto => !('docId' in document);
export const keyOf = (document: EmrDocument) => (isNew(document) ? document.photo : document.docId);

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
  /** "1": doctors may look at it. */
  doctorViewFlag: textOf,
  isAssociated: textOf,
};
/** A visit that the user has written down. */
export const readEmrRecord = recordOf(fields);
export type EmrRecord = ReturnType<typeof readEmrRecord>;

/** In lists: with how many documents of each kind it has. */
export const readListed = recordOf({
  ...fields,
  listReport: eachOf(recordOf({ reportTypeName: textOf, reportCount: numberOf })),
});
export type ListedRecord = ReturnType<typeof readListed>;

const readWhole = recordOf({
  ...fields,
  reportTypeDocs: eachOf(
    recordOf({ reportType: textOf, reportTypeName: textOf, docIndexs: eachOf(readDocument) }),
  ),
});
/** A record with its documents. */
export type WholeRecord = ReturnType<typeof readWhole>;

/** An answer without any field can't be the record that was asked for. */
export const readDetail = (sent: unknown): WholeRecord => {
  if (!Object.keys(fieldsOf(sent)).length) throw new Error('no record');
  return readWhole(sent);
};

/** Its documents, each once. */
export function documentsOf({ reportTypeDocs }: WholeRecord): StoredDocument[] {
  const all = reportTypeDocs.flatMap(({ docIndexs }) => docIndexs);
  return all.filter(({ docId }, at) => !docId || all.findIndex(other => other.docId === docId) === at);
}

interface Group {
  docIndexs: readonly { docId?: unknown }[];
}

/**
 * A record's documents by their types. The platform begins with a group of them all, which has nothing of its own but
 * what belongs to no type.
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
