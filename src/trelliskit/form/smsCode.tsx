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

/** The platform returns this response code when the host, instead of the platform, must send the SMS. */
export const HOST_SENDS = '906';

interface SmsCodeLook {
  /** `idle` is the button's label before the first request. `again` is the label once the countdown has ended. */
  idle?: string;
  again?: string;
  counting?(left: number): string;
  /** When the resend countdown starts: on the tap, or once the code has been sent. */
  start?: 'tap' | 'sent';
  seconds?: number;
  /** The toast shown when the code has been sent. */
  sent?: string;
  /** Error codes that show no toast. Defaults to the `SESSION_ENDED` codes, which the host handles. */
  silent?: readonly string[];
}

export interface SmsCode {
  label: string;
  waiting: boolean;
  tap(): void;
}

/** Manages the button that requests an SMS code, including the countdown until the next request is allowed. */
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
    if (!answer.ok && !answer.code) count(0); // the request got no response, so allow an immediate retry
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

/** The button that requests an SMS code, shown beside a phone number or code field. */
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

/** The input row for an SMS code, with the button that requests the code. */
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
