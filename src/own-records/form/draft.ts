import { dayIn } from '../../trelliskit/rules/dates';
import type { EmrRecord } from '../record';

/** The fields of a record that the user writes. */
export const draftOf = (record: EmrRecord) => ({
  visitType: record.visitType,
  startDateTime: dayIn(record.startDateTime),
  endDateTime: dayIn(record.endDateTime),
  diagnosis: record.diagnosis,
  hospitalName: record.hospitalName,
  visitDept: record.visitDept,
  visitDeptCode: record.visitDeptCode,
  doctorName: record.doctorName,
  eduationTitle: record.eduationTitle,
  common: record.common,
});
export type Draft = ReturnType<typeof draftOf>;
