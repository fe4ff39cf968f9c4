import { useRef } from 'react';
import { type MemberInfo, memberTerm } from '../../patients';
import { type Service, useService } from '../../trelliskit/service';

/**
 * Shows a dialog if the member's age or sex is an empty string. Missing fields are accepted, because not every platform
 * sends them. Returns whether the dialog was shown.
 */
export async function warnIfIncomplete(
  { service, showDialog }: Service,
  { age, sex }: MemberInfo,
): Promise<boolean> {
  if (age !== '' && sex !== '') return false;
  const termForMember = memberTerm(service);
  const text = `缺失性别和年龄，你需要到首页”绑定医疗卡-${termForMember}列表-${termForMember}详情“中去完善信息。`;
  await showDialog({ title: '提示', text, buttons: ['确定'] });
  return true;
}

/**
 * Returns a check to run before submitting a booking. If the member's age or sex is empty, the check shows a warning
 * and returns true to stop the submission. A second attempt for the same member passes without a warning.
 */
export function useMissingDataCheck() {
  const service = useService();
  const warnedMemberId = useRef<string>(undefined);
  return async (member: MemberInfo): Promise<boolean> => {
    if (warnedMemberId.current === member.pid) return false;
    const isDataMissing = await warnIfIncomplete(service, member);
    if (isDataMissing) warnedMemberId.current = member.pid;
    return isDataMissing;
  };
}
