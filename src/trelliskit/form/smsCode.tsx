import { useState } from 'react';
import type { Result } from '../request';
import { extractVerificationCode } from '../rules/text';
import { useService } from '../service';
import { useCountdown, useSubmit } from '../service/hooks';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';
import type { FieldError } from './page';
import { FormRow } from './rows';

/** The platform returns this response code when the host, instead of the platform, must send the SMS. */
export const HOST_MUST_SEND_SMS = '906';

interface SmsCodeOptions {
  /** The button's label before the first request. */
  label?: string;
  /** The button's label once the countdown has ended. Defaults to `label`. */
  retryLabel?: string;
  countdownLabel?(secondsLeft: number): string;
  /** When the resend countdown starts: on the tap, or once the code has been sent. */
  countdownStart?: 'tap' | 'sent';
  countdownSeconds?: number;
  /** The toast shown when the code has been sent. */
  sentMessage?: string;
  /** Error codes that show no toast. Defaults to the `SESSION_ENDED_CODES` codes, which the host handles. */
  silentErrorCodes?: readonly string[];
  /** Whether the host sends the SMS if the response code is `HOST_MUST_SEND_SMS`. If not, the response is an error. */
  canHostSend?: boolean;
}

export interface CodeButtonProps {
  label: string;
  isCountingDown: boolean;
  onPress(): void;
}

/** Manages the button that requests an SMS code, including the countdown until the next request is allowed. */
export function useSmsCode(
  requestCode: () => Promise<Result<unknown>>,
  {
    label = '获取验证码',
    retryLabel = label,
    countdownLabel = secondsLeft => `${secondsLeft}s`,
    countdownStart = 'tap',
    countdownSeconds = 60,
    sentMessage,
    silentErrorCodes,
    canHostSend = true,
  }: SmsCodeOptions = {},
): CodeButtonProps {
  const { showError, host, busy, toast } = useService();
  const [secondsLeft, startCountdown] = useCountdown();
  const [hasRequested, setRequested] = useState(false);
  const isCountingDown = secondsLeft > 0;
  const onPress = useSubmit(async () => {
    if (isCountingDown) return;
    if (countdownStart === 'tap') startCountdown(countdownSeconds);
    setRequested(true);
    const result = await busy(requestCode());
    if (canHostSend && !result.ok && result.code === HOST_MUST_SEND_SMS)
      return host.send('sendMobileMessage', result.data as Record<string, unknown>);
    if (!result.ok) return showError(result, undefined, silentErrorCodes);
    if (countdownStart === 'sent') startCountdown(countdownSeconds);
    toast(sentMessage);
  });
  const idleLabel = hasRequested ? retryLabel : label;
  return {
    label: isCountingDown ? countdownLabel(secondsLeft) : idleLabel,
    isCountingDown,
    onPress,
  };
}

interface SmsCodeRowProps {
  label: string;
  value: string;
  onChange(code: string): void;
  codeButton: CodeButtonProps;
  placeholder?: string;
  error?: FieldError;
}

/** The button that requests an SMS code, shown beside a phone number or code field. */
export function CodeButton({ label, isCountingDown, onPress }: CodeButtonProps) {
  const themed = useButtonStyles();
  return (
    <Pressable
      style={[themed.button, isCountingDown && themed.disabled]}
      hitSlop={6}
      onPress={onPress}
      disabled={isCountingDown}
      accessibilityRole="button"
    >
      <Text style={[themed.text, isCountingDown && themed.disabledText]}>{label}</Text>
    </Pressable>
  );
}

export function SmsCodeRow({ onChange, codeButton, ...rowProps }: SmsCodeRowProps) {
  return (
    <FormRow
      {...rowProps}
      onChange={text => onChange(extractVerificationCode(text))}
      keyboardType="number-pad"
      autoComplete="one-time-code"
      rightContent={<CodeButton {...codeButton} />}
    />
  );
}

const useButtonStyles = themedStyles(({ primary, tint }) => ({
  button: {
    height: 32,
    paddingHorizontal: 10,
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 1,
    borderColor: primary,
    backgroundColor: tint,
  },
  text: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: primary },
  disabled: { borderColor: colors.border, backgroundColor: colors.page },
  disabledText: { fontWeight: '400', color: colors.tertiaryText },
}));
