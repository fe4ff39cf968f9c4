import type { MemberInfo } from '../patients';
import { reportRoutes } from '../reports';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { EmrDocument, EmrRecord, RecordDetail, ReportClassChoice } from './record';

export { recordEndpoints } from './endpoints';
export { withoutDuplicateDocuments } from './record';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    SelfCreateMedRecordPage: undefined;
    /**
     * Edits `record`, or creates a record if `record` is omitted.
     * If a create request gets no response, the screen searches the patient's records for the new record.
     * `olderRecordIds` holds the IDs of the records that already existed, which the search skips.
     */
    CreateNewEmrPage: { patient: MemberInfo; record?: RecordDetail; olderRecordIds?: readonly string[] };
    /**
     * Lets the user choose a category for each new photo. `callBack` receives the choices in photo order, or
     * `undefined` if the user cancels.
     */
    ReportNoUploadAllImage: { photos: readonly string[]; callBack(choices?: ReportClassChoice[]): void };
    ReportSingleImage: { document: EmrDocument; classify(choice: ReportClassChoice): void; remove(): void };
    SCMrVisitRecordPage: { patient: MemberInfo; record: EmrRecord };
  }
}

const screen = lazyScreens(() => import('./screens'));

export const recordRoutes = {
  SelfCreateMedRecordPage: lazyScreens(() => import('./list/SelfCreateMedRecordPage'))(
    'SelfCreateMedRecordPage',
  ),
  CreateNewEmrPage: screen('CreateNewEmrPage'),
  ReportNoUploadAllImage: screen('ReportNoUploadAllImage'),
  ReportSingleImage: screen('ReportSingleImage'),
  SCMrVisitRecordPage: screen('SCMrVisitRecordPage'),
  ...reportRoutes,
} satisfies Routes;
