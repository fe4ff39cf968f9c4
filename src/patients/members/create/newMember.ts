import { datePart } from '../../../trelliskit/rules/dates';
import type { Fields } from '../../../trelliskit/rules/json';
import { isSameName } from '../../../trelliskit/rules/person';
import type { Service } from '../../../trelliskit/service';
import {
  addMemberText,
  canChooseIdTypeForConsultation,
  canChooseNewMemberIdType,
  requiresSexAndBirthday,
  showsHealthRows,
} from '../../rules';
import type { HealthInfo } from '../form/fields';
import { RESIDENT_ID_TYPE, sexAndBirthdayOfDocument, tidyIdNo } from '../idNumber';
import { ACCOUNT_HOLDER, idDocumentsOf, idTypeNameOf, type MemberInfo, nameToSend } from '../member';

/** The field values of the new member form. */
export interface MemberDraft {
  name: string;
  idType: string;
  idTypeName: string;
  idNo: string;
  sex: string;
  birthday: string;
  relationship: string;
  health: HealthInfo;
}

export const initialMemberDraft: MemberDraft = {
  name: '',
  idType: RESIDENT_ID_TYPE,
  idTypeName: idTypeNameOf(RESIDENT_ID_TYPE),
  idNo: '',
  sex: '',
  birthday: '',
  relationship: ACCOUNT_HOLDER,
  health: {},
};

/**
 * Returns which fields the form for a new member has. The form that the host opens for a consultation
 * (`CreateNewCounseltantPage`) has only a name, a relationship and an ID document.
 */
export const newMemberFormOptionsOf = (service: Service, isOpenedByHost: boolean) =>
  isOpenedByHost
    ? {
        title: '创建新成员',
        maxNameLength: 20,
        canChooseIdType: canChooseIdTypeForConsultation(service),
        hasSexAndBirthday: false,
        hasHealthFields: false,
      }
    : {
        title: addMemberText(service),
        canChooseIdType: canChooseNewMemberIdType(service),
        hasSexAndBirthday: requiresSexAndBirthday(service),
        hasHealthFields: showsHealthRows(service),
      };

/**
 * Returns the form values with the ID document changed. A valid resident ID number also sets sex and birthday. Otherwise,
 * both values are kept in editions whose form shows them. In other editions, they are cleared, because the user wouldn't
 * notice that they belong to an earlier number.
 */
export function withChangedDocument(
  service: Service,
  draft: MemberDraft,
  changes: Partial<MemberDraft>,
): MemberDraft {
  const changedDraft = { ...draft, ...changes };
  const { idType } = changedDraft;
  const idNo = tidyIdNo(changedDraft.idNo, idType);
  return {
    ...changedDraft,
    idNo,
    ...(!requiresSexAndBirthday(service) && { sex: '', birthday: '' }),
    ...sexAndBirthdayOfDocument(idType, idNo),
  };
}

export const selfFlagOf = ({ relationship }: Pick<MemberDraft, 'relationship'>) =>
  relationship === ACCOUNT_HOLDER ? '1' : '0';

const upperCaseIdNoOf = ({ idNo }: MemberDraft) => idNo.toUpperCase();

export function buildNewMemberRequest({ launch }: Service, draft: MemberDraft, isOpenedByHost = false) {
  const { app, userId, plat } = launch;
  const { relationship, idType, idNo, sex, birthday, health } = draft;
  const fields: Fields = {
    app,
    userId,
    plat,
    name: nameToSend(draft.name),
    relationship,
    self: selfFlagOf(draft),
  };
  if (isOpenedByHost) return { ...fields, headIcon: '', idNo: upperCaseIdNoOf(draft), idType };
  if (idNo) Object.assign(fields, { idNo: upperCaseIdNoOf(draft), idType });
  if (sex && birthday) Object.assign(fields, { sex, birthday });
  return { ...fields, ...health };
}

/** Builds the member record that is passed to the host and to the card binding screens. */
export const newMemberRecordOf = (
  { name, relationship, idType, idTypeName, idNo }: MemberDraft,
  pid: string,
) =>
  ({
    patientSn: idNo,
    name: name.trim(),
    relationship,
    pid,
    bindCardCount: '0',
    idNo,
    idType,
    authenticatedIdNos: [{ idType, idNo, status: '0', idTypeName }],
  }) satisfies MemberInfo;

/**
 * Returns whether an ID number from the member list (`listedIdNo`) matches `idNo`. If the platform has masked part of
 * `listedIdNo` with asterisks, only the visible start and end are compared.
 */
function isSameIdNo(listedIdNo: string, idNo: string) {
  const [start = '', ...laterParts] = listedIdNo.toUpperCase().split(/\*+/);
  const end = laterParts.at(-1);
  if (end === undefined) return idNo === start; // nothing is masked
  return idNo.startsWith(start) && idNo.endsWith(end);
}

/**
 * Returns whether `member` appears to have been created from `draft`. All of these conditions must hold:
 * - The member is not in `previousMembers`, the earlier member list.
 * - The names match.
 * - If the draft has an ID number, the ID numbers match.
 * - If the draft has no ID number and the member has a birthday, the birthdays match.
 */
export function isMemberFromDraft(
  draft: MemberDraft,
  member: MemberInfo,
  previousMembers: readonly MemberInfo[] = [],
) {
  if (previousMembers.some(({ pid }) => pid === member.pid)) return false;
  if (!isSameName(member.name, draft.name)) return false;
  if (draft.idNo)
    return idDocumentsOf(member).some(({ idNo = '' }) => isSameIdNo(idNo, upperCaseIdNoOf(draft)));
  return !member.birthday || datePart(member.birthday) === draft.birthday;
}
