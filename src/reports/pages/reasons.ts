export const noElectronicVersion = '该报告暂无电子版';
export const unreachable = '无法链接网络，请稍候重试';

const fixed: Record<string, string> = {
  '32': '连接医院服务失败，请稍候重试 （32）',
  '42': '连接医院服务失败，请稍候重试 （42）',
  '47': '该报告暂无电子版（47）',
  [noElectronicVersion]: noElectronicVersion,
  [unreachable]: '未能查询到您的报告，请稍候重试',
};

/**
 * Returns the message shown when a report fails to load. `code` is the platform's error code, or one of the constants
 * `unreachable` and `noElectronicVersion`. The special code 'tips' returns `message` unchanged.
 */
export function reasonOfReport(code: string, message: string): string {
  if (Object.hasOwn(fixed, code)) return fixed[code] as string;
  if (code === 'tips') return message;
  return `${message || (code === '702' ? '' : '加载失败')}（${code}）`;
}
