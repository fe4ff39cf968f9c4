import { useRef } from 'react';
import { type MemberInfo, memberTitle } from '../../patients';
import { type Service, useService } from '../../trelliskit/service';

/** Shows a dialog if the member's age or sex is missing. Returns whether the dialog was shown. */
export async function tellMissing({ service, ask }: Service, { age, sex }: MemberInfo): Promise<boolean> {
  if (age && sex) return false;
  const title = memberTitle(service);
  const text = `缺失性别和年龄，你需要到首页”绑定医疗卡-${title}列表-${title}详情“中去完善信息。`;
  await ask({ title: '提示', text, buttons: ['确定'] });
  return true;
}

/**
 * Returns a function that warns, before a booking is submitted, if the member's age or sex is missing. The function
 * returns true if it showed the warning, and the caller must then not submit. A retry with the same member shows no
 * warning, so the booking can go ahead.
 */
export function useMissing() {
  const service = useService();
  const told = useRef<string>(undefined);
  return async (member: MemberInfo): Promise<boolean> => {
    if (told.current === member.pid) return false;
    const isMissing = await tellMissing(service, member);
    if (isMissing) told.current = member.pid;
    return isMissing;
  };
}
