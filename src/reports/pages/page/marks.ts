import { textOf } from '../../../trelliskit/rules/json';

import type { Mark } from './page';
import type { Report } from './records';

/** Returns a watermark that repeats the hospital's name in the background of each sheet of the report. */
export const nameMark = (report: Report): Mark => ({ text: report.hospitalAllName });

/**
 * Returns a watermark that covers the whole web page. It shows the RILOM hospital's logo and the launch parameter
 * `waterMarkId`. An ID of 11 characters may be a mobile number, so its middle four characters are masked.
 */
export function logoMark({ waterMarkId }: Report = {}): Mark {
  const id = textOf(waterMarkId);
  return {
    text: id.length === 11 ? `${id.slice(0, 3)}****${id.slice(7)}` : id,
    logo: '/patienthtml/public/images/rilom.png',
    through: true,
  };
}

/** Like `logoMark`, but the watermark covers only the report's sheets instead of the whole web page. */
export const logoUnderSheets = (report?: Report): Mark => ({ ...logoMark(report), through: false });
