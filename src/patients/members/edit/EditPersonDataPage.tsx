import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, MoreRow, SubmitButton, useFormErrors } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { errorMessageOf } from '../../../trelliskit/request';
import { isSameValue } from '../../../trelliskit/rules/json';
import { ageFromBirthday, ageText, nameToSend, tidyName } from '../../../trelliskit/rules/person';
import { isOutcomeUnknown } from '../../../trelliskit/rules/result';
import { UNSAVED, useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Notice } from '../../../trelliskit/views';
import { members } from '../../operations';
import { HealthRows } from '../form/fields';
import { useMinorConsent } from '../form/MinorConsentDialog';
import { createHolderNotifier } from '../hostNotifications';
import { useIdTypePicker } from '../idTypes';
import { documentsOf, hasUnsupportedNameCharacter, type IdDocument, isIdentityLocked } from '../member';
import { memberListStore, reconcileIfOutcomeUnknown } from '../memberListStore';
import {
  documentError,
  type EditValues,
  editPatientRequests,
  formOptionsOf,
  initialValuesOf,
  isEnteredManually,
  withChangedDocument,
} from './editValues';

type Field = 'name' | 'birthday' | 'sex' | `document${number}`;

export function EditPersonDataPage({ route }: ScreenProps<'EditPersonDataPage'>) {
  const { service, send, showError, host, toast } = useService();
  const { item, detail, forConsultation, changed } = route.params;
  const formOptions = {
    ...formOptionsOf(service, forConsultation),
    ...(!detail && { hasHealthFields: false }),
  };
  const closeScreen = useCloseScreen();
  const pickIdType = useIdTypePicker();
  const askForMinorConsent = useMinorConsent();
  const [initialValues] = useState(() => initialValuesOf(item, detail));
  const [values, setValues] = useState(initialValues);
  const [showsAllDocuments, setShowsAllDocuments] = useState(false);
  const { name, sex, birthday, documents } = values;
  const documentFields = Object.fromEntries(
    documents.map((document, index) => [`document${index}`, document]),
  );
  const errors = useFormErrors<Field>({ name, sex, birthday, ...documentFields });
  const isManualEntry = isEnteredManually(values);
  const visibleDocuments = showsAllDocuments ? documents : documents.slice(0, 1);
  const isLocked = isIdentityLocked(item);
  const savedDocuments = documentsOf(item);
  // Whether a document's ID number is read-only. A saved number can't be edited if the member's identity or the
  // document is locked. Status "1" marks a locked document.
  const isReadOnly = (index: number) =>
    !!savedDocuments[index]?.idNo && (isLocked || savedDocuments[index]?.status === '1');
  useHeader({ title: '个人信息', leaveWarning: !isSameValue(values, initialValues) && UNSAVED });

  const changeValues = (changes: Partial<EditValues>) => setValues({ ...values, ...changes });
  const changeDocument = (index: number, changes: Partial<IdDocument>) =>
    setValues(withChangedDocument(values, index, changes));

  const save = useSubmit(async () => {
    Keyboard.dismiss();
    const hasErrors = errors.anyIn([
      ['name', !tidyName(name), '请填写姓名'],
      ['name', !isLocked && hasUnsupportedNameCharacter(name), '姓名中不能包含特殊字符'],
      ...visibleDocuments.map((document, index) => {
        const isEditable = !isReadOnly(index) && (!isLocked || !!document.idNo);
        const error = isEditable ? documentError(service, document, savedDocuments[index]) : undefined;
        return [`document${index}`, !!error, error ?? ''] as const;
      }),
      ['birthday', isManualEntry && !birthday, '请选择出生年月日'],
      ['sex', isManualEntry && !sex, '请选择性别'],
    ]);
    if (hasErrors || !(await askForMinorConsent(birthday))) return;
    const { relationship } = values;
    const otherMembers = memberListStore
      .actionsFor(service)
      .getMembers()
      ?.filter(({ pid }) => pid !== item.pid);
    const notifyHostOfHolder =
      otherMembers && relationship
        ? createHolderNotifier(service, [...otherMembers, { ...item, relationship }])
        : undefined;
    const onSuccess = () => {
      host.send('changeMemberInfoList', 'changeMember');
      notifyHostOfHolder?.();
    };
    const savedNames: string[] = [];
    for (const fields of editPatientRequests(service, item, values, formOptions)) {
      const result = await reconcileIfOutcomeUnknown(
        service,
        send(members.EditPatient, fields, { onSuccess }),
      );
      if (result.ok || isOutcomeUnknown(result)) changed?.();
      const documentName = documents.find(({ idType }) => idType === fields.idType)?.idTypeName?.trim() ?? '';
      if (!result.ok) {
        const prefix = savedNames.length ? `${savedNames.join('、')}已保存；${documentName}：` : '';
        return showError({ ...result, message: prefix + errorMessageOf(result) });
      }
      savedNames.push(documentName);
    }
    toast('修改成功!');
    const personFields = { name: nameToSend(name, item.name), relationship, sex, birthday };
    memberListStore
      .actionsFor(service)
      .updateMember(item.pid, { ...personFields, authenticatedIdNos: [...documents] });
    closeScreen();
  });

  const renderDocumentRows = (document: IdDocument, index: number) => {
    const { idType, idNo, idTypeName = '' } = document;
    if (isReadOnly(index))
      return [<FormRow key={index} label={idTypeName.trim()} value={idNo} placeholder="无" />];
    const selectIdType = async () => {
      const selected = await pickIdType(idType);
      if (selected) changeDocument(index, selected);
    };
    return [
      <FormRow
        key={`type${index}`}
        label="证件类型"
        value={idTypeName.trim()}
        onPress={formOptions.canChangeIdType ? selectIdType : undefined}
      />,
      <FormRow
        key={`number${index}`}
        label="证件号码"
        value={idNo}
        onChange={text => changeDocument(index, { idNo: text })}
        autoCapitalize="characters"
        error={errors.get(`document${index}`)}
      />,
    ];
  };

  return (
    <FormPage footer={<SubmitButton text="保存" onPress={save} />}>
      <Notice>绑卡成功（或认证成功）后姓名、身份证不可修改</Notice>
      <FormGroup>
        <FormRow
          label="姓名"
          value={name}
          onChange={isLocked ? undefined : text => changeValues({ name: text })}
          error={errors.get('name')}
        />
        <BirthdayPicker
          birthday={birthday}
          editable={isManualEntry}
          onSelect={day => changeValues({ birthday: day })}
          error={errors.get('birthday')}
        />
        {visibleDocuments.flatMap(renderDocumentRows)}
      </FormGroup>
      {formOptions.showsAllDocuments && visibleDocuments.length < documents.length && (
        <MoreRow text="更多证件类型" onPress={() => setShowsAllDocuments(true)} />
      )}
      <FormGroup>
        <SexPicker
          sex={sex}
          editable={isManualEntry}
          onSelect={code => changeValues({ sex: code })}
          error={errors.get('sex')}
        />
        <FormRow
          label="年龄"
          value={ageText(ageFromBirthday(birthday) ?? item.age, birthday)}
          placeholder="由出生年月日得出"
        />
        <RelationshipPicker
          relationship={values.relationship}
          onSelect={relationship => changeValues({ relationship })}
        />
      </FormGroup>
      {formOptions.hasHealthFields && (
        <HealthRows info={values.health} onChange={health => changeValues({ health })} />
      )}
    </FormPage>
  );
}
