import { type Answer, isOutcomeUnknown, SILENT_FAILURE } from '../rules/answer';
import type { Fields } from '../rules/json';
import type { Service } from '../service';
import type { Operation } from '../service/endpoints';
import type { CallOptions, ReadOptions } from '.';
import { changes } from './changes';

export interface SendOptions<T> {
  /** What the box says meanwhile. */
  text?: string;
  /**
   * Something new is sent, and this opens where it would be: nobody sends it twice without having looked, and seen
   * what the platform has.
   */
  look?(): unknown;
  /**
   * The same where the platform can be asked for it: answers as the sending would have, without data while it isn't
   * there. It is asked again before the second sending, as a slow line may have brought the first meanwhile.
   */
  find?(): Promise<Answer<T>>;
  /** Tells the host of a success, also when nobody waits for the answer any more. */
  news?(data?: T): void;
}

/**
 * The one door for changes: `send(orders.Cancelorder, { orderId })`. The user can't leave it before it is clear what
 * has come of it; whatever that is, what is shown loads anew.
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
 * Where an account has sent something new without an answer, and has not looked for it since. It outlives the service:
 * who has it opened again has still not looked.
 */
const unverifiedSubmissions = new Set<string>();

/** What the platform says of a sending that had no answer. "unknown": it says nothing, or can't be asked. */
type Search<T> = { is: 'there' | 'unknown'; answer: Answer<T> } | { is: 'missing' };

export const sendOf =
  (service: Service): Send =>
  async <T>(
    operation: Operation,
    fields: Fields,
    given: CallOptions & Partial<ReadOptions<T>> & SendOptions<T> = {},
  ): Promise<Answer<T>> => {
    const { text = '正在提交', look, find, news, ...options } = given;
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
        if (pressed === 1) return find ? sendOf(service)(operation, fields, given as ReadOptions<T>) : open();
        if (pressed !== 0) return SILENT_FAILURE;
      }
    }

    const sent = call(address, fields, { ...options, change: true } as ReadOptions<T>).then(answer => {
      if (answer.ok) news?.(answer.data);
      return answer;
    });
    const answer = await busy(() => changes.during(sent), text);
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
