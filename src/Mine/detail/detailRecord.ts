import type { HealthInfo } from '../form/fields';
import type { MemberInfo } from '../member';

/** A hospital card bound to a member. */
export interface BoundCard {
  /** Of the binding. */
  id: string;
  cardNo: string;
  cardName: string;
  hospitalName: string;
}

/** All that the platform tells of one member. */
export interface DetailRecord extends Partial<MemberInfo>, HealthInfo {
  listCardVos?: BoundCard[];
  /** "1": sex, birthday and age are entered by hand. */
  idTypeEditFlag?: string;
}
