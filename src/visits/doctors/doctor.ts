import { recordOf, textOf } from '../../trelliskit/rules/json';

/** A doctor who has treated a member. */
export const readDoctor = recordOf({
  doctorId: textOf,
  doctorName: textOf,
  eduationTitle: textOf,
  /** How often the member has been there. */
  visitTimes: textOf,
  dept: textOf,
  hospitalName: textOf,
  hospitalNo: textOf,
});
export type Doctor = ReturnType<typeof readDoctor>;

/** Whose doctor it is, too: hosts are told of both. */
export interface TreatingDoctor extends Doctor {
  pid: string;
  patientName: string;
}
