import { pickDate } from '../overlay/wheels';
import { sexCodeOf, sexOptions, sexText } from '../rules/person';
import { useService } from '../service';
import type { FieldError } from './page';
import { ChoiceRow, FormRow } from './rows';

// Form rows for a member's personal details, shared by the forms that create and edit a member.

interface SexPickerProps {
  sex?: string;
  editable?: boolean;
  onSelect(code: string): void;
  error?: FieldError;
}

export function SexPicker({ sex, editable = true, onSelect, error }: SexPickerProps) {
  return editable ? (
    <ChoiceRow
      label="性别"
      options={sexOptions}
      selected={sexCodeOf(sex)}
      onSelect={onSelect}
      error={error}
    />
  ) : (
    <FormRow label="性别" value={sexText(sex)} placeholder="由证件号码得出" error={error} />
  );
}

interface BirthdayPickerProps {
  /** A date such as "2018-02-03". */
  birthday?: string;
  editable?: boolean;
  onSelect(date: string): void;
  error?: FieldError;
}

export function BirthdayPicker({ birthday, editable = true, onSelect, error }: BirthdayPickerProps) {
  const service = useService();
  const pickBirthday = async () => {
    const date = await pickDate(service, birthday || '1990-01-01', '出生年月日');
    if (date) onSelect(date);
  };
  return (
    <FormRow
      label="出生年月日"
      value={birthday}
      placeholder={editable ? undefined : '由证件号码得出'}
      onPress={editable ? pickBirthday : undefined}
      error={error}
    />
  );
}

const relationshipOptions = ['本人', '家人', '朋友', '其他'].map(value => ({ value, label: value }));

interface RelationshipPickerProps {
  relationship: string;
  onSelect(relationship: string): void;
}

export const RelationshipPicker = ({ relationship, onSelect }: RelationshipPickerProps) => (
  <ChoiceRow label="关系" options={relationshipOptions} selected={relationship} onSelect={onSelect} />
);
