import { memberOperations } from '../../patients';
import { type Result, success } from '../../trelliskit/request';
import { listParser, parseJson, recordParser, textOf } from '../../trelliskit/rules/json';
import { NO_MEMBERS_CODE } from '../../trelliskit/rules/result';
import type { Service } from '../../trelliskit/service';
import { HospitalConfig } from '../../trelliskit/service/checkService';

const parsePerson = recordParser({ pid: textOf, name: textOf });
export type Person = ReturnType<typeof parsePerson>;
const parsePeople = listParser(parsePerson);

const HOSPITAL_SYSTEM_BIND_MODE = '2';

/**
 * Returns the account's members. Uses the launch parameter `memberList` if it contains any members. Otherwise, loads
 * the members from the platform. The hospital's `bindMode` setting determines the endpoint.
 */
export async function loadAccountMembers({
  service,
  launch,
  launchText,
  call,
}: Service): Promise<Result<Person[]>> {
  const hostMembers = parsePeople(parseJson(launch.memberList));
  if (hostMembers.length) return success(hostMembers);
  const hospitalNo = launchText('hospitalNo');
  const bindModeResult = await HospitalConfig.gethospbindmode(service, hospitalNo);
  if (!bindModeResult.ok) return { ...bindModeResult, message: '配置信息获取失败，请稍后重试' };
  const { app, userId } = launch;
  const result =
    bindModeResult.data?.bindMode === HOSPITAL_SYSTEM_BIND_MODE
      ? await HospitalConfig.querypatientinfolist(service, hospitalNo)
      : await call(memberOperations.GetMemberList, { app, userId });
  return result.ok || result.code === NO_MEMBERS_CODE ? success(parsePeople(result.data)) : result;
}
