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
    /**
     * Edits `record`, or creates a record if `record` is omitted.
     * `older` holds the IDs of the existing records. The screen uses these IDs to tell the new record from the existing
     * ones when a create request gets no response.
     */
    CreateNewEmrPage: { patient: MemberInfo; record?: WholeRecord; older?: readonly string[] };
    /**
     * Lets the user choose a category for each new photo. The `sorted` callback receives the choices in photo order, or
     * `undefined` if the user cancels.
     */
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
