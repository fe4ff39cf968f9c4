import { type Fields, fieldsOf, listOf, matchesCode, parseJson, textOf } from '../../trelliskit/rules/json';
import type { LaunchParameters } from '../../trelliskit/service';
import type { ReportRecord } from './record';

/** The route parameters of the report viewer (the `Scanreport` screen). */
export interface ReportViewerParams {
  /** The reports that the previous screen has already loaded. If there are none, the viewer loads the list itself. */
  records?: readonly ReportRecord[];
  /** The index of the report to show first. */
  index?: number;
  /** The total number of reports. Defaults to the length of `records`. */
  total?: number;
  /** The request fields for loading pages of the report list. A `reportType` of "7" means a physical exam. */
  query?: Fields;
  /** The visit type; "2" is a physical exam. */
  visitType?: string;
  /**
   * What the reports are opened for: "1" for a form in this app, "2" or "" for viewing only, any other code for a form
   * in the host.
   */
  sourceModule?: string;
  /** Receives the displayed medical record when the user presses 复制此病历 (copy this medical record). */
  copyFCallBack?(medicalRecord: unknown): void;
}

const parseWholeNumber = (value: unknown) => Math.max(0, Number.parseInt(textOf(value), 10) || 0);

/** Reads the viewer's route parameters from the host's launch parameters. */
export function viewerParamsOf(launch: LaunchParameters): ReportViewerParams {
  const { sickModelArray, currentIndex, dataCount, ParmasDic, visitType, sourceModule } = launch;
  return {
    records: listOf<ReportRecord>(parseJson(sickModelArray)),
    index: parseWholeNumber(currentIndex),
    total: parseWholeNumber(dataCount),
    query: fieldsOf(parseJson(ParmasDic)),
    visitType: textOf(visitType),
    sourceModule: textOf(sourceModule),
  };
}

/** Returns whether the viewer was opened for a physical exam. The report of a physical exam consists of images. */
export const isPhysicalExam = ({ visitType, query }: ReportViewerParams) =>
  visitType === '2' || matchesCode(query?.reportType, '7');

/** Also limits `index`, because the host may send one that lies beyond `records`. */
export function withViewerDefaults({
  records = [],
  index = 0,
  total = records.length,
  query = {},
  ...rest
}: ReportViewerParams) {
  return { ...rest, records, index: Math.min(index, Math.max(0, records.length - 1)), total, query };
}
