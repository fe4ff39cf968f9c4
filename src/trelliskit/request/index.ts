import { setClock } from '../device/clock';
import { platform } from '../device/platform';
import { host } from '../host';
import { type Answer, type Failure, NO_RESPONSE, SILENT_FAILURE, UNREADABLE } from '../rules/answer';
import { type Fields, textOf } from '../rules/json';
import type { Service } from '../service';
import type { Address, Operation } from '../service/endpoints';
import { SIGNED_OUT } from '../service/session';

export { type Answer, answerWith, type Failure } from '../rules/answer';

/** What the platform answers to every request. */
export interface ApiResponse {
  errCode: string | number;
  errMsg?: string | null;
  data?: unknown;
}

const TIMED_OUT = '请求超时';

/** There is something to decode; a refusal may come with an empty text. */
const isText = (data: unknown): data is string =>
  data !== undefined && data !== null && data !== '' && typeof data !== 'object';

/** Which versions send `data` encoded is the platform's convention, not a setting. */
function decoderFor(version: string) {
  if (version === '1.5.0' || version === '2.5.0') return 'decodeDicFromBase64String';
  // Compared as text: "10.0.0" counts as old.
  return version.replaceAll('.', '') >= '400' ? 'AESDecrypt' : undefined;
}

function decoded(data: unknown, { version, maybeSealed }: Exchange): unknown {
  const decoder = decoderFor(version);
  if (!decoder || !isText(data) || (maybeSealed && !host.app?.[decoder])) return data;
  const read = host.answer(decoder, data);
  const isRecord = platform === 'ios' && decoder === 'decodeDicFromBase64String';
  return JSON.parse(isRecord ? JSON.stringify(read) : String(read));
}

/** What comes with a refusal may not be encoded; its own message is worth more than that. */
function decodedData({ errCode, data }: ApiResponse, asked: Exchange): unknown {
  try {
    return decoded(data, asked);
  } catch (failure) {
    if (textOf(errCode) === '0') throw failure;
    return undefined;
  }
}

/** Codes after which the host takes over, so that a message would only be in its way. */
export const SESSION_ENDED: readonly string[] = ['43', '58'];

function handOverSession({ errCode, errMsg }: ApiResponse, by: Pick<Service['host'], 'send'> = host) {
  if (String(errCode) === '43') by.send('ticketError', errMsg ?? '');
  if (String(errCode) === '58') by.send('singleAppLogin', errMsg ?? '');
}

/** Addresses, versions and exceptions are for developers: patients read what is said of a failure without a reason. */
const TECHNICAL = /^[^\u4e00-\u9fa5]*$|https?:|\/[a-z]\w*\/\w|api-version|exception|\d(\.\d+){3}/i;

const reasonIn = ({ errMsg }: ApiResponse) => {
  const reason = textOf(errMsg);
  return TECHNICAL.test(reason) ? '' : reason;
};

interface Exchange {
  url: string;
  version: string;
  /** A GET when absent. */
  body?: object;
  timeout?: number;
  upload?: boolean;
  change?: boolean;
  /** Hand `data` on as it came. */
  raw?: boolean;
  /** Hand `data` on also when the host has nothing to decode it with. */
  maybeSealed?: boolean;
  /** The caller ends the session itself. */
  keepSession?: boolean;
  /** The host as who asks reaches it. */
  by?: Pick<Service['host'], 'send'>;
}

async function exchange(asked: Exchange) {
  const { url, version, body, upload, change, timeout = upload ? 120000 : 30000, raw, keepSession } = asked;
  const line = new AbortController();
  const request = async (): Promise<ApiResponse> => {
    const response = await fetch(url, {
      method: body ? 'POST' : 'GET',
      headers: { Accept: 'application/json', 'Content-Type': 'application/json', 'api-version': version },
      body: body && JSON.stringify(body),
      signal: line.signal,
    });
    setClock(response.headers?.get('date'));
    const envelope: ApiResponse = Object(await response.json()); // an answer may be anything, even null
    if (!keepSession && SESSION_ENDED.includes(textOf(envelope.errCode)))
      setTimeout(handOverSession, 500, envelope, asked.by);
    return body && !raw ? { ...envelope, data: decodedData(envelope, asked) } : envelope;
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(TIMED_OUT);
      if (upload || change) line.abort();
    }, timeout);
  });
  return Promise.race([request(), late]).finally(() => clearTimeout(timer));
}

export const signed = (fields: Fields, encrypt: boolean): Fields =>
  host.answer('operateNativeForBack', encrypt ? 'signParams_aes' : 'signParams', fields);

