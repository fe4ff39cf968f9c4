import { note, type Page, signature } from '../kit';

/** POLEV's laboratory page. The hospital sends the whole report as one image. */
export const examinePOLEV: Page = {
  kind: 'laboratory',
  height: 1.41,
  body: ({ imgBase64 }) => signature(imgBase64, 'png', '100%') || note('未能查询到您的报告，请稍候重试'),
};
