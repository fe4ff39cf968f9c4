import { memberEndpoints } from '../../src/patients/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';
import type { Answers } from './answers';
import { refuse } from './refuse';

let checks = 0;
const token = ({ pid }: Fields, { faceChecks }: Account) => {
  const recordId = `face-${++checks}`;
  faceChecks[recordId] = { pid: String(pid), passed: false };
  return { recordId, token: `token-${checks}` };
};

const passedCheck = ({ recordId }: Fields, { faceChecks }: Account) => {
  const check = faceChecks[String(recordId)];
  return check?.passed ? check : undefined;
};

const member = ({ pid }: Fields, { members }: Account) => members.find(person => person.pid === pid);

export const faceAnswers: Answers = {
  endpoints: memberEndpoints,
  olderVersions: { GetAuditToken: '2.0.0', GetAuthorizeToken: '2.0.0' },
  operations: {
    GetAuditToken: token,
    GetAuthorizeToken: token,
    Auditnotify: (fields, account) => {
      const person = passedCheck(fields, account) && member(fields, account);
      if (person) Object.assign(person, { identityStatus: '1', authoritySwitch: '1' });
      return '';
    },
    GetFaceAuthorize: (fields, account) =>
      passedCheck(fields, account) ? { faceAuthorize: `ok-${fields.recordId}` } : refuse('认证未通过', '40'),
    Openprivacy: () => '',
    Closeprivacy: () => '',
    DeleteAudit: (fields, account) => {
      const person = fields.faceAuthorize ? member(fields, account) : undefined;
      if (!person) return refuse('认证未通过', '40');
      person.authoritySwitch = '1';
      return '';
    },
  },
};

/** Platform operations that only the playground's stand-in host calls. The screens never call these operations. */
export const hostAnswers: Answers = {
  endpoints: { rows: { FaceChecked: ['/host/facechecked', '1.0.0'], Done: ['/host/done', '1.0.0'] } },
  operations: {
    Done: ({ deed }, { doneByHost }) => {
      doneByHost.add(String(deed));
      return '';
    },
    FaceChecked: ({ recordId, passed }, { faceChecks }) => {
      const check = faceChecks[String(recordId)];
      if (check) check.passed = passed === true;
      return '';
    },
  },
};
