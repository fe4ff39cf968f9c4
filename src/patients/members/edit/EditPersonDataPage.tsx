import { FormGroup, FormPage, FormRow, MoreRow, SubmitButton } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { ageFromBirthday, ageText } from '../../../trelliskit/rules/person';
import { UNSAVED_WARNING, useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { Notice } from '../../../trelliskit/views';
import { HealthRows } from '../form/fields';
import { ACCOUNT_HOLDER, type IdDocument, isAccountHolder } from '../member';
import { useEditForm } from './useEditForm';
import { useUpdateMember } from './useUpdateMember';

export function EditPersonDataPage({ route }: ScreenProps<'EditPersonDataPage'>) {
  const { item, changed: onChanged } = route.params;
  const form = useEditForm(route.params);
  const { values, formOptions, visibleDocuments, changeValues } = form;
  const { name, sex, birthday, relationship, documents, canEnterSexAndBirthday, health } = values;
  useHeader({ title: '个人信息', leaveWarning: form.isChanged && UNSAVED_WARNING });
  const { errors, updateMember } = useUpdateMember(form, item, onChanged);

  const renderDocumentRows = ({ idNo, idTypeName = '' }: IdDocument, index: number) => {
    if (form.isDocumentReadOnly(index))
      return [<FormRow key={index} label={idTypeName.trim()} value={idNo} placeholder="无" />];
    return [
      <FormRow
        key={`type${index}`}
        label="证件类型"
        value={idTypeName.trim()}
        onPress={formOptions.canChangeIdType ? () => form.selectIdType(index) : undefined}
      />,
      <FormRow
        key={`number${index}`}
        label="证件号码"
        value={idNo}
        onChange={text => form.changeDocument(index, { idNo: text })}
        autoCapitalize="characters"
        error={errors.get(`document${index}`)}
      />,
    ];
  };

  return (
    <FormPage footer={<SubmitButton text="保存" onPress={updateMember} />}>
      <Notice>绑卡成功（或认证成功）后姓名、身份证不可修改</Notice>
      <FormGroup>
        <FormRow
          label="姓名"
          value={name}
          onChange={form.hasLockedIdentity ? undefined : text => changeValues({ name: text })}
          // The saved name may be longer than the limit. A lower limit would cut the name when the user corrects it.
          maxLength={Math.max(formOptions.maxNameLength, item.name.length)}
          error={errors.get('name')}
        />
        <BirthdayPicker
          birthday={birthday}
          editable={canEnterSexAndBirthday}
          onSelect={day => changeValues({ birthday: day })}
          error={errors.get('birthday')}
        />
        {visibleDocuments.flatMap(renderDocumentRows)}
      </FormGroup>
      {formOptions.canShowAllDocuments && visibleDocuments.length < documents.length && (
        <MoreRow text="更多证件类型" onPress={form.showAllDocuments} />
      )}
      <FormGroup>
        <SexPicker
          sex={sex}
          editable={canEnterSexAndBirthday}
          onSelect={code => changeValues({ sex: code })}
          error={errors.get('sex')}
        />
        <FormRow
          label="年龄"
          value={ageText(ageFromBirthday(birthday) ?? item.age, birthday)}
          placeholder="由出生年月日得出"
        />
        <RelationshipPicker
          relationship={isAccountHolder(values) ? ACCOUNT_HOLDER : relationship}
          onSelect={selectedRelationship => changeValues({ relationship: selectedRelationship })}
        />
      </FormGroup>
      {formOptions.hasHealthFields && (
        <HealthRows health={health} onChange={newHealth => changeValues({ health: newHealth })} />
      )}
    </FormPage>
  );
}
