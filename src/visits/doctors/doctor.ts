import { type Fields, recordOf, textOf } from '../../trelliskit/rules/json';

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

/** A doctor as he came, and whose he is: hosts are told of both. */
export interface TreatingDoctor extends Fields {
  pid: string;
  patientName: string;
}
