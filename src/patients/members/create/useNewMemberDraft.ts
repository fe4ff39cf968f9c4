import { useState } from 'react';
import { isSameValue } from '../../../trelliskit/rules/json';
import { useService } from '../../../trelliskit/service';
import { sexAndBirthdayOfDocument } from '../idNumber';
import { useIdTypePicker } from '../idTypes';
import { initialMemberDraft, type MemberDraft, withChangedDocument } from './newMember';

/** Returns the input of the new member form, and the functions that change it. */
export function useNewMemberDraft() {
  const { service, toast } = useService();
  const pickIdType = useIdTypePicker();
  const [draft, setDraft] = useState(initialMemberDraft);
  const { idType, idNo } = draft;

  const changeDraft = (changes: Partial<MemberDraft>) => setDraft(previous => ({ ...previous, ...changes }));
  const changeDocument = (changes: Partial<MemberDraft>) =>
    setDraft(previous => withChangedDocument(service, previous, changes));
  const selectIdType = async () => {
    const selectedIdType = await pickIdType(idType);
    if (selectedIdType) changeDocument(selectedIdType);
  };
  const selectSexOrBirthday = (field: 'sex' | 'birthday', value: string) => {
    const sexAndBirthday = sexAndBirthdayOfDocument(idType, idNo);
    if (sexAndBirthday && sexAndBirthday[field] !== value) toast('与证件信息不符');
    changeDraft({ [field]: value });
  };

  return {
    draft,
    hasInput: !isSameValue(draft, initialMemberDraft),
    changeDraft,
    changeIdNo: (text: string) => changeDocument({ idNo: text }),
    selectIdType,
    selectSexOrBirthday,
  };
}
