import { PatientType } from '../registration';
import type { StoredRegistration } from '../storedRegistration';

/** A question that a hospital's registration form can include. */
export type QuestionName =
  'nation' | 'phone' | 'phone2' | 'profession' | 'marriage' | 'job' | 'expense' | 'allergy';

/**
 * The routes of the registration forms. Their names don't tell which editions use them: `formRouteOf` in `rules.ts` does.
 * `RegistrationFormVekor` is also VOMAR's form, and `RegistrationForm_VEKOR` is the generic form, not VEKOR's.
 */
export type FormName =
  | 'RegistrationFormVekor'
  | 'RegistrationFormPelov'
  | 'RegistrationFormNopim'
  | 'RegistrationForm_VEKOR'
  | 'RegistrationForm';

interface FormConfig {
  questions: readonly QuestionName[];
  /**
   * True for the generic form, which isn't specific to one hospital. The generic form differs from the others:
   * - Drafts and the confirmation dialog stay enabled, even if the hospital's settings turn them off.
   * - The marriage question is also shown for children, though not for newborns.
   */
  isGeneric?: true;
  /** The questions that aren't marked as required. */
  optionalQuestions?: readonly QuestionName[];
  /** The labels that differ from `defaultLabels`. */
  labels?: Partial<Record<QuestionName, string>>;
  /** Notes for the patient about visiting the hospital. */
  remarks?: readonly string[];
}

const genericForm: FormConfig = {
  isGeneric: true,
  questions: ['marriage', 'phone', 'phone2', 'job', 'expense'],
  optionalQuestions: ['job', 'expense'],
  labels: { marriage: '婚姻状况' },
  remarks: [
    '首次就诊患者请先填写此登记表，来院后需持患者身份证到挂号服务中心建卡关联窗口进行身份核实；',
    '本市医保患者请主动出示社保卡，未带社保卡患者当次就诊费用全部自费。',
  ],
};

/** The hospitals' registration forms, each with its questions in display order. */
export const formConfigs: Record<FormName, FormConfig> = {
  RegistrationFormVekor: { questions: ['nation', 'phone', 'profession', 'marriage', 'allergy'] },
  RegistrationFormPelov: { questions: ['phone'], labels: { phone: '联系电话' } },
  RegistrationFormNopim: {
    questions: ['nation', 'marriage', 'phone', 'phone2', 'job'],
    optionalQuestions: ['phone2', 'job'],
    labels: { nation: '所属民族', marriage: '婚姻状况' },
  },
  RegistrationForm_VEKOR: genericForm,
  RegistrationForm: genericForm,
};
const adultQuestions: readonly QuestionName[] = ['profession', 'marriage'];

export function questionsOf(formName: FormName, patientType: string): readonly QuestionName[] {
  const { questions, isGeneric } = formConfigs[formName];
  const hidesAdultQuestions =
    patientType === PatientType.Newborn || (patientType === PatientType.Child && !isGeneric);
  return questions.filter(question => !hidesAdultQuestions || !adultQuestions.includes(question));
}

const defaultLabels: Record<QuestionName, string> = {
  nation: '民族',
  phone: '联系电话【1】',
  phone2: '联系电话【2】',
  profession: '职业',
  marriage: '婚姻',
  job: '工作单位',
  expense: '费用类别',
  allergy: '过敏史',
};
export const labelOf = (formName: FormName, question: QuestionName): string =>
  formConfigs[formName].labels?.[question] ?? defaultLabels[question];

export const marriageOptions = [
  { label: '已婚', value: '1' },
  { label: '未婚', value: '0' },
  { label: '其他', value: '2' },
];

/** The expense type for city medical insurance, which requires an insurance card number. */
export const CITY_INSURANCE = '1';
const HIDDEN_EXPENSE_TYPE = '8';
const expenseTypes = [
  { label: '本市医保', value: CITY_INSURANCE },
  { label: '公费医疗', value: '6' },
  { label: '外地职工', value: '2' },
  { label: '外地居民', value: '5' },
  { label: '外地农合', value: '3' },
  { label: '外地公疗', value: '7' },
  { label: '自费', value: '4' },
  { label: '跨省农合', value: HIDDEN_EXPENSE_TYPE },
];
export const selectableExpenseTypes = expenseTypes.filter(({ value }) => value !== HIDDEN_EXPENSE_TYPE);
export const expenseTypeNameOf = (type: string) =>
  expenseTypes.find(({ value }) => value === type)?.label ?? '';

export interface DictionaryEntry {
  dictCode: string;
  dictName: string;
}

export interface Answers {
  nation?: DictionaryEntry;
  profession?: DictionaryEntry;
  phoneNumberOne: string;
  phoneNumberTwo: string;
  whetherMarry: string;
  whetherJob: string;
  organizationName: string;
  expenseType: string;
  medicalInsuranceNo: string;
  allergicHistory: string;
}

const dictionaryEntryOf = (dictCode: string, dictName: string) =>
  dictCode ? { dictCode, dictName } : undefined;

export const initialAnswersOf = (draft?: StoredRegistration): Answers => ({
  nation: draft && dictionaryEntryOf(draft.nationCode, draft.nationName),
  profession: draft && dictionaryEntryOf(draft.professionCode, draft.professionName),
  phoneNumberOne: draft?.phoneNumberOne ?? '',
  phoneNumberTwo: draft?.phoneNumberTwo ?? '',
  whetherMarry: draft?.whetherMarry ?? '',
  whetherJob: draft?.whetherJob || '1',
  organizationName: draft?.organizationName ?? '',
  expenseType: draft?.expenseType ?? '',
  medicalInsuranceNo: draft?.medicalInsuranceNo ?? '',
  allergicHistory: draft?.allergicHistory ?? '',
});
