import { textOf } from '../../../trelliskit/rules/json';

import type { Mark } from './page';
import type { Report } from './records';

/** Returns a watermark that repeats the hospital's name in the background of each sheet of the report. */
export const nameMark = (report: Report): Mark => ({ text: report.hospitalAllName });

/**
 * Returns a full-page watermark with the RILOM hospital's logo and the text of the launch parameter `waterMarkId`. If
 * that text has 11 characters, it may be a mobile number, so its middle four characters are masked.
 */
export function logoMark({ waterMarkId }: Report = {}): Mark {
  const id = textOf(waterMarkId);
  return {
    text: id.length === 11 ? `${id.slice(0, 3)}****${id.slice(7)}` : id,
    logo: '/patienthtml/public/images/rilom.png',
    through: true,
  };
}

/**
 * Returns the `logoMark` watermark, limited to the report's sheets. The web page around the sheets has no watermark.
 */
export const logoUnderSheets = (report?: Report): Mark => ({ ...logoMark(report), through: false });
