import { useState } from 'react';
import type { Answer } from '../request';
import { codeIn } from '../rules/text';
import { useService } from '../service';
import { useCountdown, useSubmit } from '../service/hooks';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';
import type { Fault } from './page';
import { FormRow } from './rows';

/** The platform leaves the sending to the host. */
export const HOST_SENDS = '906';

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
  /** Refusals that are left to the host. */
  silent?: readonly string[];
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
    silent,
  }: SmsCodeLook = {},
): SmsCode {
  const { showError, host, busy, toast } = useService();
  const [left, count] = useCountdown();
  const [asked, setAsked] = useState(false);
  const waiting = left > 0;
  const tap = useSubmit(async () => {
    if (waiting) return;
    if (start === 'tap') count(seconds);
    setAsked(true);
    const answer = await busy(send());
    if (!answer.ok && !answer.code) count(0); // nothing was sent, so there is nothing to wait for
    if (!answer.ok && answer.code === HOST_SENDS)
      return host.send('sendMobileMessage', answer.data as Record<string, unknown>);
    if (!answer.ok) return showError(answer, undefined, silent);
    if (start === 'sent') count(seconds);
    toast(sent);
  });
  return { label: waiting ? counting(left) : asked ? again : idle, waiting, tap };
}

interface SmsCodeRowProps {
  label: string;
  value: string;
  change(code: string): void;
  sms: SmsCode;
  hint?: string;
  fault?: Fault;
}

/** The button that stands beside a number or a code. */
export function CodeButton({ label, waiting, tap }: SmsCode) {
  const themed = useButtonStyles();
  return (
    <Pressable
      style={[themed.button, waiting && themed.waiting]}
      hitSlop={6}
      onPress={tap}
      disabled={waiting}
      accessibilityRole="button"
    >
      <Text style={[themed.text, waiting && themed.waitingText]}>{label}</Text>
    </Pressable>
  );
}

/** Where the code is typed, with the button that has it sent. */
export function SmsCodeRow({ change, sms, ...row }: SmsCodeRowProps) {
  return (
    <FormRow
      {...row}
      change={text => change(codeIn(text))}
      keyboardType="number-pad"
      autoComplete="one-time-code"
      right={<CodeButton {...sms} />}
    />
  );
}

const useButtonStyles = themedStyles(({ ink, tint }) => ({
  button: {
    height: 32,
    paddingHorizontal: 10,
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 1,
    borderColor: ink,
    backgroundColor: tint,
  },
  text: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: ink },
  waiting: { borderColor: colors.border, backgroundColor: colors.page },
  waitingText: { fontWeight: '400', color: colors.third },
}));
