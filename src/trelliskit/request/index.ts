import { syncClock } from '../device/clock';
import { deviceOS } from '../device/platform';
import { host } from '../host';
import { type Fields, textOf } from '../rules/json';
import { type Failure, NO_RESPONSE, type Result, SILENT_FAILURE, UNREADABLE_RESPONSE } from '../rules/result';
import type { Service } from '../service';
import type { Endpoint, Operation } from '../service/endpoints';
import { SIGNED_OUT_FAILURE } from '../service/session';

export { type Failure, type Result, success } from '../rules/result';

/** The envelope of every platform response. */
export interface ApiResponse {
  errCode: string | number;
  errMsg?: string | null;
  data?: unknown;
}

const TIMEOUT_MESSAGE = '请求超时';

/**
 * Returns whether a response's `data` could be encoded text. An empty string doesn't count, because the platform sends
 * an empty string in some error responses.
 */
const mayBeEncoded = (data: unknown): data is string =>
  data !== undefined && data !== null && data !== '' && typeof data !== 'object';

/**
 * Returns the name of the host method that decodes responses of this API version. Returns `undefined` if the version's
 * responses are not encoded.
 */
function decoderNameFor(version: string) {
  if (version === '1.5.0' || version === '2.5.0') return 'decodeDicFromBase64String';
  // Versions are compared as strings, so "10.0.0" counts as older than "4.0.0".
  return version.replaceAll('.', '') >= '400' ? 'AESDecrypt' : undefined;
}

function decode(data: unknown, { version, isDecoderOptional }: RequestOptions): unknown {
  const decoderName = decoderNameFor(version);
  if (!decoderName || !mayBeEncoded(data) || (isDecoderOptional && !host.app?.[decoderName])) return data;
  const decodedValue = host.callSync(decoderName, data);
  const isObject = deviceOS === 'ios' && decoderName === 'decodeDicFromBase64String';
  return JSON.parse(isObject ? JSON.stringify(decodedValue) : String(decodedValue));
}

/** Decodes a response's data. Throws if the data of a successful response can't be decoded. */
function decodeData({ errCode, data }: ApiResponse, request: RequestOptions): unknown {
  try {
    return decode(data, request);
  } catch (error) {
    if (textOf(errCode) === '0') throw error;
    // Ignore undecodable data in an error response, because throwing here would lose the platform's error message.
    return undefined;
  }
}

/**
 * The error codes which mean that the user's session has ended. The host handles an ended session, so by default
 * `showError` shows no message for these codes.
 */
export const SESSION_ENDED_CODES: readonly string[] = ['43', '58'];

function reportEndedSession({ errCode, errMsg }: ApiResponse, target: Pick<Service['host'], 'send'> = host) {
  if (String(errCode) === '43') target.send('ticketError', errMsg ?? '');
  if (String(errCode) === '58') target.send('singleAppLogin', errMsg ?? '');
}

/** Matches text without Chinese characters. In a successful response, such a message is only a status, like "OK". */
const SUCCESS_TEXT = /^[^\u4e00-\u9fa5]*$/;
/** Matches an error message that gives no reason, such as "null" or "success". The user sees a generic message instead. */
const NO_REASON = /^\s*(null|undefined|ok|success)?\s*$/i;

interface RequestOptions {
  url: string;
  version: string;
  /** The POST body. Without a body, the request is a GET. The response to a GET is never decoded. */
  body?: object;
  timeout?: number;
  isUpload?: boolean;
  isWrite?: boolean;
  /** If true, the response's `data` is returned without being decoded. */
  skipDecoding?: boolean;
  /** If true, a host without the required decoder causes no error: `data` is returned as received. */
  isDecoderOptional?: boolean;
  /** If true, an ended session is not reported to the host. The caller must handle the ended session itself. */
  ignoreEndedSession?: boolean;
  /** The host API through which to report an ended session. */
  host?: Pick<Service['host'], 'send'>;
}

async function sendRequest(request: RequestOptions) {
  const {
    url,
    version,
    body,
    isUpload,
    isWrite,
    timeout = isUpload ? 120000 : 30000,
    skipDecoding,
    ignoreEndedSession,
  } = request;
  const controller = new AbortController();
  const fetchEnvelope = async (): Promise<ApiResponse> => {
    const response = await fetch(url, {
      method: body ? 'POST' : 'GET',
      headers: { Accept: 'application/json', 'Content-Type': 'application/json', 'api-version': version },
      body: body && JSON.stringify(body),
      signal: controller.signal,
    });
    syncClock(response.headers?.get('date'));
    const envelope: ApiResponse = Object(await response.json()); // the body may be any JSON value, even null
    if (!ignoreEndedSession && SESSION_ENDED_CODES.includes(textOf(envelope.errCode)))
      setTimeout(reportEndedSession, 500, envelope, request.host);
    return body && !skipDecoding ? { ...envelope, data: decodeData(envelope, request) } : envelope;
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeoutPromise = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(TIMEOUT_MESSAGE);
      if (isUpload || isWrite) controller.abort();
    }, timeout);
  });
  return Promise.race([fetchEnvelope(), timeoutPromise]).finally(() => clearTimeout(timer));
}

export const signFields = (fields: Fields, encrypt: boolean): Fields =>
  host.callSync('operateNativeForBack', encrypt ? 'signParams_aes' : 'signParams', fields);

const createClient = (options: { skipDecoding?: boolean }) => ({
  GET: (url: string, version: string, timeout?: number) => sendRequest({ url, version, timeout, ...options }),
  POST: (url: string, version: string, body: Fields = {}, timeout?: number) =>
    sendRequest({ url, version, body, timeout, isDecoderOptional: true, ...options }),
});

