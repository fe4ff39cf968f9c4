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
     * Edits `record`, or creates a new record. `older` lists the IDs of the member's existing records. The screen skips
     * these IDs when it searches the platform for the record that it has just created.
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
