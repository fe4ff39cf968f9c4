import { memberEndpoints } from '../../src/patients/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import { ageFromBirthday } from '../../src/trelliskit/rules/person';
import { type Account, setCards } from './account';
import type { PlatformHandlers } from './handlers';
import type { Person } from './people';
import { refuse } from './refuse';

/** Instructions for triggering different outcomes of member management in manual testing. */
export const memberTestCases: readonly { title: string; instruction: string }[] = [
  { title: '证件号码已被使用', instruction: '添加或修改成员时，证件号码以 015 结尾' },
  { title: '成员已满', instruction: '添加到第 10 个成员' },
  { title: '人脸识别', instruction: '由模拟的医院 App 询问结果' },
];

/** The ID document types that the stand-in platform offers. */
const idTypes = [
  ['1', '居民身份证'],
  ['4', '居民户口簿'],
  ['12', '出生证', '出生医学证明'],
  ['2', '护照'],
  ['3', '港澳通行证'],
  ['10', '台湾居民来往内地通行证'],
  ['5', '军官证'],
] as const;

const findMember = ({ members }: Account, pid: unknown) => members.find(person => person.pid === pid);
const refuseUnknown = () => refuse('未找到该成员', '37');
const isIdNumberTaken = (idNo: unknown) => String(idNo).endsWith('015');

/** Returns a member's entry for list responses. The entry omits the fields that only the detail response has. */
function listEntryOf(person: Person) {
  const { listCardVos, aboBlood, height, weight, allergicHistory, criticalDiseases, ...rest } = person;
  return rest;
}

function updateMember(person: Person, { app, userId, plat, self, headIcon, ...fields }: Fields) {
  const { idType, idNo, ...rest } = fields as Partial<Person>;
  Object.assign(person, rest);
  if (rest.birthday) person.age = String(ageFromBirthday(rest.birthday));
  const documents = person.authenticatedIdNos ?? [];
  if (idNo && idType) {
    const existingDocument = documents.find(document => document.idType === idType);
    if (existingDocument) existingDocument.idNo = idNo;
    else person.authenticatedIdNos = [...documents, { idType, idNo, status: '0' }];
  }
  const firstDocument = person.authenticatedIdNos?.[0];
  Object.assign(person, {
    idType: firstDocument?.idType,
    idNo: firstDocument?.idNo,
    patientSn: firstDocument?.idNo ?? '',
  });
}

let addedCount = 0;

export const memberHandlers: PlatformHandlers = {
  endpoints: memberEndpoints,
  olderVersions: { GetMemberList: '2.0.0' },
  operations: {
    Getpushconfig: (_, { notificationSettings }) =>
      Object.entries(notificationSettings).map(([serviceCode, status]) => ({ serviceCode, status })),
    Addoruppushconfig: ({ Arr_Params }, { notificationSettings }) => {
      const settings = typeof Arr_Params === 'string' ? JSON.parse(Arr_Params) : Arr_Params;
      for (const { serviceCode, status } of settings as Record<string, string>[])
        notificationSettings[String(serviceCode)] = String(status);
      return true;
    },
    GetMemberList: (_, { members }) => members.map(listEntryOf),
    GetPatientDetail: ({ pid }, account) => {
      const person = findMember(account, pid);
      return person
        ? { idTypeEditFlag: person.idType === '1' ? '0' : '1', listCardVos: [], ...person }
        : refuseUnknown();
    },
    AddPatient: (fields, { members }) => {
      if (members.length >= 9) return refuse('最多只能添加9个成员', '61');
      if (isIdNumberTaken(fields.idNo)) return refuse('该证件号码已被其他账号添加', '60');
      const person: Person = { pid: `p-${2000 + ++addedCount}`, name: '', authoritySwitch: '1', idType: '1' };
      setCards(person, []);
      updateMember(person, fields);
      members.push(person);
      return { pid: person.pid };
    },
    EditPatient: (fields, account) => {
      const person = findMember(account, fields.pid);
      if (!person) return refuseUnknown();
      if (isIdNumberTaken(fields.idNo)) return refuse('该证件号码已被其他账号添加', '60');
      const lockedDocument = person.authenticatedIdNos?.find(
        ({ idType, idNo, status }) => status === '1' && idType === fields.idType && idNo !== fields.idNo,
      );
      if (lockedDocument) return refuse('该证件已通过核实，不可修改', '63');
      updateMember(person, fields);
      return {};
    },
    DeletePatient: ({ pids }, account) => {
      account.members = account.members.filter(({ pid }) => !(pids as string[]).includes(pid));
      return {};
    },
    DeleteCard: ({ bindCardId }, { members }) => {
      const person = members.find(({ listCardVos }) => listCardVos?.some(({ id }) => id === bindCardId));
      if (!person) return refuse('该卡已删除', '38');
      setCards(person, person.listCardVos?.filter(({ id }) => id !== bindCardId) ?? []);
      return {};
    },
    Editdefaultpatient: ({ pid, isDefault }, { members }) => {
      for (const person of members) person.isDefault = person.pid === pid ? String(isDefault) : '0';
      return 1;
    },
    GetCredentials: () =>
      idTypes.map(([credentialsType, credentialsTypeName]) => ({ credentialsType, credentialsTypeName })),
    gethospitalcertificatetype: () =>
      idTypes.map(([certificateCode, certificateName, certificateCustomName = '']) => ({
        certificateCode,
        certificateName,
        certificateCustomName,
      })),
  },
};
