import { textOf } from '../../../trelliskit/rules/json';

import type { Mark } from './page';
import type { Report } from './records';

/** The hospital's name, repeated under the sheet. */
export const nameMark = (report: Report): Mark => ({ text: report.hospitalAllName });

/** RILOM's logo with the reader's id, of which a phone number shows only in part. */
export function logoMark({ waterMarkId }: Report = {}): Mark {
  const id = textOf(waterMarkId);
  return {
    text: id.length === 11 ? `${id.slice(0, 3)}****${id.slice(7)}` : id,
    logo: '/patienthtml/public/images/rilom.png',
    through: true,
  };
}

/** The same under the sheets alone. */
export const logoUnderSheets = (report?: Report): Mark => ({ ...logoMark(report), through: false });
