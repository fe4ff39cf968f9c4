import { note, type Page, signature } from '../kit';

/** The POLEV hospital's laboratory report, which arrives as one base64 image. */
export const examinePOLEV: Page = {
  kind: 'laboratory',
  height: 1.41,
  // Despite its name, `signature` renders any base64 image.
  body: ({ imgBase64 }) => signature(imgBase64, 'png', '100%') || note('未能查询到您的报告，请稍候重试'),
};
