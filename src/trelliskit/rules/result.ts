export interface Failure {
  ok: false;
  /** The platform's error code, or a code set by the app. Empty for `NO_RESPONSE` and `SILENT_FAILURE`. */
  code: string;
  message: string;
  data?: unknown;
}
export type Result<T> = { ok: true; code: '0'; message: string; data?: T } | Failure;

/**
 * Wraps local data as a successful response, for use in place of a request. Example:
 * `useLoad(async () => (pid ? call(...) : success([])), [pid])`
 */
export const success = <T>(data?: T): Result<T> => ({ ok: true, code: '0', message: '', data });

/** The platform returns this error code instead of an empty member list. */
export const NO_MEMBERS_CODE = '62';

/** The failure for a request without a valid response: a network error, a timeout or a body that can't be decoded. */
export const NO_RESPONSE: Failure = { ok: false, code: '', message: '' };

/** The failure for a valid response whose data the app can't read, for example because the `parse` option throws. */
export const UNREADABLE_RESPONSE: Failure = {
  ok: false,
  code: 'unreadable',
  message: '暂未获取到数据，请稍候重试',
};

/** Turns a successful response without data into a failure. Use this for data that the platform must have. */
export const failWithoutData = <T>(result: Result<T>): Result<T> =>
  result.ok && result.data === undefined ? UNREADABLE_RESPONSE : result;

/**
 * A failure that needs no error message, for example because the user cancelled the wait or has already been informed.
 * It is equal in value to `NO_RESPONSE`. Callers distinguish the two by identity (`===`), so they must remain separate
 * objects.
 */
export const SILENT_FAILURE: Failure = { ...NO_RESPONSE };

/**
 * Returns whether a request failed in a way that leaves its outcome unknown. The platform may have carried out the
 * request, but the app has no readable response.
 */
export const isOutcomeUnknown = ({ ok, code }: Result<unknown>) =>
  !ok && (!code || code === UNREADABLE_RESPONSE.code);
