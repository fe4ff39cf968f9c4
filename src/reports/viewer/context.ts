import { listOf, readJson, textOf } from '../../trelliskit/rules/json';
import { useOpen } from '../../trelliskit/screens/service';
import { variables } from '../../trelliskit/session';
import { type Fields, fieldsOf, type ReportRecord } from './record';

/** What a screen hands to the report viewer. */
export interface ReportHandOver {
  /** The reports loaded so far; without any the viewer loads the list itself. */
  records?: readonly ReportRecord[];
  /** The one to show first. */
  index?: number;
  /** How many there are in all. */
  total?: number;
  /** Loads the list and its further pages; `reportType` "7" asks for the pictures of a physical exam. */
  query?: Fields;
}

/** Opens reports in the viewer, from any service that has its routes. */
export function useOpenReports() {
  const open = useOpen();
  return ({ records = [], index = 0, total = records.length, query = {} }: ReportHandOver) => {
    const { visitType } = query;
    const context = { sickModelArray: [...records], currentIndex: index, dataCount: total };
    Object.assign(variables, context, { ParmasDic: query, visitType });
    open('Scanreport');
  };
}

const wholeNumber = (value: unknown) => Math.max(0, Number.parseInt(textOf(value), 10) || 0);

/** What the viewer was given, by a screen or by the host. */
export function readContext(): Required<ReportHandOver> {
  const { sickModelArray, currentIndex, dataCount, ParmasDic } = variables;
  const records = listOf<ReportRecord>(readJson(sickModelArray));
  return {
    records,
    index: Math.min(wholeNumber(currentIndex), Math.max(0, records.length - 1)),
    total: wholeNumber(dataCount),
    query: fieldsOf(readJson(ParmasDic)),
  };
}