/**
 * Runs a request and always resolves: to the response, to `TIMEOUT_MESSAGE` after a timeout, or to the error that the
 * request threw.
 */
const resolveAlways = (run: () => Promise<ApiResponse>): Promise<unknown> =>
  Promise.resolve()
    .then(run)
    .catch((error: unknown) => error);

// Clients under established names (see CONTRIBUTING.md). No service uses them: services send their requests with `call`
// and `send`.
export const NetworkingDecoded = createClient({});
export const NetworkingBasic = createClient({ skipDecoding: true });
export const Networking = {
  ...NetworkingDecoded,
  postRequest: (url: string, version: string, fields: Fields) =>
    resolveAlways(() => NetworkingDecoded.POST(url, version, signFields(fields, false))),
  postRequestWithAESEncrypt: (url: string, version: string, fields: Fields) =>
    resolveAlways(() => NetworkingDecoded.POST(url, version, signFields(fields, true))),
  getRequest: (url: string, version: string) => resolveAlways(() => NetworkingDecoded.GET(url, version)),
};

const discard = (..._: unknown[]) => {};
/** A logger that discards everything, because requests and responses contain patient data. */
export const LogUtils = { log: discard, debug: discard, info: discard, error: discard, warn: discard };

export interface CallOptions {
  isGet?: boolean;
  isUnsigned?: boolean;
  /** Whether to encrypt the request fields. Defaults to true from API version 4 on, as the platform expects. */
  encrypt?: boolean;
  skipDecoding?: boolean;
  ignoreEndedSession?: boolean;
  /**
   * Marks a request that may carry photos. The request gets a longer timeout, and is aborted when the timeout expires.
   */
  isUpload?: boolean;
  /**
   * Marks a write request. The request is aborted on timeout, so that it is no longer running when the user retries.
   * Only `send` sets this option: a change that uses `call`, such as a request for an SMS code, is not marked.
   */
  isWrite?: boolean;
}

export interface ParseOptions<T> extends CallOptions {
  /**
   * Converts the response data into the value that the caller receives. If `parse` throws on that data, the request
   * counts as failed. For a response without data, see `parseEmpty`.
   */
  parse(data: unknown): T;
}

/**
 * Calls a platform operation: `call(memberOperations.GetMemberList, { userId }, { parse: parseMembers })`. Never
 * rejects.
 */
export type Call = {
  <T>(operation: Operation | Endpoint, fields: Fields, options: ParseOptions<T>): Promise<Result<T>>;
  (operation: Operation | Endpoint, fields?: Fields, options?: CallOptions): Promise<Result<unknown>>;
};

export const createCall =
  (service: Service): Call =>
  <T>(
    operation: Operation | Endpoint,
    fields: Fields = {},
    options: CallOptions & Partial<ParseOptions<T>> = {},
  ): Promise<Result<T>> =>
    callPlatform(service, typeof operation === 'function' ? operation(service) : operation, fields, options);

/**
 * Returns the value that the caller receives when a response has no data: an empty list if `parse(undefined)` returns
 * one, otherwise `undefined`.
 */
function parseEmpty<T>(parse: (raw: unknown) => T): T | undefined {
  try {
    const emptyResult = parse(undefined);
    return Array.isArray(emptyResult) ? emptyResult : undefined;
  } catch {
    return undefined;
  }
}

function parseData<T>(data: unknown, parse?: (raw: unknown) => T): T | undefined {
  if (!parse) return (data ?? undefined) as T | undefined;
  const isEmpty = data === undefined || data === null || data === '';
  return isEmpty ? parseEmpty(parse) : parse(data);
}

async function callPlatform<T>(
  { host: serviceHost, session }: Service,
  { url, version }: Endpoint,
  fields: Fields,
  options: CallOptions & Partial<ParseOptions<T>>,
): Promise<Result<T>> {
  if (session?.hasEnded) return SIGNED_OUT_FAILURE;
  const {
    parse,
    isGet,
    isUnsigned,
    encrypt = Number.parseInt(version, 10) >= 4,
    ...requestOptions
  } = options;
  let envelope: ApiResponse;
  try {
    let body: Fields | undefined;
    if (!isGet) body = isUnsigned ? fields : signFields(fields, encrypt);
    envelope = await sendRequest({ url, version, body, host: serviceHost, ...requestOptions });
  } catch {
    return NO_RESPONSE;
  }
  const code = textOf(envelope.errCode);
  const message = textOf(envelope.errMsg);
  if (code !== '0')
    return { ok: false, code, message: NO_REASON.test(message) ? '' : message, data: envelope.data };
  try {
    const messageForUser = SUCCESS_TEXT.test(message) ? '' : message;
    return { ok: true, code, message: messageForUser, data: parseData(envelope.data, parse) };
  } catch {
    return UNREADABLE_RESPONSE;
  }
}

/** Returns the message to show the user for a failure. */
export const errorMessageOf = ({ code, message }: Failure, noResponseText = '网络异常，请稍候重试') =>
  message || (code ? '出错了，请稍候重试' : noResponseText);

/**
 * Shows a failure in a toast. `noResponseText` is the text to show if the request got no response.
 * No toast is shown for `SILENT_FAILURE`, or for the error codes listed in `silentErrorCodes`.
 */
export type ShowError = (
  failure: Failure,
  noResponseText?: string,
  silentErrorCodes?: readonly string[],
) => void;

export const createShowError =
  (service: Service): ShowError =>
  (failure, noResponseText, silentErrorCodes = SESSION_ENDED_CODES) => {
    if (failure !== SILENT_FAILURE && !silentErrorCodes.includes(failure.code))
      service.toast(errorMessageOf(failure, noResponseText), { isError: true });
  };
