import { base64Image, note, type Page } from '../kit';

/** The POLEV hospital's laboratory report, which arrives as one base64 image. */
export const examinePOLEV: Page = {
  kind: 'laboratory',
  heightRatio: 1.41,
  body: ({ imgBase64 }) => base64Image(imgBase64, 'png', '100%') || note('未能查询到您的报告，请稍候重试'),
};
