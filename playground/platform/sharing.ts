import { memberEndpoints } from '../../src/patients/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account, Sharing } from './account';
import type { Answers } from './answers';
import { refuse } from './refuse';

const hospitals = ['示范医院', '市第一人民医院', '市中医医院', '滨江区妇幼保健院'];

const sharingOf = ({ patientId }: Fields, { sharing }: Account): Sharing => {
  const card = String(patientId);
  sharing[card] ??= {
    authStatus: '2',
    hospitalCaseAuthVoList: hospitals.map((hospitalName, i) => ({
      hospitalName,
      hospitalNo: `s-${i}`,
      status: '2',
    })),
  };
  return sharing[card];
};

export const sharingAnswers: Answers = {
  endpoints: memberEndpoints,
  operations: {
    queryauth: (fields, account) =>
      fields.patientId ? sharingOf(fields, account) : refuse('请先绑卡', '39'),
    updateauthstatus: (fields, account) => {
      sharingOf(fields, account).authStatus = String(fields.authStatus);
      return 1;
    },
    saveauth: (fields, account) => {
      sharingOf(fields, account).hospitalCaseAuthVoList =
        fields.hospitalCaseAuthDtoList as Sharing['hospitalCaseAuthVoList'];
      return 1;
    },
  },
};
