import { head } from './head';
import { Html, html } from './page/html';
import { errorPicture } from './pages.generated';

export const noElectronicVersion = '该报告暂无电子版';
export const unreachable = '无法链接网络，请稍候重试';

const fixed: Record<string, string> = {
  '32': '连接医院服务失败，请稍候重试 （32）',
  '42': '连接医院服务失败，请稍候重试 （42）',
  '47': '该报告暂无电子版（47）',
  [noElectronicVersion]: noElectronicVersion,
  [unreachable]: '未能查询到您的报告，请稍候重试',
};

function messageOf(code: string, message: string): string {
  if (Object.hasOwn(fixed, code)) return fixed[code] as string;
  if (code === 'tips') return message;
  return `${message || (code === '702' ? '' : '加载失败')}（${code}）`;
}

const style = new Html(
  '*{margin:0}body{font:13px Arial;background:#fff}#main{margin-top:300px;text-align:center}' +
    '#main img{width:242px;height:240px}#message{margin:20px 40px 0;font-size:40px;line-height:1.5;color:#4a525c}',
);

/** What stands in place of a report that can't be shown. */
export const getErrorPage = (code: string | number, message?: string): string =>
  html`<!DOCTYPE html>
<html lang="en"><head>${head({ title: '报告' })}<style>${style}</style></head><body><div id="main"><img src="data:image/png;base64,${errorPicture}" alt=""><div id="message">${messageOf(
    String(code),
    message ?? '',
  )}</div></div></body></html>`.markup;
