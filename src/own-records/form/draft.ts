import { dayAsSent, dayIn } from '../../trelliskit/rules/dates';
import type { EmrRecord } from '../record';

/** Returns the fields of a record that the user can edit. */
export const draftOf = (record: EmrRecord) => ({
  visitType: record.visitType,
  startDateTime: dayAsSent(record.startDateTime),
  endDateTime: dayAsSent(record.endDateTime),
  diagnosis: record.diagnosis,
  hospitalName: record.hospitalName,
  visitDept: record.visitDept,
  visitDeptCode: record.visitDeptCode,
  doctorName: record.doctorName,
  eduationTitle: record.eduationTitle,
  common: record.common,
});
export type Draft = ReturnType<typeof draftOf>;

/** Returns a draft with normalised dates, for comparison only: the platform may return dates in a different format. */
export const comparable = (draft: Draft): Draft => ({
  ...draft,
  startDateTime: dayIn(draft.startDateTime),
  endDateTime: dayIn(draft.endDateTime),
});
