import { type Fields, listParser, matchesCode, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { browseEndpointOf } from '../operations';

const parseReportTypes = listParser(
  recordParser({
    reportType: textOf,
    reportTypeName: textOf,
    reportTypeCount: textOf,
    /** True if the list of subtypes (`reportClasses`) is initially collapsed. */
    fold: (raw: unknown) => matchesCode(raw, '1', 'true'),
    reportClasses: listParser(recordParser({ reportClass: textOf, reportClassCount: textOf })),
  }),
);
export type ReportTypeGroup = ReturnType<typeof parseReportTypes>[number];

/** Loads the report types for which a patient has documents. Each type includes its subtypes (`reportClasses`). */
export function loadReportTypes({ service, launch, call }: Service, pid?: string, extraFields?: Fields) {
  const { userId, app, appName = app } = launch;
  const fields = { app: appName, pid, userId, pageNum: 1, pageSize: 20, ...extraFields };
  return call(browseEndpointOf(service, 'Queryreporttypeview'), fields, { parse: parseReportTypes });
}

export interface DocumentsOfTypeParams {
  group: ReportTypeGroup;
  /** The subtype that is selected initially. It is one of `group.reportClasses`. */
  reportClass?: string;
  /** The visit types to filter by. Empty or `undefined` means all visit types. */
  visitTypes?: readonly string[];
  pid?: string;
  sourceModule: string;
}
