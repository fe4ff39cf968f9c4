import { textOf } from '../../../trelliskit/rules/json';

import type { Watermark } from './page';
import type { Report } from './report';

/** Returns a watermark that repeats the hospital's name in the background of each sheet of the report. */
export const hospitalNameWatermark = (report: Report): Watermark => ({ text: report.hospitalAllName });

/**
 * Returns a watermark that covers the whole web page. It shows the RILOM hospital's logo and the launch parameter
 * `waterMarkId`. An ID of 11 characters may be a mobile number, so its middle four characters are masked.
 */
export function logoWatermark({ waterMarkId }: Report = {}): Watermark {
  const id = textOf(waterMarkId);
  return {
    text: id.length === 11 ? `${id.slice(0, 3)}****${id.slice(7)}` : id,
    logo: '/patienthtml/public/images/rilom.png',
    coversPage: true,
  };
}

/** Like `logoWatermark`, but the watermark covers only the report's sheets instead of the whole web page. */
export const logoWatermarkOnSheets = (report?: Report): Watermark => ({
  ...logoWatermark(report),
  coversPage: false,
});
