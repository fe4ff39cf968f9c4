import { isEdition } from '../../trelliskit/session';
import { RegistrationPeopleType } from '../registration';

/** What a hospital may want to know. */
export type Item = 'nation' | 'phone' | 'phone2' | 'profession' | 'marriage' | 'job' | 'allergy';

export type FormName = 'RegistrationFormVekor' | 'RegistrationFormPelov' | 'RegistrationFormNopim';

/** The forms of the hospitals, each with what it asks for, in its order. */
const forms: Record<FormName, readonly Item[]> = {
  RegistrationFormVekor: ['nation', 'phone', 'profession', 'marriage', 'allergy'],
  RegistrationFormPelov: ['phone'],
  RegistrationFormNopim: ['nation', 'marriage', 'phone', 'phone2', 'job'],
};
const notForChildren: readonly Item[] = ['profession', 'marriage'];

export const itemsOf = (form: FormName, type: string): readonly Item[] =>
  forms[form].filter(item => type !== RegistrationPeopleType.Child || !notForChildren.includes(item));

export function formRoute(): FormName {
  if (isEdition('VOMAR', 'VEKOR')) return 'RegistrationFormVekor';
  return isEdition('NOPIM') ? 'RegistrationFormNopim' : 'RegistrationFormPelov';
}

export interface DictEntry {
  dictCode: string;
  dictName: string;
}

const names: Record<Item, string> = {
  nation: '民族',
  phone: '联系电话【1】',
  phone2: '联系电话【2】',
  profession: '职业',
  marriage: '婚姻',
  job: '工作单位',
  allergy: '过敏史',
};
const ownNames: Partial<Record<FormName, Partial<Record<Item, string>>>> = {
  RegistrationFormPelov: { phone: '联系电话' },
  RegistrationFormNopim: { nation: '所属民族', marriage: '婚姻状况' },
};
/** What a hospital's form calls an item. */
export const nameOf = (form: FormName, item: Item): string => ownNames[form]?.[item] ?? names[item];

export const marriages = [
  { label: '已婚', value: '1' },
  { label: '未婚', value: '0' },
  { label: '其他', value: '2' },
];
/** What is filled in. */
export interface Answers {
  nation?: DictEntry;
  profession?: DictEntry;
  phoneNumberOne: string;
  phoneNumberTwo: string;
  whetherMarry: string;
  whetherJob: string;
  organizationName: string;
  allergicHistory: string;
}

export const noAnswers: Answers = {
  phoneNumberOne: '',
  phoneNumberTwo: '',
  whetherMarry: '',
  whetherJob: '1',
  organizationName: '',
  allergicHistory: '',
};
