import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../../trelliskit/form/person';
import { success } from '../../../trelliskit/request';
import { isSameValue, recordParser, textOf } from '../../../trelliskit/rules/json';
import { tidyName } from '../../../trelliskit/rules/person';
import { closeOrReturnToPush } from '../../../trelliskit/screens/closeService';
import { UNSAVED, useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useMount, useSubmit } from '../../../trelliskit/service/hooks';
import { members } from '../../operations';
import {
  addMemberText,
  memberTitle,
  newMemberChoosesIdType,
  picksSexAndBirthday,
  showsHealthRows,
} from '../../rules';
import { HealthRows } from '../form/fields';
import { useMinorConsent } from '../form/MinorConsentDialog';
import { newsOfHolder } from '../hostNews';
import { isFaultyNumber, tidyIdNo, toldByNumber } from '../idNumber';
import { useIdTypePicker } from '../idTypes';
import { clearedUp, MemberListSpace } from '../MemberListSpace';
import { HOLDER, isUnusualName, type MemberInfo } from '../member';
import { offerBinding } from './BindCardPrompt';
import {
  addPatientFields,
  type Draft,
  emptyDraft,
  isNewMember,
  likelyRelationship,
  newPatientOf,
  personOf,
  selfOf,
} from './newMember';
import { PreviousPage } from './previousPage';

const readCreated = recordParser({ pid: textOf });
type Created = ReturnType<typeof readCreated>;

