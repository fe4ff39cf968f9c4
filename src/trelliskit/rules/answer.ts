export interface Failure {
  ok: false;
  /** The platform's code; "" when no answer came. */
  code: string;
  message: string;
  data?: unknown;
}
export type Answer<T> = { ok: true; code: '0'; message: string; data?: T } | Failure;

/** What is known without a request, as its answer: `useLoad(async () => (pid ? call(...) : answerWith([])), [pid])`. */
export const answerWith = <T>(data?: T): Answer<T> => ({ ok: true, code: '0', message: '', data });

/** No answer came, or none that could be read. */
export const NO_RESPONSE: Failure = { ok: false, code: '', message: '' };

/** An answer came, but can't be read: the network isn't to blame. */
export const UNREADABLE: Failure = {
  ok: false,
  code: 'unreadable',
  message: '暂未获取到数据，请稍候重试',
};

/** A failure that the user knows of: he didn't want to wait, or was told already. */
export const SILENT_FAILURE: Failure = { ...NO_RESPONSE };

/** Whether nobody but the platform can say what has come of it. */
export const isOutcomeUnknown = ({ ok, code }: Answer<unknown>) => !ok && (!code || code === UNREADABLE.code);
