export const noElectronicVersionText = '该报告暂无电子版';
export const unreachableText = '无法链接网络，请稍候重试';

const fixedMessages: Record<string, string> = {
  '32': '连接医院服务失败，请稍候重试 （32）',
  '42': '连接医院服务失败，请稍候重试 （42）',
  '47': '该报告暂无电子版（47）',
  [noElectronicVersionText]: noElectronicVersionText,
  [unreachableText]: '未能查询到您的报告，请稍候重试',
};

/**
 * Returns the message shown when a report fails to load. `code` is the platform's error code, a Chinese text such as
 * `unreachableText`, or one of the app's own codes, which are English words such as 'tips' and 'signed out'. For the
 * app's own codes, returns `message` unchanged.
 */
export function reportErrorMessageOf(code: string, message: string): string {
  if (Object.hasOwn(fixedMessages, code)) return fixedMessages[code] as string;
  if (/^[a-z ]+$/.test(code)) return message;
  return `${message || (code === '702' ? '' : '加载失败')}（${code}）`;
}