const client = (options: { raw?: boolean }) => ({
  GET: (url: string, version: string, timeout?: number) => exchange({ url, version, timeout, ...options }),
  POST: (url: string, version: string, body: Fields = {}, timeout?: number) =>
    exchange({ url, version, body, timeout, maybeSealed: true, ...options }),
});

/** Hands back the envelope, the time-out's text or the transport's error; never fails. */
const settled = (work: () => Promise<ApiResponse>): Promise<unknown> =>
  Promise.resolve()
    .then(work)
    .catch((failure: unknown) => failure);

export const NetworkingDecoded = client({});
export const NetworkingBasic = client({ raw: true });
export const Networking = {
  ...NetworkingDecoded,
  postRequest: (url: string, version: string, fields: Fields) =>
    settled(() => NetworkingDecoded.POST(url, version, signed(fields, false))),
  postRequestWithAESEncrypt: (url: string, version: string, fields: Fields) =>
    settled(() => NetworkingDecoded.POST(url, version, signed(fields, true))),
  getRequest: (url: string, version: string) => settled(() => NetworkingDecoded.GET(url, version)),
};

const silence = (..._: unknown[]) => {};
/** Requests and answers hold patients' data: nothing of them is ever written. */
export const LogUtils = { log: silence, debug: silence, info: silence, error: silence, warn: silence };

export interface CallOptions {
  get?: boolean;
  unsigned?: boolean;
  /** Encrypted fields; as a rule the platform wants them from version 4 on. */
  encrypt?: boolean;
  raw?: boolean;
  keepSession?: boolean;
  /** Carries photos: it may take longer. */
  upload?: boolean;
  /** Is really ended when it takes too long, as uploads are, so that no second try runs beside it. */
  change?: boolean;
}

export interface ReadOptions<T> extends CallOptions {
  /**
   * Makes of the answer's data what the screens use. It isn't given nothing, unless that makes an empty list; an answer
   * that it can't read has failed.
   */
  read(data: unknown): T;
}

/** Asks the platform for an operation: `call(members.GetMemberList, { userId }, { read: readMembers })`. Never rejects. */
export type Call = {
  <T>(operation: Operation | Address, fields: Fields, options: ReadOptions<T>): Promise<Answer<T>>;
  (operation: Operation | Address, fields?: Fields, options?: CallOptions): Promise<Answer<unknown>>;
};

export const callOf =
  (service: Service): Call =>
  <T>(
    operation: Operation | Address,
    fields: Fields = {},
    options: CallOptions & Partial<ReadOptions<T>> = {},
  ): Promise<Answer<T>> =>
    ask(service, typeof operation === 'function' ? operation(service) : operation, fields, options);

/** What the platform has nothing of is an empty list where a list is read, and no data elsewhere. */
function readNothing<T>(read?: (sent: unknown) => T): T | undefined {
  try {
    const none = read?.(undefined);
    return Array.isArray(none) ? none : undefined;
  } catch {
    return undefined;
  }
}

async function ask<T>(
  { host: by, session }: Service,
  { url, version }: Address,
  fields: Fields,
  options: CallOptions & Partial<ReadOptions<T>>,
): Promise<Answer<T>> {
  if (session?.hasEnded) return SIGNED_OUT;
  const { read, get, unsigned, encrypt = Number.parseInt(version, 10) >= 4, ...others } = options;
  let envelope: ApiResponse;
  try {
    const body = get ? undefined : unsigned ? fields : signed(fields, encrypt);
    envelope = await exchange({ url, version, body, by, ...others });
  } catch {
    return NO_RESPONSE;
  }
  const code = textOf(envelope.errCode);
  const message = reasonIn(envelope);
  if (code !== '0') return { ok: false, code, message, data: envelope.data };
  try {
    const sent = envelope.data ?? undefined;
    const data = !read ? (sent as T | undefined) : (sent ?? '') === '' ? readNothing(read) : read(sent);
    return { ok: true, code, message, data };
  } catch {
    return UNREADABLE;
  }
}

/** What a failure says to the user. */
export const reasonOf = ({ code, message }: Failure, noAnswer = '网络异常，请稍候重试') =>
  message || (code ? '出错了，请稍候重试' : noAnswer);

/** Tells the user of a failure that he doesn't know of yet, in one toast. */
export type ShowError = (failed: Failure, noAnswer?: string, silent?: readonly string[]) => void;

export const showErrorOf =
  (service: Service): ShowError =>
  (failed, noAnswer, silent = SESSION_ENDED) => {
    if (failed !== SILENT_FAILURE && !silent.includes(failed.code))
      service.toast(reasonOf(failed, noAnswer), { failure: true });
  };
