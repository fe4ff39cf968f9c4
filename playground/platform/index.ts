import type { Fields } from '../../src/trelliskit/rules/json';
import { type Endpoints, endpointVersion } from '../../src/trelliskit/service/endpoints';
import { encoded, opened } from '../wire';
import { type Account, newAccount } from './account';
import type { Answers, Operation } from './answers';
import { areaAnswers } from './areas';
import { cardAnswers, settingAnswers } from './cards';
import { browseAnswers, choosingAnswers, consultAnswers } from './consults';
import { costAnswers, invoiceAnswers, priceAnswers } from './costs';
import { dischargeAnswers, guideAnswers } from './discharge';
import { doctorAnswers } from './doctors';
import { faceAnswers, hostAnswers } from './faces';
import { feedbackAnswers } from './feedback';
import { expertAnswers, qunorScheduleAnswers, scheduleAnswers, surgeryAnswers } from './hospital';
import { measurementAnswers } from './measurements';
import { medicineAnswers } from './medicines';
import { memberAnswers } from './members';
import { noticeAnswers } from './notices';
import { nursingAnswers } from './nursing';
import { orderAnswers } from './orders';
import { ownRecordAnswers } from './ownRecords';
import { Refusal, refuse } from './refuse';
import { registrationAnswers } from './registration';
import { reportAnswers } from './reports';
import { sharingAnswers } from './sharing';
import { signInAnswers } from './signIn';

const services: readonly Answers[] = [
  memberAnswers,
  cardAnswers,
  settingAnswers,
  noticeAnswers,
  areaAnswers,
  faceAnswers,
  hostAnswers,
  sharingAnswers,
  reportAnswers,
  medicineAnswers,
  feedbackAnswers,
  signInAnswers,
  doctorAnswers,
  costAnswers,
  priceAnswers,
  invoiceAnswers,
  measurementAnswers,
  ownRecordAnswers,
  browseAnswers,
  consultAnswers,
  choosingAnswers,
  orderAnswers,
  nursingAnswers,
  scheduleAnswers,
  qunorScheduleAnswers,
  expertAnswers,
  surgeryAnswers,
  dischargeAnswers,
  guideAnswers,
  registrationAnswers,
];

const pathOf = ({ rows }: Endpoints, key: string) => rows[key]?.[0].split('?')[0];

/**
 * Matches the names of the operations that change data. The "lost" scenario carries out these operations but returns an
 * empty response. "GetReport" is included because, despite its name, it checks a patient in for a visit.
 */
const CHANGES =
  /^(GetReport|Userloginoff|LoginOut|Auditnotify|OrderPrice|(N|Patient)?cancel|Add|Bind|UnBind|Close|Open|Collect|Commint|Confirm|Create|Del|Edit|Insert|Question(CommitAss|GoOnCommit)|Reset|Save|Submit|Update(?!Query)|UploadDoc)/i;

/**
 * `PHONE` matches the operations that require the `plat` field (the phone's OS). `TICKET` matches those that require
 * the `ticket` field.
 */
const PHONE =
  /^(Add(FeedBackQustion|Patient)|Bind(Card|Identity)|DeleteCard|EditPatient|Get(Ads|doctor(exportlist|info|list))|ResetPassWord|Token|Userloginoff|checkhospitalappservice)$/i;
const TICKET = /^(QueryList|Queryvisitrecorddetailwithdocindexs|ResetPassWord)$/;

const byPath = new Map<string, Operation>();
const changes = new Set<string>();
const needs = new Map<string, string[]>();
for (const { endpoints, operations } of services) {
  for (const [key, operation] of Object.entries(operations)) {
    const path = pathOf(endpoints, key);
    if (!path) throw new Error(`no endpoint ${key}`);
    byPath.set(path, operation);
    if (CHANGES.test(key)) changes.add(path);
    needs.set(path, [PHONE.test(key) ? 'plat' : [], TICKET.test(key) ? 'ticket' : []].flat());
  }
}

/** Returns the API versions accepted at a path. Different services may call one operation with different versions. */
const versionsOf = (path: string, app: string) =>
  services.flatMap(({ endpoints, olderVersions }) =>
    Object.keys(endpoints.rows)
      .filter(key => pathOf(endpoints, key) === path)
      .flatMap(key => [
        endpointVersion(endpoints, key, { app }),
        // An API version can also depend on the hospital number. This function isn't given the hospital number, so it
        // accepts the versions of all hospitals.
        ...Object.values(endpoints.hospitals ?? {}).flatMap(versions => versions[key] ?? []),
        ...[olderVersions?.[key] ?? []].flat(),
      ]),
  );

// Accounts by user ID. Changes are kept in memory for as long as the stand-in platform runs.
const accounts = new Map<string, Account>();
const accountOf = (userId: string) => {
  const known = accounts.get(userId) ?? newAccount();
  accounts.set(userId, known);
  return known;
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
  const [place = '', query] = path.split('?');
  const [, app = '', userId = '', scenario = '', ...rest] = place.split('/');
  if (scenario === 'offline') return undefined;
  if (scenario === 'silent') return new Promise(() => {});
  if (scenario === 'broken') return '<html><body><h1>502 Bad Gateway</h1></body></html>';
  if (scenario === 'slow') await new Promise(done => setTimeout(done, 2000));
  const account = scenario === 'empty' ? newAccount({ empty: true }) : accountOf(userId);
  const operation = `/${rest.join('/')}`;
  const asked = Object.fromEntries(new URLSearchParams(query));
  const result = answer(operation, decodeURIComponent(app), scenario, version, body, account, asked);
  // Simulate a lost response by returning an empty body. Dropping the connection instead would make the browser retry
  // the request.
  if (scenario === 'lost' && changes.has(operation)) return '';
  return JSON.stringify(
    result instanceof Refusal
      ? { ...result, data: encoded(result.data, version) }
      : { errCode: '0', errMsg: '', data: encoded(result, version) },
  );
}

/** Rejects a malformed request: logs the detail to the platform's console and returns a generic error for the user. */
function misdirected(fault: string, errCode: string) {
  console.error(fault);
  return refuse('服务暂不可用，请稍后再试', errCode);
}

function answer(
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
  const operation = byPath.get(path);
  if (!operation) return misdirected(`没有这个接口：${path}`, '404');
  const versions = versionsOf(path, app);
  if (!versions.includes(version))
    return misdirected(`${path} 的 api-version 应为 ${versions.join('、')}，收到 ${version}`, '400');
  // A request's fields are normally in its signed body. If the body is empty, use the URL query, which is not signed.
  const fields = Object.keys(body).length ? opened(body) : query;
  if (!fields) return misdirected(`${path} 的签名无效`, '401');
  const { plat, ticket } = { ...query, ...fields };
  const right = { plat: ['AD', 'IP'].includes(String(plat)), ticket: !!ticket };
  const missing = needs.get(path)?.find(name => !right[name as keyof typeof right]);
  if (missing) return misdirected(`${path} 缺少 ${missing}`, '400');
  return operation(fields, account);
}
