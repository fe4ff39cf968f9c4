export interface Failure {
  ok: false;
  /** The platform's code; "" when no answer came or it couldn't be read. */
  code: string;
  message: string;
  data?: unknown;
}
export type Answer<T> = { ok: true; code: '0'; message: string; data?: T } | Failure;

/** What is known without a request, as its answer: `useLoad(async () => (pid ? call(...) : answerWith([])), [pid])`. */
export const answerWith = <T>(data?: T): Answer<T> => ({ ok: true, code: '0', message: '', data });

/** No answer came, or none that could be read. */
export const LOST: Failure = { ok: false, code: '', message: '' };

/** A failure that the user knows of: he didn't want to wait, or was told already. */
export const KNOWN: Failure = { ...LOST };

/** Whether nobody but the platform can say what has come of it. */
export const isLost = ({ ok, code }: Answer<unknown>) => !ok && !code;
