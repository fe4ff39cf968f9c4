import { ChoiceRow, type Fault, FormGroup, FormRow } from '../../../trelliskit/form';
import { pickDate } from '../../../trelliskit/overlay/wheels';
import { withoutBlanks } from '../../../trelliskit/rules/text';
import { HOLDER } from '../member';

const sexes = [
  { value: '1', label: '男' },
  { value: '2', label: '女' },
] as const;

interface SexPickerProps {
  sex?: string;
  /** Only shown when false. */
  editable?: boolean;
  choose(code: string): void;
  fault?: Fault;
}

export function SexPicker({ sex, editable = true, choose, fault }: SexPickerProps) {
  const known = sexes.find(({ value }) => value === sex);
  return editable ? (
    <ChoiceRow label="性别" options={sexes} selected={known?.value} choose={choose} fault={fault} />
  ) : (
    <FormRow label="性别" value={known?.label} hint="由证件号码得出" fault={fault} />
  );
}

interface BirthdayPickerProps {
  /** "2018-02-03" */
  birthday?: string;
  editable?: boolean;
  choose(day: string): void;
  fault?: Fault;
}

export function BirthdayPicker({ birthday, editable = true, choose, fault }: BirthdayPickerProps) {
  const pick = async () => {
    const day = await pickDate(birthday || '1990-01-01', '出生年月日');
    if (day) choose(day);
  };
  return (
    <FormRow
      label="出生年月日"
      value={birthday}
      hint={editable ? undefined : '由证件号码得出'}
      press={editable ? pick : undefined}
      fault={fault}
    />
  );
}

const relationships = [HOLDER, '家人', '朋友', '其他'].map(value => ({ value, label: value }));

interface RelationshipPickerProps {
  relationship: string;
  choose(relationship: string): void;
  fault?: Fault;
}

export const RelationshipPicker = ({ relationship, choose, fault }: RelationshipPickerProps) => (
  <ChoiceRow label="关系" options={relationships} selected={relationship} choose={choose} fault={fault} />
);

/** What some editions also ask about a member; all of it may stay empty. */
export interface HealthInfo {
  aboBlood?: string;
  height?: string;
  weight?: string;
  allergicHistory?: string;
  criticalDiseases?: string;
}

const healthRows: readonly (readonly [field: keyof HealthInfo, label: string, long?: true])[] = [
  ['aboBlood', '血型'],
  ['height', '身高'],
  ['weight', '体重'],
  ['allergicHistory', '过敏史', true],
  ['criticalDiseases', '重大疾病', true],
];

export const healthInfoOf = (record: HealthInfo = {}): HealthInfo =>
  Object.fromEntries(healthRows.map(([field]) => [field, record[field]]));

export function HealthRows({ info, change }: { info: HealthInfo; change(info: HealthInfo): void }) {
  return (
    <FormGroup>
      {healthRows.map(([field, label, long]) => (
        <FormRow
          key={field}
          label={label}
          hint="（选填）"
          value={info[field]}
          change={text => change({ ...info, [field]: withoutBlanks(text) })}
          multiline={long}
          max={long ? 200 : 20}
        />
      ))}
    </FormGroup>
  );
}
