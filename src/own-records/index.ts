import type { MemberInfo } from '../patients';
import { reportRoutes } from '../reports';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { EmrDocument, EmrRecord, ReportClassChoice, WholeRecord } from './record';

export { recordEndpoints } from './endpoints';
export { groupsByType } from './record';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    SelfCreateMedRecordPage: undefined;
    /** Writes a new record beside the `older` ones, known by their ids, or changes the given one. */
    CreateNewEmrPage: { patient: MemberInfo; record?: WholeRecord; older?: readonly string[] };
    /** Sorts photos; hands back a choice for each in their order, or nothing when they are given up. */
    ReportNoUploadAllImage: { photos: readonly string[]; sorted(choices?: ReportClassChoice[]): void };
    ReportSingleImage: { document: EmrDocument; classify(choice: ReportClassChoice): void; remove(): void };
    SCMrVisitRecordPage: { patient: MemberInfo; record: EmrRecord };
  }
}

const screen = screensOf(() => import('./screens'));

export const recordRoutes = {
  SelfCreateMedRecordPage: screensOf(() => import('./list/SelfCreateMedRecordPage'))(
    'SelfCreateMedRecordPage',
  ),
  CreateNewEmrPage: screen('CreateNewEmrPage'),
  ReportNoUploadAllImage: screen('ReportNoUploadAllImage'),
  ReportSingleImage: screen('ReportSingleImage'),
  SCMrVisitRecordPage: screen('SCMrVisitRecordPage'),
  ...reportRoutes,
} satisfies Routes;
