import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFaults } from '../../trelliskit/form';
import { HOST_SENDS, useSmsCode } from '../../trelliskit/form/smsCode';
import { reasonOf, SESSION_ENDED } from '../../trelliskit/request';
import { isOutcomeUnknown, SILENT_FAILURE } from '../../trelliskit/rules/answer';
import { isCode } from '../../trelliskit/rules/json';
import { codeIn } from '../../trelliskit/rules/text';
import { type Service, useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { registrations } from '../registration';

/** Sends an SMS code to a phone number and prompts for the code. Returns whether the user entered it correctly. */
export const checkPhone = async ({ show }: Service, mobile: string): Promise<boolean> =>
  !!(await show<boolean>(close => <SmsCheckDialog mobile={mobile} close={close} />));

function SmsCheckDialog({ mobile, close }: { mobile: string; close(isRight?: boolean): void }) {
  const { launch, call, busy, toast } = useService();
  const { app } = launch;
  const { ink } = usePalette();
  const [code, setCode] = useState('');
  const faults = useFaults({ code });
  const fault = faults.at('code');
  const askForCode = async () => {
    const answer = await call(registrations.GetSendcode, { app, mobile, type: '5' });
    if (answer.code === HOST_SENDS) toast(answer.message, { place: 'top' });
    return isOutcomeUnknown(answer) ? { ...answer, message: '获取验证码接口异常' } : answer;
  };
  const sms = useSmsCode(askForCode, { idle: '', again: '重新获取', counting: left => `${left}S` });
  useMount(() => {
    sms.tap();
  });
  const confirm = useSubmit(async () => {
    if (faults.found([['code', !code, '请填写验证码']])) return;
    const answer = await busy(call(registrations.GetValidcode, { app, code, mobile }));
    if (answer.ok && !isCode(answer.data, '0')) return close(true);
    const reason = answer.ok ? '请输入正确的验证码' : reasonOf(answer, '验证码验证接口异常');
    const isKnown = answer === SILENT_FAILURE || SESSION_ENDED.includes(answer.code);
    faults.found([['code', !isKnown, reason]]);
  });
  return (
    <View style={styles.card} role="dialog" accessibilityLabel="安全校验">
      <Text style={styles.title} accessibilityRole="header">
        安全校验
      </Text>
      <Text style={styles.quiet}>医院预留手机号：</Text>
      <Text style={styles.mobile}>{mobile}</Text>
      <View style={styles.code}>
        <Text style={styles.quiet}>验证码</Text>
        <TextInput
          style={styles.input}
          value={code}
          onChangeText={text => setCode(codeIn(text))}
          keyboardType="number-pad"
          autoComplete="one-time-code"
          accessibilityLabel="验证码"
          autoFocus
        />
        <Text
          style={[styles.again, { color: ink }]}
          onPress={sms.waiting ? undefined : sms.tap}
          accessibilityRole={sms.waiting ? undefined : 'button'}
        >
          {sms.label}
        </Text>
      </View>
      {fault && (
        <Text style={styles.fault} accessibilityRole="alert">
          {fault.text}
        </Text>
      )}
      <ButtonRow>
        <Button text="取消" press={() => close()} />
        <Button text="确定" kind="main" press={confirm} />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { width: '82%', maxWidth: 305, padding: 20, gap: 8, borderRadius: 14, backgroundColor: colors.card },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', textAlign: 'center' },
  quiet: { color: colors.second, textAlign: 'center' },
  mobile: { fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  code: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginVertical: 4,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  again: { paddingVertical: 13 },
  fault: { marginBottom: 8, fontSize: 14, color: colors.error },
  input: { flex: 1, minWidth: 0, height: 48, fontSize: 18, fontWeight: '600', textAlign: 'center' },
});
