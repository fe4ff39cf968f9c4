import { FormGroup, FormRow } from '../../../trelliskit/form';
import { withoutBlanks } from '../../../trelliskit/rules/text';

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
