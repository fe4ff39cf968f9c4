import type { ValidationCheck } from '../../trelliskit/form';
import { ValidateTools } from '../../trelliskit/rules/validate';
import {
  type Answers,
  CITY_INSURANCE,
  type FormName,
  formConfigs,
  labelOf,
  type QuestionName,
} from './items';

/** Returns the checks of the answers, in the order of `questions`. `verifiedPhone` is the number verified by SMS. */
export function answerChecksOf(
  formName: FormName,
  questions: readonly QuestionName[],
  answers: Answers,
  verifiedPhone: string,
): readonly ValidationCheck<QuestionName>[] {
  const { phoneNumberOne, phoneNumberTwo, expenseType, medicalInsuranceNo } = answers;
  const hasCityInsurance = expenseType === CITY_INSURANCE;
  const isSecondPhoneRequired = !formConfigs[formName].optionalQuestions?.includes('phone2');
  const checks: Record<QuestionName, readonly (readonly [fails: boolean, message: string])[]> = {
    nation: [[!answers.nation, '请选择民族']],
    phone: [
      [!phoneNumberOne, `请填写${labelOf(formName, 'phone')}`],
      [!ValidateTools.validateMobile(phoneNumberOne), '请输入有效的手机号'],
      [phoneNumberOne !== verifiedPhone, '请获取验证码进行手机号校验'],
    ],
    phone2: [
      [isSecondPhoneRequired && !phoneNumberTwo, `请填写${labelOf(formName, 'phone2')}`],
      [isSecondPhoneRequired && !ValidateTools.validateMobile(phoneNumberTwo), '请输入有效的手机号'],
    ],
    profession: [[!answers.profession, '请选择职业']],
    marriage: [[!answers.whetherMarry, '请选择婚姻状况']],
    job: [[answers.whetherJob === '1' && !answers.organizationName, '请填写工作单位']],
    expense: [
      [hasCityInsurance && !medicalInsuranceNo, '请填写医保卡号'],
      [hasCityInsurance && !/^\d{11}[\da-z]$/i.test(medicalInsuranceNo), '请填写正确的医保卡号'],
    ],
    allergy: [[!answers.allergicHistory, '请填写过敏史']],
  };
  return questions.flatMap(question =>
    checks[question].map(([fails, message]) => [question, fails, message] as const),
  );
}
