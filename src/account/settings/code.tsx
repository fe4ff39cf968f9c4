import { StyleSheet } from 'react-native';
import { useSmsCode } from '../../trelliskit/form/smsCode';
import type { Failure } from '../../trelliskit/request';
import { maskMobile } from '../../trelliskit/rules/text';
import { useService } from '../../trelliskit/service';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { accountOperations, requireData } from '../operations';

/** Maps each purpose of an SMS code to the `type` value that the platform expects. */
export const SmsCodeType = { password: '2', phone: '4', closing: '5' } as const;

/** The failure used when the host didn't provide the account's phone number. */
const UNKNOWN_MOBILE: Failure = {
  ok: false,
  code: 'mobile',
  message: '未能获取账号的手机号，请重新登录后再试',
};

/** Controls the button that requests an SMS code. The code authorises a change to the account. */
export const useAccountCodeButton = (
  type: (typeof SmsCodeType)[keyof typeof SmsCodeType],
  mobile: string,
) => {
  const { launch, call } = useService();
  return useSmsCode(
    async () => {
      if (!mobile) return UNKNOWN_MOBILE;
      const result = await call(accountOperations.SendMessageCode, { app: launch.app, mobile, type });
      return type === SmsCodeType.password ? requireData(result) : result;
    },
    {
      countdownLabel: secondsLeft => `再次发送(${secondsLeft})`,
      countdownStart: 'sent',
      countdownSeconds: 59,
      sentMessage: '验证码发送成功!',
      silentErrorCodes: type === SmsCodeType.phone ? [] : undefined,
    },
  );
};

/** Shows the masked phone number that will receive the SMS code, or an error message if the number is unknown. */
export const CodeRecipientText = ({ mobile }: { mobile: string }) =>
  mobile ? (
    <Text style={styles.text}>
      — 请使用 <Text style={styles.number}>{maskMobile(mobile)}</Text> 的手机号接收验证码 —
    </Text>
  ) : (
    <Text style={styles.text}>{UNKNOWN_MOBILE.message}</Text>
  );

const styles = StyleSheet.create({
  text: { marginVertical: 8, fontSize: 14, lineHeight: 24, color: colors.secondaryText, textAlign: 'center' },
  number: { fontSize: 17, fontWeight: '600' },
});
