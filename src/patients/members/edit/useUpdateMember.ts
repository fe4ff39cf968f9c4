import { useRef } from 'react';
import { Keyboard } from 'react-native';
import { useFormErrors, type ValidationCheck } from '../../../trelliskit/form';
import { errorMessageOf } from '../../../trelliskit/request';
import { isSameValue } from '../../../trelliskit/rules/json';
import { isOutcomeUnknown } from '../../../trelliskit/rules/result';
import { hasEmoji } from '../../../trelliskit/rules/text';
import { useCloseScreen } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { memberOperations } from '../../operations';
import { useMinorConsent } from '../form/MinorConsentDialog';
import { createAccountHolderNotifier } from '../hostNotifications';
import { type IdDocument, type MemberInfo, nameToSend } from '../member';
import { memberListStore, reconcileIfOutcomeUnknown } from '../memberListStore';
import { documentErrorOf, requestFieldsForChanges } from './editValues';
import type { EditForm } from './useEditForm';

type FieldName = 'name' | 'birthday' | 'sex' | `document${number}`;

/**
 * Submits the form for editing a member. `updateMember` validates the values, sends the changes to the platform and
 * then closes the form. `errors` holds the validation errors.
 *
 * `onChanged` is called after each request whose changes the platform has saved, or may have saved.
 */
export function useUpdateMember(form: EditForm, member: MemberInfo, onChanged?: () => void) {
  const { service, send, showError, host, toast } = useService();
  const closeScreen = useCloseScreen();
  const askForMinorConsent = useMinorConsent();
  const { values, formOptions, hasLockedIdentity, savedDocuments, visibleDocuments, isDocumentReadOnly } =
    form;
  const { name, sex, birthday, relationship, documents, canEnterSexAndBirthday } = values;
  const documentFields = Object.fromEntries(
    documents.map((document, index) => [`document${index}`, document]),
  );
  const errors = useFormErrors<FieldName>({ name, sex, birthday, ...documentFields });
  /**
   * The indexes of the changed documents that the platform has saved, or may have saved, since the form opened. The next
   * save sends these documents again, because the user may have restored their original numbers.
   */
  const sentDocumentIndexes = useRef(new Set<number>());

  const documentCheckFor = (document: IdDocument, index: number): ValidationCheck<FieldName> => {
    // A member with a card may still lack an ID number. The user can then add the number, but doesn't have to.
    const isChecked = !isDocumentReadOnly(index) && (!hasLockedIdentity || !!document.idNo);
    const error = isChecked ? documentErrorOf(document) : undefined;
    return [`document${index}`, !!error, error ?? ''];
  };

  /**
   * Returns a callback that tells the host whether the members include the account holder. Returns `undefined` if the
   * answer is unknown.
   */
  const prepareAccountHolderNotification = () => {
    const memberList = memberListStore.actionsFor(service).getMembers();
    if (!memberList || !relationship) return undefined;
    const otherMembers = memberList.filter(({ pid }) => pid !== member.pid);
    return createAccountHolderNotifier(service, [...otherMembers, { ...member, relationship }]);
  };

  const updateMember = useSubmit(async () => {
    Keyboard.dismiss();
    const needsSexAndBirthday = formOptions.requiresSexAndBirthday && canEnterSexAndBirthday;
    const hasErrors = errors.showAny([
      ['name', !name.trim(), '请填写姓名'],
      // A name that the platform already has must not keep the user from saving other changes.
      ['name', name !== member.name && hasEmoji(name), '姓名中不能包含特殊字符'],
      ...visibleDocuments.map(documentCheckFor),
      ['birthday', needsSexAndBirthday && !birthday, '请选择出生年月日'],
      ['sex', needsSexAndBirthday && !sex, '请选择性别'],
    ]);
    if (hasErrors || (formOptions.needsMinorConsent && !(await askForMinorConsent(birthday)))) return;
    const notifyHostOfAccountHolder = prepareAccountHolderNotification();
    const onSuccess = () => {
      host.send('changeMemberInfoList', 'changeMember');
      notifyHostOfAccountHolder?.();
    };
    const savedDocumentNames: string[] = [];
    const authenticatedIdNos = savedDocuments.map((document, index) =>
      sentDocumentIndexes.current.has(index) ? { ...document, idNo: '' } : document,
    );
    const previousMember = { ...member, authenticatedIdNos };
    for (const fields of requestFieldsForChanges(service, previousMember, values, formOptions)) {
      const request = send(memberOperations.EditPatient, fields, { onSuccess });
      const result = await reconcileIfOutcomeUnknown(service, request);
      const documentIndex = documents.findIndex(({ idType }) => idType === fields.idType);
      if (result.ok || isOutcomeUnknown(result)) {
        onChanged?.();
        if (!isSameValue(documents[documentIndex], savedDocuments[documentIndex]))
          sentDocumentIndexes.current.add(documentIndex);
      }
      const documentName = documents[documentIndex]?.idTypeName?.trim() ?? '';
      if (!result.ok) {
        const prefix = savedDocumentNames.length
          ? `${savedDocumentNames.join('、')}已保存；${documentName}：`
          : '';
        return showError({ ...result, message: prefix + errorMessageOf(result) });
      }
      savedDocumentNames.push(documentName);
    }
    toast('修改成功!');
    memberListStore.actionsFor(service).updateMember(member.pid, {
      name: nameToSend(name),
      relationship,
      sex,
      birthday,
      authenticatedIdNos: [...documents],
    });
    closeScreen();
  });
  return { errors, updateMember };
}
