import type { Fields } from '../../src/trelliskit/rules/json';
import { type Endpoints, endpointVersion } from '../../src/trelliskit/service/endpoints';
import { encoded, verifiedFieldsOf } from '../wire';
import { type Account, newAccount } from './account';
import { areaHandlers } from './areas';
import { cardHandlers, settingHandlers } from './cards';
import { browseHandlers, choosingHandlers, consultationHandlers } from './consults';
import { costHandlers, invoiceHandlers, priceHandlers } from './costs';
import { dischargeHandlers, guideHandlers } from './discharge';
import { doctorHandlers } from './doctors';
import { faceCheckHandlers } from './faces';
import { feedbackHandlers } from './feedback';
import type { OperationHandler, PlatformHandlers } from './handlers';
import { expertHandlers, qunorScheduleHandlers, scheduleHandlers, surgeryHandlers } from './hospital';
import { hostRequestHandlers } from './hostRequests';
import { measurementHandlers } from './measurements';
import { medicineHandlers } from './medicines';
import { memberHandlers } from './members';
import { noticeHandlers } from './notices';
import { nursingHandlers } from './nursing';
import { orderHandlers } from './orders';
import { ownRecordHandlers } from './ownRecords';
import { Refusal, refuse } from './refuse';
import { registrationHandlers } from './registration';
import { reportHandlers } from './reports';
import { sharingHandlers } from './sharing';
import { accountHandlers } from './signIn';

const handlerGroups: readonly PlatformHandlers[] = [
  memberHandlers,
  cardHandlers,
  settingHandlers,
  noticeHandlers,
  areaHandlers,
  faceCheckHandlers,
  hostRequestHandlers,
  sharingHandlers,
  reportHandlers,
  medicineHandlers,
  feedbackHandlers,
  accountHandlers,
  doctorHandlers,
  costHandlers,
  priceHandlers,
  invoiceHandlers,
  measurementHandlers,
  ownRecordHandlers,
  browseHandlers,
  consultationHandlers,
  choosingHandlers,
  orderHandlers,
  nursingHandlers,
  scheduleHandlers,
  qunorScheduleHandlers,
  expertHandlers,
  surgeryHandlers,
  dischargeHandlers,
  guideHandlers,
  registrationHandlers,
];

const pathOf = ({ rows }: Endpoints, key: string) => rows[key]?.[0].split('?')[0];

/**
 * Matches the names of the operations that change data. The "lost" scenario carries out these operations but returns an
 * empty response. "GetReport" is included because, despite its name, it checks a patient in for a visit.
 */
const CHANGING_OPERATIONS =
  /^(GetReport|Userloginoff|LoginOut|Auditnotify|OrderPrice|(N|Patient)?cancel|Add|Bind|UnBind|Close|Open|Collect|Commint|Confirm|Create|Del|Edit|Insert|Question(CommitAss|GoOnCommit)|Reset|Save|Submit|Update(?!Query)|UploadDoc)/i;

/**
 * `PLAT_OPERATIONS` matches the operations that require the `plat` field (the phone's OS). `TICKET_OPERATIONS` matches
 * those that require the `ticket` field.
 */
const PLAT_OPERATIONS =
  /^(Add(FeedBackQustion|Patient)|Bind(Card|Identity)|DeleteCard|EditPatient|Get(Ads|doctor(exportlist|info|list))|ResetPassWord|Token|Userloginoff|checkhospitalappservice)$/i;
const TICKET_OPERATIONS = /^(QueryList|Queryvisitrecorddetailwithdocindexs|ResetPassWord)$/;

const handlersByPath = new Map<string, OperationHandler>();
const changingPaths = new Set<string>();
const requiredFields = new Map<string, string[]>();
for (const { endpoints, operations } of handlerGroups) {
  for (const [key, handler] of Object.entries(operations)) {
    const path = pathOf(endpoints, key);
    if (!path) throw new Error(`no endpoint ${key}`);
    handlersByPath.set(path, handler);
    if (CHANGING_OPERATIONS.test(key)) changingPaths.add(path);
    const fieldNames: string[] = [];
    if (PLAT_OPERATIONS.test(key)) fieldNames.push('plat');
    if (TICKET_OPERATIONS.test(key)) fieldNames.push('ticket');
    requiredFields.set(path, fieldNames);
  }
}

