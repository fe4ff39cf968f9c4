import { FormGroup, FormRow } from '../../../trelliskit/form';
import { withoutSpaces } from '../../../trelliskit/rules/text';

interface Row {
  label: string;
  /** True for a multiline field. */
  long?: true;
}

/** Optional health fields that some editions add to the member form, keyed by the platform's field name. */
const healthRows = {
  aboBlood: { label: '血型' },
  height: { label: '身高' },
  weight: { label: '体重' },
  allergicHistory: { label: '过敏史', long: true },
  criticalDiseases: { label: '重大疾病', long: true },
} satisfies Record<string, Row>;

export type HealthInfo = { [F in keyof typeof healthRows]?: string };
const fields = Object.entries<Row>(healthRows) as [keyof HealthInfo, Row][];

export const healthInfoOf = (record: HealthInfo = {}): HealthInfo =>
  Object.fromEntries(fields.map(([field]) => [field, record[field]]));

export function HealthRows({ info, change }: { info: HealthInfo; change(info: HealthInfo): void }) {
  return (
    <FormGroup>
      {fields.map(([field, { label, long }]) => (
        <FormRow
          key={field}
          label={label}
          placeholder="（选填）"
          value={info[field]}
          onChange={text => change({ ...info, [field]: withoutSpaces(text) })}
          multiline={long}
          maxLength={long ? 200 : 20}
        />
      ))}
    </FormGroup>
  );
}
