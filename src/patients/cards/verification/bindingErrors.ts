import type { Failure } from '../../../trelliskit/request';
import type { Service } from '../../../trelliskit/service';

/** Error codes of the identity questions: the hospital has no patient matching the entered details. */
export const PATIENT_NOT_FOUND_ERROR_CODES: readonly string[] = ['15', '25', '49'];
export const NOT_BOUND_MESSAGE = '绑定失败。请检查您填写的信息；如果您是首次在本院就诊，请在次日进行绑定。';

const toastMessages: Record<string, string> = {
  '22': '绑定信息有误，请核对后重试',
  '30': '绑定失败，请稍候重试',
  '35': '身份证号码错误，请核对后重试',
};

/** Maps error codes to messages that are shown in a dialog instead of a toast. */
const dialogMessages: Record<string, string> = {
  ...Object.fromEntries(PATIENT_NOT_FOUND_ERROR_CODES.map(code => [code, NOT_BOUND_MESSAGE])),
  '36': '该卡已经绑定过，无需重复绑定',
  '37': '操作失败，无法获取到成员信息，请重试',
  '38': '绑定失败，姓名和当前成员不匹配，请核对后重试',
  '39': '绑定失败，身份证号码和当前成员不匹配，请核对后重试',
  '41': '卡号所对应的成员已经存在，请切换到该成员下再进行绑定。',
  '48': '您今天验证失败次数过多，请24小时后再尝试。',
  '50': '验证失败，问题回答有误，请核对后重试。',
  '51': '未能获取到完整的就诊信息，请返回后，尝试别的绑卡方式。',
};

/** Shows an error message after a failed attempt to bind a card by answering identity questions. */
export async function showBindingError({ showError, showDialog, toast }: Service, failure: Failure) {
  const text = dialogMessages[failure.code];
  if (text) await showDialog({ text, buttons: ['好的'] });
  else if (toastMessages[failure.code]) toast(toastMessages[failure.code]);
  else showError(failure, '出错了，请稍后重试');
}
