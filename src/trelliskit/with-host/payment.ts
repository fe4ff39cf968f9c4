import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import type { Question } from '../overlay';
import { changes } from '../request/changes';
import type { Answer } from '../rules/answer';
import { normalizeTime } from '../rules/dates';
import { isSameValue } from '../rules/json';
import { money, withCents } from '../rules/money';
import type { Load, Pages } from '../screens/load';
import { type Service, useService } from '../service';
import { isInFront, unlessAnotherAccount } from '../service/front';
import { useSubmit, useTimer } from '../service/hooks';
import {
  type Bill,
  confirmationStatusOf,
  handOver,
  isOpening,
  isUnpaid,
  type Payment,
  type PendingPayment,
  reconcilePayment,
  usePaymentStore,
} from './handOver';
import type { Way } from './payWays';

export type { Bill, ConfirmationStatus, Payment } from './handOver';

const FIRST_WAIT = 3000;
const LONGEST_WAIT = 60000;

type Shown = Pick<Load<unknown>, 'came' | 'reload'> & Partial<Pick<Pages<unknown>, 'renew'>>;

/**
 * Keeps a screen's bills up to date by reloading the screen's data. Returns a function that gives a bill's
 * `ConfirmationStatus`.
 */
export function useBills({ came, reload, renew = reload }: Shown, bills: readonly Bill[]) {
  const navigation = useContext(NavigationContext);
  const service = useService();
  usePaymentStore();
  const [asked, setAsked] = useState(0);
  const waits = bills.some(bill => confirmationStatusOf(service, bill) === 'confirming');
  const wait = Math.min(LONGEST_WAIT, FIRST_WAIT * 1.5 ** asked);
  const askAgain = async () => {
    if (navigation?.isFocused() !== false) await renew();
    setAsked(asked + 1);
  };
  // The platform confirms a payment some time after the host reports it. While a bill awaits that confirmation, poll at
  // increasing intervals.
  useTimer(askAgain, waits ? wait : undefined, asked);
  const learn = useEffectEvent(() => {
    if (came) for (const bill of bills) reconcilePayment(service, bill, came);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once per response (`came` is its arrival time)
  useEffect(learn, [came]);
  const look = useEffectEvent(() => void renew());
  useEffect(() => {
    setAsked(0);
    // Reload when the user returns to this screen, because the payment may have been confirmed in the meantime.
    return waits ? navigation?.addListener('focus', () => look()) : undefined;
  }, [navigation, waits]);
  useEffect(() => {
    // Reload when the app returns to the foreground, because a payment may have been confirmed in the meantime. If the
    // screen isn't focused at that moment, reload when the screen gains focus.
    let isOld = false;
    const catchUp = () => {
      if (!isOld || navigation?.isFocused() === false) return;
      isOld = false;
      look();
    };
    const comesBack = AppState.addEventListener('change', state => {
      if (state !== 'active') return;
      isOld = true;
      unlessAnotherAccount(service, catchUp);
    });
    const stop = navigation?.addListener('focus', catchUp);
    return () => {
      isOld = false;
      comesBack.remove();
      stop?.();
    };
  }, [service, navigation]);
  return (bill: Bill) => confirmationStatusOf(service, bill);
}

/** The functions that a feature module provides so that its orders can be paid and cancelled. */
export interface Payable<O> {
  /** Loads an order from the platform. */
  load(service: Service, orderId: string): Promise<Answer<O>>;
  billOf(order: O): Bill;
  /**
   * Returns the cancellation prompt, or `undefined` if the order can't be cancelled. The prompt's second button must be
   * the one that confirms.
   */
  cancelling?(order: O): Question | undefined;
}

interface Paying<O> {
  /** The order that the screen shows, with the function that reloads it. */
  order?: Shown & { data?: O };
  /** Called when a payment started by this screen is refused by the host or confirmed by the platform. */
  ended?(how: 'refused' | 'paid', payment: Payment): void;
  /**
   * Opens the order's screen. Called if the user tries to pay a bill that has changed or can no longer be paid. Without
   * this callback, a dialog explains the problem.
   */
  show?(bill: Bill): void;
}

const nothing = { reload: async () => {} };
/** Builds a dialog that explains why an action wasn't carried out. */
const asNews = (title: string) => ({ title, buttons: ['我知道了'] });

/** Returns a message explaining why the bill can't be paid as shown, or `undefined` if it can. */
function newsOf(now: Bill | undefined, shown: Bill): string | undefined {
  switch (now?.state) {
    case 'paid':
      return '订单已支付，无需重复支付';
    case 'cancelled':
    case 'ranOut':
      return '订单已取消，不能支付';
    case 'over':
      return '订单已超过支付时间，不支持此操作';
    case 'due':
      if (now.amount === undefined) break;
      if (withCents(now.amount) !== withCents(shown.amount) || !now.isSurcharge !== !shown.isSurcharge)
        return `应付金额为${money(now.amount)}，请确认后再支付`;
      return shown.time !== undefined && normalizeTime(now.time ?? '') !== normalizeTime(shown.time)
        ? '预约时间已变更，请确认后再支付'
        : undefined;
    case 'elsewhere':
      return '订单状态已变化，不能在线支付';
  }
  return '费用暂时无法确认，不能在线支付';
}

/**
 * Returns functions to pay for an order and to ask the user to confirm its cancellation. Both functions reload the
 * order before going ahead, because the screen's data may be stale.
 */
export function usePayment<O>(payable: Payable<O>, { order, ended, show }: Paying<O> = {}) {
  const service = useService();
  const { ask, busy, showError, toast } = service;
  const { turn } = usePaymentStore();
  const bill = order?.data && payable.billOf(order.data);
  const standing = useBills(order ?? nothing, bill ? [bill] : []);

  const mine = useRef<PendingPayment>(undefined);
  const isRefused = turn.at === 'refused' && turn.handed === mine.current;
  const end = useEffectEvent(() => {
    const payment = mine.current;
    if (!payment || (!isRefused && (!bill || isUnpaid(bill)))) return;
    mine.current = undefined;
    if (isRefused) ended?.('refused', payment);
    else if (bill?.state === 'paid') ended?.('paid', payment);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only if the host refuses or the bill's state changes
  useEffect(end, [isRefused, bill?.state]);

  /**
   * Reloads the bill before payment, and returns it if it is unchanged and still payable. Otherwise, returns
   * `undefined` after showing a message or calling `show`.
   */
  const confirm = async (shown: Bill): Promise<Bill | undefined> => {
    const answer = await busy(payable.load(service, shown.orderId));
    if (!answer.ok) return void showError(answer);
    const now = answer.data && payable.billOf(answer.data);
    const news = newsOf(now, shown);
    if (!news) return now;
    changes.note();
    if (show) show(shown);
    else await ask(asNews(news));
    return undefined;
  };

  const pay = useSubmit(async (shown: Bill, way: Way = 'wechat', inPlace?: boolean) => {
    const isUnderWay = () => isOpening(usePaymentStore.getState().turn) || standing(shown) === 'confirming';
    const refuse = () => toast('正在支付，不能重复支付');
    if (isUnderWay()) return refuse();
    const { amount } = (await confirm(shown)) ?? {};
    // Check again, because the late result of an earlier payment may have arrived while the bill was reloading.
    if (amount !== undefined && isUnderWay()) return refuse();
    const { kind, orderId, isSurcharge } = shown;
    // Pay only if this service is still visible, because the user may have left while the bill was reloading. The
    // host's payment screen must not open over another service.
    if (amount !== undefined && isInFront(service))
      mine.current = handOver(service, { kind, way, orderId, amount, isSurcharge, inPlace });
  });

  const questionOf = (now: O): Question | undefined => {
    const question = payable.cancelling?.(now);
    if (!question) return undefined;
    const told = payable.billOf(now);
    const paid = told.state === 'paid' ? '已支付的' : standing(told) && '如已付款，';
    const text = [question.text, paid && `${paid}费用按医院的退费规定处理。`].filter(Boolean).join('\n');
    return { ...question, text };
  };
  /**
   * Asks the user to confirm a cancellation, then reloads the order. Asks again if the reloaded order needs a different
   * prompt. Returns the reloaded order, or `undefined` if the cancellation must not go ahead.
   */
  const agreeToCancel = async (shown: O): Promise<O | undefined> => {
    for (let known = shown; ; ) {
      const question = questionOf(known);
      if (!question) return void (await ask(asNews('订单状态已变化，不能取消')));
      if ((await ask(question)) !== 1) return undefined;
      const answer = await busy(payable.load(service, payable.billOf(known).orderId));
      if (!answer.ok) return void showError(answer);
      if (!answer.data) return void (await ask(asNews('订单状态暂时无法确认，请稍后重试')));
      if (isSameValue(question, questionOf(answer.data))) return answer.data;
      changes.note();
      known = answer.data;
    }
  };

  const isPaying = isOpening(turn) && turn.by === service;
  return { bill, standing, pay, isPaying, confirm, agreeToCancel };
}
