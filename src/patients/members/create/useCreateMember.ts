import { useRef } from 'react';
import { Keyboard } from 'react-native';
import { useFormErrors } from '../../../trelliskit/form';
import { success } from '../../../trelliskit/request';
import { recordParser, textOf, withoutEmptyFields } from '../../../trelliskit/rules/json';
import { hasEmoji, hasUnsupportedCharacter } from '../../../trelliskit/rules/text';
import { closeOrReturnToPush } from '../../../trelliskit/screens/closeService';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useMount, useSubmit } from '../../../trelliskit/service/hooks';
import { memberOperations } from '../../operations';
import { canPickSexAndBirthday, memberTerm } from '../../rules';
import { useMinorConsent } from '../form/MinorConsentDialog';
import { createAccountHolderNotifier } from '../hostNotifications';
import { isInvalidIdNo } from '../idNumber';
import { ACCOUNT_HOLDER, type MemberInfo } from '../member';
import { memberListStore, reconcileIfOutcomeUnknown } from '../memberListStore';
import { showBindCardPrompt } from './BindCardPrompt';
import {
  buildNewMemberRequest,
  isMemberFromDraft,
  type MemberDraft,
  type newMemberFormOptionsOf,
  newMemberRecordOf,
  selfFlagOf,
} from './newMember';
import { PreviousPage } from './previousPage';

type RouteParams = NonNullable<ScreenProps<'CreateMemberPage'>['route']['params']>;

const parseCreatedMember = recordParser({ pid: textOf });
type CreatedMember = ReturnType<typeof parseCreatedMember>;

/**
 * Submits the new member form. `createMember` validates the input, sends it to the platform and then leaves the form.
 * `errors` holds the validation errors.
 */
export function useCreateMember(
  draft: MemberDraft,
  params: RouteParams,
  { canChooseIdType, hasSexAndBirthday }: ReturnType<typeof newMemberFormOptionsOf>,
) {
  const { service, send, showError, host } = useService();
  const { memberList } = memberListStore.use();
  const askForMinorConsent = useMinorConsent();
  const leaveForm = useLeaveForm(params);
  const isOpenedByHost = params.previousPage === PreviousPage.Host;
  const { name, idType, idNo, sex, birthday, relationship } = draft;
  const errors = useFormErrors({ name, idNo: [idType, idNo], sex, birthday });
  useMount(() => {
    memberListStore.actionsFor(service).load();
  });

  const memberRecordFor = (pid: string) => {
    const member = newMemberRecordOf(draft, pid);
    return isOpenedByHost ? { ...member, self: selfFlagOf(draft) } : member;
  };

  /**
   * Returns a callback that tells the host whether the members include the account holder. Returns `undefined` if the
   * answer is unknown.
   */
  const prepareAccountHolderNotification = () => {
    // Without the member list, the answer is known only if the new member is the account holder.
    if (!memberList && relationship !== ACCOUNT_HOLDER) return undefined;
    return createAccountHolderNotifier(service, [...(memberList ?? []), newMemberRecordOf(draft, '')]);
  };

  /**
   * The member list as it was before the form was first submitted. `findSaved` uses this list to identify the new
   * member. If the list was unknown at that time, `memberList` stays `undefined`, because a list that was loaded later
   * may include the new member.
   */
  const previousMembers = useRef<{ memberList?: readonly MemberInfo[] }>(undefined);
  const findSaved = async () => {
    const memberListActions = memberListStore.actionsFor(service);
    await memberListActions.reload();
    const failure = memberListActions.getFailure();
    if (failure) return failure;
    const newMember = memberListActions
      .getMembers()
      ?.find(member => isMemberFromDraft(draft, member, previousMembers.current?.memberList));
    return success(newMember && { pid: newMember.pid });
  };

  const createMember = useSubmit(async () => {
    Keyboard.dismiss();
    // If the user can't pick sex and birthday, the ID number provides them. The error for a missing number is then
    // enough.
    const asksForSexAndBirthday = hasSexAndBirthday && canPickSexAndBirthday(service, draft);
    const hasErrors = errors.showAny([
      ['name', !name.trim(), '请填写姓名'],
      ['name', (isOpenedByHost ? hasEmoji : hasUnsupportedCharacter)(name), '姓名中不能包含特殊字符'],
      ['idNo', canChooseIdType && !idNo, isOpenedByHost ? '请填写身份证号' : '请填写证件号码'],
      ['idNo', isInvalidIdNo(idType, idNo), '身份证号码错误，请核对后重试'],
      ['sex', asksForSexAndBirthday && !sex, '请选择性别'],
      ['birthday', asksForSexAndBirthday && !birthday, '请选择出生年月日'],
    ]);
    if (hasErrors || !(isOpenedByHost || (await askForMinorConsent(birthday)))) return;
    const notifyHostOfAccountHolder = prepareAccountHolderNotification();
    const onSuccess = (createdMember?: CreatedMember) => {
      host.send('changeMemberInfoList', memberRecordFor(createdMember?.pid ?? ''));
      notifyHostOfAccountHolder?.();
    };
    previousMembers.current ??= { memberList };
    const requestFields = buildNewMemberRequest(service, draft, isOpenedByHost);
    const request = send(memberOperations.AddPatient, requestFields, {
      parse: parseCreatedMember,
      findSaved,
      input: withoutEmptyFields(requestFields),
      howToChange: `请在该${memberTerm(service)}的个人信息中重新修改。`,
      onSuccess,
    });
    const result = await reconcileIfOutcomeUnknown(service, request);
    if (!result.ok) return showError(result);
    const newMember = memberRecordFor(result.data?.pid ?? '');
    if (newMember.pid)
      memberListStore.actionsFor(service).add({ ...newMember, sex, birthday, bindCardFlag: '0' });
    await leaveForm(newMember);
  });
  return { errors, createMember };
}

/** Returns a function that leaves the form, and opens the card catalogue if the user wants to bind a card. */
function useLeaveForm({ previousPage, callBack }: RouteParams) {
  const { service, toast } = useService();
  const closeScreen = useCloseScreen();
  const navigate = useNavigate();
  const isOpenedByHost = previousPage === PreviousPage.Host;
  const returnsDirectly = isOpenedByHost || previousPage === PreviousPage.SelectConsultMember;
  return async (newMember: MemberInfo) => {
    // The previous screen may be unable to show the new member yet, for example because its own member list fails to
    // reload. Without this toast, the user might add the member again.
    if (!isOpenedByHost && (!newMember.pid || returnsDirectly)) toast(`${memberTerm(service)}创建成功`);
    if (returnsDirectly) {
      callBack?.(newMember);
      if (!closeScreen()) closeOrReturnToPush(service);
      return;
    }
    // `replace: true` replaces this form with the card catalogue, so that the user can't go back and create the same
    // member twice.
    if (newMember.pid && (await showBindCardPrompt(service, newMember.name)))
      navigate('CardList', { patient: newMember }, { replace: true });
    else closeScreen();
  };
}
