import { answerChecksOf } from './forms/checks';
import { type FormName, initialAnswersOf, questionsOf } from './forms/items';
import { guidanceOf } from './RegistrationResultPage';
import { parseConfig } from './registration';
import type { StoredRegistration } from './storedRegistration';

const dictionaryEntry = { dictCode: '1', dictName: '一' };
const completeAnswers = {
  ...initialAnswersOf(),
  ...{ nation: dictionaryEntry, profession: dictionaryEntry, whetherMarry: '0', allergicHistory: '无' },
  ...{ phoneNumberOne: '13800001234', phoneNumberTwo: '13800005678', organizationName: '学校' },
};

test.each<[FormName, type: string, changes: object, expectedMessage: string]>([
  ['RegistrationFormVekor', '1', {}, ''],
  ['RegistrationFormVekor', '1', { nation: undefined, phoneNumberOne: '' }, '请选择民族'],
  ['RegistrationFormVekor', '1', { phoneNumberOne: '1380000123' }, '请输入有效的手机号'],
  ['RegistrationFormVekor', '1', { profession: undefined, whetherMarry: '' }, '请选择职业'],
  ['RegistrationFormVekor', '1', { whetherMarry: '', allergicHistory: '' }, '请选择婚姻状况'],
  ['RegistrationFormVekor', '2', { profession: undefined, whetherMarry: '' }, ''],
  ['RegistrationFormPelov', '1', { phoneNumberOne: '' }, '请填写联系电话'],
  ['RegistrationFormNopim', '1', { phoneNumberTwo: '', organizationName: '' }, '请填写工作单位'],
  ['RegistrationFormNopim', '2', { whetherMarry: '', whetherJob: '0', organizationName: '' }, ''],
  ['RegistrationFormVekor', '3', { profession: undefined, whetherMarry: '' }, ''],
  ['RegistrationForm_VEKOR', '1', { phoneNumberTwo: '' }, '请填写联系电话【2】'],
  ['RegistrationForm_VEKOR', '2', { whetherMarry: '' }, '请选择婚姻状况'],
  ['RegistrationForm_VEKOR', '3', { whetherMarry: '' }, ''],
  ['RegistrationForm_VEKOR', '1', { expenseType: '1' }, '请填写医保卡号'],
  [
    'RegistrationForm_VEKOR',
    '1',
    { expenseType: '1', medicalInsuranceNo: '1234567890x2' },
    '请填写正确的医保卡号',
  ],
  ['RegistrationForm_VEKOR', '1', { expenseType: '1', medicalInsuranceNo: '12345678901x' }, ''],
])(
  '%s for patient type %s with %j gives the validation error "%s"',
  (formName, patientType, changes, expectedMessage) => {
    const checks = answerChecksOf(
      formName,
      questionsOf(formName, patientType),
      { ...completeAnswers, ...changes },
      '13800001234',
    );
    expect(checks.find(([, fails]) => fails)?.[2] ?? '').toBe(expectedMessage);
  },
);

test.each([
  ['0', '5', ''],
  ['1', '7', '总'],
  ['2', '5', '待审'],
  ['2', '6', ''],
  ['1', '3', ''],
])('with guideFlag %s and status %s, the guidance text is "%s"', (guideFlag, status, expectedText) => {
  const config = parseConfig({ guideFlag, guidShow: '总', checkedGuidShowFlag: 1, checkedGuidShow: '待审' });
  expect(guidanceOf(config, { status } as StoredRegistration)).toBe(expectedText);
});