/** Returns the API versions accepted at a path. Different services may call one operation with different versions. */
const versionsOf = (path: string, app: string) =>
  handlerGroups.flatMap(({ endpoints, olderVersions }) =>
    Object.keys(endpoints.rows)
      .filter(key => pathOf(endpoints, key) === path)
      .flatMap(key => [
        endpointVersion(endpoints, key, { app }),
        // An API version can also depend on the hospital number. This function isn't given the hospital number, so it
        // accepts the versions of all hospitals.
        ...Object.values(endpoints.hospitals ?? {}).flatMap(versions => versions[key] ?? []),
        olderVersions?.[key] ?? [],
      ]),
  );

// Accounts by user ID. Changes are kept in memory for as long as the stand-in platform runs.
const accounts = new Map<string, Account>();
const accountOf = (userId: string) => {
  const account = accounts.get(userId) ?? newAccount();
  accounts.set(userId, account);
  return account;
};

interface PlatformRequest {
  /**
   * The request path: the prefix `/<app code>/<user ID>/<scenario>`, followed by the operation's path. The prefix comes
   * from the launch parameter `msaHost`, which the stand-in host sets.
   */
  path: string;
  version?: string;
  body?: Fields;
}

/**
 * Returns the response body for a request. In the "offline" scenario, returns `undefined`. In the "silent" scenario,
 * the promise never settles.
 */
export async function reply({ path, version = '', body = {} }: PlatformRequest): Promise<string | undefined> {
  const [pathname = '', query] = path.split('?');
  const [, app = '', userId = '', scenario = '', ...operationPath] = pathname.split('/');
  if (scenario === 'offline') return undefined;
  if (scenario === 'silent') return new Promise(() => {});
  if (scenario === 'broken') return '<html><body><h1>502 Bad Gateway</h1></body></html>';
  if (scenario === 'slow') await new Promise(done => setTimeout(done, 2000));
  const account = scenario === 'empty' ? newAccount({ empty: true }) : accountOf(userId);
  const endpointPath = `/${operationPath.join('/')}`;
  const queryFields = Object.fromEntries(new URLSearchParams(query));
  const result = handleRequest(
    endpointPath,
    decodeURIComponent(app),
    scenario,
    version,
    body,
    account,
    queryFields,
  );
  // Simulate a lost response by returning an empty body. Dropping the connection instead would make the browser retry
  // the request.
  if (scenario === 'lost' && changingPaths.has(endpointPath)) return '';
  return JSON.stringify(
    result instanceof Refusal
      ? { ...result, data: encoded(result.data, version) }
      : { errCode: '0', errMsg: '', data: encoded(result, version) },
  );
}

/** Rejects a malformed request: logs the detail to the platform's console and returns a generic error for the user. */
function refuseMalformed(problem: string, errCode: string) {
  console.error(problem);
  return refuse('服务暂不可用，请稍后再试', errCode);
}

function handleRequest(
  path: string,
  app: string,
  scenario: string,
  version: string,
  body: Fields,
  account: Account,
  query: Fields,
) {
  if (scenario === 'expired') return refuse('登录已过期，请重新登录', '43');
  if (scenario === 'elsewhere') return refuse('您的账号已在其他设备登录', '58');
  if (scenario === 'down') return refuse('系统维护中，请稍后再试');
  const handler = handlersByPath.get(path);
  if (!handler) return refuseMalformed(`没有这个接口：${path}`, '404');
  const versions = versionsOf(path, app);
  if (!versions.includes(version))
    return refuseMalformed(`${path} 的 api-version 应为 ${versions.join('、')}，收到 ${version}`, '400');
  // A request's fields are normally in its signed body. If the body is empty, use the URL query, which is not signed.
  const fields = Object.keys(body).length ? verifiedFieldsOf(body) : query;
  if (!fields) return refuseMalformed(`${path} 的签名无效`, '401');
  const { plat, ticket } = { ...query, ...fields };
  const hasValidField = { plat: ['AD', 'IP'].includes(String(plat)), ticket: !!ticket };
  const missingField = requiredFields
    .get(path)
    ?.find(name => !hasValidField[name as keyof typeof hasValidField]);
  if (missingField) return refuseMalformed(`${path} 缺少 ${missingField}`, '400');
  return handler(fields, account);
}
