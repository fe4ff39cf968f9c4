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
  canChooseNewMemberIdType,
  canPickSexAndBirthday,
  memberTitle,
  showsHealthRows,
} from '../../rules';
import { HealthRows } from '../form/fields';
import { useMinorConsent } from '../form/MinorConsentDialog';
import { createHolderNotifier } from '../hostNotifications';
import { isInvalidIdNo, sexAndBirthdayFromIdNo, tidyIdNo } from '../idNumber';
import { useIdTypePicker } from '../idTypes';
import { HOLDER, hasUnsupportedNameCharacter, type MemberInfo } from '../member';
import { memberListStore, reconcileIfOutcomeUnknown } from '../memberListStore';
import { showBindCardPrompt } from './BindCardPrompt';
import {
  addPatientFields,
  type Draft,
  defaultRelationshipFor,
  emptyDraft,
  isNewMember,
  newMemberOf,
  selfFlagOf,
  sexAndBirthdayOf,
} from './newMember';
import { PreviousPage } from './previousPage';

const parseCreatedMember = recordParser({ pid: textOf });
type CreatedMember = ReturnType<typeof parseCreatedMember>;

export function CreateMemberPage({ route }: ScreenProps<'CreateMemberPage'>) {
  const { service, send, showError, host, toast } = useService();
  const { previousPage, callBack } = route.params ?? {};
  const closeScreen = useCloseScreen();
  const navigate = useNavigate();
  const pickIdType = useIdTypePicker();
  const askForMinorConsent = useMinorConsent();
  const { memberList } = memberListStore.use();
  const [input, setInput] = useState(emptyDraft);
  const isOpenedByHost = previousPage === PreviousPage.Host;
  const defaultRelationship = isOpenedByHost ? HOLDER : defaultRelationshipFor(memberList);
  const draft = { ...input, relationship: input.relationship || defaultRelationship };
  const { name, idType, idNo, relationship } = draft;
  const { sex, birthday } = sexAndBirthdayOf(service, draft);
  const errors = useFormErrors({ name, idNo: [idType, idNo], sex, birthday, relationship });
  const canEditSexAndBirthday = canPickSexAndBirthday(service, draft);
  useHeader({ title: addMemberText(service), leaveWarning: !isSameValue(input, emptyDraft) && UNSAVED });
  useMount(() => {
    memberListStore.actionsFor(service).load();
  });

  const changeInput = (changes: Partial<Draft>) => setInput(previous => ({ ...previous, ...changes }));
  const changeDocument = (changes: Partial<Draft>) => {
    const document = { idType, idNo, ...changes };
    document.idNo = tidyIdNo(document.idNo, document.idType);
    const fromIdNo = sexAndBirthdayFromIdNo(document.idType, document.idNo);
    changeInput({ ...document, ...(fromIdNo && { sex: undefined, birthday: undefined }) });
  };
  const selectValue = (field: 'sex' | 'birthday', value: string) => {
    const fromIdNo = sexAndBirthdayFromIdNo(idType, idNo);
    if (fromIdNo && fromIdNo[field] !== value) toast('与证件信息不符');
    changeInput({ [field]: value });
  };
  const selectIdType = async () => {
    const selected = await pickIdType(idType);
    if (selected) changeDocument(selected);
  };

  const memberRecordFor = (pid: string) => ({
    ...newMemberOf(draft, pid),
    ...(isOpenedByHost && { self: selfFlagOf(draft) }),
  });
  const handleCreated = async (pid: string) => {
    const patient = memberRecordFor(pid);
    if (pid)
      memberListStore
        .actionsFor(service)
        .add({ ...patient, ...sexAndBirthdayOf(service, draft), bindCardFlag: '0' });
    const returnsDirectly = isOpenedByHost || previousPage === PreviousPage.SelectConsultMember;
    // The previous screen may be unable to show the new member yet, for example because its own member list fails to
    // reload. Without this toast, the user might add the member again.
    if (!isOpenedByHost && (!pid || returnsDirectly)) toast(`${memberTitle(service)}创建成功`);
    if (returnsDirectly) {
      callBack?.(patient);
      if (!closeScreen()) closeOrReturnToPush(service);
      return;
    }
    // `replace: true` replaces this form with the list of hospital cards, so that the user can't go back and create the
    // same member twice.
    if (pid && (await showBindCardPrompt(service, patient.name)))
      navigate('CardList', { patient }, { replace: true });
    else closeScreen();
  };

  /**
   * The member list as it was before the form was first submitted. `findSaved` uses this list to identify the new
   * member. `memberList` is `undefined` if the list was unknown at that time. It must stay so, because a list that was
   * loaded later may include the new member.
   */
  const previousMembers = useRef<{ memberList?: readonly MemberInfo[] }>(undefined);
  const findSaved = async () => {
    const memberListActions = memberListStore.actionsFor(service);
    await memberListActions.reload();
    const failure = memberListActions.getFailure();
    const newMember = memberListActions
      .getMembers()
      ?.find(member => isNewMember(draft, member, previousMembers.current?.memberList));
    return failure ?? success(newMember && { pid: newMember.pid });
  };

  const save = useSubmit(async () => {
    Keyboard.dismiss();
    const hasErrors = errors.anyIn([
      ['name', !tidyName(name), '请填写姓名'],
      ['name', hasUnsupportedNameCharacter(name), '姓名中不能包含特殊字符'],
      ['idNo', canChooseNewMemberIdType(service) && !idNo, '请填写证件号码'],
      ['idNo', isInvalidIdNo(idType, idNo), '身份证号码错误，请核对后重试'],
      ['sex', !sex, '请选择性别'],
      ['birthday', !birthday, '请选择出生年月日'],
      ['relationship', !relationship, '请选择关系'],
    ]);
    if (hasErrors || !(await askForMinorConsent(birthday))) return;
    // If the member list couldn't be loaded, the account holder may be in it. Then tell the host only of a new holder.
    const otherMembers = memberList ?? (relationship === HOLDER ? [] : undefined);
    const notifyHostOfHolder =
      otherMembers && createHolderNotifier(service, [...otherMembers, newMemberOf(draft, '')]);
    const onSuccess = (createdMember?: CreatedMember) => {
      host.send('changeMemberInfoList', memberRecordFor(createdMember?.pid ?? ''));
      notifyHostOfHolder?.();
    };
    previousMembers.current ??= { memberList };
    const options = { parse: parseCreatedMember, findSaved, onSuccess };
    const result = await reconcileIfOutcomeUnknown(
      service,
      send(
        members.AddPatient,
        { ...addPatientFields(service, draft), ...(isOpenedByHost && { headIcon: '' }) },
        options,
      ),
    );
    if (result.ok) await handleCreated(result.data?.pid ?? '');
    else showError(result);
  });

  return (
    <FormPage footer={<SubmitButton text="保存" onPress={save} />}>
      <FormGroup title="请填写与医院就诊信息一致的资料">
        <FormRow
          label="姓名"
          value={draft.name}
          onChange={name => changeInput({ name })}
          error={errors.get('name')}
        />
        <FormRow
          label="证件类型"
          value={draft.idTypeName.trim()}
          onPress={canChooseNewMemberIdType(service) ? selectIdType : undefined}
        />
        <FormRow
          label="证件号码"
          value={idNo}
          onChange={text => changeDocument({ idNo: text })}
          placeholder={canChooseNewMemberIdType(service) ? undefined : '（选填）'}
          autoCapitalize="characters"
          error={errors.get('idNo')}
        />
      </FormGroup>
      <FormGroup>
        <SexPicker
          sex={sex}
          editable={canEditSexAndBirthday}
          onSelect={code => selectValue('sex', code)}
          error={errors.get('sex')}
        />
        <BirthdayPicker
          birthday={birthday}
          editable={canEditSexAndBirthday}
          onSelect={day => selectValue('birthday', day)}
          error={errors.get('birthday')}
        />
        <RelationshipPicker
          relationship={draft.relationship}
          error={errors.get('relationship')}
          onSelect={relationship => changeInput({ relationship })}
        />
      </FormGroup>
      {showsHealthRows(service) && (
        <HealthRows info={draft.health} onChange={health => changeInput({ health })} />
      )}
    </FormPage>
  );
}
