export interface Failure {
  ok: false;
  /** The platform's error code, or a code set by the app. Empty for `NO_RESPONSE` and `SILENT_FAILURE`. */
  code: string;
  message: string;
  data?: unknown;
}
export type Answer<T> = { ok: true; code: '0'; message: string; data?: T } | Failure;

/**
 * Wraps local data as a successful response, for use in place of a request. Example:
 * `useLoad(async () => (pid ? call(...) : answerWith([])), [pid])`
 */
export const answerWith = <T>(data?: T): Answer<T> => ({ ok: true, code: '0', message: '', data });

/** The failure for a request that got no valid response from the platform. */
export const NO_RESPONSE: Failure = { ok: false, code: '', message: '' };

/** The failure for a response that arrived but whose data can't be read. This is not a network error. */
export const UNREADABLE: Failure = {
  ok: false,
  code: 'unreadable',
  message: '暂未获取到数据，请稍候重试',
};

/**
 * A failure that needs no error message, for example because the user cancelled the wait or has already been informed.
 * It is equal in value to `NO_RESPONSE`. Callers distinguish the two by identity (`===`), so they must remain separate
 * objects.
 */
export const SILENT_FAILURE: Failure = { ...NO_RESPONSE };

/** Returns whether a request failed without a readable response. Such a request may still have taken effect. */
export const isOutcomeUnknown = ({ ok, code }: Answer<unknown>) => !ok && (!code || code === UNREADABLE.code);
