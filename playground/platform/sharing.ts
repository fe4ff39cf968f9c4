import { memberEndpoints } from '../../src/patients/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account, Sharing } from './account';
import type { PlatformHandlers } from './handlers';
import { refuse } from './refuse';

const hospitals = ['示范医院', '市第一人民医院', '市中医医院', '滨江区妇幼保健院'];

const sharingOf = ({ patientId }: Fields, { sharing }: Account): Sharing => {
  const cardNumber = String(patientId);
  sharing[cardNumber] ??= {
    authStatus: '2',
    hospitalCaseAuthVoList: hospitals.map((hospitalName, index) => ({
      hospitalName,
      hospitalNo: `s-${index}`,
      status: '2',
    })),
  };
  return sharing[cardNumber];
};

export const sharingHandlers: PlatformHandlers = {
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
