import { type Fields, fieldsOf, isCode, listOf, readJson, textOf } from '../../trelliskit/rules/json';
import type { LaunchRecord } from '../../trelliskit/service';
import type { ReportRecord } from './record';

/** What the report viewer is given: `open('Scanreport', { records, index })`. */
export interface ReportHandOver {
  /** The reports loaded so far; without any the viewer loads the list itself. */
  records?: readonly ReportRecord[];
  /** The one to show first. */
  index?: number;
  /** How many there are in all; as many as were given unless said otherwise. */
  total?: number;
  /** Loads the list and its further pages; `reportType` "7" asks for the pictures of a physical exam. */
  query?: Fields;
  /** "2" is a physical exam. */
  visitType?: string;
  /** For what reports are chosen; nothing where they are only read. */
  sourceModule?: string;
  /** Takes over the shown record, where the hospital lets records be copied. */
  copyFCallBack?(medicalRecord: unknown): void;
}

const wholeNumber = (value: unknown) => Math.max(0, Number.parseInt(textOf(value), 10) || 0);

/** What a host has left for the viewer in the launch record. */
export function handOverOf(launch: LaunchRecord): ReportHandOver {
  const { sickModelArray, currentIndex, dataCount, ParmasDic, visitType, sourceModule } = launch;
  return {
    records: listOf<ReportRecord>(readJson(sickModelArray)),
    index: wholeNumber(currentIndex),
    total: wholeNumber(dataCount),
    query: fieldsOf(readJson(ParmasDic)),
    visitType: textOf(visitType),
    sourceModule: textOf(sourceModule),
  };
}

/** A physical exam, which is kept as pictures. */
export const isExam = ({ visitType, query }: ReportHandOver) =>
  visitType === '2' || isCode(query?.reportType, '7');

/** The hand-over with nothing left out. */
export function completed({
  records = [],
  index = 0,
  total = records.length,
  query = {},
  ...rest
}: ReportHandOver) {
  return { ...rest, records, index: Math.min(index, Math.max(0, records.length - 1)), total, query };
}
