import { setClock } from '../device/clock';
import { platform } from '../device/platform';
import { host } from '../host';
import { type Answer, type Failure, NO_RESPONSE, SILENT_FAILURE, UNREADABLE } from '../rules/answer';
import { type Fields, textOf } from '../rules/json';
import type { Service } from '../service';
import type { Address, Operation } from '../service/endpoints';
import { SIGNED_OUT } from '../service/session';

export { type Answer, answerWith, type Failure } from '../rules/answer';

/** The envelope of every platform response. */
export interface ApiResponse {
  errCode: string | number;
  errMsg?: string | null;
  data?: unknown;
}

const TIMED_OUT = '请求超时';

/**
 * Returns whether a response's `data` could be encoded text. An empty string doesn't count, because the platform sends
 * an empty string in some error responses.
 */
const isText = (data: unknown): data is string =>
  data !== undefined && data !== null && data !== '' && typeof data !== 'object';

/**
 * Returns the name of the host method that decodes responses of this API version. Returns `undefined` if the version's
 * responses are not encoded.
 */
function decoderFor(version: string) {
  if (version === '1.5.0' || version === '2.5.0') return 'decodeDicFromBase64String';
  // Versions are compared as strings, so "10.0.0" counts as older than "4.0.0".
  return version.replaceAll('.', '') >= '400' ? 'AESDecrypt' : undefined;
}

function decoded(data: unknown, { version, maybeSealed }: Exchange): unknown {
  const decoder = decoderFor(version);
  if (!decoder || !isText(data) || (maybeSealed && !host.app?.[decoder])) return data;
  const read = host.answer(decoder, data);
  const isRecord = platform === 'ios' && decoder === 'decodeDicFromBase64String';
  return JSON.parse(isRecord ? JSON.stringify(read) : String(read));
}

/** Decodes a response's data. Throws if the data of a successful response can't be decoded. */
function decodedData({ errCode, data }: ApiResponse, asked: Exchange): unknown {
  try {
    return decoded(data, asked);
  } catch (failure) {
    if (textOf(errCode) === '0') throw failure;
    // Ignore undecodable data in an error response, because throwing here would lose the platform's error message.
    return undefined;
  }
}

/**
 * The error codes which mean that the user's session has ended. The host handles an ended session, so by default
 * `showError` shows no message for these codes.
 */
export const SESSION_ENDED: readonly string[] = ['43', '58'];

function handOverSession({ errCode, errMsg }: ApiResponse, by: Pick<Service['host'], 'send'> = host) {
  if (String(errCode) === '43') by.send('ticketError', errMsg ?? '');
  if (String(errCode) === '58') by.send('singleAppLogin', errMsg ?? '');
}

/**
 * Matches error messages meant for developers: those without Chinese text, and those that contain a URL, a path, an IP
 * address, "api-version" or "exception". Patients see a generic error message instead.
 */
const TECHNICAL = /^[^\u4e00-\u9fa5]*$|https?:|\/[a-z]\w*\/\w|api-version|exception|\d(\.\d+){3}/i;

const reasonIn = ({ errMsg }: ApiResponse) => {
  const reason = textOf(errMsg);
  return TECHNICAL.test(reason) ? '' : reason;
};

interface Exchange {
  url: string;
  version: string;
  /** The POST body. Without a body, the request is a GET. The response to a GET is never decoded. */
  body?: object;
  timeout?: number;
  upload?: boolean;
  change?: boolean;
  /** If true, the response's `data` is returned without being decoded. */
  raw?: boolean;
  /** If true, a host without the required decoder causes no error: `data` is returned as received. */
  maybeSealed?: boolean;
  /** If true, an ended session is not reported to the host. The caller must handle the ended session itself. */
  keepSession?: boolean;
  /** The host API through which to report an ended session. */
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
    const envelope: ApiResponse = Object(await response.json()); // the body may be any JSON value, even null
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

/**
 * Runs a request and always resolves: to the response, to `TIMED_OUT` after a timeout, or to the error that the request
 * threw.
 */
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
/** A logger that discards everything, because requests and responses contain patient data. */
export const LogUtils = { log: silence, debug: silence, info: silence, error: silence, warn: silence };

export interface CallOptions {
  get?: boolean;
  unsigned?: boolean;
  /** Whether to encrypt the request fields. Defaults to true from API version 4 on, as the platform expects. */
  encrypt?: boolean;
  raw?: boolean;
  keepSession?: boolean;
  /**
   * Marks a request that may carry photos. The request gets a longer timeout, and is aborted when the timeout expires.
   */
  upload?: boolean;
  /**
   * Marks a write request. The request is aborted on timeout, so that it is no longer running when the user retries.
   */
  change?: boolean;
}

export interface ReadOptions<T> extends CallOptions {
  /**
   * Converts the response data into the value that the caller receives. If `read` throws on that data, the request
   * counts as failed. For a response without data, see `readNothing`.
   */
  read(data: unknown): T;
}

/** Calls a platform operation: `call(members.GetMemberList, { userId }, { read: readMembers })`. Never rejects. */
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

/**
 * Returns the value that the caller receives when a response has no data. A caller that expects a list gets the list
 * from `read(undefined)`. All other callers get `undefined`.
 */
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

/** Returns the message to show the user for a failure. */
export const reasonOf = ({ code, message }: Failure, noAnswer = '网络异常，请稍候重试') =>
  message || (code ? '出错了，请稍候重试' : noAnswer);

/**
 * Shows a failure in a toast. `noAnswer` is the text to show if the request got no response.
 * No toast is shown for `SILENT_FAILURE`, or for the error codes listed in `silent`.
 */
export type ShowError = (failed: Failure, noAnswer?: string, silent?: readonly string[]) => void;

export const showErrorOf =
  (service: Service): ShowError =>
  (failed, noAnswer, silent = SESSION_ENDED) => {
    if (failed !== SILENT_FAILURE && !silent.includes(failed.code))
      service.toast(reasonOf(failed, noAnswer), { failure: true });
  };
