import { type Answer, isLost, KNOWN } from '../rules/answer';
import type { Fields } from '../rules/json';
import type { Service } from '../service';
import type { Operation } from '../service/endpoints';
import type { CallOptions, Reading } from '.';
import { changes } from './changes';

export interface Sending<T> {
  /** What the box says meanwhile. */
  text?: string;
  /**
   * Something new is sent, and this opens where it would be: nobody sends it twice without having looked, and seen
   * what the platform has. It answers true when it has asked the platform itself.
   */
  look?(): unknown;
  /** Tells the host of a success, also when nobody waits for the answer any more. */
  news?(data?: T): void;
}

/**
 * The one door for changes: `send(orders.Cancelorder, { orderId })`. The user can't leave it before it is clear what
 * has come of it; whatever that is, what is shown loads anew.
 */
export type Send = {
  <T>(operation: Operation, fields: Fields, options: Reading<T> & Sending<T>): Promise<Answer<T>>;
  (operation: Operation, fields: Fields, options?: CallOptions & Sending<unknown>): Promise<Answer<unknown>>;
};

const MAYBE_DONE = '没有收到结果，可能已经生效，请先核对';
const LOOK_FIRST = '没有收到提交结果，可能已经提交成功。请先查看，以免重复提交。';
const LOOK_STILL = '上一次提交没有收到结果，可能已经提交成功。请先查看，以免重复提交。';

export const sendOf =
  (service: Service): Send =>
  async <T>(
    operation: Operation,
    fields: Fields,
    { text = '正在提交', look, news, ...options }: CallOptions & Partial<Reading<T>> & Sending<T> = {},
  ): Promise<Answer<T>> => {
    const { call, ask, busy, unseen, unclear, screen = '' } = service;
    const address = operation(service);
    const wantsToLook = async (text: string, stay: string) => {
      if (!look || (await ask({ text, buttons: [stay, '去查看'] })) !== 1) return false;
      service.looking = () => {
        service.looking = undefined;
        unseen.delete(address.url);
      };
      if ((await look()) === true) service.looking?.();
      return true;
    };
    if (unseen.has(address.url) && (await wantsToLook(LOOK_STILL, '仍然提交'))) return KNOWN;

    const sent = call(address, fields, options as Reading<T>).then(answer => {
      if (answer.ok) news?.(answer.data);
      return answer;
    });
    const answer = await busy(() => changes.during(sent), text);
    if (!isLost(answer)) {
      unseen.delete(address.url);
      unclear.delete(screen);
      return answer;
    }
    unclear.add(screen);
    if (!look) return { ...answer, message: MAYBE_DONE };
    unseen.add(address.url);
    await wantsToLook(LOOK_FIRST, '留在本页');
    return KNOWN;
  };
