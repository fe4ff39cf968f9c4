import { useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, MoreRow, NextStep, useFaults } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { reasonOf } from '../../../trelliskit/request';
import { isOutcomeUnknown } from '../../../trelliskit/rules/answer';
import { isSameValue } from '../../../trelliskit/rules/json';
import { ageOn, ageText, nameToSend, tidyName } from '../../../trelliskit/rules/person';
import { UNSAVED, useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useLeave } from '../../../trelliskit/screens/navigation';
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
  const leave = useLeave();
  const pickIdType = useIdTypePicker();
  const consent = useMinorConsent();
  const [start] = useState(() => startOf(item, detail));
  const [changes, setChanges] = useState(start);
  const [showsAll, setShowsAll] = useState(false);
  const { name, sex, birthday, documents } = changes;
  const numbers = Object.fromEntries(documents.map((document, index) => [`document${index}`, document]));
  const faults = useFaults<Field>({ name, sex, birthday, ...numbers });
  const byHand = isByHand(changes);
  const listed = showsAll ? documents : documents.slice(0, 1);
  const locked = isIdentityLocked(item);
  const before = documentsOf(item);
  // Whether a document's ID number is read-only. A saved number can't be edited if the member's identity or the
  // document is locked. Status "1" marks a locked document.
  const isFixed = (at: number) => !!before[at]?.idNo && (locked || before[at]?.status === '1');
  useHeader({ title: '个人信息', loses: !isSameValue(changes, start) && UNSAVED });

  const change = (part: Partial<Changes>) => setChanges({ ...changes, ...part });
  const changeDocument = (index: number, part: Partial<IdDocument>) =>
    setChanges(withDocument(changes, index, part));

  const save = useSubmit(async () => {
    Keyboard.dismiss();
    const faulty = faults.found([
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
    const others = MemberListSpace.of(service)
      .known()
      ?.filter(({ pid }) => pid !== item.pid);
    const tellOfHolder =
      others && relationship ? newsOfHolder(service, [...others, { ...item, relationship }]) : undefined;
    const news = () => {
      host.send('changeMemberInfoList', 'changeMember');
      tellOfHolder?.();
    };
    const saved: string[] = [];
    for (const fields of editPatientRequests(service, item, changes, scope)) {
      const answer = await clearedUp(service, send(members.EditPatient, fields, { news }));
      if (answer.ok || isOutcomeUnknown(answer)) changed?.();
      const document = documents.find(({ idType }) => idType === fields.idType)?.idTypeName?.trim() ?? '';
      if (!answer.ok) {
        const before = saved.length ? `${saved.join('、')}已保存；${document}：` : '';
        return showError({ ...answer, message: before + reasonOf(answer) });
      }
      saved.push(document);
    }
    toast('修改成功!');
    const person = { name: nameToSend(name, item.name), relationship, sex, birthday };
    MemberListSpace.of(service).change(item.pid, { ...person, authenticatedIdNos: [...documents] });
    leave();
  });

  const documentRows = (document: IdDocument, index: number) => {
    const { idType, idNo, idTypeName = '' } = document;
    if (isFixed(index)) return [<FormRow key={index} label={idTypeName.trim()} value={idNo} hint="无" />];
    const pick = async () => {
      const chosen = await pickIdType(idType);
      if (chosen) changeDocument(index, chosen);
    };
    return [
      <FormRow
        key={`type${index}`}
        label="证件类型"
        value={idTypeName.trim()}
        press={scope.choosesType ? pick : undefined}
      />,
      <FormRow
        key={`number${index}`}
        label="证件号码"
        value={idNo}
        change={text => changeDocument(index, { idNo: text })}
        autoCapitalize="characters"
        fault={faults.at(`document${index}`)}
      />,
    ];
  };

  return (
    <FormPage foot={<NextStep text="保存" press={save} />}>
      <Notice>绑卡成功（或认证成功）后姓名、身份证不可修改</Notice>
      <FormGroup>
        <FormRow
          label="姓名"
          value={name}
          change={locked ? undefined : text => change({ name: text })}
          fault={faults.at('name')}
        />
        <BirthdayPicker
          birthday={birthday}
          editable={byHand}
          choose={day => change({ birthday: day })}
          fault={faults.at('birthday')}
        />
        {listed.flatMap(documentRows)}
      </FormGroup>
      {scope.listsAll && listed.length < documents.length && (
        <MoreRow text="更多证件类型" press={() => setShowsAll(true)} />
      )}
      <FormGroup>
        <SexPicker
          sex={sex}
          editable={byHand}
          choose={code => change({ sex: code })}
          fault={faults.at('sex')}
        />
        <FormRow
          label="年龄"
          value={ageText(ageOn(birthday) ?? item.age, birthday)}
          hint="由出生年月日得出"
        />
        <RelationshipPicker
          relationship={changes.relationship}
          choose={relationship => change({ relationship })}
        />
      </FormGroup>
      {scope.hasHealth && <HealthRows info={changes.health} change={health => change({ health })} />}
    </FormPage>
  );
}
