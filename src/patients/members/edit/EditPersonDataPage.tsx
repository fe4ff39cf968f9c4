import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, MoreRow, SubmitButton, useFormErrors } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { errorMessageOf } from '../../../trelliskit/request';
import { isOutcomeUnknown } from '../../../trelliskit/rules/answer';
import { isSameValue } from '../../../trelliskit/rules/json';
import { ageFromBirthday, ageText, nameToSend, tidyName } from '../../../trelliskit/rules/person';
import { UNSAVED, useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Notice } from '../../../trelliskit/views';
import { members } from '../../operations';
import { HealthRows } from '../form/fields';
import { useMinorConsent } from '../form/MinorConsentDialog';
import { newsOfHolder } from '../hostNews';
import { useIdTypePicker } from '../idTypes';
import { clearedUp, MemberListSpace } from '../MemberListSpace';
import { documentsOf, type IdDocument, isIdentityLocked, isUnusualName } from '../member';
import {
  type Changes,
  documentFault,
  editPatientRequests,
  isByHand,
  scopeOf,
  startOf,
  withDocument,
} from './changes';

type Field = 'name' | 'birthday' | 'sex' | `document${number}`;

export function EditPersonDataPage({ route }: ScreenProps<'EditPersonDataPage'>) {
  const { service, send, showError, host, toast } = useService();
  const { item, detail, forConsultation, changed } = route.params;
  const scope = { ...scopeOf(service, forConsultation), ...(!detail && { hasHealth: false }) };
  const closeScreen = useCloseScreen();
  const pickIdType = useIdTypePicker();
  const consent = useMinorConsent();
  const [start] = useState(() => startOf(item, detail));
  const [changes, setChanges] = useState(start);
  const [showsAll, setShowsAll] = useState(false);
  const { name, sex, birthday, documents } = changes;
  const numbers = Object.fromEntries(documents.map((document, index) => [`document${index}`, document]));
  const errors = useFormErrors<Field>({ name, sex, birthday, ...numbers });
  const byHand = isByHand(changes);
  const listed = showsAll ? documents : documents.slice(0, 1);
  const locked = isIdentityLocked(item);
  const before = documentsOf(item);
  // Whether a document's ID number is read-only. A saved number can't be edited if the member's identity or the
  // document is locked. Status "1" marks a locked document.
  const isFixed = (index: number) => !!before[index]?.idNo && (locked || before[index]?.status === '1');
  useHeader({ title: '个人信息', leaveWarning: !isSameValue(changes, start) && UNSAVED });

  const change = (part: Partial<Changes>) => setChanges({ ...changes, ...part });
  const changeDocument = (index: number, part: Partial<IdDocument>) =>
    setChanges(withDocument(changes, index, part));

  const save = useSubmit(async () => {
    Keyboard.dismiss();
    const faulty = errors.anyIn([
      ['name', !tidyName(name), '请填写姓名'],
      ['name', !locked && isUnusualName(name), '姓名中不能包含特殊字符'],
      ...listed.map((document, index) => {
        const isOpen = !isFixed(index) && (!locked || !!document.idNo);
        const fault = isOpen ? documentFault(service, document, before[index]) : undefined;
        return [`document${index}`, !!fault, fault ?? ''] as const;
      }),
      ['birthday', byHand && !birthday, '请选择出生年月日'],
      ['sex', byHand && !sex, '请选择性别'],
    ]);
    if (faulty || !(await consent(birthday))) return;
    const { relationship } = changes;
    const others = MemberListSpace.actionsFor(service)
      .known()
      ?.filter(({ pid }) => pid !== item.pid);
    const tellOfHolder =
      others && relationship ? newsOfHolder(service, [...others, { ...item, relationship }]) : undefined;
    const onSuccess = () => {
      host.send('changeMemberInfoList', 'changeMember');
      tellOfHolder?.();
    };
    const saved: string[] = [];
    for (const fields of editPatientRequests(service, item, changes, scope)) {
      const result = await clearedUp(service, send(members.EditPatient, fields, { onSuccess }));
      if (result.ok || isOutcomeUnknown(result)) changed?.();
      const document = documents.find(({ idType }) => idType === fields.idType)?.idTypeName?.trim() ?? '';
      if (!result.ok) {
        const before = saved.length ? `${saved.join('、')}已保存；${document}：` : '';
        return showError({ ...result, message: before + errorMessageOf(result) });
      }
      saved.push(document);
    }
    toast('修改成功!');
    const person = { name: nameToSend(name, item.name), relationship, sex, birthday };
    MemberListSpace.actionsFor(service).change(item.pid, { ...person, authenticatedIdNos: [...documents] });
    closeScreen();
  });

  const documentRows = (document: IdDocument, index: number) => {
    const { idType, idNo, idTypeName = '' } = document;
    if (isFixed(index))
      return [<FormRow key={index} label={idTypeName.trim()} value={idNo} placeholder="无" />];
    const pick = async () => {
      const selected = await pickIdType(idType);
      if (selected) changeDocument(index, selected);
    };
    return [
      <FormRow
        key={`type${index}`}
        label="证件类型"
        value={idTypeName.trim()}
        onPress={scope.choosesType ? pick : undefined}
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
          onChange={locked ? undefined : text => change({ name: text })}
          error={errors.get('name')}
        />
        <BirthdayPicker
          birthday={birthday}
          editable={byHand}
          onSelect={day => change({ birthday: day })}
          error={errors.get('birthday')}
        />
        {listed.flatMap(documentRows)}
      </FormGroup>
      {scope.listsAll && listed.length < documents.length && (
        <MoreRow text="更多证件类型" onPress={() => setShowsAll(true)} />
      )}
      <FormGroup>
        <SexPicker
          sex={sex}
          editable={byHand}
          onSelect={code => change({ sex: code })}
          error={errors.get('sex')}
        />
        <FormRow
          label="年龄"
          value={ageText(ageFromBirthday(birthday) ?? item.age, birthday)}
          placeholder="由出生年月日得出"
        />
        <RelationshipPicker
          relationship={changes.relationship}
          onSelect={relationship => change({ relationship })}
        />
      </FormGroup>
      {scope.hasHealth && <HealthRows info={changes.health} change={health => change({ health })} />}
    </FormPage>
  );
}
