import { frontService } from '../../../playground/host/frontService';
import { nativeModules } from '../../../playground/host/modules';
import { memberEndpoints } from '../../patients/endpoints';
import { startService } from '../../shell/startService';
import { hideToast } from '../overlay';
import { installEndpoints } from '../service/endpoints';
import { FaceRecognition, FaceRecognizeType } from './faceRecognition';

const member = { pid: 'p1', idNo: '110101199203140029', idType: '1' };
const { AUDIT, OPEN_PRIVITE, CLOSEP_PRIVITE, AUDIT_AND_OPEN_PRIVITE, RENEW } = FaceRecognizeType;

let requests: { operation: string; version: string; fields: Record<string, unknown> }[];
let failingOperation: string;

afterEach(hideToast);

beforeEach(() => {
  startService({ app: 'x_1', userId: '7', hospitalNo: 'x', msaHost: 'http://platform' });
  installEndpoints(frontService(), memberEndpoints);
  requests = [];
  failingOperation = '';
  globalThis.fetch = (async (url: string, { headers, body }: RequestInit) => {
    const operation = url.split('/').at(-1) ?? '';
    const version = (headers as Record<string, string>)['api-version'] ?? '';
    requests.push({ operation, version, fields: JSON.parse(body as string) });
    const data = { recordId: 'r1', faceAuthorize: 'f1' };
    return { json: async () => ({ errCode: operation === failingOperation ? '9' : '0', data }) };
  }) as unknown as typeof fetch;
});

const checkFace = async (
  purpose: Parameters<typeof FaceRecognition.getAuthorizeToken>[2],
  auditState: string,
) => {
  if (nativeModules.TaveloApp) nativeModules.TaveloApp.faceRecognition = async () => ({ auditState });
  const result = await FaceRecognition.getAuthorizeToken(frontService(), member, purpose);
  return { result, operations: requests.map(({ operation }) => operation) };
};

test.each([
  ['verify the member, passed', AUDIT, '2', ['getaudittoken', 'auditnotify'], '2'],
  ['verify the member, failed', AUDIT, '1', ['getaudittoken', 'auditnotify'], '1'],
  [
    'verify the member and turn on privacy protection, failed',
    AUDIT_AND_OPEN_PRIVITE,
    '1',
    ['getaudittoken'],
    undefined,
  ],
  [
    'turn on privacy protection, passed',
    OPEN_PRIVITE,
    '2',
    ['getauthorizetoken', 'authorizenotify', 'openprivacy'],
    '2',
  ],
  ['turn on privacy protection, failed', OPEN_PRIVITE, '1', ['getauthorizetoken'], undefined],
  [
    'turn off privacy protection, passed',
    CLOSEP_PRIVITE,
    '2',
    ['getauthorizetoken', 'authorizenotify', 'closeprivacy'],
    '2',
  ],
  ['renew the verification, passed', RENEW, '2', ['getauthorizetoken', 'authorizenotify', 'delaudit'], '2'],
] as const)(
  'calls the platform operations that match the purpose and outcome of a face check (%s)',
  async (_, purpose, outcome, expectedOperations, expectedAuditState) => {
    const check = await checkFace(purpose, outcome);
    expect(check.operations).toEqual(expectedOperations);
    expect(check.result?.auditState).toBe(expectedAuditState);
  },
);

test('sends the record ID when reporting a face check, and the authorisation when changing privacy protection', async () => {
  await checkFace(AUDIT, '2');
  expect(requests[0]).toMatchObject({ version: '2.0.0', fields: member });
  expect(requests[1]?.fields).toMatchObject({ pid: 'p1', recordId: 'r1', openPrivacy: false });
  requests = [];
  frontService().launch.isBindCard = 1;
  await checkFace(CLOSEP_PRIVITE, '2');
  expect(requests[0]?.version).toBe('2.0.1');
  expect(requests[2]?.fields).toMatchObject({ pid: 'p1', faceAuthorize: 'f1' });
});

test("stops before the host's face check when the token request fails", async () => {
  failingOperation = 'getaudittoken';
  expect(await checkFace(AUDIT, '2')).toMatchObject({
    result: { ok: false, code: '9' },
    operations: ['getaudittoken'],
  });
});

test.each([
  ['auditnotify', AUDIT],
  ['openprivacy', OPEN_PRIVITE],
  ['authorizenotify', RENEW],
] as const)(
  'returns a failure when the face check passes but the platform rejects %s',
  async (operation, purpose) => {
    failingOperation = operation;
    expect((await checkFace(purpose, '2')).result).toMatchObject({ ok: false, code: '9' });
  },
);
