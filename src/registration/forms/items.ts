import { RegistrationPeopleType } from '../registration';
import type { StoredRegistration } from '../stored';

/** What a hospital may want to know. */
export type Item = 'nation' | 'phone' | 'phone2' | 'profession' | 'marriage' | 'job' | 'expense' | 'allergy';

export type FormName =
  | 'RegistrationFormVekor'
  | 'RegistrationFormPelov'
  | 'RegistrationFormNopim'
  | 'RegistrationForm_VEKOR'
  | 'RegistrationForm';

interface FormOf {
  items: readonly Item[];
  /** It is no hospital's own: its notice, drafts and questions for children don't depend on one. */
  isGeneric?: true;
  /** What the hospital can do without. */
  optional?: readonly Item[];
  /** What it calls them, where others say it otherwise. */
  names?: Partial<Record<Item, string>>;
  /** What the patient should know when coming to the hospital. */
  remarks?: readonly string[];
}

const generic: FormOf = {
  isGeneric: true,
  items: ['marriage', 'phone', 'phone2', 'job', 'expense'],
  optional: ['job', 'expense'],
  names: { marriage: '婚姻状况' },
  remarks: [
    '首次就诊患者请先填写此登记表，来院后需持患者身份证到挂号服务中心建卡关联窗口进行身份核实；',
    '本市医保患者请主动出示社保卡，未带社保卡患者当次就诊费用全部自费。',
  ],
};

/** The forms of the hospitals, each with what it asks for, in its order. */
export const forms: Record<FormName, FormOf> = {
  RegistrationFormVekor: { items: ['nation', 'phone', 'profession', 'marriage', 'allergy'] },
  RegistrationFormPelov: { items: ['phone'], names: { phone: '联系电话' } },
  RegistrationFormNopim: {
    items: ['nation', 'marriage', 'phone', 'phone2', 'job'],
    optional: ['phone2', 'job'],
    names: { nation: '所属民族', marriage: '婚姻状况' },
  },
  RegistrationForm_VEKOR: generic,
  RegistrationForm: generic,
};
const notForChildren: readonly Item[] = ['profession', 'marriage'];

export function itemsOf(form: FormName, type: string): readonly Item[] {
  const { items, isGeneric } = forms[form];
  const isTooYoung =
    type === RegistrationPeopleType.Newborn || (type === RegistrationPeopleType.Child && !isGeneric);
  return items.filter(item => !isTooYoung || !notForChildren.includes(item));
}

const names: Record<Item, string> = {
  nation: '民族',
  phone: '联系电话【1】',
  phone2: '联系电话【2】',
  profession: '职业',
  marriage: '婚姻',
  job: '工作单位',
  expense: '费用类别',
  allergy: '过敏史',
};
/** What a hospital's form calls an item. */
export const nameOf = (form: FormName, item: Item): string => forms[form].names?.[item] ?? names[item];

export const marriages = [
  { label: '已婚', value: '1' },
  { label: '未婚', value: '0' },
  { label: '其他', value: '2' },
];

/** The city's insurance knows its patients by a card number. */
export const CITY_INSURANCE = '1';
const RARE_EXPENSE = '8';
const expenses = [
  { label: '本市医保', value: CITY_INSURANCE },
  { label: '公费医疗', value: '6' },
  { label: '外地职工', value: '2' },
  { label: '外地居民', value: '5' },
  { label: '外地农合', value: '3' },
  { label: '外地公疗', value: '7' },
  { label: '自费', value: '4' },
  { label: '跨省农合', value: RARE_EXPENSE },
];
export const expensesToChoose = expenses.filter(({ value }) => value !== RARE_EXPENSE);
export const expenseName = (type: string) => expenses.find(({ value }) => value === type)?.label ?? '';

export interface DictEntry {
  dictCode: string;
  dictName: string;
}

/** What is filled in. */
export interface Answers {
  nation?: DictEntry;
  profession?: DictEntry;
  phoneNumberOne: string;
  phoneNumberTwo: string;
  whetherMarry: string;
  whetherJob: string;
  organizationName: string;
  expenseType: string;
  medicalInsuranceNo: string;
  allergicHistory: string;
}

const entryOf = (dictCode: string, dictName: string) => (dictCode ? { dictCode, dictName } : undefined);

/** What a form begins with. */
export const answersOf = (draft?: StoredRegistration): Answers => ({
  nation: draft && entryOf(draft.nationCode, draft.nationName),
  profession: draft && entryOf(draft.professionCode, draft.professionName),
  phoneNumberOne: draft?.phoneNumberOne ?? '',
  phoneNumberTwo: draft?.phoneNumberTwo ?? '',
  whetherMarry: draft?.whetherMarry ?? '',
  whetherJob: draft?.whetherJob || '1',
  organizationName: draft?.organizationName ?? '',
  expenseType: draft?.expenseType ?? '',
  medicalInsuranceNo: draft?.medicalInsuranceNo ?? '',
  allergicHistory: draft?.allergicHistory ?? '',
});
