import { errorHtmlPage } from './error-page';

const renderMessage = (code: string | number, message?: string) =>
  /<div id="message">(.*?)<\/div>/s.exec(errorHtmlPage(code, message))?.[1];

test.each([
  ['32', '别的', '连接医院服务失败，请稍候重试 （32）'],
  [42, undefined, '连接医院服务失败，请稍候重试 （42）'],
  ['47', undefined, '该报告暂无电子版（47）'],
  ['702', '暂无权限', '暂无权限（702）'],
  ['702', undefined, '（702）'],
  ['该报告暂无电子版', '别的', '该报告暂无电子版'],
  ['无法链接网络，请稍候重试', undefined, '未能查询到您的报告，请稍候重试'],
  ['tips', '本报告需要下载后查看', '本报告需要下载后查看'],
  ['tips', undefined, ''],
  ['signed out', '登录已失效，请重新登录', '登录已失效，请重新登录'],
  ['500', '系统繁忙', '系统繁忙（500）'],
  ['500', '', '加载失败（500）'],
  ['获取原始处方失败，请稍候重试', undefined, '加载失败（获取原始处方失败，请稍候重试）'],
  ['1', '<b>"\n\'', '&lt;b&gt;&quot;\n&#39;（1）'],
])('the code %s with the message %j shows %s', (code, message, expectedMessage) => {
  expect(renderMessage(code, message)).toBe(expectedMessage);
});
