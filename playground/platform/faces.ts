import { memberEndpoints } from '../../src/patients/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';
import type { PlatformHandlers } from './handlers';
import { refuse } from './refuse';

let lastCheckNumber = 0;
const createToken = ({ pid }: Fields, { faceChecks }: Account) => {
  const recordId = `face-${++lastCheckNumber}`;
  faceChecks[recordId] = { pid: String(pid), passed: false };
  return { recordId, token: `token-${lastCheckNumber}` };
};

const findPassedCheck = ({ recordId }: Fields, { faceChecks }: Account) => {
  const check = faceChecks[String(recordId)];
  return check?.passed ? check : undefined;
};

const findMember = ({ pid }: Fields, { members }: Account) => members.find(person => person.pid === pid);

export const faceCheckHandlers: PlatformHandlers = {
  endpoints: memberEndpoints,
  olderVersions: { GetAuditToken: '2.0.0', GetAuthorizeToken: '2.0.0' },
  operations: {
    GetAuditToken: createToken,
    GetAuthorizeToken: createToken,
    Auditnotify: (fields, account) => {
      const person = findPassedCheck(fields, account) && findMember(fields, account);
      if (person) Object.assign(person, { identityStatus: '1', authoritySwitch: '1' });
      return '';
    },
    GetFaceAuthorize: (fields, account) =>
      findPassedCheck(fields, account)
        ? { faceAuthorize: `ok-${fields.recordId}` }
        : refuse('认证未通过', '40'),
    Openprivacy: () => '',
    Closeprivacy: () => '',
    DeleteAudit: (fields, account) => {
      const person = fields.faceAuthorize ? findMember(fields, account) : undefined;
      if (!person) return refuse('认证未通过', '40');
      person.authoritySwitch = '1';
      return '';
    },
  },
};
