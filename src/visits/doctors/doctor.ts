import { type Fields, recordParser, textOf } from '../../trelliskit/rules/json';

/** Parses the record of a doctor who has treated a family member. */
export const parseDoctor = recordParser({
  doctorId: textOf,
  doctorName: textOf,
  eduationTitle: textOf,
  /** The number of the member's visits to this doctor. */
  visitTimes: textOf,
  dept: textOf,
  hospitalName: textOf,
  hospitalNo: textOf,
});
export type Doctor = ReturnType<typeof parseDoctor>;

/**
 * The route parameters of `VisitListPage`: the doctor's record exactly as the platform sent it, plus the patient's ID
 * and name. The page sends the whole object to the host.
 */
export interface TreatingDoctor extends Fields {
  pid: string;
  patientName: string;
}
