import { dayIn } from '../../../trelliskit/rules/dates';
import { isSameName, tidyName } from '../../../trelliskit/rules/person';
import type { Service } from '../../../trelliskit/service';
import { picksSexAndBirthday } from '../../rules';
import type { HealthInfo } from '../form/fields';
import { RESIDENT_ID, toldByNumber } from '../idNumber';
import { documentsOf, HOLDER, idTypeName, isHolder, type MemberInfo } from '../member';

/** What has been filled in so far. */
export interface Draft {
  name: string;
  idType: string;
  idTypeName: string;
  idNo: string;
  /** As picked by hand. */
  sex?: string;
  birthday?: string;
  relationship: string;
  health: HealthInfo;
}

export const emptyDraft: Draft = {
  name: '',
  idType: RESIDENT_ID,
  idTypeName: idTypeName(RESIDENT_ID),
  idNo: '',
  relationship: '',
  health: {},
};

/** An account begins with its holder. Who adds somebody else has to say who it is. */
export const likelyRelationship = (known?: readonly MemberInfo[]) =>
  known && !known.some(isHolder) ? HOLDER : '';

/** Sex and birthday as shown and sent. They go with the number that told them. */
export function personOf(service: Service, draft: Draft) {
  const { idType, idNo, sex, birthday } = draft;
  const told = toldByNumber(idType, idNo);
  const picked = picksSexAndBirthday(service, draft) ? { sex, birthday } : {};
  return {
    sex: picked.sex ?? told?.sex ?? '',
    birthday: picked.birthday ?? told?.birthday ?? '',
  };
}

/** "1" for the account's holder. */
export const selfOf = ({ relationship }: Pick<Draft, 'relationship'>) =>
  relationship === HOLDER ? '1' : '0';

/** The number as it is sent. */
const sentNumber = ({ idNo }: Draft) => idNo.toUpperCase();

/** The fields of the creation request. */
export function addPatientFields({ service, launch }: Service, draft: Draft) {
  const { app, userId, plat } = launch;
  const { relationship, idType, idNo, health } = draft;
  const { sex, birthday } = personOf(service, draft);
  return {
    app,
    userId,
    plat,
    name: tidyName(draft.name),
    relationship,
    self: selfOf(draft),
    ...(idNo && { idNo: sentNumber(draft), idType }),
    ...(sex && birthday && { sex, birthday }),
    ...health,
  };
}

/** The new member as the host and card binding get to know it. */
export const newPatientOf = ({ name, relationship, idType, idTypeName, idNo }: Draft, pid: string) =>
  ({
    patientSn: idNo,
    name: tidyName(name),
    relationship,
    pid,
    bindCardCount: '0',
    idNo,
    idType,
    authenticatedIdNos: [{ idType, idNo, status: '0', idTypeName }],
  }) satisfies MemberInfo;

/** Some platforms list numbers covered: what can be seen of them decides. */
function isSameNumber(listed: string, number: string) {
  const seen = listed.toUpperCase().split(/\*+/);
  const [start = '', end = ''] = [seen[0], seen.at(-1)];
  return seen.length > 1 ? number.startsWith(start) && number.endsWith(end) : listed.toUpperCase() === number;
}

/**
 * Whether a listed member is the one that was sent: a namesake who was there `before`, or was born on another day, is
 * somebody else.
 */
export const isNewMember = (draft: Draft, member: MemberInfo, before: readonly MemberInfo[] = []) =>
  !before.some(({ pid }) => pid === member.pid) &&
  isSameName(member.name, draft.name) &&
  (draft.idNo
    ? documentsOf(member).some(({ idNo = '' }) => isSameNumber(idNo, sentNumber(draft)))
    : !member.birthday || dayIn(member.birthday) === draft.birthday);
