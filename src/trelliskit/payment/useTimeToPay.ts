import { useState } from 'react';
import { useTimer } from '../service/hooks';

/** Counts down from `seconds`. The result updates about once a minute, then every second in the last minute. */
function useSecondsLeft(seconds: number | undefined): number | undefined {
  const [countdown, setCountdown] = useState({ seconds, startedAt: Date.now(), now: Date.now() });
  if (countdown.seconds !== seconds) setCountdown({ seconds, startedAt: Date.now(), now: Date.now() });
  const secondsLeft =
    seconds && Math.max(0, seconds - Math.round((countdown.now - countdown.startedAt) / 1000));
  const secondsToNextUpdate = secondsLeft && (secondsLeft > 60 ? Math.min(60, secondsLeft - 60) : 1);
  useTimer(
    () => setCountdown({ ...countdown, now: Date.now() }),
    secondsToNextUpdate ? secondsToNextUpdate * 1000 : undefined,
    countdown,
  );
  return secondsLeft;
}

/**
 * Counts down the time left to pay. The result has these fields:
 * - `isExpired`: whether the time has run out.
 * - `text`: the text for the `timeLeftMessage` prop of `PaymentHeader`. Absent if `seconds` is `undefined`.
 * - `leaveWarning`: the warning for a user who leaves without paying. Present only while time remains.
 */
export function useTimeToPay(seconds: number | undefined) {
  const secondsLeft = useSecondsLeft(seconds);
  if (secondsLeft === undefined) return { isExpired: false };
  if (secondsLeft <= 0) return { isExpired: true, text: '预约单已超时，请重新下单' };
  const timeText = secondsLeft < 60 ? `${secondsLeft}s` : `${Math.floor(secondsLeft / 60)}分钟`;
  return {
    isExpired: false,
    text: `请于${timeText}内完成支付，超时自动失效`,
    leaveWarning: `订单需在${timeText}内完成支付，超时自动取消，确定离开`,
  };
}
