import { FormGroup, FormPage, FormRow, SubmitButton } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { UNSAVED_WARNING, useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { canPickSexAndBirthday } from '../../rules';
import { HealthRows } from '../form/fields';
import { newMemberFormOptionsOf } from './newMember';
import { PreviousPage } from './previousPage';
import { useCreateMember } from './useCreateMember';
import { useNewMemberDraft } from './useNewMemberDraft';

export function CreateMemberPage({ route }: ScreenProps<'CreateMemberPage'>) {
  const service = useService();
  const params = route.params ?? {};
  const form = useNewMemberDraft();
  const { draft, changeDraft, selectSexOrBirthday } = form;
  const formOptions = newMemberFormOptionsOf(service, params.previousPage === PreviousPage.Host);
  const { canChooseIdType, hasSexAndBirthday } = formOptions;
  useHeader({ title: formOptions.title, leaveWarning: form.hasInput && UNSAVED_WARNING });
  const { errors, createMember } = useCreateMember(draft, params, formOptions);
  const canEditSexAndBirthday = canPickSexAndBirthday(service, draft);

  return (
    <FormPage footer={<SubmitButton text="保存" onPress={createMember} />}>
      <FormGroup title="请填写与医院就诊信息一致的资料">
        <FormRow
          label="姓名"
          value={draft.name}
          onChange={name => changeDraft({ name })}
          maxLength={formOptions.maxNameLength}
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
      {formOptions.hasHealthFields && (
        <HealthRows health={draft.health} onChange={health => changeDraft({ health })} />
      )}
    </FormPage>
  );
}
