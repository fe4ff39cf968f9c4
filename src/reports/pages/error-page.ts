import { reportErrorMessageOf } from './error-messages';
import { head } from './head';
import { Html, html } from './page/html';
import { errorPicture } from './pages.generated';

const style = new Html(
  '*{margin:0}body{font:13px Arial;background:#fff}#main{margin-top:300px;text-align:center}' +
    '#main img{width:242px;height:240px}#message{margin:20px 40px 0;font-size:40px;line-height:1.5;color:#4a525c;overflow-wrap:anywhere}',
);

/** Returns the HTML of the error page that replaces a report that can't be shown. */
export const errorHtmlPage = (code: string | number, message?: string): string =>
  html`<!DOCTYPE html>
<html lang="zh-CN"><head>${head({ title: '报告' })}<style>${style}</style></head><body><div id="main"><img src="data:image/png;base64,${errorPicture}" alt=""><div id="message">${reportErrorMessageOf(
    String(code),
    message ?? '',
  )}</div></div></body></html>`.markup;
