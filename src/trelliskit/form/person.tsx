import { pickDate } from '../overlay/wheels';
import { sexOf, sexOptions, sexText } from '../rules/person';
import { useService } from '../service';
import type { FieldError } from './page';
import { ChoiceRow, FormRow } from './rows';

// Form rows for a member's personal details, shared by the forms that create and edit a member.

interface SexPickerProps {
  sex?: string;
  /** When false, the row is read-only. */
  editable?: boolean;
  onSelect(code: string): void;
  error?: FieldError;
}

export function SexPicker({ sex, editable = true, onSelect, error }: SexPickerProps) {
  return editable ? (
    <ChoiceRow label="性别" options={sexOptions} selected={sexOf(sex)} onSelect={onSelect} error={error} />
  ) : (
    <FormRow label="性别" value={sexText(sex)} placeholder="由证件号码得出" error={error} />
  );
}

interface BirthdayPickerProps {
  /** A date such as "2018-02-03". */
  birthday?: string;
  editable?: boolean;
  onSelect(day: string): void;
  error?: FieldError;
}

export function BirthdayPicker({ birthday, editable = true, onSelect, error }: BirthdayPickerProps) {
  const service = useService();
  const pick = async () => {
    const day = await pickDate(service, birthday || '1990-01-01', '出生年月日');
    if (day) onSelect(day);
  };
  return (
    <FormRow
      label="出生年月日"
      value={birthday}
      placeholder={editable ? undefined : '由证件号码得出'}
      onPress={editable ? pick : undefined}
      error={error}
    />
  );
}

const relationships = ['本人', '家人', '朋友', '其他'].map(value => ({ value, label: value }));

interface RelationshipPickerProps {
  relationship: string;
  onSelect(relationship: string): void;
  error?: FieldError;
}

export const RelationshipPicker = ({ relationship, onSelect, error }: RelationshipPickerProps) => (
  <ChoiceRow label="关系" options={relationships} selected={relationship} onSelect={onSelect} error={error} />
);
