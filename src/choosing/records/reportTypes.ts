import { eachOf, type Fields, isCode, recordOf, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { browse } from '../operations';

const readTypes = eachOf(
  recordOf({
    reportType: textOf,
    reportTypeName: textOf,
    reportTypeCount: textOf,
    /** Its classes are hidden at first. */
    fold: (sent: unknown) => isCode(sent, '1', 'true'),
    reportClasses: eachOf(recordOf({ reportClass: textOf, reportClassCount: textOf })),
  }),
);
export type ReportTypeGroup = ReturnType<typeof readTypes>[number];

/** The kinds of documents that a patient has, each with its classes. */
export function loadReportTypes({ service, launch, call }: Service, pid: string, more?: Fields) {
  const { userId, app, appName = app } = launch;
  const fields = { app: appName, pid, userId, pageNum: 1, pageSize: 20, ...more };
  return call(browse(service, 'Queryreporttypeview'), fields, { read: readTypes });
}

/** Documents of one kind. */
export interface DocumentsOfType {
  group: ReportTypeGroup;
  /** The class that is shown first. */
  reportClass?: string;
  /** Only of these visits; of all where there is none. */
  visitTypes?: readonly string[];
  pid: string;
  sourceModule: string;
}
