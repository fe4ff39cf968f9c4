import { diagnosisOf } from '../trelliskit/rules/diagnosis';
import { recordOf, textOf } from '../trelliskit/rules/json';
import type { TagColor } from '../trelliskit/views';

const readSummary = recordOf({
  visitId: textOf,
  patientId: textOf,
  hospitalNo: textOf,
  hospitalName: textOf,
  visitType: textOf,
  /** As "2026-12-20 08:00:00". */
  startDateTime: textOf,
  endDateTime: textOf,
  doctorName: textOf,
  visitDept: textOf,
  mainDiagnosis: diagnosisOf,
  diagnosis: diagnosisOf,
  /** How many documents there are of each kind: "examine:2,recipe:1". */
  icons: textOf,
  /** "1": it may still be evaluated. */
  isEvaluate: textOf,
  /** "2": the form that follows a stay hasn't been sent. */
  followUpStatus: textOf,
});
export type VisitSummary = ReturnType<typeof readSummary>;

/** What is known of one visit to a hospital. Lists and details name its diagnosis differently. */
export function readVisit(sent: unknown): VisitSummary {
  const visit = readSummary(sent);
  const { diagnosis, mainDiagnosis } = visit;
  return { ...visit, diagnosis: diagnosis || mainDiagnosis, mainDiagnosis: mainDiagnosis || diagnosis };
}

const typeColors: Record<string, TagColor> = { 门诊: 'blue', 住院: 'orange', 体检: 'teal', 急诊: 'pink' };

/** The colour of the tag that names a type of visit. */
export const colorOfVisit = (type: string): TagColor => typeColors[type] ?? 'blue';

interface DocumentKind {
  kind: string;
  label: string;
  /** The type of its reports; none for what has no type of its own. */
  type?: string;
  count: string;
}

const kinds: Record<string, readonly [label: string, type?: string]> = {
  examine: ['检验', '1'],
  inspect: ['检查', '2'],
  pathology: ['病理', '4'],
  recipe: ['处方', '5'],
  medical_record: ['病历', '6'],
  physical_examination: ['体检', '7'],
  notclass: ['未分类', '-1'],
};

/** The kinds of documents that a visit has, in the platform's order. */
export const documentKinds = ({ icons }: Pick<VisitSummary, 'icons'>): DocumentKind[] =>
  icons
    .split(',')
    .filter(Boolean)
    .map(item => {
      const [kind = '', count = ''] = item.split(':');
      const [label, type] = (Object.hasOwn(kinds, kind) && kinds[kind]) || ['其他'];
      return { kind, label, type, count };
    });
