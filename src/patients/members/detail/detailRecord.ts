import { listParser, parseJson, recordParser, textOf } from '../../../trelliskit/rules/json';
import type { Service } from '../../../trelliskit/service';
import { memberOperations } from '../../operations';
import type { HealthInfo } from '../form/fields';
import { type MemberInfo, parseMember } from '../member';

const parseCards = listParser(
  recordParser({
    /** The ID of the link between the card and the member. */
    id: textOf,
    cardNo: textOf,
    cardName: textOf,
    hospitalName: textOf,
  }),
);
export type BoundCard = ReturnType<typeof parseCards>[number];

/** The platform's full record of one member. */
export interface MemberDetail extends MemberInfo, HealthInfo {
  listCardVos?: BoundCard[];
}

function parseDetail(raw: unknown): MemberDetail {
  const detail = parseMember<MemberDetail>(raw);
  return { ...detail, listCardVos: parseCards(parseJson(detail.listCardVos)) };
}

export const loadMemberDetail = ({ launch, call }: Service, pid: string) =>
  call(memberOperations.GetPatientDetail, { app: launch.app, pid }, { parse: parseDetail });

/**
 * Returns the member's record without the cards whose IDs are in `deletedCardIds`. The screen uses this to hide a
 * deleted card immediately, even if reloading the record is slow or fails.
 */
export const withoutDeletedCards = (record: MemberDetail, deletedCardIds: readonly string[]) => ({
  ...record,
  listCardVos: (record.listCardVos ?? []).filter(({ id }) => !deletedCardIds.includes(id)),
});

/** Returns the fields to copy from a member's detail record to the member list, to keep the list up to date. */
export function memberListFieldsOf({ listCardVos = [], ...detail }: MemberDetail): Partial<MemberInfo> {
  const { name, sex, age, idNo, birthday, relationship } = detail;
  const fields = { name, sex, age, idNo, patientSn: idNo, birthday, relationship };
  return {
    ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value)),
    bindCardCount: listCardVos.length,
    bindCardFlag: listCardVos.length ? '1' : '0',
  };
}
