import { useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';
import { useFormErrors } from '../../trelliskit/form';
import { HOST_MUST_SEND_SMS, useSmsCode } from '../../trelliskit/form/smsCode';
import { errorMessageOf, SESSION_ENDED_CODES } from '../../trelliskit/request';
import { matchesCode } from '../../trelliskit/rules/json';
import { isOutcomeUnknown, SILENT_FAILURE } from '../../trelliskit/rules/result';
import { extractVerificationCode } from '../../trelliskit/rules/text';
import { type Service, useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { registrationOperations } from '../registration';

/** Sends an SMS code to a phone number and prompts for the code. Returns whether the user entered it correctly. */
export const verifyPhoneBySms = async ({ show }: Service, mobile: string): Promise<boolean> =>
  !!(await show<boolean>(close => (
    <KeyboardAvoidingView behavior="padding" style={styles.frame}>
      <SmsCheckDialog mobile={mobile} onClose={close} />
    </KeyboardAvoidingView>
  )));

function SmsCheckDialog({ mobile, onClose }: { mobile: string; onClose(isVerified?: boolean): void }) {
  const { launch, call, busy, toast } = useService();
  const { app } = launch;
  const { primary } = usePalette();
  const [code, setCode] = useState('');
  const errors = useFormErrors({ code });
  const error = errors.get('code');
  const requestCode = async () => {
    const result = await call(registrationOperations.GetSendcode, { app, mobile, type: '5' });
    if (result.code === HOST_MUST_SEND_SMS) toast(result.message, { position: 'top' });
    return isOutcomeUnknown(result) ? { ...result, message: '获取验证码接口异常' } : result;
  };
  const codeButton = useSmsCode(requestCode, {
    label: '',
    retryLabel: '重新获取',
    countdownLabel: secondsLeft => `${secondsLeft}S`,
  });
  useMount(() => {
    codeButton.onPress();
  });
  const submitCode = useSubmit(async () => {
    if (errors.showAny([['code', !code, '请填写验证码']])) return;
    const result = await busy(call(registrationOperations.GetValidcode, { app, code, mobile }));
    if (result.ok && !matchesCode(result.data, '0')) return onClose(true);
    const message = result.ok ? '请输入正确的验证码' : errorMessageOf(result, '验证码验证接口异常');
    const isHandledElsewhere = result === SILENT_FAILURE || SESSION_ENDED_CODES.includes(result.code);
    errors.showAny([['code', !isHandledElsewhere, message]]);
  });
  return (
    <View style={styles.card} role="dialog" accessibilityLabel="安全校验">
      <Text style={styles.title} accessibilityRole="header">
        安全校验
      </Text>
      <Text style={styles.secondaryText}>医院预留手机号：</Text>
      <Text style={styles.mobile}>{mobile}</Text>
      <View style={styles.codeRow}>
        <Text style={styles.secondaryText}>验证码</Text>
        <TextInput
          style={styles.input}
          value={code}
          onChangeText={text => setCode(extractVerificationCode(text))}
          keyboardType="number-pad"
          autoComplete="one-time-code"
          accessibilityLabel="验证码"
          autoFocus
        />
        <Text
          style={[styles.resend, { color: primary }]}
          onPress={codeButton.isCountingDown ? undefined : codeButton.onPress}
          accessibilityRole={codeButton.isCountingDown ? undefined : 'button'}
        >
          {codeButton.label}
        </Text>
      </View>
      {error && (
        <Text style={styles.error} accessibilityRole="alert">
          {error.text}
        </Text>
      )}
      <ButtonRow>
        <Button text="取消" onPress={() => onClose()} />
        <Button text="确定" kind="main" onPress={submitCode} />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  card: { width: '82%', maxWidth: 305, padding: 20, gap: 8, borderRadius: 14, backgroundColor: colors.card },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', textAlign: 'center' },
  secondaryText: { color: colors.secondaryText, textAlign: 'center' },
  mobile: { fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  codeRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginVertical: 4,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  resend: { paddingVertical: 13 },
  error: { marginBottom: 8, fontSize: 14, color: colors.error },
  input: { flex: 1, minWidth: 0, height: 48, fontSize: 18, fontWeight: '600', textAlign: 'center' },
});
