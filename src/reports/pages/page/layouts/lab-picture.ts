import { note, type Page, picture, textOf } from '../kit';

/** The hospital sends its finished report as one picture. */
export const examinePOLEV: Page = {
  kind: 'laboratory',
  height: 1.41,
  body: ({ imgBase64 }) =>
    textOf(imgBase64)
      ? picture(`data:image/png;base64,${imgBase64}`, '100%')
      : note('未能查询到您的报告，请稍候重试'),
};
