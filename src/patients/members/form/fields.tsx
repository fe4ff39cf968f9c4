import { FormGroup, FormRow } from '../../../trelliskit/form';
import { isComposing, withoutSpaces } from '../../../trelliskit/rules/text';

interface HealthRow {
  label: string;
  multiline?: true;
}

/** Optional health fields that some editions add to the member form, keyed by the platform's field name. */
const healthRows = {
  aboBlood: { label: '血型' },
  height: { label: '身高' },
  weight: { label: '体重' },
  allergicHistory: { label: '过敏史', multiline: true },
  criticalDiseases: { label: '重大疾病', multiline: true },
} satisfies Record<string, HealthRow>;

export type HealthInfo = { [F in keyof typeof healthRows]?: string };
const healthRowEntries = Object.entries<HealthRow>(healthRows) as [keyof HealthInfo, HealthRow][];

export const healthInfoOf = (record: HealthInfo = {}): HealthInfo =>
  Object.fromEntries(healthRowEntries.map(([field]) => [field, record[field]]));

export function HealthRows({ health, onChange }: { health: HealthInfo; onChange(health: HealthInfo): void }) {
  return (
    <FormGroup>
      {healthRowEntries.map(([field, { label, multiline }]) => (
        <FormRow
          key={field}
          label={label}
          placeholder="（选填）"
          value={health[field]}
          onChange={text => onChange({ ...health, [field]: isComposing(text) ? text : withoutSpaces(text) })}
          multiline={multiline}
          maxLength={multiline ? 200 : 20}
        />
      ))}
    </FormGroup>
  );
}
