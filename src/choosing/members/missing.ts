import { useRef } from 'react';
import { type MemberInfo, memberTitle } from '../../patients';
import { type Service, useService } from '../../trelliskit/service';

/** Says what is missing of a member whose age or sex isn't known. */
export async function tellMissing({ service, ask }: Service, { age, sex }: MemberInfo): Promise<boolean> {
  if (age && sex) return false;
  const title = memberTitle(service);
  const text = `缺失性别和年龄，你需要到首页”绑定医疗卡-${title}列表-${title}详情“中去完善信息。`;
  await ask({ title: '提示', text, buttons: ['确定'] });
  return true;
}

/** Holds an application up once for each member of whom something is missing; the next try goes through. */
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
