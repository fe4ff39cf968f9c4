import { call } from '../../../trelliskit/request';
import { variables } from '../../../trelliskit/session';
import { members } from '../../operations';
import type { HealthInfo } from '../form/fields';
import { type MemberInfo, readMember } from '../member';

/** A hospital card bound to a member. */
export interface BoundCard {
  /** Of the binding. */
  id: string;
  cardNo: string;
  cardName: string;
  hospitalName: string;
}

/** All that the platform tells of one member. */
export interface DetailRecord extends MemberInfo, HealthInfo {
  /** The member's cards. */
  listCardVos?: BoundCard[];
}

export const loadDetail = (pid: string) =>
  call(members.GetPatientDetail, { app: variables.app, pid }, { read: readMember<DetailRecord> });

/** A deleted card is gone at once, also where the platform's next answer is slow or missing. */
export const withoutCards = (record: DetailRecord, deleted: readonly string[]) => ({
  ...record,
  listCardVos: (record.listCardVos ?? []).filter(({ id }) => !deleted.includes(id)),
});

/** What the detail knows better than the list. */
export function listedPart({ listCardVos = [], ...detail }: DetailRecord): Partial<MemberInfo> {
  const { name, sex, age, idNo, birthday, relationship } = detail;
  const told = { name, sex, age, idNo, patientSn: idNo, birthday, relationship };
  return {
    ...Object.fromEntries(Object.entries(told).filter(([, value]) => value)),
    bindCardCount: listCardVos.length,
    bindCardFlag: listCardVos.length ? '1' : '0',
  };
}
