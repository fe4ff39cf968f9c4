import { pickDate } from '../overlay/wheels';
import { sexes, sexOf, sexText } from '../rules/person';
import { useService } from '../service';
import type { Fault } from './page';
import { ChoiceRow, FormRow } from './rows';

// Form rows for a member's personal details, shared by the forms that create and edit a member.

interface SexPickerProps {
  sex?: string;
  /** When false, the row is read-only. */
  editable?: boolean;
  choose(code: string): void;
  fault?: Fault;
}

export function SexPicker({ sex, editable = true, choose, fault }: SexPickerProps) {
  return editable ? (
    <ChoiceRow label="性别" options={sexes} selected={sexOf(sex)} choose={choose} fault={fault} />
  ) : (
    <FormRow label="性别" value={sexText(sex)} hint="由证件号码得出" fault={fault} />
  );
}

interface BirthdayPickerProps {
  /** A date such as "2018-02-03". */
  birthday?: string;
  editable?: boolean;
  choose(day: string): void;
  fault?: Fault;
}

export function BirthdayPicker({ birthday, editable = true, choose, fault }: BirthdayPickerProps) {
  const service = useService();
  const pick = async () => {
    const day = await pickDate(service, birthday || '1990-01-01', '出生年月日');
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

const relationships = ['本人', '家人', '朋友', '其他'].map(value => ({ value, label: value }));

interface RelationshipPickerProps {
  relationship: string;
  choose(relationship: string): void;
  fault?: Fault;
}

export const RelationshipPicker = ({ relationship, choose, fault }: RelationshipPickerProps) => (
  <ChoiceRow label="关系" options={relationships} selected={relationship} choose={choose} fault={fault} />
);
