import { memberEndpoints } from '../../src/Mine/endpoints';
import type { Answers } from './index';

/** Certificates that the made-up hospitals take. */
const idTypes = [
  ['1', '居民身份证'],
  ['4', '居民户口簿'],
  ['12', '出生证', '出生医学证明'],
  ['2', '护照'],
  ['3', '港澳通行证'],
  ['10', '台湾居民来往内地通行证'],
  ['5', '军官证'],
] as const;

export const memberAnswers: Answers = {
  endpoints: memberEndpoints,
  operations: {
    GetMemberList: (_, { members }) => members,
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
