import { useState } from 'react';
import { useCountdown, useSubmit } from './data';
import { host } from './host';
import { busy, toast } from './overlay';
import { type Answer, tell } from './request';

/** The platform leaves the sending to the host. */
const HOST_SENDS = '906';

interface SmsCodeLook {
  /** The button before a code was asked for, and afterwards. */
  idle?: string;
  again?: string;
  counting?(left: number): string;
  /** The wait for another code starts with the tap, or once one has been sent. */
  start?: 'tap' | 'sent';
  seconds?: number;
  /** What is said when a code is on its way. */
  sent?: string;
}

export interface SmsCode {
  label: string;
  waiting: boolean;
  tap(): void;
}

/** The button that has an SMS code sent, and the wait until another may be asked for. */
export function useSmsCode(
  send: () => Promise<Answer<unknown>>,
  {
    idle = '获取验证码',
    again = idle,
    counting = left => `${left}s`,
    start = 'tap',
    seconds = 60,
    sent,
  }: SmsCodeLook = {},
): SmsCode {
  const [left, count] = useCountdown();
  const [asked, setAsked] = useState(false);
  const waiting = left > 0;
  const tap = useSubmit(async () => {
    if (waiting) return;
    if (start === 'tap') count(seconds);
    setAsked(true);
    const answer = await busy(send());
    const handedOver = !answer.ok && answer.code === HOST_SENDS;
    if (handedOver) host.send('sendMobileMessage', answer.data as Record<string, unknown>);
    if (!answer.ok && !handedOver) return tell(answer);
    if (start === 'sent') count(seconds);
    if (!handedOver) toast(sent);
  });
  return { label: waiting ? counting(left) : asked ? again : idle, waiting, tap };
}
