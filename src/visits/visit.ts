import { diagnosisOf } from '../trelliskit/rules/diagnosis';
import { recordParser, textOf } from '../trelliskit/rules/json';
import type { TagColor } from '../trelliskit/views';

export const parseVisit = recordParser({
  visitId: textOf,
  patientId: textOf,
  hospitalNo: textOf,
  hospitalName: textOf,
  visitType: textOf,
  /** The start time, e.g. "2026-12-20 08:00:00". */
  startDateTime: textOf,
  endDateTime: textOf,
  doctorName: textOf,
  visitDept: textOf,
  mainDiagnosis: diagnosisOf,
  diagnosis: diagnosisOf,
  /** The number of documents of each kind, e.g. "examine:2,recipe:1". */
  icons: textOf,
  /** "1" means that the visit can still be rated. */
  isEvaluate: textOf,
  /** "2" means that the inpatient follow-up form hasn't been submitted. */
  followUpStatus: textOf,
});
export type VisitSummary = ReturnType<typeof parseVisit>;

const visitTypeColors: Record<string, TagColor> = {
  门诊: 'blue',
  住院: 'orange',
  体检: 'teal',
  急诊: 'pink',
};

export const visitTypeColorOf = (typeLabel: string): TagColor => visitTypeColors[typeLabel] ?? 'blue';

interface DocumentKind {
  kind: string;
  label: string;
  /** The report type code for this kind of document, or `undefined` if the kind is not recognised. */
  reportTypeCode?: string;
  count: string;
}

const labelAndTypeByDocumentKind: Record<string, readonly [label: string, type?: string]> = {
  examine: ['检验', '1'],
  inspect: ['检查', '2'],
  pathology: ['病理', '4'],
  recipe: ['处方', '5'],
  medical_record: ['病历', '6'],
  physical_examination: ['体检', '7'],
  notclass: ['未分类', '-1'],
};

/** Returns the kinds of documents that a visit has, in the platform's order. */
export const documentKindsOf = ({ icons }: Pick<VisitSummary, 'icons'>): DocumentKind[] =>
  icons
    .split(',')
    .filter(Boolean)
    .map(item => {
      const [kind = '', count = ''] = item.split(':');
      const labelAndType = Object.hasOwn(labelAndTypeByDocumentKind, kind)
        ? labelAndTypeByDocumentKind[kind]
        : undefined;
      const [label, reportTypeCode] = labelAndType ?? ['其他'];
      return { kind, label, reportTypeCode, count };
    });
