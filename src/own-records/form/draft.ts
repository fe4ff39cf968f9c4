import { datePart, rawDatePart } from '../../trelliskit/rules/dates';
import type { EmrRecord } from '../record';

/** Creates the form's draft by copying the editable text and date fields from `record`. */
export const draftOf = (record: EmrRecord) => ({
  visitType: record.visitType,
  startDateTime: rawDatePart(record.startDateTime),
  endDateTime: rawDatePart(record.endDateTime),
  diagnosis: record.diagnosis,
  hospitalName: record.hospitalName,
  visitDept: record.visitDept,
  visitDeptCode: record.visitDeptCode,
  doctorName: record.doctorName,
  eduationTitle: record.eduationTitle,
  common: record.common,
});
export type Draft = ReturnType<typeof draftOf>;

/**
 * Normalises a draft's dates so that two drafts can be compared. The platform may return a date in a different format
 * from the one submitted.
 */
export const withNormalisedDates = (draft: Draft): Draft => ({
  ...draft,
  startDateTime: datePart(draft.startDateTime),
  endDateTime: datePart(draft.endDateTime),
});
