import { FormGroup, FormPage, FormRow, SubmitButton } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { UNSAVED_WARNING, useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import {
  addMemberText,
  canChooseNewMemberIdType,
  canPickSexAndBirthday,
  requiresSexAndBirthday,
  showsHealthRows,
} from '../../rules';
import { HealthRows } from '../form/fields';
import { useCreateMember } from './useCreateMember';
import { useNewMemberDraft } from './useNewMemberDraft';

export function CreateMemberPage({ route }: ScreenProps<'CreateMemberPage'>) {
  const service = useService();
  const params = route.params ?? {};
  const form = useNewMemberDraft();
  const { draft, changeDraft, selectSexOrBirthday } = form;
  useHeader({ title: addMemberText(service), leaveWarning: form.hasInput && UNSAVED_WARNING });
  const { errors, createMember } = useCreateMember(draft, params);
  const hasSexAndBirthday = requiresSexAndBirthday(service);
  const canEditSexAndBirthday = canPickSexAndBirthday(service, draft);
  const canChooseIdType = canChooseNewMemberIdType(service);

  return (
    <FormPage footer={<SubmitButton text="保存" onPress={createMember} />}>
      <FormGroup title="请填写与医院就诊信息一致的资料">
        <FormRow
          label="姓名"
          value={draft.name}
          onChange={name => changeDraft({ name })}
          error={errors.get('name')}
        />
        <FormRow
          label="证件类型"
          value={draft.idTypeName.trim()}
          onPress={canChooseIdType ? form.selectIdType : undefined}
        />
        <FormRow
          label="证件号码"
          value={draft.idNo}
          onChange={form.changeIdNo}
          placeholder={canChooseIdType ? undefined : '（选填）'}
          autoCapitalize="characters"
          error={errors.get('idNo')}
        />
      </FormGroup>
      <FormGroup>
        {hasSexAndBirthday && (
          <SexPicker
            sex={draft.sex}
            editable={canEditSexAndBirthday}
            onSelect={code => selectSexOrBirthday('sex', code)}
            error={errors.get('sex')}
          />
        )}
        {hasSexAndBirthday && (
          <BirthdayPicker
            birthday={draft.birthday}
            editable={canEditSexAndBirthday}
            onSelect={day => selectSexOrBirthday('birthday', day)}
            error={errors.get('birthday')}
          />
        )}
        <RelationshipPicker
          relationship={draft.relationship}
          onSelect={relationship => changeDraft({ relationship })}
        />
      </FormGroup>
      {showsHealthRows(service) && (
        <HealthRows health={draft.health} onChange={health => changeDraft({ health })} />
      )}
    </FormPage>
  );
}
