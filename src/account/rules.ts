import { hasEmoji, hasLetterAndDigit, hasLetterDigitAndOther } from '../trelliskit/rules/text';
import type { Service } from '../trelliskit/service';
import { byEdition, inEditions } from '../trelliskit/service/editions';

/**
 * Whether the feedback screens are running in the feedback service, rather than in card binding or member management.
 * Only the feedback service shows frequently asked questions and lets the user enlarge the pictures of sent questions.
 */
export const isFeedbackService = ({ launchText }: Service) => launchText('moduleName') === 'MyFeedBack';
/** Whether the host requested the feedback form as the first screen, instead of the feedback start page. */
export const isFormFirstScreen = ({ launchText }: Service) => launchText('isComplaint') === '0';
/** Whether the host chooses which hospital the feedback concerns. If so, the form has no hospital card fields. */
export const isHospitalSetByHost = inEditions('TEPOM');
export const responseTimeText = byEdition(
  { QUNOR: '反馈时间 3-5 个工作日' },
  '工作时间：周一至周五 9:30~17:00',
);

const letterAndDigitMessage = '密码需要8位及以上，密码中必须包含字母、数字';

const strictPasswordRules = {
  title: '设置/修改密码',
  placeholder: '密码为8~16位',
  explanation: ['密码请设置8~16位，需要包含', '字母、数字和英文特殊符号', '：如. , : ; @ # _ -等。'],
  lengthError: `${letterAndDigitMessage}和字符`,
  contentError: '密码格式不正确,请核对后重试',
  maxLength: 16,
  hasRequiredCharacters: hasLetterDigitAndOther,
};
const defaultPasswordRules: typeof strictPasswordRules = {
  title: '修改密码',
  placeholder: '8位以上密码(须包含字母和数字)',
  explanation: [letterAndDigitMessage],
  lengthError: letterAndDigitMessage,
  contentError: letterAndDigitMessage,
  maxLength: Number.POSITIVE_INFINITY,
  hasRequiredCharacters: hasLetterAndDigit,
};
/** The edition's requirements for a new password, and the texts that explain them. */
export const passwordRules = byEdition({ RILOM: strictPasswordRules }, defaultPasswordRules);

/** Returns the validation checks for a new password, in the order in which errors are reported. */
export function createPasswordChecks(
  service: Service,
  password: string,
): [hasFailed: boolean, message: string][] {
  const { lengthError, contentError, maxLength, hasRequiredCharacters } = passwordRules(service);
  return [
    [hasEmoji(password), '密码不能包含表情！'],
    [password.length < 8 || password.length > maxLength, lengthError],
    [!hasRequiredCharacters(password), contentError],
  ];
}
