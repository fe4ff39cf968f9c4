import { FormRow } from '../../trelliskit/form';
import { pickOption } from '../../trelliskit/overlay/pickers';
import type { Service } from '../../trelliskit/service';
import type { Draft } from './draft';

/** The label of the option that clears a selection. */
export const NO_SELECTION_LABEL = '不填写';

const doctorTitleOptions = [
  { label: NO_SELECTION_LABEL, value: '' },
  ...['住院医师', '主治医师', '副主任医师', '主任医师'].map(title => ({ label: title, value: title })),
];

interface DraftEditor {
  draft: Draft;
  changeDraft(changes: Partial<Draft>): void;
  chooseDepartment(): void;
}

/**
 * Returns the form rows for rarely used fields. The rows are returned as an array so that `FormGroup` draws separators
 * between them. `FormGroup` would treat a fragment as a single row.
 */
export function renderMoreFields(service: Service, { draft, changeDraft, chooseDepartment }: DraftEditor) {
  const chooseDoctorTitle = async () => {
    const doctorTitle = await pickOption(service, doctorTitleOptions, draft.eduationTitle, '医生职称');
    if (doctorTitle !== undefined) changeDraft({ eduationTitle: doctorTitle });
  };
  return [
    <FormRow
      key="department"
      label="就诊科室"
      placeholder="选填"
      value={draft.visitDept}
      onPress={chooseDepartment}
    />,
    <FormRow
      key="doctor"
      label="就诊医生"
      placeholder="选填"
      maxLength={20}
      value={draft.doctorName}
      onChange={doctorName => changeDraft({ doctorName })}
    />,
    <FormRow
      key="title"
      label="医生职称"
      placeholder="选填"
      value={draft.eduationTitle}
      onPress={chooseDoctorTitle}
    />,
    <FormRow
      key="remark"
      label="备注"
      multiline
      maxLength={500}
      placeholder="病情、症状或医生建议等"
      value={draft.common}
      onChange={remark => changeDraft({ common: remark })}
    />,
  ];
}
