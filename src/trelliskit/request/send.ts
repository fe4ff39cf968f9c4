import { type Answer, isOutcomeUnknown, SILENT_FAILURE } from '../rules/answer';
import type { Fields } from '../rules/json';
import type { Service } from '../service';
import type { Operation } from '../service/endpoints';
import type { CallOptions, ReadOptions } from '.';
import { changes } from './changes';

export interface SendOptions<T> {
  /** Marks a change to the user's favourite doctors, which some screens needn't reload for: see `ignoresChanges`. */
  isFavourite?: boolean;
  /** The text of the progress indicator shown during the request. */
  text?: string;
  /**
   * Opens the screen where a newly created record would appear. Set this option for requests that create a record. If
   * the submission gets no response, `send` asks the user to check that screen before submitting again.
   */
  look?(): unknown;
  /**
   * Asks the platform whether it stored a submission that got no response. An alternative to `look`.
   * - If the submission was stored, return `ok: true` with the submission's result as `data`.
   * - If it was not stored, return `ok: true` without `data`.
   * `send` calls `find` when the user chooses to check the submission, and before submitting again.
   */
  find?(): Promise<Answer<T>>;
  /**
   * Called once the submission is known to have succeeded, either from the response or from `find`. Use this callback
   * to notify the host, because it runs even if the user has switched to a different service.
   */
  news?(data?: T): void;
}

/**
 * Sends a write request to the platform, for example `send(orders.Cancelorder, { orderId })`. Use `send` rather than
 * `call` for write requests. A progress indicator blocks the UI until the request ends. Whatever the outcome, `send`
 * then tells the screens that their data may be stale.
 */
export type Send = {
  <T>(operation: Operation, fields: Fields, options: ReadOptions<T> & SendOptions<T>): Promise<Answer<T>>;
  (
    operation: Operation,
    fields: Fields,
    options?: CallOptions & SendOptions<unknown>,
  ): Promise<Answer<unknown>>;
};

const MAYBE_DONE = '没有收到结果，可能已经生效，请先核对';
const LOOK_FIRST = '没有收到提交结果，可能已经提交成功。请先查看，以免重复提交。';
const LOOK_STILL = '上一次提交没有收到结果，可能已经提交成功。请先查看，以免重复提交。';
const NOT_THERE = '还没有提交成功，请重新提交';

/**
 * Remembers submissions that got no readable response, so that `send` can avoid duplicates: the platform may have
 * stored them anyway. Only submissions with a `look` or `find` option are added. Each entry is the account ID followed
 * by the request's URL. The set is global, so that reopening the service doesn't clear it.
 */
const unverifiedSubmissions = new Set<string>();

/**
 * The result of checking whether the platform stored a submission that got no response:
 * - 'there': the submission was stored.
 * - 'missing': the submission was not stored.
 * - 'unknown': the `find` callback failed or was not supplied.
 */
type Search<T> = { is: 'there' | 'unknown'; answer: Answer<T> } | { is: 'missing' };

export const sendOf =
  (service: Service): Send =>
  async <T>(
    operation: Operation,
    fields: Fields,
    given: CallOptions & Partial<ReadOptions<T>> & SendOptions<T> = {},
  ): Promise<Answer<T>> => {
    const { text = '正在提交', look, find, news, isFavourite, ...options } = given;
    const { launch, call, ask, busy, toast, unconfirmedScreens, screen = '' } = service;
    const address = operation(service);
    const sending = `${launch.userId} ${address.url}`;
    const clear = () => {
      unverifiedSubmissions.delete(sending);
      unconfirmedScreens.delete(screen);
    };
    const open = () => {
      service.onLoadSuccess = () => {
        service.onLoadSuccess = undefined;
        unverifiedSubmissions.delete(sending);
      };
      look?.();
      return SILENT_FAILURE;
    };
    const search = async (): Promise<Search<T>> => {
      const answer = find ? await busy(find()) : SILENT_FAILURE;
      if (!answer.ok) return { is: 'unknown', answer };
      if (answer.data === undefined) return { is: 'missing' };
      clear();
      news?.(answer.data);
      changes.note();
      return { is: 'there', answer };
    };

    if ((look || find) && unverifiedSubmissions.has(sending)) {
      const earlier = await search();
      if (earlier.is === 'there') return earlier.answer;
      if (earlier.is === 'unknown') {
        const pressed = await ask({ text: LOOK_STILL, buttons: ['仍然提交', '去查看'] });
        if (pressed === 1) {
          if (!find) return open();
          // Search again only if the search got no response. Otherwise return its failure, so that the user learns the
          // reason instead of seeing the same question again.
          if (!isOutcomeUnknown(earlier.answer)) return earlier.answer;
          return sendOf(service)(operation, fields, given as ReadOptions<T>);
        }
        if (pressed !== 0) return SILENT_FAILURE;
      }
    }

    const sent = call(address, fields, { ...options, change: true } as ReadOptions<T>).then(answer => {
      if (answer.ok) news?.(answer.data);
      return answer;
    });
    const answer = await busy(() => changes.during(sent, isFavourite), text);
    if (!isOutcomeUnknown(answer)) {
      clear();
      return answer;
    }
    unconfirmedScreens.add(screen);
    if (!look && !find) return { ...answer, message: MAYBE_DONE };
    unverifiedSubmissions.add(sending);
    if ((await ask({ text: LOOK_FIRST, buttons: ['留在本页', '去查看'] })) !== 1) return SILENT_FAILURE;
    if (!find) return open();
    const found = await search();
    if (found.is !== 'missing') return found.answer;
    toast(NOT_THERE);
    return SILENT_FAILURE;
  };