export function CreateMemberPage({ route }: ScreenProps<'CreateMemberPage'>) {
  const { service, send, showError, host, toast } = useService();
  const { previousPage, callBack } = route.params ?? {};
  const closeScreen = useCloseScreen();
  const navigate = useNavigate();
  const pickIdType = useIdTypePicker();
  const consent = useMinorConsent();
  const { dataSource } = MemberListSpace.use();
  const [filled, setFilled] = useState(emptyDraft);
  const isHosts = previousPage === PreviousPage.Host;
  const likely = isHosts ? HOLDER : likelyRelationship(dataSource);
  const draft = { ...filled, relationship: filled.relationship || likely };
  const { name, idType, idNo, relationship } = draft;
  const { sex, birthday } = personOf(service, draft);
  const errors = useFormErrors({ name, idNo: [idType, idNo], sex, birthday, relationship });
  const picksPerson = picksSexAndBirthday(service, draft);
  useHeader({ title: addMemberText(service), leaveWarning: !isSameValue(filled, emptyDraft) && UNSAVED });
  useMount(() => {
    MemberListSpace.actionsFor(service).load();
  });

  const change = (part: Partial<Draft>) => setFilled(before => ({ ...before, ...part }));
  const changeDocument = (part: Partial<Draft>) => {
    const document = { idType, idNo, ...part };
    document.idNo = tidyIdNo(document.idNo, document.idType);
    const told = toldByNumber(document.idType, document.idNo);
    change({ ...document, ...(told && { sex: undefined, birthday: undefined }) });
  };
  const pick = (field: 'sex' | 'birthday', value: string) => {
    const told = toldByNumber(idType, idNo);
    if (told && told[field] !== value) toast('与证件信息不符');
    change({ [field]: value });
  };
  const chooseIdType = async () => {
    const selected = await pickIdType(idType);
    if (selected) changeDocument(selected);
  };

  const patientOf = (pid: string) => ({
    ...newPatientOf(draft, pid),
    ...(isHosts && { self: selfOf(draft) }),
  });
  const created = async (pid: string) => {
    const patient = patientOf(pid);
    if (pid)
      MemberListSpace.actionsFor(service).add({ ...patient, ...personOf(service, draft), bindCardFlag: '0' });
    const returnsDirectly = isHosts || previousPage === PreviousPage.SelectConsultMember;
    // The previous screen may be unable to show the new member yet, for example because its own member list fails to
    // reload. Without this toast, the user might add the member again.
    if (!isHosts && (!pid || returnsDirectly)) toast(`${memberTitle(service)}创建成功`);
    if (returnsDirectly) {
      callBack?.(patient);
      if (!closeScreen()) closeOrReturnToPush(service);
      return;
    }
    // `replace: true` replaces this form with the list of hospital cards, so that the user can't go back and create the
    // same member twice.
    if (pid && (await offerBinding(service, patient.name)))
      navigate('CardList', { patient }, { replace: true });
    else closeScreen();
  };

  /**
   * The member list as it was before the form was first submitted. `find` uses this list to identify the new member.
   * `list` is `undefined` if the member list was unknown at that time. It must stay so, because a list that was loaded
   * later may include the new member.
   */
  const before = useRef<{ list?: readonly MemberInfo[] }>(undefined);
  const findSaved = async () => {
    const list = MemberListSpace.actionsFor(service);
    await list.reload();
    const failure = list.failure();
    const added = list.known()?.find(member => isNewMember(draft, member, before.current?.list));
    return failure ?? success(added && { pid: added.pid });
  };

  const save = useSubmit(async () => {
    Keyboard.dismiss();
    const faulty = errors.anyIn([
      ['name', !tidyName(name), '请填写姓名'],
      ['name', isUnusualName(name), '姓名中不能包含特殊字符'],
      ['idNo', newMemberChoosesIdType(service) && !idNo, '请填写证件号码'],
      ['idNo', isFaultyNumber(idType, idNo), '身份证号码错误，请核对后重试'],
      ['sex', !sex, '请选择性别'],
      ['birthday', !birthday, '请选择出生年月日'],
      ['relationship', !relationship, '请选择关系'],
    ]);
    if (faulty || !(await consent(birthday))) return;
    // If the member list couldn't be loaded, the account holder may be in it. Then tell the host only of a new holder.
    const others = dataSource ?? (relationship === HOLDER ? [] : undefined);
    const tellOfHolder = others && newsOfHolder(service, [...others, newPatientOf(draft, '')]);
    const onSuccess = (told?: Created) => {
      host.send('changeMemberInfoList', patientOf(told?.pid ?? ''));
      tellOfHolder?.();
    };
    before.current ??= { list: dataSource };
    const options = { parse: readCreated, findSaved, onSuccess };
    const result = await clearedUp(
      service,
      send(
        members.AddPatient,
        { ...addPatientFields(service, draft), ...(isHosts && { headIcon: '' }) },
        options,
      ),
    );
    if (result.ok) await created(result.data?.pid ?? '');
    else showError(result);
  });

  return (
    <FormPage footer={<SubmitButton text="保存" onPress={save} />}>
      <FormGroup title="请填写与医院就诊信息一致的资料">
        <FormRow
          label="姓名"
          value={draft.name}
          onChange={name => change({ name })}
          error={errors.get('name')}
        />
        <FormRow
          label="证件类型"
          value={draft.idTypeName.trim()}
          onPress={newMemberChoosesIdType(service) ? chooseIdType : undefined}
        />
        <FormRow
          label="证件号码"
          value={idNo}
          onChange={text => changeDocument({ idNo: text })}
          placeholder={newMemberChoosesIdType(service) ? undefined : '（选填）'}
          autoCapitalize="characters"
          error={errors.get('idNo')}
        />
      </FormGroup>
      <FormGroup>
        <SexPicker
          sex={sex}
          editable={picksPerson}
          onSelect={code => pick('sex', code)}
          error={errors.get('sex')}
        />
        <BirthdayPicker
          birthday={birthday}
          editable={picksPerson}
          onSelect={day => pick('birthday', day)}
          error={errors.get('birthday')}
        />
        <RelationshipPicker
          relationship={draft.relationship}
          error={errors.get('relationship')}
          onSelect={relationship => change({ relationship })}
        />
      </FormGroup>
      {showsHealthRows(service) && <HealthRows info={draft.health} change={health => change({ health })} />}
    </FormPage>
  );
}
