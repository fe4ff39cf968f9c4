import { members } from '../../patients';
import { type Result, success } from '../../trelliskit/request';
import { NO_MEMBERS } from '../../trelliskit/rules/answer';
import { listParser, parseJson, recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { HospitalConfig } from '../../trelliskit/service/checkService';

const readPerson = recordParser({ pid: textOf, name: textOf });
export type Person = ReturnType<typeof readPerson>;
const readPeople = listParser(readPerson);

const BY_INTEGRATION = '2';

/**
 * Returns the account's members. Uses the launch parameter `memberList` if it contains any members. Otherwise, loads
 * the members from the platform. The hospital's `bindMode` setting determines the endpoint.
 */
export async function accountMembers({
  service,
  launch,
  launchText,
  call,
}: Service): Promise<Result<Person[]>> {
  const handed = readPeople(parseJson(launch.memberList));
  if (handed.length) return success(handed);
  const hospitalNo = launchText('hospitalNo');
  const mode = await HospitalConfig.gethospbindmode(service, hospitalNo);
  if (!mode.ok) return { ...mode, message: '配置信息获取失败，请稍后重试' };
  const { app, userId } = launch;
  const result = await (mode.data?.bindMode === BY_INTEGRATION
    ? HospitalConfig.querypatientinfolist(service, hospitalNo)
    : call(members.GetMemberList, { app, userId }));
  return result.ok || result.code === NO_MEMBERS ? success(readPeople(result.data)) : result;
}
