import { isEdition } from '../../trelliskit/session';
import type { Edition } from '../../trelliskit/session/editions';

const entersSexAndBirthday: Edition[] = ['RILOM', 'VOMAR', 'NOPIM', 'PAVEK', 'TIGAM'];

/** What the editions' member screens have of their own. */
export const MemberFeatureSwitches = {
  get isShowSexComponentWhenCreateMember() {
    return isEdition(...entersSexAndBirthday);
  },
  get isShowBirthdayComponentWhenCreateMember() {
    return isEdition(...entersSexAndBirthday);
  },
  get isJudgeSexAgeAndBirthdayWhenEditPersonData() {
    return isEdition(...entersSexAndBirthday);
  },
  get isJudgeCardNumWhenCreatePatient() {
    return isEdition('VOMAR');
  },
  /** The wording and layout of RILOM's list, detail and form. */
  get isChangeMemberListDetailShowStyle() {
    return isEdition('RILOM');
  },
  get isShow_blood_height_weight() {
    return isEdition('VOMAR', 'TIGAM', 'RUVEM');
  },
  /** The medical-insurance voucher on a member's card: no edition has it yet. */
  isShowMedicalInsuranceDecardSettlement: false,
};
